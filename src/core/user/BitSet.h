#pragma once
#include <cstdint>

namespace Veltharn {

// Owned or claimed things are bits id - 1. Ids that have no bit are not set.
constexpr bool HasId(uint32_t flags, int id) { return id >= 1 && id <= 32 && (flags >> (id - 1) & 1); }

}  // namespace Veltharn
