// The asset build must stop on faults that would only show as a blank label or a missing reward.
#include <cstdio>
#include <filesystem>
#include <fstream>

namespace {

namespace fs = std::filesystem;

// Each test changes its own copy of the tables and texts, and the built check_assets program
// judges that copy.
class ContentTest : public testing::Test {
 protected:
  void SetUp() override {
    // The process id keeps test programs that run side by side out of each other's folder.
    folder_ = fs::path(testing::TempDir()) / ("content" + std::to_string(getpid()));
    // Leftovers under the same id would make the copies below throw, as fs::copy doesn't overwrite
    // by default.
    fs::remove_all(folder_);
    const fs::path assets = fs::path(VELTHARN_SOURCE_DIR) / "assets";
    fs::create_directories(folder_ / "scenes");
    fs::copy(assets / "tables", folder_ / "tables");
    fs::copy(assets / "texts.csv", folder_);
    // The tests don't change sprites, so a link is enough. remove_all deletes the link and not
    // what it points to.
    fs::create_symlink(assets / "sprites", folder_ / "sprites");
  }
  void TearDown() override { fs::remove_all(folder_); }

  static std::string Load(const fs::path& file) {
    std::ifstream in(file);
    return {std::istreambuf_iterator<char>(in), {}};
  }
  std::string Check() {
    // popen hands over standard output alone, so the error stream is led into it.
    const std::string command =
        std::string(VELTHARN_BINARY_DIR "/tools/check_assets ") + folder_.string() + " 2>&1";
    std::string output;
    FILE* pipe = popen(command.c_str(), "r");
    for (int c; (c = fgetc(pipe)) != EOF;) output += static_cast<char>(c);
    // Exit code and output must agree: zero exactly when nothing was printed.
    EXPECT_EQ(pclose(pipe) == 0, output.empty());
    return output;
  }

  fs::path folder_;
};

TEST_F(ContentTest, TellsFileRowAndColumnOfFaults) {
  ASSERT_TRUE(fs::exists(VELTHARN_BINARY_DIR "/tools/check_assets")) << "comes with a whole build";
  // The unchanged copy has to pass, or a fault found below could come from the assets themselves.
  EXPECT_EQ(Check(), "");
  const struct {
    const char *file, *from, *to, *fault;
  } cases[] = {
      {"tables/tier.csv", ",2,200,2,", ",2,200,99,", "tables/tier.csv:6: box_id: no row 99 in box"},
      {"tables/tier.csv", ",2,200,2,", ",2,0,2,", "tables/tier.csv:6: point: not above the row before"},
      {"tables/tier.csv", "point_advantage", "point_advantag",
       "tables/tier.csv:5: point_advantag: the game knows no"},
      {"tables/quest.csv", "\"gem\"", "\"gems\"", "tables/quest.csv:5: reward: unknown key \"gems\""},
      {"tables/quest.csv", "5}", "5", "tables/quest.csv:5: reward: not the JSON"},
      {"tables/element.csv", "element_01", "element_99",
       "tables/element.csv:5: icon: no sprite \"element_99\""},
      {"tables/element.csv", ",15001", ",35001", "tables/element.csv:5: name: no text 35001"},
      {"tables/item_lv.csv", ",1,5,80", ",1,5,8O", "tables/item_lv.csv:5: gold1: \"8O\" is no number"},
      {"texts.csv", "받기 ({0})", "받기 ({1})", "korean: other placeholders than in english"},
      {"texts.csv", "Permata", "", "texts.csv:6: indonesian: no text"},
  };
  for (const auto& [file, from, to, fault] : cases) {
    const std::string good = Load(folder_ / file);
    std::string bad = good;
    // Once the assets no longer hold the text to replace, the case tests nothing, and replace
    // would throw at npos.
    ASSERT_NE(bad.find(from), bad.npos) << from;
    // The unnamed stream closes at the end of the statement, so the checker reads a complete file.
    std::ofstream(folder_ / file) << bad.replace(bad.find(from), std::strlen(from), to);
    EXPECT_THAT(Check(), testing::HasSubstr(fault));
    // Puts the good file back, so that the next case has a single fault.
    std::ofstream(folder_ / file) << good;
  }
  // A text id counts even inside an XML comment, and the report names its line, the second.
  std::ofstream(folder_ / "scenes/a.xml") << "<Node>\n<!-- localId=\"35001\" -->\n</Node>";
  EXPECT_THAT(Check(), testing::HasSubstr("scenes/a.xml:2: no text 35001"));
}

}  // namespace
