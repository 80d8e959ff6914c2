// What the records ask of the layers above them.
#pragma once
#include <functional>

namespace Veltharn {

struct User;

// The account that plays on this device; null while no data manager runs. Rules about paying read it, whoever
// owns the record.
User* LiveUser();
void SetLiveUserSource(std::function<User*()> source);

// Whether a rewarded ad can be shown at once.
bool IsAdLoaded();
void SetAdLoadedSource(std::function<bool()> source);

}  // namespace Veltharn
