/*
 * Checks stored preferences, locale names, links and ads as a game meets them. The preference
 * tests share a fixture that gives each one a fresh folder and deletes it afterwards, so no test
 * sees another's file. Saved values are read back through a second Preferences object, which shows
 * what really reached the disk. The ad test drives frames by hand to see when callbacks arrive.
 */
#include <sys/stat.h>

#include <fstream>

#include "engine/App.h"
#include "platform/Services.h"

using namespace Veltharn;
using namespace Veltharn::platform;
namespace fs = std::filesystem;

namespace {

class PreferencesTest : public testing::Test {
 protected:
  PreferencesTest() {
    // mkdtemp overwrites the six X in place, so the name has to be a writable buffer.
    std::string name = testing::TempDir() + "veltharnXXXXXX";
    folder = mkdtemp(name.data());
    file = folder / "data" / "preferences.json";
  }
  ~PreferencesTest() override { fs::remove_all(folder); }
  std::string Text() const {
    std::ifstream in(file);
    return {std::istreambuf_iterator<char>(in), {}};
  }
  fs::path folder, file;
};

TEST_F(PreferencesTest, KeepsTypesAcrossSaves) {
  {
    Preferences p(file);
    p.SetInt("badge", -7);
    p.SetFloat("Music", 1);
    p.SetFloat("big", 1e20f);
    // The byte 0xff can't occur in UTF-8, so it comes back as U+FFFD while the valid text around
    // it is kept.
    p.SetString("text", "a\n\"\xff한");
    p.SetInt("gone", 1);
    p.DeleteKey("gone");
    EXPECT_EQ(p.GetInt("badge", 1), -7);
    p.Save();
  }
  const Preferences p(file);
  EXPECT_EQ(p.GetInt("badge"), -7);
  EXPECT_EQ(p.GetFloat("Music"), 1);
  EXPECT_EQ(p.GetFloat("big"), 1e20f);
  EXPECT_EQ(p.GetString("text"), "a\n\"\uFFFD한");
  EXPECT_FALSE(p.HasKey("gone"));
  // Music was stored as a float: asking for an int gives the default 5, not a converted 1.
  EXPECT_EQ(p.GetInt("Music", 5), 5);
  EXPECT_EQ(p.GetString("none", "x"), "x");
  struct stat info;
  ASSERT_EQ(stat(file.c_str(), &info), 0);
  EXPECT_EQ(info.st_mode & 0777, 0600u);
}

TEST_F(PreferencesTest, BelongToOneGameAtATime) {
  EXPECT_TRUE(Preferences::Claim(file));
  EXPECT_FALSE(Preferences::Claim(file));
  EXPECT_TRUE(Preferences::Claim(file.string() + "2"));
}

TEST_F(PreferencesTest, SetsDamagedFilesAside) {
  fs::create_directories(file.parent_path());
  // JSON cut off after its first entry. The temporary stream closes at the end of the statement,
  // so the text is on disk before Preferences reads it.
  std::ofstream(file) << "{\"tag\":\"T7\",";
  testing::internal::CaptureStderr();
  Preferences p(file);
  EXPECT_NE(testing::internal::GetCapturedStderr().find(".damaged1"), std::string::npos);
  p.SetInt("a", 1);
  p.Save();
  EXPECT_TRUE(fs::exists(file.string() + ".damaged1"));
  EXPECT_EQ(Preferences(file).GetInt("a"), 1);
}

TEST_F(PreferencesTest, AFailedSaveLosesNothing) {
  Preferences p(file);
  p.SetInt("a", 1);
  p.Save();
  const std::string old = Text();
  fs::create_directory(file.string() + ".new");  // no draft can be written
  p.SetInt("a", 2);
  p.Save();
  EXPECT_EQ(Text(), old);
  fs::remove(file.string() + ".new");
  // Nothing is set anew here: the 2 has to stay pending through the failed save.
  p.Save();
  EXPECT_EQ(Preferences(file).GetInt("a"), 2);
}

TEST(Device, ReadsLanguages) {
  using L = SystemLanguage;
  // idx_X must not pass for id, so the whole part before the underscore counts.
  const std::pair<const char*, L> cases[] = {{"ko_KR.UTF-8", L::Korean},
                                             {"zh", L::Chinese},
                                             {"zh_TW.UTF-8", L::ChineseTraditional},
                                             {"zh_CN", L::ChineseSimplified},
                                             {"vi", L::Vietnamese},
                                             {"C.UTF-8", L::Other},
                                             {"", L::Other},
                                             {"idx_X", L::Other}};
  for (const auto& [name, language] : cases) EXPECT_EQ(LanguageOf(name), language) << name;
}

TEST(Device, ReadsCountries) {
  // The script in zh_Hant_TW is skipped, @euro is cut off, and a region of digits gives no
  // country.
  const std::pair<const char*, const char*> cases[] = {
      {"ko_KR.UTF-8", "kr"}, {"zh_Hant_TW", "tw"}, {"de_AT@euro", "at"},
      {"C.UTF-8", ""},       {"vi", ""},           {"en_001", ""}};
  for (const auto& [name, country] : cases) EXPECT_EQ(CountryOf(name), country) << name;
}

TEST(Links, OpensOnlyWebAndMail) {
  Links links;
  EXPECT_TRUE(links.Open("HTTPS://a.example/x"));
  EXPECT_TRUE(links.Open("mailto:a@b.example"));
  for (const char* bad : {"file:///etc/passwd", "javascript:1", "-v", "http", "", "/bin/sh", "xhttp://a"})
    EXPECT_FALSE(links.Open(bad)) << bad;
}

TEST(Ads, EarnBeforeTheyCloseInTheNextFrame) {
  engine::App app;
  std::string events;
  auto ad = Services::Get().ads->Make("unit", "");
  ad->onEarned = [&] { events += "earned "; };
  ad->onClosed = [&] {
    events += "closed ";
    // This destroys the ad from within its own callback, so whoever calls onClosed must not touch
    // the ad afterwards.
    ad.reset();
  };
  ad->onFailedToShow = [&] { events += "failed "; };
  ad->Show();
  ad->Load();
  ad->Show();
  EXPECT_FALSE(ad->IsLoaded());
  // Show before Load fails at once, while the events of the second Show wait for a frame.
  EXPECT_EQ(events, "failed ");
  app.Frame(0, 0);
  app.Frame(0, 0);
  EXPECT_EQ(events, "failed earned closed ");
}

}  // namespace
