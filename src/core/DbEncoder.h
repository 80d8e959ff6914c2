// How data files, requests and answers are written: mixed bytes in a Base64 of their own. A format, not a
// protection.
#pragma once
#include <string>
#include <string_view>

namespace Veltharn::DbEncoder {

std::string Encode(std::string_view text);
// Bytes that are not written this way are taken as plain text.
std::string Decode(std::string bytes);

}  // namespace Veltharn::DbEncoder
