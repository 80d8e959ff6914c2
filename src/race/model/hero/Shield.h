#pragma once
#include <algorithm>

namespace Veltharn::Run::Model {

// One stored block of damage.
class Shield {
 public:
  static constexpr int MaxCount = 1;

  void AddShield(int count) { _resvd += count; }  // held from the next physics step on
  void UpdateShield() {
    if (_resvd > 0) _count = std::min(_count + _resvd, MaxCount);
    _resvd = 0;
  }
  bool IsOnShield() const { return _count > 0; }
  bool TryCancelDamage() {  // uses the block
    if (_count < 1) return false;
    --_count;
    return true;
  }
  void Clear() { *this = {}; }

 private:
  int _count = 0, _resvd = 0;
};

}  // namespace Veltharn::Run::Model
