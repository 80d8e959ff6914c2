#include "engine/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Veltharn::engine {
namespace {

// A number as it reads, so that 0.145 rounds to 0.15 although its binary value lies a little below.
class Decimal {
 public:
  explicit Decimal(int64_t value) : negative_(value < 0) {
    char text[24];
    const uint64_t size = negative_ ? 0 - static_cast<uint64_t>(value) : static_cast<uint64_t>(value);
    digits_.assign(text, std::to_chars(text, text + sizeof text, size).ptr);
    point_ = static_cast<int>(digits_.size());
  }
  template <std::floating_point T>
  explicit Decimal(T value) : negative_(value < 0) {
    if (!std::isfinite(value)) value = 0;
    char text[40];
    const char* end =
        std::to_chars(text, text + sizeof text, std::fabs(value), std::chars_format::scientific).ptr;
    const char* e = std::find(static_cast<const char*>(text), end, 'e');
    std::copy_if(static_cast<const char*>(text), e, std::back_inserter(digits_),
                 [](char c) { return c != '.'; });
    std::from_chars(e[1] == '+' ? e + 2 : e + 1, end, point_);
    ++point_;
  }

  void ShiftPoint(int places) { point_ += places; }
  // Halves go away from zero.
  void Round(int digits) {
    if (digits >= static_cast<int>(digits_.size())) return;
    const bool up = digits >= 0 && digits_[digits] >= '5';
    digits_.resize(std::max(digits, 0));
    if (!up) return;
    while (!digits_.empty() && digits_.back() == '9') digits_.pop_back();
    if (digits_.empty()) {
      digits_ = "1";
      ++point_;
    } else {
      ++digits_.back();
    }
  }
  std::string Write(int minWhole, int minDecimals, int maxDecimals, bool groups) {
    Round(point_ + maxDecimals);
    const bool zero = digits_.find_first_not_of('0') == digits_.npos;
    std::string whole, decimals;
    for (int i = 0; i < point_; ++i) whole += Digit(i);
    whole.erase(0, whole.find_first_not_of('0'));
    for (int i = static_cast<int>(whole.size()); i < minWhole; ++i) whole = '0' + whole;
    for (int i = 0; i < maxDecimals; ++i) decimals += Digit(point_ + i);
    while (static_cast<int>(decimals.size()) > minDecimals && decimals.back() == '0') decimals.pop_back();
    if (groups)
      for (int i = static_cast<int>(whole.size()) - 3; i > 0; i -= 3) whole.insert(i, 1, ',');
    return (negative_ && !zero ? "-" : "") + whole + (decimals.empty() ? "" : "." + decimals);
  }

 private:
  char Digit(int i) const { return i >= 0 && i < static_cast<int>(digits_.size()) ? digits_[i] : '0'; }
  bool negative_;
  std::string digits_;
  int point_ = 0;  // digits before the decimal point
};

std::string Plain(int64_t number) { return std::to_string(number); }
template <std::floating_point T>
std::string Plain(T number) {
  Decimal decimal(number);
  decimal.Round(sizeof(T) == sizeof(float) ? 7 : 15);
  return decimal.Write(1, 0, 400, false);
}

// "#,0", "00", "0.0#", with a percent sign at the end if need be
bool WritePattern(Decimal number, std::string_view pattern, std::string& out) {
  const bool percent = pattern.ends_with('%');
  if (percent) pattern.remove_suffix(1);
  const size_t point = std::min(pattern.find('.'), pattern.size());
  const std::string_view whole = pattern.substr(0, point);
  const std::string_view decimals = pattern.substr(std::min(point + 1, pattern.size()));
  if (pattern.empty() || whole.find_first_not_of("#,0") != whole.npos ||
      decimals.find_first_not_of("#0") != decimals.npos)
    return false;
  if (percent) number.ShiftPoint(2);
  out += number.Write(static_cast<int>(std::count(whole.begin(), whole.end(), '0')),
                      static_cast<int>(std::count(decimals.begin(), decimals.end(), '0')),
                      static_cast<int>(decimals.size()), whole.find(',') != whole.npos);
  if (percent) out += '%';
  return true;
}

template <class T>
bool Write(T number, std::string_view format, std::string& out) {
  if (format.empty()) {
    out += Plain(number);
    return true;
  }
  const char kind = format[0];
  if (kind != 'N' && kind != 'P' && kind != 'D') return WritePattern(Decimal(number), format, out);
  int digits = 0;
  const auto [end, error] = std::from_chars(format.data() + 1, format.data() + format.size(), digits);
  if (error != std::errc{} || end != format.data() + format.size() || digits < 0 || digits > 99) return false;
  Decimal decimal(number);
  if (kind == 'D') {
    if (std::is_floating_point_v<T>) return false;
    out += decimal.Write(std::max(digits, 1), 0, 0, false);
    return true;
  }
  if (kind == 'P') decimal.ShiftPoint(2);
  out += decimal.Write(1, digits, digits, true);
  if (kind == 'P') out += '%';
  return true;
}

bool Write(const FormatArg& arg, std::string_view format, std::string& out) {
  if (const auto* text = std::get_if<std::string>(&arg.value)) {
    out += *text;
    return true;
  }
  return std::visit(
      [&](const auto& number) {
        if constexpr (std::is_arithmetic_v<std::remove_cvref_t<decltype(number)>>)
          return Write(number, format, out);
        else
          return false;
      },
      arg.value);
}

}  // namespace

bool TryFormat(std::string_view text, std::span<const FormatArg> args, std::string& out) {
  std::string result;
  while (!text.empty()) {
    const size_t brace = std::min(text.find_first_of("{}"), text.size());
    result += text.substr(0, brace);
    text.remove_prefix(brace);
    if (text.empty()) break;
    if (text.size() > 1 && text[0] == text[1]) {
      result += text[0];
      text.remove_prefix(2);
      continue;
    }
    const size_t close = text.find('}');
    if (text[0] == '}' || close == text.npos) return false;
    std::string_view index = text.substr(1, close - 1), format;
    if (const size_t colon = index.find(':'); colon != index.npos) {
      format = index.substr(colon + 1);
      index = index.substr(0, colon);
    }
    size_t i = 0;
    const auto [end, error] = std::from_chars(index.data(), index.data() + index.size(), i);
    if (error != std::errc{} || end != index.data() + index.size() || i >= args.size()) return false;
    if (!Write(args[i], format, result)) return false;
    text.remove_prefix(close + 1);
  }
  out = std::move(result);
  return true;
}

std::string FormatNumber(const FormatArg& number, std::string_view format) {
  std::string out;
  return Write(number, format, out) ? out : std::string();
}

}  // namespace Veltharn::engine
