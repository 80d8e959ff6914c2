#include "Database.h"

#include <utility>

#include "engine/Log.h"

namespace Veltharn::server {

namespace {

// With what SQLite keeps beside it.
void SetAside(const std::filesystem::path& file) {
  std::string aside;
  for (int i = 1; i == 1 || std::filesystem::exists(aside); ++i)
    aside = file.string() + ".damaged" + std::to_string(i);
  for (const char* part : {"", "-wal", "-shm"})
    if (std::filesystem::exists(file.string() + part))
      std::filesystem::rename(file.string() + part, aside + part);
  engine::Log("The saved players cannot be read and were set aside as " + aside);
}

}  // namespace

Database::Database(const std::filesystem::path& file) {
  if (Open(file)) return;
  sqlite3_close(std::exchange(db_, nullptr));
  SetAside(file);
  if (!Open(file)) throw std::runtime_error(file.string() + ": damaged");
}

bool Database::Open(const std::filesystem::path& file) {
  const int opened = sqlite3_open(file.c_str(), &db_);
  // What was answered must outlive a crash of the machine, not only of this program.
  constexpr auto Tables = R"(
    PRAGMA journal_mode = WAL;
    PRAGMA synchronous = FULL;
    CREATE TABLE IF NOT EXISTS account (tag TEXT PRIMARY KEY, user TEXT NOT NULL);
    CREATE TABLE IF NOT EXISTS unreadable (tag TEXT, user TEXT);  -- accounts that somebody may rescue
    -- `own` is the player made on the device, `account` the one who plays there. Keys are kept as digests.
    CREATE TABLE IF NOT EXISTS device (id TEXT PRIMARY KEY, own TEXT NOT NULL, account TEXT NOT NULL, cert TEXT);
    CREATE TABLE IF NOT EXISTS race (
      tag TEXT PRIMARY KEY, account TEXT NOT NULL, stage_type INT, map_tier INT, map_type INT, hero_id INT,
      practice INT, finished INT DEFAULT 0, gold INT DEFAULT 0, elements TEXT DEFAULT '[]');
    CREATE INDEX IF NOT EXISTS running ON race (account) WHERE finished = 0;
    CREATE TABLE IF NOT EXISTS run (
      id INTEGER PRIMARY KEY, account TEXT NOT NULL, speed INT, map_tier INT, map_type INT, record TEXT NOT NULL);
    CREATE INDEX IF NOT EXISTS track ON run (map_tier, map_type, speed);
    CREATE TABLE IF NOT EXISTS league (season INT, account TEXT, point INT, PRIMARY KEY (season, account));
    -- Players as they were when they left a season, or a wrong clock did.
    CREATE TABLE IF NOT EXISTS season (account TEXT, season INT, user TEXT, PRIMARY KEY (account, season));
    CREATE TABLE IF NOT EXISTS circle (tag TEXT PRIMARY KEY, name TEXT NOT NULL UNIQUE, circle TEXT NOT NULL);
    -- Who ever asked to join, and when last.
    CREATE TABLE IF NOT EXISTS applicant (circle TEXT, player TEXT, time INT, PRIMARY KEY (circle, player));
  )";
  sqlite3_busy_timeout(db_, 10'000);  // a second game may use the same file
  if (opened == SQLITE_OK && sqlite3_exec(db_, Tables, nullptr, nullptr, nullptr) == SQLITE_OK) {
    Query check(*this, "PRAGMA quick_check(1)");
    return check.Next() && check.Text(0) == "ok";
  }
  const int fault = db_ ? sqlite3_errcode(db_) : SQLITE_NOMEM;
  if (fault == SQLITE_CORRUPT || fault == SQLITE_NOTADB) return false;
  const std::string why = db_ ? sqlite3_errmsg(db_) : "out of memory";
  sqlite3_close(db_);
  throw std::runtime_error(file.string() + ": " + why);
}

}  // namespace Veltharn::server
