// Names under which the device keeps the user's own local state.
#pragma once
#include <string_view>

namespace Veltharn::LocalPrefsKey {

using Key = const std::string_view;

// --- choices
inline constexpr Key roomTypeKeyName = "USER_ROOM_TYPE";           // room behind the lobby; -1: none yet
inline constexpr Key mapTierKeyName = "USER_MAP_TIER";             // world of the next race
inline constexpr Key stageTypeKeyName = "USER_STAGE_TYPE";         // kind of the next race
inline constexpr Key userBadgeKey = "USER_BADGE";                  // guild badge last chosen; 1 at first
inline constexpr Key userEmojiKey = "EMOJI_0";                     // the emoticon quick slots, as JSON
inline constexpr Key krTermsOfServiceKeyName = "KR_TERMS_AGREED";  // stays with the device
inline constexpr Key practiceKeyName = "USER_PRACTICE";

// --- a developer's choices; they stay with the device
inline constexpr Key developStageTypeKeyName = "Develop_Stage_Type";  // track of the next race
inline constexpr Key developRizUdeTypeKeyName = "Develop_RizUde_Type";

// --- what the player has seen or done
inline constexpr Key tierChangeKey = "USER_TIER_CHANGE";  // tier last announced
inline constexpr Key userRunFirstAppKey = "USER_FIRST_RUN";
inline constexpr Key userLastReadChatKey = "USER_LAST_READ_CHAT";
inline constexpr Key userLastReadRizUdeKey = "USER_LAST_READ_RIZUDE_TAG";
inline constexpr Key lastReadRecordKey = "LAST_READ_RECORD";
inline constexpr Key circleRoomItemKey = "CIRCLE_ROOM_ITEM_LAST";  // guild level whose decorations were shown
inline constexpr Key packageCountKey = "USER_PACKAGE_COUNT";
inline constexpr Key heroCountKey = "HERO_KEY_COUNT";
inline constexpr Key itemCountKey = "ITEM_KEY_COUNT";
inline constexpr Key emojiNewCount = "EMOJI_COUNT";
inline constexpr Key userStartTime = "USER_START_TIME";
inline constexpr Key seasonStartTimeKey = "SEASON_START_TIME";
inline constexpr Key roomUnlockCheckKey = "ROOM_UNLOCK_{0}";

// --- marks for the steps of the guide
inline constexpr Key timeRewardRecvKey = "TIME_REWARD_RECV";
inline constexpr Key circleShopBuyItemKey = "CIRCLE_SHOP_BUY_ITEM";
inline constexpr Key userTutorialRecordKey = "USER_TUTORIAL_PLAY";
inline constexpr Key userRandomBoxUseKey = "USER_RANDOM_BOX_USE";
inline constexpr Key userGamePlayKey = "USER_GAME_PLAY";
inline constexpr Key userRizUdeGamePlayKey = "USER_GAME_PLAY";  // one mark for both

// --- a race has begun and its result has not been shown
inline constexpr Key isUserForceQuitKey = "USER_FORCE_QUIT";
inline constexpr Key isUserRizUdeForceQuitKey = "USER_RIZUDE_FORCE_QUIT";

// --- kept answers of the server
inline constexpr Key seasonPassNumKey = "SEASON_PASS_NUM";
inline constexpr Key seasonPassInfoKey = "SEASON_PASS_INFO";
inline constexpr Key seasonVersionKey = "SEASON_VERSION";
inline constexpr Key rizudeInfoKey = "RIZUDE_INFO";  // outlives a change of account
inline constexpr Key ingameDataKey = "INGAME_DATA_INFO";
inline constexpr Key rewardDataKey = "REWARD_DATA_INFO";

// Forgets the user, for a change of account, and saves at once.
void Clear(bool ignoreDeviceKey);

}  // namespace Veltharn::LocalPrefsKey
