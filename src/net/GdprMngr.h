#pragma once
#include "core/LocalPrefsHelper.h"
#include "core/Mngr.h"

namespace Veltharn {

// Whether the player's country asks for consent, and what the player answered. The answer outlives a change
// of account.
class GdprMngr : public Mngr<GdprMngr> {
 public:
  static engine::Ref<GdprMngr> instance();  // made when there is none

  bool isEu = false, isNoCountryCode = false;
  bool isGDPROptionBtnOn = false;  // consent is given
  bool isGdprPopOn = false;        // consent is to be asked for

  void Init();  // reads the country of the device's network
  bool IsKr() const;
  bool IsEuCountry() const;
  std::string getCountry() const { return LocalPrefs().GetString(CountryKey); }
  void setCountry(const std::string& value) { LocalPrefsHelper::instance().SetString(CountryKey, value); }
  bool getGdprAgree() const { return LocalPrefs().GetInt(AgreeKey, 0) != 0; }
  bool getGdprCheckOn() const { return LocalPrefs().GetInt(CheckOnKey, 1) != 0; }
  void setGdprAgree(bool val) { LocalPrefsHelper::instance().SetBool(AgreeKey, val); }
  void setGdprCheckOn(bool val) { LocalPrefsHelper::instance().SetBool(CheckOnKey, val); }
  void setAgree();
  void setDisAgree();
  void setNoEu();
  bool checkGdprOn();

  void goDetailView() const;
  void gdpr_openUrl(const std::string& url) const;

 protected:
  void InitMngr() override { Init(); }

 private:
  static constexpr std::string_view CountryKey = "GDPR_COUNTRY", AgreeKey = "GDPR_AGREE",
                                    CheckOnKey = "GDPR_CHECK_ON";
  void SetAnswer(bool agree, bool checkOn);
};

}  // namespace Veltharn
