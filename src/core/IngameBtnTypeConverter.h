#pragma once
#include <array>

namespace Veltharn {

// One value for each kind of button in a race, and a default for what is no button.
template <class T>
class IngameBtnTypeConverter {
 public:
  static constexpr int TypeCount = 34;
  explicit IngameBtnTypeConverter(T defaultValue) : _defaultValue(std::move(defaultValue)) { Clear(); }

  void Add(int btnType, T value) {
    if (IsButton(btnType)) _tArr[btnType] = std::move(value);
  }
  const T& Convert(int btnType) const { return IsButton(btnType) ? _tArr[btnType] : _defaultValue; }
  void Clear() { _tArr.fill(_defaultValue); }

 private:
  static bool IsButton(int btnType) { return btnType >= 0 && btnType < TypeCount; }
  std::array<T, TypeCount> _tArr{};
  T _defaultValue;
};

}  // namespace Veltharn
