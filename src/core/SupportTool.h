#pragma once
#include <string>
#include <string_view>

namespace Veltharn {

namespace UUID {
// Version 1: time, clock sequence and six random bytes, in capitals. It signs the player in.
std::string Create_UUID();
}  // namespace UUID

namespace SupportTool {

constexpr std::string_view KEY_UUID = "VH_UUID";

// The device's own identifier, made once. Never log it.
std::string UUID_LONG();
std::string UUID_SHORT();  // its last group

// A tag as the player may have misread it: look-alikes become the symbols that tags are made of, the rest
// goes.
std::string ValidateTag(std::string_view text);
std::string GetCountryCode();  // of the mobile network; empty without one
bool IsKoreanLocalization();
std::string EscapeURL(std::string_view text);

void ContactSupport();
void OpenMarketPage();
void OpenFacebookPage();

}  // namespace SupportTool
}  // namespace Veltharn
