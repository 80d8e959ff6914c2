#include "Database.h"

namespace Veltharn::server {

Database::Database(const std::filesystem::path& file) {
  const int opened = sqlite3_open(file.c_str(), &db_);
  // What was answered must outlive a crash of the machine, not only of this program.
  constexpr auto Tables = R"(
    PRAGMA journal_mode = WAL;
    PRAGMA synchronous = FULL;
    CREATE TABLE IF NOT EXISTS account (tag TEXT PRIMARY KEY, user TEXT NOT NULL);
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
    CREATE TABLE IF NOT EXISTS circle (tag TEXT PRIMARY KEY, name TEXT NOT NULL UNIQUE, circle TEXT NOT NULL);
  )";
  sqlite3_busy_timeout(db_, 10'000);  // a second game may use the same file
  if (opened != SQLITE_OK || sqlite3_exec(db_, Tables, nullptr, nullptr, nullptr) != SQLITE_OK) {
    const std::string why = db_ ? sqlite3_errmsg(db_) : "out of memory";
    sqlite3_close(db_);
    throw std::runtime_error(file.string() + ": " + why);
  }
}

}  // namespace Veltharn::server
