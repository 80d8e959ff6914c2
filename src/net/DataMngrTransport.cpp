/*
 * Sends the game's requests and merges their answers into the player. Post numbers a request and
 * hands it to HttpRequest, a routine that encodes and posts the body, waits frame by frame and
 * decodes the answer. Post's callback then reads it, compares it with _newest, renews it if a
 * later request has overtaken it, merges it and tells the caller. _awaited holds the changes still
 * under way, and _refused is set only while the caller is being told.
 */
#include "core/DbEncoder.h"
#include "core/ui/UIHelper.h"
#include "engine/Text.h"
#include "net/DataMngr.h"
#include "platform/Services.h"

namespace Veltharn {

using platform::HttpAnswer;
using platform::Services;

engine::RoutineHandle DataMngr::StartPostHttp(const std::string& uri, const std::string& bodyJson,
                                              const AnswerCallback& callback, Send send) {
  // While this is inactive no routine starts, but the callback still runs at once without text, so
  // Post can release its _awaited entry and the caller hears of the failure.
  if (active()) return StartRoutine(HttpRequest(uri, bodyJson, callback, send));
  callback({});
  return {};
}

// Results of races are tried several times, of which the player sees the last alone.
engine::Routine DataMngr::HttpRequest(std::string uri, std::string bodyJson, AnswerCallback callback,
                                      Send send) {
  const Services& services = Services::Get();
  int tries = send == Send::ThreeTries ? HttpPostTryCount : 1;
  const engine::Ref<engine::Node> asked = engine::App::Get().activeScene().root();
  // Nothing is shown while further tries remain: with a count of 3 the first two go unseen. The
  // scene is compared afresh at each call, as the player may move on during the wait.
  const auto isSeen = [&] {  // in a race only what the race itself asks
    engine::App& app = engine::App::Get();
    engine::Node& here = app.activeScene().root();
    return send != Send::Background && tries == 1 &&
           (&here == asked.get() || &here == &app.scenes().front()->root());
  };
  for (;; --tries) {
    IDataMngrUI::RequestingKey key;
    std::shared_ptr<const HttpAnswer> answer;  // none: there is no network
    if (services.reachability->Reachable()) {
      if (_ui && isSeen()) key = _ui.get()->ShowRequesting(true);
      answer =
          services.http->Post(platform::WithPath(services.settings.server, uri), DbEncoder::Encode(bodyJson));
      // Polled once a frame. If the player leaves the scene the key is given up early, while the
      // request itself runs on.
      while (answer->result == HttpAnswer::Running) {
        if (!isSeen()) key = {};
        co_await engine::NextFrame{};
      }
    }
    std::optional<std::string> text;
    if (answer && answer->result == HttpAnswer::Success) text = DbEncoder::Decode(answer->body);
    // An empty text is tried again like a failure, but on the last try it goes to the callback and
    // no dialog follows.
    if (tries > 1 && (!text || text->empty())) {
      co_await engine::RealSeconds{1};
      continue;
    }

    callback(text);
    if (text || !isSeen()) co_return;
    // In place of what the caller says.
    if (!answer)
      ShowDialog(&IDataMngrUI::ShowInternetNotReachable);
    else if (answer->result == HttpAnswer::NetworkError)
      ShowDialog(&IDataMngrUI::ShowNetworkError);
    else if (answer->status != HttpAnswer::StorageFull)
      ShowDialog(&IDataMngrUI::ShowHttpError);
    else
      ShowDialog([](IDataMngrUI& ui) {
        ui.ShowMsgDialog(
            UIHelper::GetNotice(), UIHelper::GetLocalText(31500), [&ui] { ui.Restart(); }, true);
      });
    co_return;
  }
}

std::string DataMngr::Body(std::initializer_list<SimpleJsonPair> pairs) const {
  // The player's tag and cert come first, then the pairs in the order given, as in
  // {"tag":"..","cert":"..","shop_id":7}.
  std::vector<SimpleJsonPair> all{{"tag", _user->tag}, {"cert", _user->cert}};
  all.insert(all.end(), pairs);
  return SimpleJson(all);
}

// What guild members gave since the last answer was neither bought nor won with this one.
static void TakeDonations(User& user, const Circle& now) {
  // Only a change within the same request counts, hence the equal timers. If the donation was 20
  // and is now 50, the player gains 30, and storing 50 keeps the next answer from adding it again.
  const auto own = user.circle.user(), next = now.GetCircleMember(user.tag);
  if (!own || !next || own->request_timer != next->request_timer) return;
  const auto money = next->request_type == CircleRequestType::Gold ? &User::gold : &User::dust;
  user.*money += next->donation - own->donation;
  own->donation = next->donation;
}

engine::RoutineHandle DataMngr::Post(Request request, Callback callback) {
  const std::string path = std::move(request.path), body = std::move(request.body);
  const Send send = request.send;
  // Who does not see it happen asks again, but wants and pays for it once.
  const std::string change = request.clearRewards && send != Send::ThreeTries ? path + body : "";
  // A repeated path and body, such as a second tap on the same purchase, is refused until the
  // first is answered. An empty change skips this check.
  if (!change.empty() && !_awaited.insert(change).second)
    return Tell(callback, false), engine::RoutineHandle();
  const auto onAnswer = [this, request = std::move(request), change, number = ++_requestCount,
                         callback = std::move(callback)](const std::optional<std::string>& text) {
    // Released before the caller is told, so that its callback can send the same request again.
    _awaited.erase(change);
    if (request.clearRewards) ClearRewards();
    Answer answer{.number = number};
    const bool read = ReadAnswer(text, request.about, answer);
    if (read && request.about == About::ThisPlayer) {
      // Both must be older: if request 4 is answered after request 5 but carries the later server
      // time, it is not overtaken and is merged as it stands.
      answer.overtaken = number < _newest.number && answer.user->serverTime < _newest.user->serverTime;
      if (!answer.overtaken) {
        TakeDonations(*_user, answer.user->circle);
        if (!answer.user->version.empty()) _newest = answer;
      }
    }
    const bool carriedOut = read && (!request.needs || Holds(answer, request.needs));
    if (answer.overtaken) Renew(answer);
    const bool success = carriedOut && (request.merge ? request.merge(answer) : Replace(answer));
    // Lets the caller's callback tell an answer that was not carried out from no answer at all.
    _refused = text && !carriedOut;
    Tell(callback, success);
    _refused = false;
  };
  return StartPostHttp(path, body, onAnswer, send);
}

// What a newer answer told must not be undone, or the player would pay for it again. Of the older one remain
// what no other tells, and the thing that it changed, which comes first.
void DataMngr::Renew(Answer& answer) const {
  // The newest answer is read into a fresh User, so the changes below do not reach the one that
  // _newest holds.
  const std::shared_ptr<User> old = std::exchange(answer.user, std::make_shared<User>());
  User& now = *answer.user;
  _newest.json.Read(now);
  now.social_id = _user->social_id;  // linking answers are not among the newest
  now.record = old->record;
  now.rizude.rankers = old->rizude.rankers;
  for (const auto& hero : old->heros)
    if (const auto same = now.GetHero(hero->hero_id)) same->token_gold = hero->token_gold;
  for (const auto& item : old->items)
    if (const auto same = now.GetItem(item->item_id)) same->token_gold = item->token_gold;

  // Moves the older answer's first entry to the front but with its newer values: if that was hero
  // 7, the list 3, 5, 7, 9 becomes 7, 3, 5, 9. If the newer list lacks it, the older entry is
  // inserted.
  const auto keepFirst = [&](auto list, auto id) {
    const auto& before = old.get()->*list;
    auto& things = now.*list;
    if (before.empty()) return;
    const auto first = std::ranges::find_if(
        things, [&](const auto& thing) { return std::invoke(id, *thing) == std::invoke(id, *before[0]); });
    if (first == things.end())
      things.insert(things.begin(), before[0]);
    else
      std::rotate(things.begin(), first, first + 1);
  };
  keepFirst(&User::heros, &Hero::hero_id);
  keepFirst(&User::items, &Item::item_id);
  keepFirst(&User::quests, &Quest::type);
  keepFirst(&User::best_records, [](const StageBestRecord& best) {
    return std::tuple(best.tier, best.stage_type, best.map_type, best.hero_id);
  });
}

// Text that is missing, empty or not JSON fails for every kind of request. The tags are compared
// only for About::ThisPlayer, and an empty tag on either side passes.
bool DataMngr::ReadAnswer(const std::optional<std::string>& text, About about, Answer& answer) const {
  if (!text || text->empty()) return false;
  answer.json = engine::Json(*text);
  if (!answer.json) return false;
  if (about == About::Other) return true;
  if (!answer.json.Read(*answer.user)) return false;
  // One that was under way while the device changed to another account.
  return about == About::AnyPlayer || answer.user->tag.empty() || _user->tag.empty() ||
         engine::EqualsIgnoreCase(answer.user->tag, _user->tag);
}

bool DataMngr::Holds(const Answer& answer, const char* key) {
  // An empty list counts as not holding the key, so a request that needs a list fails on [].
  const engine::JsonValue value = answer.json[key];
  engine::JsonItems list(value, engine::JsonItems::List);
  return list.ok() ? list.Next() : static_cast<bool>(value);
}

// Finds the field's name by its address, so the pointer must lead into answer.user as it is now,
// not into the one Renew replaced.
bool DataMngr::HasField(const Answer& answer, const void* field) {
  bool has = false;
  answer.user->VisitFields([&](std::string_view name, auto& value) {
    if (&value == field) has = answer.json.Has(name);
  });
  return has;
}

}  // namespace Veltharn
