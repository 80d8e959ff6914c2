#include "core/DbRecord.h"

#include "engine/Fields.h"

namespace Veltharn {

int32_t DbCell::GetInt() const {
  if (number_ != Number::Int) {
    int_ = 0;
    engine::ParseField(raw_, int_);
    number_ = Number::Int;
  }
  return int_;
}

float DbCell::GetFloat() const {
  if (number_ != Number::Float) {
    float_ = 0;
    engine::ParseField(raw_, float_);
    number_ = Number::Float;
  }
  return float_;
}

std::vector<int32_t> DbCell::GetIntArr() const {
  std::vector<int32_t> numbers;
  for (std::string_view rest = raw_;;) {
    const size_t end = rest.find('/');
    if (int32_t number; engine::ParseField(rest.substr(0, end), number)) numbers.push_back(number);
    if (end == rest.npos) return numbers;
    rest.remove_prefix(end + 1);
  }
}

}  // namespace Veltharn
