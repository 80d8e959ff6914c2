// The guild's feed: what members wrote, did and ask for, oldest first.
#pragma once
#include "lobby/guild/CircleText.h"

namespace Veltharn::Outgame {

// Tells the kinds of entry apart. The order of these values plays no part in how ReadFeed sorts.
enum class EChatType { Action, Request, Chat };

// Holds copies of the strings it is built from, so an entry stays valid when the guild's data is
// replaced. The constructor is protected: only the derived kinds can be created.
struct CircleBaseLog {
  EChatType chatType = EChatType::Chat;
  int time = 0;
  int heroId = 1;  // whose portrait it bears
  std::string tag, name;
  virtual ~CircleBaseLog() = default;

 protected:
  CircleBaseLog(EChatType type, int at, int hero, std::string_view memberTag, std::string_view memberName)
      : chatType(type), time(at), heroId(hero), tag(memberTag), name(memberName) {}
};

struct CircleChatLog : CircleBaseLog {
  std::string text;
  CircleChatLog(const Circle_ChatLog& line, int hero)
      : CircleBaseLog(EChatType::Chat, line.time, hero, line.tag, line.name), text(line.text) {}
};

struct CircleActionLog : CircleBaseLog {
  CircleLogAction action;
  CircleActionLog(const Circle_Log& line, int hero)
      : CircleBaseLog(EChatType::Action, line.time, hero, line.tag, line.name), action(line.action) {}
};

// A snapshot of a member's request. It takes its place in the feed by request_timer, and later
// donations show only once the feed is read anew.
struct CircleRequestLog : CircleBaseLog {
  CircleRequestType requestType;
  int request, donation;
  CircleRequestLog(const Circle_Member& member, int hero)
      : CircleBaseLog(EChatType::Request, member.request_timer, hero, member.tag, member.name),
        requestType(member.request_type),
        request(member.request),
        donation(member.donation) {}
};

using CircleFeed = std::vector<std::shared_ptr<const CircleBaseLog>>;
CircleFeed ReadFeed(const Circle& circle);

// A line of the feed, laid out differently for the player's own.
class CircleChatBaseItemUI : public Presenter {
 public:
  Ref<View> myView, otherView;
  FIELDS(Presenter, myView, otherView)
  Signal<> onUpdate;  // the guild has changed

  // Must run before Model() is used. The second parameter is ignored.
  bool Enter(const std::shared_ptr<const CircleBaseLog>& data, bool);
  // Dereferences without a check, so it is valid only once Enter has stored an entry.
  const CircleBaseLog& Model() const { return *_model; }

 private:
  // Shared with the feed, so the entry outlives a feed that is rebuilt while the row still shows
  // it.
  std::shared_ptr<const CircleBaseLog> _model;
};

class CircleChatItemUI : public CircleChatBaseItemUI {
 public:
  FIELDS(CircleChatBaseItemUI)
};
class CircleActionLogItemUI : public CircleChatBaseItemUI {
 public:
  FIELDS(CircleChatBaseItemUI)
};
class CircleDonateItemUI : public CircleChatBaseItemUI {
 public:
  FIELDS(CircleChatBaseItemUI)
  void OnDonation();
};

}  // namespace Veltharn::Outgame
