#pragma once
#include "engine/Fields.h"

namespace Veltharn {

// A place that offers rewarded ads, with what was watched there.
struct Ad {
  Ad() = default;
  explicit Ad(int ad_id) : ad_id(ad_id) {}

  int ad_id = 0;
  int timer = 0;  // of the last viewing
  int count = 0;  // viewings in its period
  FIELDS(engine::NoBase, ad_id, timer, count)

  bool HasAd() const;
  int period() const;  // seconds; 0: none
  int max() const;     // viewings in a period
  bool IsOnPeriod() const;
  bool canRewarded() const;
  int canRestCount() const;  // viewings left in this period
  int restTime() const;      // seconds until the next viewing
  bool isLoaded() const;

 private:
  int cooltime() const;
  int coolRestTime() const;
};

}  // namespace Veltharn
