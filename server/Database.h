// SQLite with bound values. Faults are exceptions: whoever answers a request drops what it has begun.
//
//   for (Query row(db, "SELECT name FROM guild WHERE size > ?", 3); row.Next();) Use(row.Text(0));
#pragma once
#include <sqlite3.h>

#include <concepts>
#include <filesystem>
#include <stdexcept>
#include <string>

namespace Veltharn::server {

struct DiskFull : std::runtime_error {
  using std::runtime_error::runtime_error;
};

class Database {
 public:
  // A damaged file is set aside, and a new one takes its place.
  explicit Database(const std::filesystem::path& file);
  Database(const Database&) = delete;
  ~Database() { sqlite3_close(db_); }

  template <class... Values>
  void Run(const std::string& sql, const Values&... values);

 private:
  friend class Query;
  friend class Transaction;
  bool Open(const std::filesystem::path& file);  // false: damaged
  [[noreturn]] void Fail() const {
    if (sqlite3_errcode(db_) == SQLITE_FULL) throw DiskFull(sqlite3_errmsg(db_));
    throw std::runtime_error(sqlite3_errmsg(db_));
  }
  void Check(int result) const {
    if (result != SQLITE_OK) Fail();
  }
  sqlite3* db_ = nullptr;
};

class Query {
 public:
  template <class... Values>
  Query(Database& db, const std::string& sql, const Values&... values) : db_(db) {
    db.Check(sqlite3_prepare_v2(db.db_, sql.c_str(), -1, &statement_, nullptr));
    int place = 0;
    (Bind(++place, values), ...);
  }
  Query(const Query&) = delete;
  ~Query() { sqlite3_finalize(statement_); }

  bool Next() {
    const int result = sqlite3_step(statement_);
    if (result != SQLITE_ROW && result != SQLITE_DONE) db_.Fail();
    return result == SQLITE_ROW;
  }
  int Int(int column) const { return sqlite3_column_int(statement_, column); }
  std::string Text(int column) const {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement_, column));
    return text ? std::string(text, sqlite3_column_bytes(statement_, column)) : std::string();
  }

 private:
  void Bind(int place, std::integral auto value) { db_.Check(sqlite3_bind_int64(statement_, place, value)); }
  void Bind(int place, const std::string& text) {
    db_.Check(
        sqlite3_bind_text64(statement_, place, text.data(), text.size(), SQLITE_TRANSIENT, SQLITE_UTF8));
  }

  Database& db_;
  sqlite3_stmt* statement_ = nullptr;
};

template <class... Values>
void Database::Run(const std::string& sql, const Values&... values) {
  Query(*this, sql, values...).Next();
}

// Undone unless committed.
class Transaction {
 public:
  explicit Transaction(Database& db) : db_(db) { db.Run("BEGIN IMMEDIATE"); }
  Transaction(const Transaction&) = delete;
  ~Transaction() {
    if (!done_) sqlite3_exec(db_.db_, "ROLLBACK", nullptr, nullptr, nullptr);
  }
  void Commit() {
    db_.Run("COMMIT");
    done_ = true;
  }

 private:
  Database& db_;
  bool done_ = false;
};

}  // namespace Veltharn::server
