/*
 * Cleans text by removing listed words and explains why a name was changed. Each public cleaning
 * function converts UTF-8 to UTF-16, strips what it does not allow and hands the rest to Filter,
 * which reads the word lists anew on each call and runs FilterWord once per list. FindFault works
 * afterwards, on the original name and the cleaned one. The routines never pause, so their
 * callback has run by the time they end.
 */
#include "core/NameValidator.h"

#include "core/CsvDbUtil.h"
#include "core/DbEncoder.h"
#include "core/ResLoader.h"
#include "engine/Text.h"

namespace Veltharn::NameValidator {
namespace {

// Counted in UTF-16 units after OnlyWords: an entry such as "a-" shrinks to "a" and is dropped, as
// are blank lines.
constexpr size_t FILTER_WORD_MIN_LENGTH = 2;
constexpr const char* forbiddenWordFiles[] = {"kor", "eng", "jp", "cn", "ct", "ru", "id", "th",
                                              "vn",  "my",  "pt", "it", "de", "es", "fr"};

std::u16string OnlyWords(std::u16string text) {
  std::erase_if(text, [](char16_t c) { return !engine::IsLetterMarkOrNumber(c); });
  return text;
}

// Each list on its own: an earlier one is not asked again.
std::string Filter(std::u16string text) {
  for (const char* language : forbiddenWordFiles) {
    std::string bytes;
    // A list that cannot be read is skipped, and the other languages still apply.
    if (!ResLoader::ReadText(std::string("DB/forbidden-") + language, bytes)) continue;
    std::vector<std::u16string> words;
    const std::string list = DbEncoder::Decode(std::move(bytes));
    for (const std::string_view line : CsvDbUtil::GetLines(list)) words.push_back(engine::ToUtf16(line));
    text = FilterWord(words, std::move(text));
  }
  return engine::ToUtf8(text);
}

}  // namespace

std::u16string FilterWord(const std::vector<std::u16string>& list, std::u16string input) {
  std::vector<std::u16string> words;
  for (const auto& line : list)
    if (auto word = OnlyWords(line); word.size() >= FILTER_WORD_MIN_LENGTH) words.push_back(std::move(word));
  // What is taken out may join the letters of another word.
  for (;;) {
    // With the word "bad", "babadd" becomes "bad" in the first pass and empty in the second; the
    // third changes nothing and ends the loop.
    std::u16string result = input;
    for (const auto& word : words) result = engine::RemoveIgnoreCase(result, word);
    if (result == input) return result;
    input = std::move(result);
  }
}

std::u16string CheckKorean(std::u16string text) {
  // The block of single Korean letters (Hangul Compatibility Jamo); whole syllables lie elsewhere
  // and stay.
  std::erase_if(text, [](char16_t c) { return c >= 0x3130 && c <= 0x318f; });
  return text;
}

Fault FindFault(std::string_view name, std::string_view cleaned) {
  if (name == cleaned) return None;
  const std::u16string text = engine::ToUtf16(name);
  // Blanks come before signs because OnlyWords would drop a blank too: "a b!" gives Blank, "ab!"
  // gives Sign. What neither these nor the Korean letters explain is put down to a word.
  if (std::ranges::any_of(text, engine::IsBlank)) return Blank;
  if (OnlyWords(text) != text) return Sign;
  return CheckKorean(text) != text ? KoreanLetter : Word;
}

std::string RemoveForbiddenWord(std::string_view input) { return Filter(OnlyWords(engine::ToUtf16(input))); }

engine::Routine RemoveForbiddenWord(std::string input, Callback callback) {
  // Everything unwanted goes before the filter runs, so a word split by signs or single Korean
  // letters is joined again and found.
  const std::string cleaned = Filter(OnlyWords(CheckKorean(engine::ToUtf16(input))));
  if (callback) callback(cleaned);
  co_return;
}

engine::Routine CheckForbiddenWord(std::string input, Callback callback) {
  const std::string cleaned = Filter(engine::ToUtf16(input));
  if (callback) callback(cleaned);
  co_return;
}

}  // namespace Veltharn::NameValidator
