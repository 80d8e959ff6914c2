#pragma once
#include <optional>

#include "core/ui/UiLabel.h"

namespace Veltharn::Run::UI {

// What is left of the race: "3:00".
class PlayTime : public engine::Component {
 public:
  engine::Ref<UiLabel> _time;
  FIELDS(Component, _time)
  void UpdateView();

 private:
  std::string _timeStr;
  std::optional<int> _timeSec;
};

}  // namespace Veltharn::Run::UI
