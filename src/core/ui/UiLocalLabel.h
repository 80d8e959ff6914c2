#pragma once
#include "core/LocalMngr.h"
#include "core/ui/UiLabel.h"

namespace Veltharn {

// Fills its node's label with a text of the player's language, now and whenever that changes.
//
//   <UiLabel size="40"> <UiLocalLabel localId="30001"/> </UiLabel>
class UiLocalLabel : public engine::Component, public IUiLocalLabel {
 public:
  engine::Ref<UiLabel> _label;  // its own node's, unless set
  int localId = 0;              // 0: none
  std::string colorCode;        // of the whole text, such as "#66ff00"
  FIELDS(Component, _label, localId, colorCode)

  // An empty list keeps the present arguments.
  void Localize(Localization language, const CommonFontParams& commonFontParams,
                const engine::FormatArgs& args) override;
  void Localize(const engine::FormatArgs& args);
  void SetColor(const std::string& color);  // ignores what is no colour

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  engine::FormatArgs _args{0};
};

// The same in one element: <LocalText localId="30001" size="40"/>
class LocalText : public UiLabel {
 public:
  static void Prepare(engine::Node& node) { node.GetOrAdd<UiLocalLabel>(); }
};

}  // namespace Veltharn
