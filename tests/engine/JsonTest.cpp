#include <random>

#include "engine/Json.h"

using namespace Veltharn::engine;

namespace {

enum class Grade { None, Normal, Rare };

struct Item {
  int32_t id = 0, token = 7;
  Grade grade = Grade::None;
  FIELDS(NoBase, id, token, grade)
};
struct Deck {
  std::array<int32_t, 3> heros{};
  FIELDS(NoBase, heros)
};
struct Base {
  std::string name = "Runner";
  Deck deck;
  FIELDS(NoBase, name, deck)
};
struct Account : Base {
  uint32_t flag = 0;
  float rate = 0.5f;
  bool banned = false;
  std::vector<std::shared_ptr<Item>> items;
  std::vector<int32_t> numbers{1};
  int32_t cache = 3;  // not listed
  FIELDS(Base, flag, rate, banned, items, numbers)
};

TEST(Json, AbsentAndNullKeysKeepWhatTheConstructorMade) {
  Account a;
  ASSERT_TRUE(
      FromJson(R"({"items":[{"id":5},null],"cache":9,"name":null,"deck":{"other":1},"flag":4294967295})", a));
  EXPECT_EQ(a.name, "Runner");
  EXPECT_EQ(a.flag, 4294967295u);
  EXPECT_EQ(a.numbers, std::vector<int32_t>{1});
  EXPECT_EQ(a.cache, 3);
  ASSERT_EQ(a.items.size(), 2u);
  EXPECT_EQ(a.items[0]->id, 5);
  EXPECT_EQ(a.items[0]->token, 7);
  EXPECT_EQ(a.items[1]->id, 0);
}

TEST(Json, ListsAreReplacedAndFixedArraysTakeAnyLength) {
  Account a;
  ASSERT_TRUE(FromJson(R"({"numbers":[],"deck":{"heros":[4,5,6,7]},"banned":1})", a));
  EXPECT_TRUE(a.numbers.empty());
  EXPECT_TRUE(a.banned);
  EXPECT_EQ(a.deck.heros, (std::array<int32_t, 3>{4, 5, 6}));
  ASSERT_TRUE(FromJson(R"({"deck":{"heros":[9]}})", a));
  EXPECT_EQ(a.deck.heros, (std::array<int32_t, 3>{9, 0, 0}));
}

TEST(Json, RefusesWhatDoesNotFit) {
  std::string deep = R"({"x":)" + std::string(70, '[') + std::string(70, ']') + "}";
  for (const std::string& text :
       {std::string(), std::string("{"), std::string("[]"), std::string("null"), deep, std::string("{} {}"),
        std::string(R"({"flag":-1})"), std::string(R"({"flag":4294967296})"), std::string(R"({"rate":1e39})"),
        std::string(R"({"name":5})"), std::string(R"({"items":{}})"),
        std::string(R"({"items":[{"id":2147483648}]})"), std::string(R"({"items":[{"id":1.5}]})"),
        std::string(R"({"banned":2})"), std::string("{\"name\":\"\xff\"}")}) {
    Account a;
    EXPECT_FALSE(FromJson(text, a)) << text;
  }
  Account a;
  EXPECT_TRUE(FromJson("{}", a));
}

TEST(Json, TellsWhichKeysTheTextHolds) {
  const Json json(R"({"record":{"tag":"a"},"gold":null,"gem":0})");
  EXPECT_TRUE(json.Has("record") && json.Has("gem"));
  EXPECT_FALSE(json.Has("gold") || json.Has("dust") || json["dust"].Has("x"));
  std::string tag;
  EXPECT_TRUE(json["record"]["tag"].Read(tag));
  EXPECT_EQ(tag, "a");
  EXPECT_FALSE(json["dust"].Read(tag));
}

TEST(Json, WritesFieldsInOrderAndReadsThemBack) {
  Account a;
  a.name = "a\"\\\n\x01\xc3\xa9";
  a.items = {std::make_shared<Item>(), nullptr};
  a.items[0]->grade = Grade::Rare;
  const std::string text = ToJson(a);
  EXPECT_EQ(text, R"({"name":"a\"\\\n\u0001é","deck":{"heros":[0,0,0]},"flag":0,"rate":0.5,"banned":false,)"
                  R"("items":[{"id":0,"token":7,"grade":2},{"id":0,"token":7,"grade":0}],"numbers":[1]})");
  Account b;
  ASSERT_TRUE(FromJson(text, b));
  EXPECT_EQ(ToJson(b), text);
}

TEST(Json, FloatsComeBackExactly) {
  std::mt19937 random(5);
  for (int i = 0; i < 20000; ++i) {
    const uint32_t bits = random();
    Account a, b;
    std::memcpy(&a.rate, &bits, 4);
    if (!std::isfinite(a.rate)) continue;
    ASSERT_TRUE(FromJson(ToJson(a), b));
    ASSERT_EQ(a.rate, b.rate);
  }
}

TEST(Json, TextsStayReadableWhileOthersAreRead) {
  const Json first(R"({"name":"first"})");
  const Json second(R"({"name":"second"})");
  std::string_view name;
  EXPECT_TRUE(first["name"].Get(name));
  EXPECT_EQ(name, "first");
}

}  // namespace
