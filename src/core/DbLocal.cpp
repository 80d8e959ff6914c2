#include "core/DbLocal.h"

#include "core/CsvDbUtil.h"

namespace Veltharn {

DbLocal& DbLocal::instance() {
  static DbLocal table;
  return table;
}

const std::string* DbLocal::Find(int32_t id) const {
  const auto& texts = dics_[static_cast<size_t>(field_)];
  const auto found = texts.find(id);
  return found == texts.end() ? nullptr : &found->second;
}

const std::string& DbLocal::GetStr(int32_t id) const {
  static const std::string none;
  const std::string* text = Find(id);
  return text ? *text : none;
}

bool DbLocal::TryGetStr(int32_t id, std::string& text) const {
  text = GetStr(id);
  return HasData(id);
}

void DbLocal::SetLocal(Localization language) {
  if (static_cast<size_t>(language) < dics_.size()) field_ = language;
}

void DbLocal::Clear() {
  for (auto& texts : dics_) texts.clear();
}

void DbLocal::Read(std::string_view text, bool reset) {
  if (reset) Clear();
  CsvDbUtil::ReadRows(text, LocalizationNames, [&](int32_t id, std::span<const std::string_view> cells) {
    for (size_t i = 0; i < dics_.size(); ++i)
      if (cells[i].data()) dics_[i][id] = CsvDbUtil::TrimFieldValue(cells[i]);
  });
}

}  // namespace Veltharn
