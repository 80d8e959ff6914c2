#include "core/LocalPrefsKey.h"

#include "core/LocalPrefsHelper.h"

namespace Veltharn::LocalPrefsKey {

void Clear(bool ignoreDeviceKey) {
  auto& prefs = LocalPrefs();
  if (!ignoreDeviceKey) prefs.DeleteKey(krTermsOfServiceKeyName);
  for (const auto key : {roomTypeKeyName,
                         mapTierKeyName,
                         stageTypeKeyName,
                         userRunFirstAppKey,
                         userBadgeKey,
                         userLastReadChatKey,
                         seasonPassNumKey,
                         seasonPassInfoKey,
                         ingameDataKey,
                         rewardDataKey,
                         userStartTime,
                         isUserForceQuitKey,
                         circleRoomItemKey,
                         userRandomBoxUseKey,
                         userEmojiKey,
                         packageCountKey,
                         heroCountKey,
                         itemCountKey,
                         seasonStartTimeKey,
                         userGamePlayKey,
                         timeRewardRecvKey,
                         circleShopBuyItemKey,
                         tierChangeKey,
                         userLastReadRizUdeKey,
                         isUserRizUdeForceQuitKey,
                         lastReadRecordKey,
                         userTutorialRecordKey,
                         emojiNewCount,
                         seasonVersionKey})
    prefs.DeleteKey(key);
  prefs.Save();
}

}  // namespace Veltharn::LocalPrefsKey
