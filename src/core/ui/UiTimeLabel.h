#pragma once
#include "core/ui/UiLabel.h"

namespace Veltharn {

// A time in seconds: in words of at most two parts ("1d 2h"), or as a clock.
class UiTimeLabel : public UiLabel {
 public:
  bool withLocal = false;          // words
  bool useHourText = false;        // a clock with hours
  bool showMinSec = false;         // a clock whose minutes count on past 59
  bool isUseRestTimeText = false;  // "... left"
  FIELDS(UiLabel, withLocal, useHourText, showMinSec, isUseRestTimeText)

  void SetDescText(const std::string& text) { _descText = text; }  // shown when no time is left
  void SetTime(int seconds);

 private:
  std::string TimeText(int seconds) const;
  std::string _descText;
};

}  // namespace Veltharn
