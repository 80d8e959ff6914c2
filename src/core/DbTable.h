// A data table, read once at start. No lookup fails: a missing row, column or cell gives 0, false or an empty
// text.
//
//   class DbStage : public DbTable<DbStage, DbStage_Record> {
//    public:
//     static constexpr auto File = "stage";
//   };
//   DbStage::instance().GetInt(stageId, DbStage_Int::tier)
#pragma once
#include <memory>
#include <unordered_map>

#include "core/CsvDbUtil.h"
#include "core/DbRecord.h"

namespace Veltharn {

template <class Self, class TRecord>
class DbTable : public IDbTable {
 public:
  static Self& instance() {
    static Self table;
    return table;
  }

  std::string GetClientFilePath() const override {
    std::string path = "DB/db - ";
    return path += Self::File;
  }

  void Clear() final {
    dic_.clear();
    records_.clear();
    ClearKeys();
  }

  void Read(std::string_view input, bool reset = false) final {
    reset ? Clear() : ClearKeys();
    const bool ok = CsvDbUtil::ReadRows(input, TRecord::Names(), [&](int32_t key, auto cells) {
      TRecord*& record = dic_[key];
      if (!record) record = records_.emplace_back(std::make_unique<TRecord>()).get();
      *record = TRecord();
      record->SetKey(key);
      Fill(*record, cells);
    });
    if (!ok) return;
    UpdateIconData();
    OnReadCompleted();
  }

  void ReadIconData(std::string_view input) override {
    iconData_ = input;
    UpdateIconData();
  }

  // Grows with each read, so that what was worked out from the rows can be made again.
  int32_t GetReadCount() const { return reads_; }

  // Ascending.
  const std::vector<int32_t>& GetKeys() const {
    if (keys_.size() != dic_.size()) {
      for (const auto& [key, record] : dic_) keys_.push_back(key);
      std::sort(keys_.begin(), keys_.end());
    }
    return keys_;
  }
  // In the order in which the text names them first.
  const std::vector<std::unique_ptr<TRecord>>& GetRecords() const { return records_; }
  const TRecord* GetRecord(int32_t key) const {
    const auto found = dic_.find(key);
    return found == dic_.end() ? nullptr : found->second;
  }
  bool HasData(int32_t key) const { return dic_.contains(key); }

  // Each takes a key or a record, which may be null, and a column. The `TryGet` forms tell whether the row is
  // there.
#define VH_LOOKUP(Name, Type, Value)                             \
  template <class Row, ColumnOf<ColumnKind::Value> E>            \
  Type Get##Name(Row row, E column) const {                      \
    return Get(row).Get##Name(column);                           \
  }                                                              \
  template <class Row, ColumnOf<ColumnKind::Value> E, class Out> \
  bool TryGet##Name(Row row, E column, Out& value) const {       \
    value = Get##Name(row, column);                              \
    return Find(row) != nullptr;                                 \
  }
  VH_LOOKUP(Int, int32_t, Int)
  VH_LOOKUP(Float, float, Float)
  VH_LOOKUP(Bool, bool, Bool)
  VH_LOOKUP(Str, const std::string&, Str)
  VH_LOOKUP(IntArr, std::vector<int32_t>, IntArr)
  VH_LOOKUP(LocalId, int32_t, Local)
#undef VH_LOOKUP
  template <class Row, ColumnOf<ColumnKind::Local> E>
  const std::string& GetLocalStr(Row row, E column) const {
    return Get(row).GetLocalStr(column);
  }
  // False as well when the language has no such text.
  template <class Row, ColumnOf<ColumnKind::Local> E>
  bool TryGetLocalStr(Row row, E column, std::string& text) const {
    return Get(row).TryGetLocalStr(column, text) && Find(row);
  }

 protected:
  DbTable() = default;
  // Forgets what was worked out from the rows. Runs before each read.
  virtual void ClearKeys() {
    keys_.clear();
    ++reads_;
  }
  virtual void OnReadCompleted() {}

 private:
  const TRecord* Find(int32_t key) const { return GetRecord(key); }
  const TRecord* Find(const TRecord* record) const { return record; }
  template <class Row>
  const TRecord& Get(Row row) const {
    static const TRecord none;
    const TRecord* record = Find(row);
    return record ? *record : none;
  }
  static void Fill(TRecord& record, std::span<const std::string_view> cells) {
    for (size_t i = 0; i < cells.size(); ++i)
      if (cells[i].data()) record.cells()[i].SetRawStr(CsvDbUtil::TrimFieldValue(cells[i]));
  }
  void UpdateIconData() {
    if (iconData_.empty() || dic_.empty()) return;
    CsvDbUtil::ReadRows(iconData_, TRecord::Names(), [&](int32_t key, auto cells) {
      if (const auto found = dic_.find(key); found != dic_.end()) Fill(*found->second, cells);
    });
  }

  std::unordered_map<int32_t, TRecord*> dic_;
  std::vector<std::unique_ptr<TRecord>> records_;
  mutable std::vector<int32_t> keys_;
  std::string iconData_;
  int32_t reads_ = 0;
};

}  // namespace Veltharn
