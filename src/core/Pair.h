/*
 * Two values kept together, value-initialised by default and compared member by member.
 */
#pragma once

namespace Veltharn {

template <class T1, class T2>
struct Pair {
  T1 First{};
  T2 Second{};
  friend bool operator==(const Pair&, const Pair&) = default;
};

}  // namespace Veltharn
