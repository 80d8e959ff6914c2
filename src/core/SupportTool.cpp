/*
 * Makes and stores the device identifier, turns typed tags into their proper symbols, and opens
 * support mail and web pages through the platform's link service. `UUID_SHORT` goes through
 * `UUID_LONG`, so whichever is called first creates the identifier if preferences hold none.
 */
#include "core/SupportTool.h"

#include "core/DbLocal.h"
#include "core/LocalPrefsHelper.h"
#include "core/user/LiveUser.h"
#include "core/user/User.h"
#include "engine/Text.h"

namespace Veltharn {

std::string UUID::Create_UUID() {
  // Time is counted in ticks of 100 nanoseconds, as version 1 identifiers need; the second
  // constant moves the epoch from 1970 back to October 1582.
  constexpr int64_t Second = 10'000'000;
  constexpr int64_t From1582To1970 = 122'192'928'000'000'000;
  const platform::Device& device = *platform::Services::Get().device;
  const int64_t local = device.Now() + device.LocalOffset() * Second;
  const auto time = static_cast<uint64_t>(local + From1582To1970);
  // One step of a linear congruential generator, of which 15 bits are kept. Calls within the same
  // second get the same sequence, so there only time and node differ.
  const uint64_t seed = static_cast<uint64_t>(local / Second) * 214013 + 2531011;
  const auto sequence = static_cast<uint32_t>(seed >> 16 & 0x7fff);
  uint8_t node[6];
  device.RandomBytes(node, sizeof node);

  char text[37];
  // Fixed bits go in here: 0x1000 is the version, 0x80 the variant, and the lowest bit of the
  // first node byte marks a node that is no hardware address. The 36 characters and the terminator
  // fill `text` exactly.
  std::snprintf(text, sizeof text, "%08X-%04X-%04X-%02X%02X-%02X%02X%02X%02X%02X%02X",
                static_cast<uint32_t>(time), static_cast<uint32_t>(time >> 32 & 0xffff),
                static_cast<uint32_t>(time >> 48 | 0x1000) & 0xffff, (sequence >> 8 & 0x3f) | 0x80,
                sequence & 0xff, node[0] | 1, node[1], node[2], node[3], node[4], node[5]);
  return text;
}

namespace SupportTool {

std::string UUID_LONG() {
  std::string id = LocalPrefs().GetString(KEY_UUID);
  if (id.empty()) {
    // Stored as soon as it is made; otherwise the next call would make a different one.
    id = UUID::Create_UUID();
    LocalPrefsHelper::instance().SetString(KEY_UUID, id);
  }
  return id;
}

std::string UUID_SHORT() {
  const std::string id = UUID_LONG();
  return id.size() < 13 ? id : id.substr(id.size() - 12);
}

std::string ValidateTag(std::string_view text) {
  // The two strings pair up by position and must stay equally long. "b0-1q" becomes "8OL9": the
  // dash is not in `Read` and drops out.
  constexpr std::string_view Read = "01I5BQU26789CJKLOPRSTVX";
  constexpr std::string_view Meant = "OLLS89V26789CJKLOPRSTVX";
  std::string tag;
  for (const char c : engine::ToUpperAscii(text))
    if (const size_t i = Read.find(c); i != Read.npos) tag += Meant[i];
  return tag;
}

std::string GetCountryCode() { return platform::Services::Get().device->country; }

bool IsKoreanLocalization() { return DbLocal::instance().GetLocal() == Localization::korean; }

std::string EscapeURL(std::string_view text) { return engine::EscapeUrl(text); }

void ContactSupport() {
  const platform::Services& services = platform::Services::Get();
  const bool korean = IsKoreanLocalization();
  const User* user = LiveUser();
  const std::string subject = korean ? "버그 리포트 / 기타 문의사항" : "Bug report / other questions";
  const std::string body =
      korean ? "이 곳에 내용을 작성해주세요.\n\n\n\n"
             : "Please fill in the content here.\n\n\n\n________\nUserTag : " + (user ? user->tag : "") +
                   "\nDevice Model : " + services.device->model + "\nDevice OS : " + services.device->system +
                   "\nVersion : " + services.settings.version + "\n________";
  // Subject and body are escaped separately, so that their spaces and line breaks cannot break up
  // the query of the link.
  services.links->Open("mailto:" + services.settings.supportMail + "?subject=" + EscapeURL(subject) +
                       "&body=" + EscapeURL(body));
}

void OpenMarketPage() {
  const platform::Services& services = platform::Services::Get();
  services.links->Open(services.settings.storePage);
}
void OpenFacebookPage() {
  const platform::Services& services = platform::Services::Get();
  services.links->Open(services.settings.socialPage);
}

}  // namespace SupportTool
}  // namespace Veltharn
