#include "core/tables/DbCircleLv.h"
#include "core/tables/DbCircleShop.h"
#include "core/tables/DbUserLv.h"
#include "net/NetTest.h"

namespace Veltharn {
namespace {

class CircleTest : public NetTest {
 protected:
  CircleTest() {
    Fill<DbCircleLv>("exp,max_members", {"1,0,4"});
    Fill<DbCircleShop>("cost_point", {"1,10"});
    Fill<DbUserLv>("exp", {"1,0", "2,1", "3,2", "4,3", "5,4"});
  }
  // The player with a rank among three others.
  static std::string Guild(int rank, const std::string& more = "") {
    return R"("circle":{"tag":"G1","members":[{"tag":"T7","rank":)" + std::to_string(rank) +
           R"(},{"tag":"N0","rank":0},{"tag":"M1","rank":1,"request":1003,"request_timer":1},{"tag":"O2","rank":2}])" +
           more + "}";
  }
  static std::string Answer(const std::string& members) {
    return R"({"gem":3,"gold":4,"circle":{"tag":"G1","circle_point":15,"members":[)" + members + "]}}";
  }
  size_t Sent() const { return http->requests.size(); }
};

TEST_F(CircleTest, RanksThatAManagerCanGive) {
  using enum CircleMembership;
  struct Row {
    int own;
    const char* target;
    CircleMembership rank;
    bool allowed;
  };
  for (const Row& row : std::initializer_list<Row>{{1, "N0", General, false},
                                                   {2, "N0", General, true},
                                                   {2, "N0", Rejected, true},
                                                   {2, "N0", Removed, false},
                                                   {2, "M1", Officer, false},
                                                   {3, "M1", Officer, true},
                                                   {3, "N0", Officer, false},
                                                   {3, "M1", Leader, true},
                                                   {2, "O2", General, false},
                                                   {3, "O2", General, true},
                                                   {2, "O2", Removed, false},
                                                   {2, "M1", Removed, true},
                                                   {3, "M1", Reserved, false},
                                                   {3, "M1", None, false},
                                                   {3, "X9", Removed, false}}) {
    SignIn(Guild(row.own));
    data->SetCircleMemberRank(row.target, row.rank, Note());
    EXPECT_EQ(Sent(), row.allowed ? 1u : 0u) << row.own << row.target << static_cast<int>(row.rank);
    EXPECT_EQ(calls, row.allowed ? "" : "no ");
  }
  // The answer must show the new rank.
  for (const int rank : {1, 2}) {
    SignIn(Guild(3));
    http->Answer(Answer(R"({"tag":"T7","rank":3},{"tag":"M1","rank":)" + std::to_string(rank) + "}"));
    data->SetCircleMemberRank("M1", Officer, Note());
    EXPECT_EQ(calls, rank == 2 ? "yes " : "no ");
    EXPECT_EQ(data->GetCircleData()->members.size(), rank == 2 ? 2u : 4u);
  }
  // A full guild takes nobody in.
  Fill<DbCircleLv>("exp,max_members", {"1,0,3"});
  SignIn(Guild(3));
  data->SetCircleMemberRank("N0", General, Note());
  EXPECT_EQ(calls, "no ");
}

TEST_F(CircleTest, Creates) {
  const auto create = [&](const std::string& name) {
    calls.clear();
    data->CreateCircle(1, name, "d", 0, 0, [&](bool success, bool exists) {
      calls = std::to_string(success) + std::to_string(exists);
    });
    return calls;
  };
  SignIn(R"("exp":4,"gem":100)");
  EXPECT_EQ(create("ab") + create("elevenunits"), "0000");
  EXPECT_EQ(Sent(), 0u);
  for (const auto& [answer, outcome] : std::initializer_list<std::pair<std::string, const char*>>{
           {"", "00"},
           {"{}", "01"},
           {Answer(R"({"tag":"B2","rank":3})"), "01"},
           {Answer(R"({"tag":"t7","rank":3})"), "10"}}) {
    http->Answer(answer);
    EXPECT_EQ(create("한글이름"), outcome);
  }
  EXPECT_EQ(data->user()->gem, 3);
  EXPECT_EQ(create("abc"), "00");
}

TEST_F(CircleTest, MembersActions) {
  SignIn(Guild(1, R"(,"circle_point":5)") + R"(,"gold":200,"dust":9)");
  const auto points = [&](bool success, int gained) {
    calls = (success ? "yes " : "no ") + std::to_string(gained);
  };
  data->DonateCircle("O2", points);
  EXPECT_EQ(calls, "no 0");
  data->user()->gold = 199;
  data->DonateCircle("M1", points);
  EXPECT_EQ(calls + std::to_string(Sent()), "no 00");
  data->user()->gold = 200;
  const std::string member = R"({"tag":"T7","rank":1,"attend_timer":)" + std::to_string(Now()) + "}";
  http->Answer(Answer(member));
  data->DonateCircle("M1", points);
  EXPECT_EQ(calls, "yes 10");
  EXPECT_EQ(http->requests.back().body,
            R"({"tag":"T7","cert":"key","circle_tag":"G1","member_tag":"M1","donate_type":0})");
  EXPECT_EQ(data->user()->gold, 4);
  data->AttendCircle(points);
  EXPECT_EQ(calls + std::to_string(Sent()), "no 01");

  http->Answer(Answer(member));
  data->ChatCircle("", Note());
  EXPECT_EQ(calls + http->requests.back().path, "yes /circle/get/");
  http->Answer(Answer(""));
  data->ChatCircle("a\"b", Note());
  EXPECT_EQ(calls, "no ");
  EXPECT_EQ(http->requests.back().body, R"({"tag":"T7","cert":"key","circle_tag":"G1","text":"a\"b"})");

  for (const std::string& left : {member, std::string()}) {
    http->Answer(Answer(left));
    data->LeaveCircle(Note());
    EXPECT_EQ(calls, left.empty() ? "yes " : "no ");
  }
  EXPECT_TRUE(data->GetCircleData()->tag.empty());
  EXPECT_EQ(data->GetCircleData()->circle_point, 15);
}

TEST_F(CircleTest, Searches) {
  SignIn();
  int found = -1;
  const auto note = [&](bool success, const auto& circles) {
    found = success ? static_cast<int>(circles.size()) : -1;
  };
  data->FindCircleWithName("a", note);
  data->FindCircleWithTag("%%%", note);
  EXPECT_EQ(Sent(), 0u);
  http->Answer(R"({"circles":[]})");
  data->FindCircleWithTag("o15", note);
  EXPECT_EQ(found, 0);
  http->Answer(R"({"circles":[{"tag":"G1"},{"tag":"G2"}]})");
  data->FindCircle(true, note);
  EXPECT_EQ(found, 2);
  EXPECT_EQ(http->requests[0].body, R"({"tag":"T7","cert":"key","circle_tag":"OLS"})");
  EXPECT_EQ(http->requests[1].body, R"({"tag":"T7","cert":"key","joinable":"1"})");
  http->Answer("{}");
  data->FindCircle(false, note);
  EXPECT_EQ(found, -1);
}

}  // namespace
}  // namespace Veltharn
