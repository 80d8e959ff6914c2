// Season pass and shop.
#include "core/tables/DbShop.h"
#include "net/DataMngr.h"
#include "platform/Services.h"

namespace Veltharn {

// Asked as About::Other, so ReadAnswer leaves the player unread and the merge step takes the pass
// from the JSON itself.
void DataMngr::GetSeasonPassInfo(bool background, Callback callback) {
  if (_user->tag.empty()) return Tell(callback, false);
  Post({.path = "/seasonpass/get/",
        .body = Body(),
        .needs = "season_num",
        .merge =
            [this](Answer& a) {
              SeasonPass pass;
              if (!a.json.Read(pass)) return false;
              SeasonPass& own = _user->season_pass;
              // If this was request 5 and a player answer to request 6 is already in, 5 < 6 and
              // only infos is taken over; with another season_num the whole pass is replaced.
              if (a.number < _newest.number && pass.season_num == own.season_num)
                own.infos = std::move(pass.infos);  // rewards may have been claimed since
              else
                own = std::move(pass);
              return own.SaveInfo();
            },
        .send = SendIn(background),
        .clearRewards = false,
        .about = About::Other},
       std::move(callback));
}

void DataMngr::GetSeasonPass(bool isFree, int pass_id, Callback callback) {
  SeasonPass& pass = _user->season_pass;
  if (pass.needToLoad()) pass.LoadInfo();
  // The pass is loaded before this check, which refuses without sending anything.
  if (pass.needToUpdate() || !(isFree ? pass.CanFreeReward(pass_id) : pass.CanPassReward(pass_id)))
    return Tell(callback, false);
  Post({.path = isFree ? "/seasonpass/free/" : "/seasonpass/pass/", .body = Body({{"pass_id", pass_id}})},
       std::move(callback));
}

void DataMngr::Buy(int shop_id, Callback callback) {
  const RewardPack* cost = DbShop::instance().GetCost(shop_id);
  // Any month premium that still runs will do.
  if (!cost || _user->gold < cost->gold || _user->gem < cost->gem ||
      (cost->month_premium > 0 && _user->GetMonthPremiumCount() < 1))
    return Tell(callback, false);
  // The merge step holds the bare cost pointer until the answer comes, so the table entry must
  // outlive the request. The purchase is logged only once Replace has accepted the answer.
  Post({.path = "/shop/buy/",
        .body = Body({{"shop_id", shop_id}}),
        .merge =
            [this, shop_id, cost](Answer& a) {
              if (!Replace(a, cost)) return false;
              platform::Services::Get().analytics->Log("shop_buy", "shop_id", shop_id);
              return true;
            }},
       std::move(callback));
}

}  // namespace Veltharn
