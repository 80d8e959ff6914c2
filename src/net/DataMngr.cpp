/*
 * Starts the local data up and answers for the choices kept on this device. A kept value can be
 * absent or no longer fit, so the getters check it against the player or the tables. Some store
 * the corrected value; StageType only limits what it returns.
 */
#include "net/DataMngr.h"

#include "core/LocalMngr.h"
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/SupportTool.h"
#include "core/tables/DbMapType.h"
#include "core/tables/DbRoom.h"
#include "core/tables/DbStageType.h"
#include "core/user/KeptRecord.h"
#include "core/user/LiveUser.h"

namespace Veltharn {

COMPONENT(DataMngr)

namespace {
constexpr std::string_view KEY_USER_TAG = "VH_USER_TAG";
}

void DataMngr::InitMngr() {
  // Looks the user up on each call, since _user may come to point at another object.
  SetLiveUserSource([] {
    const auto dataMngr = instance();
    return dataMngr ? dataMngr->_user.get() : nullptr;
  });
  LocalMngr::OnLocalTypeSet().Add(this, &DataMngr::RegisterNotifications);
}

void DataMngr::OnStart() {
  LocalNotificationInit();
  AnalyticsStart();
  ResLoader::instance().LoadLocalDb({});
}

void DataMngr::StartLocalDataLoad(const std::function<void(float)>& callback) {
  ResLoader& loader = ResLoader::instance();
  const auto report = [callback](float progress) {
    if (callback) callback(progress);
  };
  // One share more than there are steps: with 9 steps each adds 0.1, so they end near 0.9 and the
  // full 1 is left to the final callback.
  const float step = 1.0f / static_cast<float>(loader.GetLoadingAllSteps(templateStore.get()) + 1);
  loader.LoadAll(
      templateStore.get(), [report, step, done = 0]() mutable { report(step * static_cast<float>(++done)); },
      [report] {
        report(1);
        LocalMngr::instance()->Localize();
      });
}

// The dialogs' texts must be there first.
void DataMngr::ShowDialog(std::function<void(IDataMngrUI&)> show) {
  if (!_ui) return;
  // The load may end after the lobby has gone, so the reference is checked again inside.
  ResLoader::instance().LoadLocalDb([ui = _ui, show = std::move(show)] {
    if (ui) show(*ui.get());
  });
}

std::string DataMngr::GetUserTag() const { return LocalPrefs().GetString(KEY_USER_TAG); }
void DataMngr::SaveUserTag(const std::string& tag) {
  LocalPrefsHelper::instance().SetString(KEY_USER_TAG, tag);
}

// Once signed in, a kept tier above the player's is lowered and stored: 5 with tier 3 becomes 3. A
// lower one stays and makes the race a practice.
int DataMngr::MapTier() {
  constexpr auto Key = LocalPrefsKey::mapTierKeyName;
  if (_user->tag.empty()) return LocalPrefs().GetInt(Key, DbMapType::instance().MinType());
  const int chosen = LocalPrefs().GetInt(Key, _user->tier);
  if (chosen <= _user->tier) return chosen;
  LocalPrefsHelper::instance().SetInt(Key, _user->tier);
  return _user->tier;
}

int DataMngr::UserSelectedStage() {
  constexpr auto Key = LocalPrefsKey::stageTypeKeyName;
  const int chosen = LocalPrefs().GetInt(Key, 0);
  if (chosen > 0) return chosen;
  LocalPrefsHelper::instance().SetInt(Key, DbStageType::defaultStagetType);
  return DbStageType::defaultStagetType;
}

int DataMngr::StageType() const {
  const DbStageType& types = DbStageType::instance();
  const int chosen = LocalPrefs().GetInt(LocalPrefsKey::stageTypeKeyName, types.MinType());
  // With types 1 to 3, a kept 7 gives 3 and a kept 0 gives 1.
  return std::max(types.MinType(), std::min(chosen, types.MaxType()));
}

// A kept room must lie between 0 and both of the player's tiers. Otherwise the last completed room
// in list order within the player's tier is taken, or 1 without any. At tier 3, completed rooms of
// tiers 1, 2 and 4 give the one of tier 2.
int DataMngr::CurrentRoomId() {
  constexpr auto Key = LocalPrefsKey::roomTypeKeyName;
  const int chosen = LocalPrefs().GetInt(Key, -1);
  if (chosen >= 0 && chosen <= _user->tier && chosen <= _user->max_tier) return chosen;
  int shown = 1;
  for (const auto& room : _user->rooms)
    if (room->complete && DbRoom::instance().GetInt(room->room_id, DbRoom_Int::tier) <= _user->tier)
      shown = room->room_id;
  LocalPrefsHelper::instance().SetInt(Key, shown);
  return shown;
}

// Every slot gets an entry, with emoji 0 where none is kept. The reference ends with
// ForgetAccount, which drops the list.
std::vector<EmojiSlotData>& DataMngr::EmojiList() {
  if (_emojiList) return *_emojiList;
  JsonHelper::ListWrapper<EmojiSlotData> kept;
  ReadKept(LocalPrefsKey::userEmojiKey, kept);
  auto& slots = _emojiList.emplace();
  for (int slot = 0; slot < Deck::MAX_EMOJI_SIZE; ++slot) {
    const auto found = std::find_if(kept.list.begin(), kept.list.end(),
                                    [&](const auto& s) { return s.slotId == slot && s.emojiId >= 0; });
    slots.push_back(found == kept.list.end() ? EmojiSlotData{slot, 0} : *found);
  }
  return slots;
}

// The device now belongs to another account.
void DataMngr::ForgetAccount() {
  LocalPrefsKey::Clear(true);
  // Must go along with the kept keys, or EmojiList would still give the former account's slots.
  _emojiList.reset();
  if (IngameDataTool* races = Races()) races->Forget();
}

void DataMngr::GameRestart() {
  if (_ui) _ui.get()->Restart();
}

}  // namespace Veltharn
