#pragma once
#include "engine/Format.h"

namespace Veltharn::Outgame {

// Writes a value and how it has changed, for a debug text: "speed 5.50 [0.50]".
class DumpChange {
 public:
  explicit DumpChange(std::string title) : _title(std::move(title)) {}
  void Set(float value, std::string* sb) {
    if (sb) *sb += engine::Format("{0} {1:0.00} [{2:0.00}]    ", _title, value, value - _last);
    _last = value;
  }

 private:
  std::string _title;
  float _last = 0;
};

}  // namespace Veltharn::Outgame
