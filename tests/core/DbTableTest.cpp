/*
 * Feeds small CSV texts to a probe table and checks how lines are cut, cells typed, rows keyed and
 * columns bound by name. The three lines of Head come before the column names, so the fourth line
 * is the header and data starts on the fifth. Further tests lay an overlay over a table, switch
 * the language of the text table and turn unreadable JSON into empty containers.
 */
#include "core/DbTable.h"
#include "core/JsonHelper.h"

using namespace Veltharn;

namespace Veltharn {

INT_COLUMNS(DbProbe, id, cost)
FLOAT_COLUMNS(DbProbe, rate)
BOOL_COLUMNS(DbProbe, open)
STR_COLUMNS(DbProbe, icon, absent)
INTARR_COLUMNS(DbProbe, list)
LOCAL_COLUMNS(DbProbe, name)
using DbProbe_Record =
    DbRecord<DbProbe_Int, DbProbe_Float, DbProbe_Bool, DbProbe_Str, DbProbe_IntArr, DbProbe_Local>;

class DbProbe : public DbTable<DbProbe, DbProbe_Record> {
 public:
  static constexpr auto File = "probe";
  // Counts finished reads, so a test can tell a refused text from one that held no rows.
  int reads = 0;

 protected:
  void OnReadCompleted() override { ++reads; }
};

}  // namespace Veltharn

namespace {

const std::string Head = "notes\n5,1,2\n\n";

class DbTableTest : public testing::Test {
 protected:
  DbProbe table;
};

TEST_F(DbTableTest, CutsLinesAndCells) {
  using Lines = std::vector<std::string_view>;
  // Both orders of \r and \n make one break. After c, \n\r ends the line and the next \n ends an
  // empty one; the final \n leaves an empty last line.
  EXPECT_EQ(CsvDbUtil::GetLines("a\r\nb\n\rc\n\r\nd\re\n"), (Lines{"a", "b", "c", "", "d", "e", ""}));
  // A comma inside quotes doesn't cut, and the quotes stay on the cell until it is trimmed.
  EXPECT_EQ(CsvDbUtil::GetLineValues(R"(x,"a,b",,"{""k"":1,""l"":2}")"),
            (Lines{"x", R"("a,b")", "", R"("{""k"":1,""l"":2}")"}));
  // Quotes go from both ends, however many there are, while doubled ones inside stay.
  EXPECT_EQ(CsvDbUtil::TrimFieldValue(R"("say, ""hi""")"), R"(say, ""hi)");
  // A written \n turns into a line break. The backslash of \t is dropped and leaves a t, and \\n
  // still gives a line break.
  EXPECT_EQ(CsvDbUtil::TrimFieldValue(R"(""a\nb\tc\\nd"")"), "a\nbtc\nd");
}

TEST_F(DbTableTest, ReadsTypedCells) {
  table.Read(Head +
             "memo,id,name,icon,rate,open,list,cost\n"
             "memo, 7 ,12,\"a,b\",1.5e1,false,3/x/5, -4 \n"
             ",8,x,,.5, 0,\"3,5\",4x\n"
             ",9,0,i,nan,0");
  EXPECT_EQ(table.GetInt(7, DbProbe_Int::id), 7);
  EXPECT_EQ(table.GetInt(7, DbProbe_Int::cost), -4);
  EXPECT_EQ(table.GetFloat(7, DbProbe_Float::rate), 15.0f);
  EXPECT_EQ(table.GetStr(7, DbProbe_Str::icon), "a,b");
  EXPECT_EQ(table.GetLocalId(7, DbProbe_Local::name), 12);
  // The part x of 3/x/5 is no number and is left out.
  EXPECT_EQ(table.GetIntArr(7, DbProbe_IntArr::list), (std::vector<int32_t>{3, 5}));
  // The word false reads as true, and so does the 0 with a space before it in row 8. The bare 0 of
  // row 9 is false.
  EXPECT_TRUE(table.GetBool(7, DbProbe_Bool::open));
  EXPECT_TRUE(table.GetBool(8, DbProbe_Bool::open));
  EXPECT_FALSE(table.GetBool(9, DbProbe_Bool::open));
  // Slashes part a list, so the quoted 3,5 is one unreadable part.
  EXPECT_TRUE(table.GetIntArr(8, DbProbe_IntArr::list).empty());
  // 4x isn't read as 4: a cell must be a number as a whole. In the same way nan gives 0 below.
  EXPECT_EQ(table.GetInt(8, DbProbe_Int::cost), 0);
  EXPECT_EQ(table.GetFloat(9, DbProbe_Float::rate), 0);
}

TEST_F(DbTableTest, MissingThingsAreNeutral) {
  table.Read(Head + "memo,id\n,7");
  int32_t cost = 5;
  std::string icon = "x";
  // An unknown row returns false and still overwrites the result with 0, so the 5 doesn't survive.
  EXPECT_FALSE(table.TryGetInt(1, DbProbe_Int::cost, cost));
  EXPECT_EQ(cost, 0);
  EXPECT_TRUE(table.TryGetInt(7, DbProbe_Int::cost, cost));
  // The row exists and merely lacks the column: that is a success with a neutral value.
  EXPECT_TRUE(table.TryGetStr(table.GetRecord(7), DbProbe_Str::absent, icon));
  EXPECT_EQ(icon, "");
  EXPECT_EQ(table.GetLocalStr(table.GetRecord(3), DbProbe_Local::name), "");
}

TEST_F(DbTableTest, SkipsAndReportsRowsWithoutKey) {
  testing::internal::CaptureStderr();
  // The empty line and the row without a key cell pass silently. Keys that are no plain int32 are
  // reported: 2147483648 is one above the largest.
  table.Read(Head + "memo,id,cost\n\na,1.5,b\nonly\n,\"4\",1\n,0x10,1\n,2147483648,1\n,3,1\n");
  EXPECT_EQ(testing::internal::GetCapturedStderr(),
            "a 1.5 b  failed to add in DB\n \"4\" 1  failed to add in DB\n 0x10 1  failed to add in DB\n"
            " 2147483648 1  failed to add in DB\n");
  EXPECT_EQ(table.GetKeys(), std::vector<int32_t>{3});
}

TEST_F(DbTableTest, LaterRowsReplaceWholeRecordsAndReadsAddUp) {
  table.Read(Head + "memo,id,cost,icon\n,9,1,a\n,2,2,b\n,9,3");
  EXPECT_EQ(table.GetInt(9, DbProbe_Int::cost), 3);
  // The second row 9 ends before icon, and the a of the first one is not carried over.
  EXPECT_EQ(table.GetStr(9, DbProbe_Str::icon), "");
  table.Read(Head + "memo,id,cost\n,5,8\n,2,7");
  EXPECT_EQ(table.GetKeys(), (std::vector<int32_t>{2, 5, 9}));
  EXPECT_EQ(table.GetInt(2, DbProbe_Int::cost), 7);
  // Keys come sorted, but the records still begin with 9, the first row read.
  EXPECT_EQ(table.GetRecords()[0]->GetKey(), 9);
  // Three lines hold no header, so nothing is read, counted or cleared.
  table.Read("a\nb\nc", false);
  EXPECT_EQ(table.reads, 2);
  EXPECT_TRUE(table.HasData(5));
  // A header without rows is a complete read: it counts, and with true it empties the table.
  table.Read(Head + "memo,id", true);
  EXPECT_EQ(table.reads, 3);
  EXPECT_TRUE(table.GetKeys().empty());
}

// A repeated name further left must not shift the columns after it.
TEST_F(DbTableTest, RepeatedNamesBindTheLeftColumn) {
  table.Read(Head + "x,id,icon,icon,cost\n,7,a,b,5");
  EXPECT_EQ(table.GetStr(7, DbProbe_Str::icon), "a");
  EXPECT_EQ(table.GetInt(7, DbProbe_Int::cost), 5);
}

TEST_F(DbTableTest, OverlayReplacesSingleCells) {
  const std::string rows = Head + "memo,id,icon,cost\n,7,a,5\n,8,b,6";
  table.Read(rows);
  EXPECT_EQ(table.GetInt(7, DbProbe_Int::cost), 5);
  // Changes the cost of row 7 and leaves its icon. Row 9 isn't in the table, and the overlay
  // doesn't add it.
  table.ReadIconData(Head + "memo,id,cost\n,7,50\n,9,1");
  // The second round follows a full new read, which the overlay must survive.
  for (int i = 0; i < 2; ++i) {
    EXPECT_EQ(table.GetInt(7, DbProbe_Int::cost), 50);
    EXPECT_EQ(table.GetStr(7, DbProbe_Str::icon), "a");
    EXPECT_EQ(table.GetInt(8, DbProbe_Int::cost), 6);
    EXPECT_FALSE(table.HasData(9));
    table.Read(rows, true);
  }
}

TEST(DbLocal, KeepsLanguagesApart) {
  DbLocal texts;
  texts.Read(Head + "memo,id,korean,english\n,4,k4,e4\n,5,k5,\n,4,K4");
  std::string text;
  EXPECT_EQ(texts.GetStr(4), "e4");
  // An empty text in the chosen language still counts as found, unlike the missing row 6.
  EXPECT_TRUE(texts.TryGetStr(5, text));
  EXPECT_FALSE(texts.TryGetStr(6, text));
  texts.SetLocal(Localization::korean);
  EXPECT_EQ(texts.GetStr(4), "K4");
  texts.SetLocal(Localization::thai);
  // The header has no Thai column, so in that language row 4 doesn't exist.
  EXPECT_FALSE(texts.HasData(4));
}

TEST(JsonHelper, UnreadableTextsAreEmpty) {
  using Numbers = std::vector<int>;
  EXPECT_EQ(JsonHelper::getJsonArray<int>("[5,7]"), (Numbers{5, 7}));
  EXPECT_EQ(JsonHelper::getJsonList<int>(engine::ToJson(JsonHelper::ListWrapper<int>{{5, 7}})),
            (Numbers{5, 7}));
  EXPECT_EQ(JsonHelper::getJsonDic<int>(R"({"dic":{"a":5}})").at("a"), 5);
  // One bad element empties the whole result: [5,x] doesn't give a 5.
  for (const char* text : {"", "null", "{}", "[5,x]", R"({"list":[5,{}]})", R"({"dic":{"a":5,"b":[]}})"}) {
    EXPECT_TRUE(JsonHelper::getJsonArray<int>(text).empty()) << text;
    EXPECT_TRUE(JsonHelper::getJsonList<int>(text).empty()) << text;
    EXPECT_TRUE(JsonHelper::getJsonDic<int>(text).empty()) << text;
  }
}

}  // namespace
