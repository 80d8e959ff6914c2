// A player at a chosen moment, with small data tables.
#pragma once
#include "core/ServerTimeUtil.h"
#include "core/tables/Derived.h"
#include "core/user/LiveUser.h"
#include "core/user/User.h"
#include "engine/App.h"
#include "platform/Services.h"

namespace Veltharn {

class CoreTest : public testing::Test {
 protected:
  CoreTest() {
    // Asks for the user at each call, so a test may put another one in place.
    SetLiveUserSource([this] { return user.get(); });
    ServerTimeUtil::instance().SetKoreanDayLimit();
    At(2024, 5, 10);
  }
  ~CoreTest() override {
    // The source holds a pointer to this object and must not outlive it.
    SetLiveUserSource(nullptr);
    for (IDbTable* table : filled_) table->Clear();
  }

  // Unix time of a date in UTC+9.
  static int Time(int year, int month, int day, int hour = 0, int minute = 0, int second = 0) {
    // Midnight in UTC+9 is 15:00 UTC of the day before, hence nine hours less.
    return static_cast<int>(DateTime{year, month, day, hour, minute, second}.ToUnix()) - 9 * 3600;
  }
  void At(int time) {
    // The device clock counts steps of 100 ns, the server clock seconds. Both are set together so
    // that they agree.
    platform::Services::Get().device->now = int64_t{time} * 10'000'000;
    ServerTimeUtil::instance().SetServerTime(time);
  }
  void At(int year, int month, int day, int hour = 0, int minute = 0, int second = 0) {
    At(Time(year, month, day, hour, minute, second));
  }

  // Names of the columns, then rows, each beginning with the key.
  template <class Table>
  Table& Fill(const std::string& columns, std::initializer_list<std::string> rows) {
    // Three empty lines precede the header, as in the data files. The comma before a row leaves
    // its memo cell empty.
    std::string text = "\n\n\nmemo,id," + columns;
    for (const std::string& row : rows) text += "\n," + row;
    Table& table = Table::instance();
    table.Read(text, true);
    // Tables are shared instances that outlive the test, so the destructor empties those filled
    // here.
    filled_.push_back(&table);
    return table;
  }

  template <class T>
  static std::shared_ptr<T> Read(std::string_view json) {
    auto record = std::make_shared<T>();
    EXPECT_TRUE(engine::FromJson(json, *record)) << json;
    return record;
  }

  engine::App app;
  std::shared_ptr<User> user = std::make_shared<User>();

 private:
  std::vector<IDbTable*> filled_;
};

}  // namespace Veltharn
