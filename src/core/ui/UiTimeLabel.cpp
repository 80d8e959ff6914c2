#include "core/ui/UiTimeLabel.h"

#include "core/ui/UIHelper.h"

namespace Veltharn {

WIDGET(UiTimeLabel)

void UiTimeLabel::SetTime(int seconds) {
  constexpr int LOCAL_REST = 3216;
  const std::string time = TimeText(seconds), rest = UIHelper::GetLocalText(LOCAL_REST, time);
  SetText(isUseRestTimeText && !rest.empty() ? rest : time);
}

std::string UiTimeLabel::TimeText(int seconds) const {
  if (seconds < 1) return _descText;
  const int days = seconds / 86400, hours = seconds / 3600, minutes = seconds / 60 % 60;
  if (!withLocal) {
    const std::string clock =
        engine::Format("{0:00}:{1:00}", showMinSec ? seconds / 60 : minutes, seconds % 60);
    return useHourText && !showMinSec ? engine::Format("{0:00}:", hours) + clock : clock;
  }

  struct Part {
    int localId;
    const char* unit;
    int amount;
  };
  // The two largest units that follow each other.
  const Part parts[] = {
      {3262, "d", days}, {3263, "h", hours % 24}, {3264, "m", minutes}, {3265, "s", seconds % 60}};
  const auto text = [](const Part& part) {
    const std::string known = UIHelper::GetLocalText(part.localId, part.amount);
    return known.empty() ? std::to_string(part.amount) + part.unit : known;
  };
  const Part* first = parts;
  while (!first->amount) ++first;
  const bool second = first < parts + 2 && first[1].amount;
  return text(*first) + (second ? " " + text(first[1]) : "");
}

}  // namespace Veltharn
