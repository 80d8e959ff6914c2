#include "core/ui/UiLocalLabel.h"

#include "core/ui/UIHelper.h"

namespace Veltharn {

COMPONENT(UiLocalLabel)
WIDGET(LocalText)

void UiLocalLabel::OnCreate() {
  if (!_label) _label = Get<UiLabel>();
}

void UiLocalLabel::OnEnable() {
  const auto languages = LocalMngr::instance();
  if (!languages) return Localize(DbLocal::instance().GetLocal(), {}, {});
  languages->AddLocalLabel(this);
  Localize(_args);
}

void UiLocalLabel::OnDisable() { LocalMngr::instance()->RemoveLocalLabel(this); }

void UiLocalLabel::Localize(const engine::FormatArgs& args) {
  if (const auto languages = LocalMngr::instance())
    Localize(languages->GetLocalType(), languages->commonFontParams, args);
}

void UiLocalLabel::Localize(Localization language, const CommonFontParams& commonFontParams,
                            const engine::FormatArgs& args) {
  if (!_label) return;
  if (!args.empty()) _args = args;
  if (const auto index = static_cast<size_t>(language);
      index < commonFontParams.size() && !commonFontParams[index].font.empty()) {
    _label->font = commonFontParams[index].font;
    _label->style = commonFontParams[index].fontStyle;
  }
  std::string text, filled;
  if (localId <= 0 || !DbLocal::instance().TryGetStr(localId, text)) return;
  if (!engine::TryFormat(text, _args, filled)) return;
  _label->SetText(colorCode.empty() ? filled : UIHelper::GetColorText(colorCode, filled));
}

void UiLocalLabel::SetColor(const std::string& color) {
  engine::Color parsed;
  if (!engine::ParseField(color, parsed)) return;
  colorCode = color;
  Localize(_args);
}

}  // namespace Veltharn
