/*
 * Decides whether to ask for consent and stores the reply. Init must come first: it saves the
 * country and sets the flags that checkGdprOn relies on. The setters then write the reply to the
 * local preferences through SetAnswer, which keeps the option flag in step.
 */
#include "net/GdprMngr.h"

#include "core/SupportTool.h"
#include "engine/Text.h"

namespace Veltharn {

COMPONENT(GdprMngr)

namespace {
constexpr std::string_view eu_country[]{"AT", "BE", "BG", "CY", "CZ", "DE", "DK", "EE", "ES", "FI", "FR",
                                        "GB", "GR", "HR", "HU", "IE", "IT", "LT", "LU", "LV", "MT", "NL",
                                        "PL", "PT", "RO", "SE", "SI", "SK", "IS", "LI", "NO"};
}

engine::Ref<GdprMngr> GdprMngr::instance() {
  if (const auto found = Mngr::instance()) return found;
  return engine::Node::Make("GdprManager").Add<GdprMngr>();
}

void GdprMngr::Init() {
  const std::string country = SupportTool::GetCountryCode();
  setCountry(country);
  isGDPROptionBtnOn = getGdprAgree();
  isEu = IsEuCountry();
  // The text "null" counts as no country, just like an empty one.
  isNoCountryCode = country.empty() || country == "null";
  isGdprPopOn = false;
}

bool GdprMngr::IsKr() const { return engine::EqualsIgnoreCase(getCountry(), "KR"); }
bool GdprMngr::IsEuCountry() const {
  // Only the first two letters count and case does not, so "de" matches "DE"; an empty country
  // matches nothing.
  const std::string country = engine::ToUpperAscii(getCountry().substr(0, 2));
  return std::find(std::begin(eu_country), std::end(eu_country), country) != std::end(eu_country);
}

void GdprMngr::SetAnswer(bool agree, bool checkOn) {
  setGdprAgree(agree);
  setGdprCheckOn(checkOn);
  isGDPROptionBtnOn = agree;
}
void GdprMngr::setAgree() {
  SetAnswer(true, false);
  isGdprPopOn = false;
}
// Leaves the check on, so checkGdprOn can ask again, whereas setAgree and setNoEu end the asking.
void GdprMngr::setDisAgree() { SetAnswer(false, true); }
void GdprMngr::setNoEu() { SetAnswer(false, false); }

bool GdprMngr::checkGdprOn() {
  if (!getGdprCheckOn()) return false;
  if (isNoCountryCode || !IsEuCountry()) {
    setNoEu();
    return false;
  }
  return isGDPROptionBtnOn = isGdprPopOn = true;
}

void GdprMngr::goDetailView() const { gdpr_openUrl(platform::Services::Get().settings.privacyPage); }
void GdprMngr::gdpr_openUrl(const std::string& url) const { platform::Services::Get().links->Open(url); }

}  // namespace Veltharn
