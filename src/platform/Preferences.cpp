#include "platform/Preferences.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cmath>
#include <cstdlib>
#include <fstream>
#include <iterator>

#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Text.h"

namespace Veltharn::platform {

namespace fs = std::filesystem;

namespace {

void MakeFolder(const fs::path& folder) {
  std::error_code error;
  if (fs::create_directories(folder, error)) fs::permissions(folder, fs::perms::owner_all, error);
}

}  // namespace

fs::path Preferences::DefaultFile() {
  const char* data = std::getenv("XDG_DATA_HOME");
  const char* home = std::getenv("HOME");
  const fs::path folder =
      data && *data == '/' ? fs::path(data) : fs::path(home ? home : ".") / ".local/share";
  return folder / "veltharn" / "preferences.json";
}

bool Preferences::Claim(const fs::path& file) {
  if (file.empty()) return true;
  MakeFolder(file.parent_path());
  const int lock = ::open((file.string() + ".lock").c_str(), O_RDONLY | O_CREAT | O_CLOEXEC, 0600);
  return lock < 0 || ::flock(lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

Preferences::Preferences(fs::path file) : file_(std::move(file)) {
  std::error_code error;
  if (!fs::exists(file_, error) && !error) return;
  std::ifstream stream(file_, std::ios::binary);
  const std::string text(std::istreambuf_iterator<char>(stream), {});
  if (stream && Read(text)) return;
  // Never write over what somebody may still want to rescue.
  fs::path aside;
  for (int i = 1; i == 1 || fs::exists(aside, error); ++i)
    aside = file_.string() + ".damaged" + std::to_string(i);
  fs::rename(file_, aside, error);
  if (error) {
    engine::Log("The saved settings in " + file_.string() + " cannot be read. New ones will not be saved.");
    file_.clear();
  } else {
    engine::Log("The saved settings cannot be read and were set aside as " + aside.string());
  }
}

bool Preferences::Read(const std::string& text) {
  const engine::Json json(text);
  engine::JsonItems members(json, engine::JsonItems::Object);
  while (members.Next()) {
    int64_t whole;
    double number;
    std::string_view words;
    Value& value = values_[std::string(members.key)];
    if (members.value.Get(whole))
      value = static_cast<int32_t>(whole);
    else if (members.value.Get(number))
      value = static_cast<float>(number);
    else if (members.value.Get(words))
      value = std::string(words);
  }
  return members.ok();
}

void Preferences::Set(std::string_view key, Value value) {
  const auto found = values_.find(key);
  if (found == values_.end())
    values_.emplace(key, std::move(value));
  else if (found->second == value)
    return;
  else
    found->second = std::move(value);
  changed_ = true;
}

// One invalid byte would make the whole file unreadable.
void Preferences::SetString(std::string_view key, std::string_view value) {
  Set(key, engine::CleanUtf8(std::string(value)));
}

void Preferences::DeleteKey(std::string_view key) {
  const auto found = values_.find(key);
  if (found == values_.end()) return;
  values_.erase(found);
  changed_ = true;
}

void Preferences::Save() {
  if (!changed_ || file_.empty()) return;
  std::string text = "{";
  for (const auto& [key, value] : values_) {
    text += (text.size() > 1 ? ",\n" : "\n") + engine::ToJson(key) + ":";
    const size_t start = text.size();
    text += std::visit([](const auto& v) { return engine::ToJson(v); }, value);
    // A float keeps its point, or it would come back as a whole number.
    if (std::holds_alternative<float>(value) && text.find_first_of(".e", start) == text.npos) text += ".0";
  }
  changed_ = !Write(text + "\n}\n");
}

bool Preferences::Write(const std::string& text) const {
  MakeFolder(file_.parent_path());
  const std::string draft = file_.string() + ".new";
  ::unlink(draft.c_str());
  // The settings hold what signs the player in.
  const int out = ::open(draft.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
  if (out < 0) return false;
  bool ok = true;
  for (size_t done = 0; ok && done < text.size();) {
    const ssize_t n = ::write(out, text.data() + done, text.size() - done);
    if (n > 0) done += n;
    ok = n > 0 || (n < 0 && errno == EINTR);
  }
  ok = ok && ::fsync(out) == 0;
  ok = ::close(out) == 0 && ok;
  ok = ok && ::rename(draft.c_str(), file_.c_str()) == 0;
  if (!ok) ::unlink(draft.c_str());
  return ok;
}

}  // namespace Veltharn::platform
