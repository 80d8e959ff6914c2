// A text that the player edits. Without `wrap` or `lines` it is one line, which scrolls with the caret.
//
//   <InputField sprite="input_field" size="32" width="500" height="70" limit="12" hint="#hint">
//     <Label id="hint" text="Your name" stretch="xy"/>  </InputField>
#pragma once
#include "engine/Signal.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"

namespace Veltharn::engine {

class InputField : public Label, public IPointerClick, public ITyping {
 public:
  InputField();
  Signal<const std::string&> onChanged;  // also when code changes the text
  Signal<> onEnter;                      // instead of the screen, if it has a handler
  Ref<Node> hint;                        // shown while there is no text
  int limit = 0;                         // in UTF-16 units; 0: none
  bool lines = false;                    // Enter begins a new line
  Vec2 pad{16, 8};
  FIELDS(Label, hint, limit, lines, pad)

  void SetText(std::string_view t) override;
  bool typing() const;

  static void Prepare(Node& node) { node.GetOrAdd<Image>(); }
  void OnEnable() override;
  void OnDisable() override;
  void Draw(Painter& painter) override;
  void OnPointerClick(const PointerEvent& e) override;
  void OnKey(Key key) override;
  void OnText(const std::string& typed) override;
  void OnCompose(const std::string& text) override;
  void OnFocusLost() override;

 protected:
  const std::string& Displayed() const override { return composed_.empty() ? text : displayed_; }
  Box TextBox() const override;

 private:
  void Replace(uint32_t begin, uint32_t end, std::string_view with);
  std::string Accepted(std::string_view typed, int room) const;
  void Changed();
  void ShowHint();
  void MoveToLine(int by);
  void HandOver(Key key);
  Vec2 PlaceOf(uint32_t at) const;  // top left corner of the caret, in the node's frame
  uint32_t At(Vec2 place) const;
  Box ScrolledBox() const;

  std::string composed_, displayed_;  // what the input method still works on, and the text with it
  uint32_t caret_ = 0;
  Vec2 scroll_;
  double shownSince_ = 0;
};

}  // namespace Veltharn::engine
