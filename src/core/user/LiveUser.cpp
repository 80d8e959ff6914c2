/*
 * Holds the two callbacks that upper layers install; until then there is no user and no ad counts
 * as loaded.
 */
#include "core/user/LiveUser.h"

namespace Veltharn {

namespace {
std::function<User*()> liveUser;
std::function<bool()> adLoaded;
}  // namespace

User* LiveUser() { return liveUser ? liveUser() : nullptr; }
void SetLiveUserSource(std::function<User*()> source) { liveUser = std::move(source); }

bool IsAdLoaded() { return adLoaded && adLoaded(); }
void SetAdLoadedSource(std::function<bool()> source) { adLoaded = std::move(source); }

}  // namespace Veltharn
