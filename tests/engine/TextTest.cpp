#include "engine/Calendar.h"
#include "engine/Format.h"
#include "engine/Text.h"
#include "engine/Version.h"

using namespace Veltharn::engine;

namespace {

TEST(Text, CountsUtf16Units) {
  EXPECT_EQ(Utf16Length("aé한😀"), 5);
  EXPECT_EQ(ToUtf8(ToUtf16("aé한😀")), "aé한😀");
  EXPECT_EQ(CleanUtf8("a\xff\xc3"), "a\uFFFD\uFFFD");
  EXPECT_EQ(ToUtf8(std::u16string{u'a', 0xd83d}), "a\uFFFD");
}

TEST(Text, ComparesAndRemovesIgnoringCase) {
  EXPECT_TRUE(EqualsIgnoreCase("aB7", "Ab7"));
  EXPECT_TRUE(EqualsIgnoreCase("éß", "Éß"));
  EXPECT_FALSE(EqualsIgnoreCase("ab", "abc"));
  EXPECT_EQ(RemoveIgnoreCase(u"xBADbadBaxДу", u"bad"), u"xBaxДу");
  EXPECT_EQ(RemoveIgnoreCase(u"aДУрак", u"дурак"), u"a");
  EXPECT_EQ(RemoveIgnoreCase(u"a", u""), u"a");
}

TEST(Text, TellsLettersMarksAndNumbers) {
  for (const char16_t c : u"a한ไ๋5٣é") {
    if (c) {
      EXPECT_TRUE(IsLetterMarkOrNumber(c)) << static_cast<int>(c);
    }
  }
  for (const char16_t c : u" _-+€😀") EXPECT_FALSE(IsLetterMarkOrNumber(c)) << static_cast<int>(c);
}

TEST(Text, EscapesAddresses) { EXPECT_EQ(EscapeUrl("a b+é.\n"), "a%20b%2B%C3%A9.%0A"); }

TEST(Format, Numbers) {
  struct {
    FormatArg number;
    const char *format, *text;
  } const cases[] = {
      {0, "#,0", "0"},
      {-1200, "#,0", "-1,200"},
      {1234567, "N0", "1,234,567"},
      {1234.5f, "N1", "1,234.5"},
      {0.125f, "P1", "12.5%"},
      {1, "P1", "100.0%"},
      {5, "D2", "05"},
      {-5, "D2", "-05"},
      {5, "00", "05"},
      {4.1f, "0.00", "4.10"},
      {4.1f, "0.##", "4.1"},
      {0.145f, "0.00", "0.15"},
      {-2.5f, "0", "-3"},
      {-0.4f, "0", "0"},
      {9.996, "0.00", "10.00"},
      {0.04f, "0.0", "0.0"},
      {0.06f, "0.0", "0.1"},
      {16777216.0f, "#,0", "16,777,216"},
      {0.124f, "", "0.124"},
      {5.0f, "", "5"},
      {0.1f + 0.2f, "", "0.3"},
      {123456.789f, "", "123456.8"},
      {1e-5f, "", "0.00001"},
      {INT64_MIN, "", "-9223372036854775808"},
      {5.0f, "D2", ""},
      {5, "x", ""},
      {999.95, "N1", "1,000.0"},
  };
  for (const auto& c : cases) EXPECT_EQ(FormatNumber(c.number, c.format), c.text) << c.format;
}

TEST(Format, Placeholders) {
  EXPECT_EQ(Format("{{{0}}} {1:#,0} {0}", "a{1}", 1500), "{a{1}} 1,500 a{1}");
  for (const char* bad : {"{", "}", "{1}", "{x}", "{0", "{0:Q}", "{-1}", "{0,9}", "{}"}) {
    std::string out = "old";
    const FormatArg args[] = {7};
    EXPECT_FALSE(TryFormat(bad, args, out)) << bad;
    EXPECT_EQ(out, "old");
  }
}

TEST(Calendar, DatesOfEitherSign) {
  EXPECT_EQ(DateTime::FromUnix(951782399), (DateTime{2000, 2, 28, 23, 59, 59}));
  EXPECT_EQ(DateTime::FromUnix(-1), (DateTime{1969, 12, 31, 23, 59, 59}));
  for (const int64_t t : {-2147483648ll, -86400ll, 0ll, 1709600000ll, 2147483647ll})
    EXPECT_EQ(DateTime::FromUnix(t).ToUnix(), t);
}

TEST(Calendar, WeeksStartOnSunday) {
  EXPECT_EQ((DateTime{2024, 1, 1}).WeekOfYear(), 1);  // a Monday
  EXPECT_EQ((DateTime{2024, 1, 6}).WeekOfYear(), 1);
  EXPECT_EQ((DateTime{2024, 1, 7}).WeekOfYear(), 2);
  EXPECT_EQ((DateTime{2023, 1, 7}).WeekOfYear(), 1);  // the year began on a Sunday
  EXPECT_EQ((DateTime{2000, 12, 31}).WeekOfYear(), 54);
}

TEST(Version, ComparesPartByPart) {
  auto v = [](const char* text) { return *Version::Parse(text); };
  EXPECT_LT(v("1.2"), v("1.2.0"));
  EXPECT_LT(v("1.9.3"), v("1.10"));
  EXPECT_EQ(v("1.2.3.4"), v("1.02.3.4"));
  for (const char* bad : {"", "1", "1.", ".1", "1.2.3.4.5", "1.-2", "1.a", "1.2 ", "1.2147483648"})
    EXPECT_FALSE(Version::Parse(bad)) << bad;
}

}  // namespace
