// The player's language: chosen at the first start from the system's, changed in the settings.
#pragma once
#include "core/DbLocal.h"
#include "core/Mngr.h"
#include "engine/Format.h"
#include "engine/Signal.h"
#include "engine/ui/Label.h"
#include "platform/Device.h"

namespace Veltharn {

struct CommonFontParam {
  std::string font;  // empty: labels keep theirs
  engine::FontLook fontStyle = engine::FontLook::Normal;
  FIELDS(engine::NoBase, font, fontStyle)
};
using CommonFontParams = std::vector<CommonFontParam>;  // by language; may be shorter

// A label that follows the language. Without arguments it keeps its own.
class IUiLocalLabel {
 public:
  virtual ~IUiLocalLabel() = default;
  virtual void Localize(Localization language, const CommonFontParams& commonFontParams,
                        const engine::FormatArgs& args) = 0;
};

class LocalMngr : public Mngr<LocalMngr> {
 public:
  CommonFontParams commonFontParams;
  FIELDS(engine::Component, commonFontParams)

  // After the language was set, also to the one it was.
  static engine::Signal<>& OnLocalTypeSet();

  bool ChangeLocal(Localization language);  // false when it is the present one
  void SetLocalType(Localization language, bool skipSave);
  Localization GetLocalType() const { return DbLocal::instance().GetLocal(); }
  static Localization GetSystemLangauge();

  void Localize() { LocalizeLabelList(_localLabelList, GetLocalType()); }
  void AddLocalLabel(IUiLocalLabel* label);
  void RemoveLocalLabel(const IUiLocalLabel* label);
  void LocalizeLabelList(std::vector<engine::Ref<IUiLocalLabel>> labels, Localization language) const;

  std::string GetLocalTime() const;  // today's date

  void OnStart() override;

 private:
  std::vector<engine::Ref<IUiLocalLabel>> _localLabelList;
};

}  // namespace Veltharn
