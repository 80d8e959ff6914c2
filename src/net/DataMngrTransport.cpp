#include "core/DbEncoder.h"
#include "core/ui/UIHelper.h"
#include "engine/Text.h"
#include "net/DataMngr.h"
#include "platform/Services.h"

namespace Veltharn {

using platform::HttpAnswer;
using platform::Services;

// Nothing that was asked elsewhere disturbs a race.
bool DataMngr::IsSeen(const Place& place) {
  const Place here = Here();
  return here == place || here == Place(engine::App::Get().scenes().front()->root());
}

engine::RoutineHandle DataMngr::StartPostHttp(const std::string& uri, const std::string& bodyJson,
                                              const AnswerCallback& callback, bool background, Place place) {
  if (!active()) return callback({}), engine::RoutineHandle();
  if (!Services::Get().reachability->Reachable()) {
    callback({});
    if (!background && IsSeen(place))
      ShowDialog(&IDataMngrUI::ShowInternetNotReachable);  // in place of what the caller says
    return {};
  }
  return StartRoutine(HttpRequest(platform::WithPath(Services::Get().settings.server, uri), bodyJson,
                                  callback, background, std::move(place)));
}

engine::Routine DataMngr::HttpRequest(std::string address, std::string bodyJson, AnswerCallback callback,
                                      bool background, Place place) {
  IDataMngrUI::RequestingKey key;
  if (!background && _ui && IsSeen(place)) key = _ui.get()->ShowRequesting(true);
  const auto answer = Services::Get().http->Post(address, DbEncoder::Encode(bodyJson));
  while (answer->result == HttpAnswer::Running) {
    if (!IsSeen(place)) key = {};
    co_await engine::NextFrame{};
  }
  if (answer->result == HttpAnswer::Success) {
    callback(DbEncoder::Decode(answer->body));
  } else {
    callback({});
    if (background || !IsSeen(place)) co_return;
    if (answer->status == HttpAnswer::StorageFull)
      ShowDialog([](IDataMngrUI& ui) {
        ui.ShowMsgDialog(
            UIHelper::GetNotice(), UIHelper::GetLocalText(31500), [&ui] { ui.Restart(); }, true);
      });
    else
      ShowDialog(answer->result == HttpAnswer::HttpError ? &IDataMngrUI::ShowHttpError
                                                         : &IDataMngrUI::ShowNetworkError);
  }
}

// The last try alone is seen by the player.
void DataMngr::TryPostHttp(const std::string& uri, const std::string& bodyJson,
                           const AnswerCallback& callback, int tryCount, const Place& place) {
  const auto onAnswer = [=, this](std::optional<std::string> answer) {
    if (tryCount > 1 && active() && (!answer || answer->empty()))
      StartRoutine(RetryPostHttp(uri, bodyJson, callback, tryCount - 1, place));
    else
      callback(std::move(answer));
  };
  StartPostHttp(uri, bodyJson, onAnswer, tryCount > 1, place);
}

engine::Routine DataMngr::RetryPostHttp(std::string uri, std::string bodyJson, AnswerCallback callback,
                                        int tryCount, Place place) {
  co_await engine::RealSeconds{1};
  TryPostHttp(uri, bodyJson, callback, tryCount, place);
}

std::string DataMngr::Body(std::initializer_list<SimpleJsonPair> pairs) const {
  std::vector<SimpleJsonPair> all{{"tag", _user->tag}, {"cert", _user->cert}};
  all.insert(all.end(), pairs);
  return SimpleJson(all);
}

// What guild members gave since the last answer was neither bought nor won with this one.
static void TakeDonations(User& user, const Circle& now) {
  const auto own = user.circle.user(), next = now.GetCircleMember(user.tag);
  if (!own || !next || own->request_timer != next->request_timer) return;
  const auto money = next->request_type == CircleRequestType::Gold ? &User::gold : &User::dust;
  user.*money += next->donation - own->donation;
  own->donation = next->donation;
}

engine::RoutineHandle DataMngr::Post(Request request, Callback callback) {
  const std::string path = std::move(request.path), body = std::move(request.body);
  const Send send = request.send;
  const auto onAnswer = [this, request = std::move(request),
                         callback = std::move(callback)](const std::optional<std::string>& text) {
    if (request.clearRewards) ClearRewards();
    Answer answer;
    const bool read = ReadAnswer(text, request.about, answer);
    if (read && request.about == About::ThisPlayer) TakeDonations(*_user, answer.user->circle);
    const bool success = read && (!request.needs || Holds(answer, request.needs)) &&
                         (request.merge ? request.merge(answer) : Replace(answer));
    Tell(callback, success);
  };
  if (send != Send::ThreeTries) return StartPostHttp(path, body, onAnswer, send == Send::Background);
  TryPostHttp(path, body, onAnswer, HttpPostTryCount);
  return {};
}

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
  const engine::JsonValue value = answer.json[key];
  engine::JsonItems list(value, engine::JsonItems::List);
  return list.ok() ? list.Next() : static_cast<bool>(value);
}

bool DataMngr::HasField(const Answer& answer, const void* field) {
  bool has = false;
  answer.user->VisitFields([&](std::string_view name, auto& value) {
    if (&value == field) has = answer.json.Has(name);
  });
  return has;
}

}  // namespace Veltharn
