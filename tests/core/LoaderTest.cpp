/*
 * Runs table loading, text encoding, name filters, sprites, device ids, support mails and the
 * choice of language on a machine the tests control. Files answers a read from the test's own map
 * first and from the built assets otherwise, and notes what was asked for and what was missing.
 * LoaderTest hands it to the app, through which the loader reaches it. NameTest and LanguageTest
 * add a way to run a check to its answer and to start the language manager.
 */
#include <fstream>

#include "core/DbEncoder.h"
#include "core/LocalMngr.h"
#include "core/LocalPrefsHelper.h"
#include "core/NameValidator.h"
#include "core/ResLoader.h"
#include "core/SupportTool.h"

using namespace Veltharn;

namespace {

// Reads the packed files as the game does, unless a test replaces one.
class Files : public engine::Machine {
 public:
  bool ReadFile(std::string_view path, std::string& bytes) override {
    // Noted before the look-up, so a second request for the same file shows up as well.
    asked.emplace_back(path);
    if (const auto own = files.find(std::string(path)); own != files.end()) {
      bytes = own->second;
      // A test's own file counts as found even when it is empty; an empty built file counts as
      // missing.
      return true;
    }
    std::ifstream in(VELTHARN_BINARY_DIR "/assets/" + std::string(path), std::ios::binary);
    bytes.assign(std::istreambuf_iterator<char>(in), {});
    if (bytes.empty()) missing.emplace_back(path);
    return !bytes.empty();
  }
  bool HasSprite(std::string_view name) override { return name == "a" || name == "UI\\Sprites\\a"; }
  const engine::Sprite* FindSprite(std::string_view) override { return &sprite; }
  std::map<std::string, std::string> files;
  std::vector<std::string> asked, missing;
  engine::Sprite sprite;
};

class LoaderTest : public testing::Test {
 protected:
  LoaderTest() { app.machine = &machine; }
  // Declared before app and so destroyed after it, since app points to it.
  Files machine;
  engine::App app;
  ResLoader& loader = ResLoader::instance();
};

TEST(DbEncoder, WritesTheAgreedBytes) {
  // Three bytes become four characters: the 12 of this text give 16, and the lone x below is
  // filled up with two backquotes.
  EXPECT_EQ(DbEncoder::Encode(R"({"tag":"A1"})"), "xADxiSyMK1aWC799");
  EXPECT_EQ(DbEncoder::Encode(R"({"uuid":"U","tag":"T7","country":"kr"})"),
            "yjYCr1TEIVzrea3ed8x6GcN~hV5a8h~0mjPKTPGaMowrVrxIv30`");
  EXPECT_EQ(DbEncoder::Encode("x"), "eA``");
  // 0, 1 and 2 cover the remainders by three, and 255 to 257 lie on both sides of a full byte's
  // range.
  for (const size_t length : {0, 1, 2, 255, 256, 257, 513, 1000}) {
    std::string text;
    for (size_t i = 0; i < length; ++i) text += static_cast<char>('a' + i % 26);
    EXPECT_EQ(DbEncoder::Decode(DbEncoder::Encode(text)), text) << length;
  }
  // Text that was never encoded comes back unchanged, line ends and Korean letters included.
  EXPECT_EQ(DbEncoder::Decode("memo,hero_id\r\n1,-5 한"), "memo,hero_id\r\n1,-5 한");
}

TEST_F(LoaderTest, LoadsEachTableOnceAndReportsIt) {
  int items = 0, ends = 0;
  loader.LoadLocalDb([&] { ++ends; });
  loader.LoadLocalDb([&] { ++ends; });
  // The second call reads no file but still reports its end, or its caller would wait for ever.
  EXPECT_EQ(ends, 2);
  EXPECT_EQ(machine.asked, std::vector<std::string>{"DB/db - local.txt"});
  loader.LoadAll(
      nullptr,
      [&] {
        // Somebody else asks while the tables are loading.
        if (++items == 3)
          loader.LoadAll(
              nullptr, [&] { FAIL(); }, [&] { EXPECT_TRUE(loader.IsDbLoaded() && ++ends == 4); });
      },
      [&] { EXPECT_EQ(++ends, 3); });
  EXPECT_EQ(items, 31);
  EXPECT_EQ(ends, 4);
  // 31 items were reported but 30 files read in this call: the texts had been read above.
  EXPECT_EQ(machine.asked.size(), 31u);
  EXPECT_EQ(machine.missing, std::vector<std::string>());
  for (IDbTable* table : loader.GetClientDbTables()) EXPECT_NE(table, nullptr);
  TemplateStore store;
  store.unitFileNames.resize(4);
  store.themeSettingFileNames.resize(2);
  // 31 tables, 4 units and 2 themes.
  EXPECT_EQ(loader.GetLoadingAllSteps(&store), 37);
}

TEST_F(LoaderTest, HandsOutSprites) {
  EXPECT_EQ(loader.GetSprite(""), nullptr);
  EXPECT_EQ(loader.GetSprite("b"), nullptr);
  EXPECT_EQ(loader.GetSprite("a"), &machine.sprite);
  std::shared_ptr<ManagedSprite> held;
  // For an unknown sprite the callback is not called at all, not even with null.
  loader.RequestSprite("b", [](auto) { FAIL(); });
  loader.RequestSprite("a", [&](auto sprite) { held = sprite; });
  ASSERT_TRUE(held && held->sprite);
  int stopped = 0;
  held->onStopReferencingSprite = [&] { ++stopped; };
  loader.UnloadSprite(held);
  // A second unload must not tell the holder again.
  loader.UnloadSprite(held);
  EXPECT_EQ(stopped, 1);
  // The holder keeps its object, but the sprite in it is gone.
  EXPECT_EQ(held->sprite, nullptr);
}

class NameTest : public LoaderTest {
 protected:
  std::string Name(const std::string& text) { return Run(&NameValidator::RemoveForbiddenWord, text); }
  std::string Line(const std::string& text) { return Run(&NameValidator::CheckForbiddenWord, text); }
  std::string Run(engine::Routine (*check)(std::string, NameValidator::Callback), const std::string& text) {
    std::string result = "no answer";
    // A routine needs a component to run on, and any will do. The result is returned right after
    // the start, so the check must answer without waiting for a frame.
    engine::Node::Make("screen").Add<TemplateStore>().StartRoutine(
        check(text, [&](const std::string& cleaned) { result = cleaned; }));
    return result;
  }
};

TEST_F(NameTest, FiltersNames) {
  // Either line end parts the words. The lone x is too short to forbid anything, and f-o o is
  // compared without its sign and blank.
  machine.files["DB/forbidden-eng.txt"] = DbEncoder::Encode("ab\r\nx\nf-o o\n\n");
  machine.files["DB/forbidden-th.txt"] = "";
  EXPECT_EQ(Name("Run ner_7"), "Runner7");
  // A single Korean letter is cut, while whole syllables stay.
  EXPECT_EQ(Name("가ㅋx각"), "가x각");
  // Cutting ab from caabbd leaves cabd, which holds ab again, so the search goes on until nothing
  // is found.
  EXPECT_EQ(Name("caabbd"), "cd");
  EXPECT_EQ(Name("FOO1"), "1");
  // A line of chat keeps its signs, blanks and single Korean letters and loses forbidden words
  // alone.
  EXPECT_EQ(Line("hi, ㅋ a-b!"), "hi, ㅋ a-b!");
  EXPECT_EQ(Line("cAB, hi"), "c, hi");
}

TEST_F(NameTest, SaysWhatIsWrongWithAName) {
  using namespace NameValidator;
  machine.files["DB/forbidden-eng.txt"] = DbEncoder::Encode("foo");
  // A name with several faults gets the first in the order blank, sign, word: the second foo has
  // all three and reports Blank. The Thai name shows that vowel and tone marks are no signs.
  for (const auto& [name, fault] : {std::pair("Runner7", None),
                                    {"ก้าวไกล", None},
                                    {"Run ner", Blank},
                                    {"foo!　", Blank},
                                    {"foo-1", Sign},
                                    {"Ann🙂", Sign},
                                    {"가ㅋ", KoreanLetter},
                                    {"xFoox", Word}})
    EXPECT_EQ(FindFault(name, Name(name)), fault) << name;
}

// With the game's own lists: what players say every day passes, what nobody wants to read doesn't.
TEST_F(NameTest, KnowsSwearWordsFromNames) {
  // These must come back letter for letter. Some, such as Cassandra, contain a short rude word, so
  // a list entry that short would cut them.
  for (const char* good :
       {"Abominable", "notário",   "Asialand",   "Cassandra", "Essex",        "Dickens",  "Titan",
        "Analyst",    "Therapist", "Grapefruit", "Document",  "Peacock",      "Computer", "Amputation",
        "Reputation", "Dominique", "Fukuoka",    "Yokosuka",  "Nanjing",      "Milford",  "Cummings",
        "Bitte",      "petits",    "nazionale",  "Troia",     "abreviado",    "команда",  "Лондон",
        "колебаться", "보지마",    "자지마",     "시작",      "谢谢",         "异性交往", "出口交易",
        "做爱心",     "กะหรี่",      "น้ำแตกต่าง",   "ร้านอาหาร",  "perekonomian", "suka",     "spesialan",
        "Nguyễn",     "lớn",       "buổi",       "chúc",      "Hai",          "Speedy",   "おはよう",
        "さくら"})
    EXPECT_EQ(Name(good), good);
  // Capitals and letters around the word don't hide it. It is enough that something was cut.
  for (const char* bad :
       {"xFuckerx", "BULLSHIT", "Arschloch", "hijodeputa", "enculé", "vaffanculo", "caralho", "пиздец",
        "씨발놈", "オマンコ", "操你妈", "幹你娘", "ไอ้เหี้ย", "kontol", "pukimak", "địtmẹ", "Neonazi"})
    EXPECT_NE(Name(bad), bad);
}

TEST_F(LoaderTest, IdentifiesTheDevice) {
  auto& device = *platform::Services::Get().device;
  device.now = 17'096'076'001'234'567;
  const std::string id = SupportTool::UUID_LONG();
  ASSERT_EQ(id.size(), 36u);
  // A version 1 UUID: the time in 100 ns steps since 1582 is 139289004001234567, in hex
  // 1EEDA9C749C8E87. It is written lowest part first, with the version 1 before 1EE.
  EXPECT_EQ(id.substr(0, 24), "749C8E87-DA9C-11EE-AB59-");
  // An odd first byte marks a node number that is no real network address.
  EXPECT_EQ(std::stoi(id.substr(24, 2), nullptr, 16) % 2, 1);
  device.now += 1;
  // The clock has moved on, so an id made anew would differ: the first one is kept.
  EXPECT_EQ(SupportTool::UUID_LONG(), id);
  EXPECT_EQ(SupportTool::UUID_SHORT(), id.substr(24));
  EXPECT_NE(UUID::Create_UUID().substr(24), id.substr(24));
  LocalPrefs().SetString("VH_UUID", "0123456789");
  // A stored id is handed out as it is, whatever its length.
  EXPECT_EQ(SupportTool::UUID_SHORT(), "0123456789");

  // Look-alikes are swapped: b to 8, 1 to L, 0 to O, 5 to S and q to 9. The a and the dash are
  // dropped.
  EXPECT_EQ(SupportTool::ValidateTag("ab1-05q"), "8LOS9");
  EXPECT_EQ(SupportTool::ValidateTag("cjkl \u00e9"), "CJKL");
}

TEST_F(LoaderTest, WritesSupportMails) {
  // A reference, so it shows the newest mail after each call.
  const std::string& mail = platform::Services::Get().links->last;
  DbLocal::instance().SetLocal(Localization::thai);
  SupportTool::ContactSupport();
  // Signs with a meaning in a link are escaped: a blank is %20, a slash %2F and a line break %0A.
  // With Thai chosen, the text is English.
  EXPECT_NE(mail.find("?subject=Bug%20report%20%2F%20other%20questions&body=Please"), mail.npos) << mail;
  EXPECT_NE(mail.find("here.%0A%0A%0A%0A________%0AUserTag%20%3A%20%0ADevice%20Model"), mail.npos) << mail;
  DbLocal::instance().SetLocal(Localization::korean);
  SupportTool::ContactSupport();
  EXPECT_EQ(mail.find("UserTag"), mail.npos);
  EXPECT_TRUE(mail.ends_with("%0A%0A%0A%0A"));
}

class Sign : public engine::Component, public IUiLocalLabel {
 public:
  std::string shown;
  void Localize(Localization language, const CommonFontParams&, const engine::FormatArgs&) override {
    // One letter for each call, so the text tells how often the label was reached and in which
    // language.
    shown += LocalizationNames[static_cast<size_t>(language)][0];
  }
};
COMPONENT(Sign)

class LanguageTest : public LoaderTest {
 protected:
  LocalMngr& Start() {
    LocalMngr& languages = engine::Node::Make("languages").Add<LocalMngr>();
    // A frame of no length lets the manager start before it is asked for anything.
    app.Frame(0, 0);
    return languages;
  }
};

TEST_F(LanguageTest, TheSystemDecidesOnceThenThePlayer) {
  auto& device = *platform::Services::Get().device;
  device.language = platform::SystemLanguage::Chinese;
  EXPECT_EQ(Start().GetLocalType(), Localization::chinese_simplified);
  EXPECT_EQ(LocalPrefs().GetInt("local"), 3);
  EXPECT_EQ(LocalPrefs().GetInt("sl_checked"), 1);
  // Destroying the manager and starting another stands for a new run of the game. The stored
  // language then wins over that of the system.
  LocalMngr::instance()->node().Destroy();
  device.language = platform::SystemLanguage::Thai;
  EXPECT_EQ(Start().GetLocalType(), Localization::chinese_simplified);
  LocalMngr::instance()->node().Destroy();
  LocalPrefs().SetInt("local", 7);  // no language
  // A stored number that is no language is ignored, and the system decides again.
  EXPECT_EQ(Start().GetLocalType(), Localization::thai);
}

TEST_F(LanguageTest, AChangeReachesTheLabels) {
  LocalMngr& languages = Start();
  Sign& sign = engine::Node::Make("sign").Add<Sign>();
  languages.AddLocalLabel(&sign);
  // English is the language already, so nothing changes and no label is told.
  EXPECT_FALSE(languages.ChangeLocal(Localization::english));
  EXPECT_TRUE(languages.ChangeLocal(Localization::korean));
  languages.RemoveLocalLabel(&sign);
  languages.Localize();
  // Neither adding the label nor the call after its removal reached it.
  EXPECT_EQ(sign.shown, "k");
  // 5 March 2024, 03:00 UTC. Month and day are written without leading zeros.
  platform::Services::Get().device->now = 17'096'076'000'000'000;
  EXPECT_EQ(languages.GetLocalTime(), "2024/3/5");
  languages.ChangeLocal(Localization::english);
  EXPECT_EQ(languages.GetLocalTime(), "3/5/2024");
}

}  // namespace
