#pragma once
#include <string>

#include "engine/Fields.h"

namespace Veltharn {

// A stack of elements of one kind.
struct Element {
  Element() = default;
  Element(int element_id, int count) : element_id(element_id), count(count) {}

  int element_id = 0, count = 0;

  int GetGrade() const;  // by the element table
  int GetRewardGrade() const { return grade; }
  std::string ToString() const;  // {"element_id":7,"count":3}

 private:
  int grade = 0;
  FIELDS(engine::NoBase, element_id, count, grade)
};

}  // namespace Veltharn
