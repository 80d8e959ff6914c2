#pragma once
#include <string>
#include <vector>

namespace Veltharn::Outgame {

// What the elements of a list of numbers are called where scenes are edited.
struct NamedIntArrayAttribute {
  std::vector<std::string> names;
};

}  // namespace Veltharn::Outgame
