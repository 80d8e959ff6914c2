/*
 * Prints by explicit length, since a string_view need not end in zero.
 */
#include "engine/Log.h"

#include <cstdio>

namespace Veltharn::engine {

void Log(std::string_view line) {
  std::fprintf(stderr, "%.*s\n", static_cast<int>(line.size()), line.data());
}

}  // namespace Veltharn::engine
