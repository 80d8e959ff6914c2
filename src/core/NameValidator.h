// Takes forbidden words out of what players type for others to read. The text passed when it comes back as it
// was.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Routine.h"

namespace Veltharn::NameValidator {

// Called before the start of the routine returns: whoever waits for it marks that first.
using Callback = std::function<void(const std::string& cleaned)>;

// For names: leaves letters, marks and numbers only, and no single Korean letters.
engine::Routine RemoveForbiddenWord(std::string input, Callback callback);
std::string RemoveForbiddenWord(std::string_view input);  // without the step for Korean letters
// For sentences: nothing but the words goes.
engine::Routine CheckForbiddenWord(std::string input, Callback callback);

// Why a name did not pass, as the text that says so.
enum Fault { None = 0, Word = 3228, Blank = 31601, Sign = 31602, KoreanLetter = 31603 };
Fault FindFault(std::string_view name, std::string_view cleaned);

std::u16string FilterWord(const std::vector<std::u16string>& list, std::u16string input);
std::u16string CheckKorean(std::u16string text);

}  // namespace Veltharn::NameValidator
