// Neighbours keep a lone player company: guild members whom nobody plays. What they do falls due with time
// and is made up for whenever one of their guild is there.
#include "GameServer.h"
#include "core/ServerTimeUtil.h"
#include "core/tables/DbCircleLv.h"
#include "core/tables/DbTier.h"

namespace Veltharn::server {

namespace {

using enum CircleMembership;

// Fills the game with guilds and members that have no account, and makes them seem alive.
// MakeNeighbours builds the list neighbours_, seats part of it in the guilds below and inserts
// those that the table does not have yet. Nothing runs in the background: LiveOn, called when the
// player's guild is loaded, does what has fallen due and saves it. Where a player leads, it calls
// Apply, which draws on neighbours_ for new members.
struct Name {
  const char *name, *country;
};
// Beside the runners whom players race against.
constexpr Name Names[] = {
    {"Akira", "jp"},  {"Bea", "es"},    {"Caio", "br"},  {"Dewi", "id"},  {"Elif", "tr"},   {"Finn", "ie"},
    {"Gia", "it"},    {"Hugo", "fr"},   {"Ines", "pt"},  {"Jonas", "de"}, {"Kai", "us"},    {"Lars", "dk"},
    {"Minh", "vn"},   {"Nari", "kr"},   {"Otto", "at"},  {"Ploy", "th"},  {"Quinn", "ca"},  {"Rosa", "mx"},
    {"Sora", "jp"},   {"Tuan", "vn"},   {"Uma", "in"},   {"Vera", "cz"},  {"Wei", "cn"},    {"Xenia", "gr"},
    {"Yuna", "kr"},   {"Zane", "za"},   {"Amara", "ng"}, {"Bruno", "ar"}, {"Chen", "tw"},   {"Dara", "th"},
    {"Emil", "se"},   {"Freya", "no"},  {"Goran", "hr"}, {"Hanh", "vn"},  {"Ivo", "bg"},    {"Jihoon", "kr"},
    {"Kofi", "gh"},   {"Lena", "de"},   {"Mateo", "co"}, {"Nadia", "ma"}, {"Olga", "pl"},   {"Putri", "id"},
    {"Rafael", "br"}, {"Siti", "my"},   {"Taro", "jp"},  {"Ulla", "fi"},  {"Viktor", "hu"}, {"Wanida", "th"},
    {"Xiao", "cn"},   {"Yara", "lb"},   {"Zoe", "au"},   {"Arif", "id"},  {"Birgit", "ch"}, {"Carla", "cl"},
    {"Dong", "cn"},   {"Esther", "nl"}, {"Farid", "eg"}, {"Greta", "se"}, {"Hyejin", "kr"}, {"Ian", "gb"},
    {"Julia", "ro"},  {"Khanh", "vn"},  {"Liam", "nz"},  {"Malee", "th"}};

// The number of members includes the leader and one officer. The level is turned into experience
// and the tier into a point limit when the guild is made.
struct Guild {
  const char *name, *description;
  int level, members;
  bool free;
  int tier;  // needed to join
};
// The place in this list gives a guild its badge and tag, and rows in the table are found by tag.
// Another order would give the tags of stored guilds to others, so new ones belong at the end.
constexpr Guild Guilds[] = {{"Daybreak", "First race before breakfast. Everybody is welcome!", 3, 7, true, 1},
                            {"Slowpokes", "We fall into every pit, and we laugh about it.", 1, 4, true, 1},
                            {"NightOwls", "Racing while others sleep.", 4, 8, true, 1},
                            {"Teatime", "One race, one cup, one more race.", 2, 5, false, 1},
                            {"Puddles", "Newcomers first. Ask for gold, we share.", 2, 6, true, 1},
                            {"Magnets", "We only came for the coins.", 5, 8, false, 1},
                            {"Windmill", "Always running, never in a hurry.", 3, 6, true, 2},
                            {"Sparks", "Daily attendance, please!", 6, 9, true, 2},
                            {"Topspeed", "Speed races only. Well, mostly.", 7, 8, false, 3},
                            {"Summit", "Platinum and above. See you up there.", 8, 9, false, 4}};

constexpr int Minute = 60;

// The clock may have been ahead.
void TakeBackTimes(Circle& circle) {
  const int now = Now();
  for (const auto& member : circle.members)
    for (int* time : {&member->contribution_timer, &member->attend_timer, &member->last_active_time,
                      &member->donate_timer, &member->request_timer})
      *time = std::min(*time, now);
  for (Circle_Log& line : circle.logs) line.time = std::min(line.time, now);
  for (Circle_ChatLog& line : circle.chat_logs) line.time = std::min(line.time, now);
}

int StartOf(int tier) { return DbTier::instance().GetInt(tier, DbTier_Int::point); }

}  // namespace

void GameServer::MakeNeighbours() {
  for (const auto& run : runs_) {
    Circle_Member runner;
    static_cast<Player&>(runner) = *run;
    // Several runs may belong to one runner; the first of them counts.
    if (std::ranges::find(neighbours_, runner.tag, &Circle_Member::tag) == neighbours_.end())
      neighbours_.push_back(std::move(runner));
  }
  for (int i = 0; const Name& name : Names) {
    Circle_Member neighbour;
    // Counting starts at 1 and follows the order of the names, so a neighbour has the same tag
    // whenever the list is made. Stored guilds know him by it.
    neighbour.tag = "OLLS" + std::to_string(++i);  // accounts have longer ones
    neighbour.name = name.name;
    Field<std::string>(neighbour, "country") = name.country;
    // Tiers take turns: the first neighbour gets 2, the second 3, the third 1.
    neighbour.tier = 1 + i % 3;
    neighbour.point = StartOf(neighbour.tier);
    neighbour.exp = 60 * i;
    neighbour.deck.heros[0] = 1 + i % 24;
    neighbours_.push_back(std::move(neighbour));
  }

  std::array<Circle, std::size(Guilds)> circles;
  // Shared by all calls of take, which hand out the list from the front, so nobody sits in two
  // guilds.
  size_t next = 0;
  const auto take = [&](size_t guild, CircleMembership rank) {
    // A reference, so rank, tier and points change in neighbours_ too; the guild gets a copy of
    // the result.
    Circle_Member& member = neighbours_[next++];
    member.rank = rank;
    member.tier = std::max(member.tier, Guilds[guild].tier);
    // Spreads the points within 189 above the start of the tier. The number was already raised
    // above: the first one gets 37 more, the sixth 222 % 190 = 32.
    member.point = StartOf(member.tier) + static_cast<int>(37 * next % 190);
    circles[guild].members.push_back(std::make_shared<Circle_Member>(member));
  };
  // Runners lead.
  for (size_t i = 0; i < circles.size(); ++i) take(i, Leader);
  // Leaders and officers take 20 neighbours without a look at the length of the list. The names
  // alone are 64, so there are enough.
  for (size_t i = 0; i < circles.size(); ++i) take(i, Officer);
  for (size_t i = 0; i < circles.size(); ++i) {
    const Guild& guild = Guilds[i];
    Circle& circle = circles[i];
    // Two places are filled by now, so a guild of 7 takes 5 more. Those left over belong to no
    // guild and can ask at those of players.
    for (int place = 2; place < guild.members && next < neighbours_.size(); ++place) take(i, General);
    circle.badge = static_cast<int>(i) + 1;
    circle.tag = "OLLC" + std::to_string(circle.badge);
    circle.name = guild.name;
    circle.description = guild.description;
    circle.join_type = guild.free ? 0 : 1;
    circle.point_limit = StartOf(guild.tier);
    // A little beyond the start of its level: 90 for the first guild, 900 for the tenth.
    circle.exp = DbCircleLv::instance().GetExp(guild.level) + 90 * circle.badge;
    // They stay as they have become, and a name that a player chose before is his.
    db_.Run("INSERT OR IGNORE INTO circle (tag, name, circle) VALUES (?, ?, ?)", circle.tag, circle.name,
            engine::ToJson(circle));
  }
}

bool GameServer::IsNeighbour(const std::string& tag) {
  // Having no account is the whole difference. A runner whose tag has one counts as a player.
  return !Query(db_, "SELECT 1 FROM account WHERE tag = ?", tag).Next();
}

// What has fallen due since the last time somebody looked at the player's guild.
void GameServer::LiveOn() {
  Circle& circle = user_.circle;
  TakeBackTimes(circle);
  db_.Run("UPDATE applicant SET time = ?1 WHERE time > ?1", Now());
  // Listed once at the start, so those let in further down begin to take part at the next look.
  std::vector<std::shared_ptr<Circle_Member>> neighbours;
  for (const auto& member : circle.members)
    if (member->IsMember() && IsNeighbour(member->tag)) neighbours.push_back(member);

  for (const auto& neighbour : neighbours) {  // once a day
    // Days missed are not made up for one by one: after a week away a neighbour attends once.
    if (ServerTimeUtil::instance().IsInDayLimit(neighbour->attend_timer)) continue;
    neighbour->attend_timer = neighbour->last_active_time = Now();
    Contribute(*neighbour, DbCircleLv::instance().GetInt(circle.level(), DbCircleLv_Int::attend_point));
    // One attendance in three brings a request as well, for gold or dust with equal chance.
    if (Draw(1, 3) == 1) Ask(*neighbour, Draw(0, 1) ? CircleRequestType::Gold : CircleRequestType::Dust);
  }

  for (const auto& member : circle.members) {
    // Neighbours give to players, not to each other.
    if (IsNeighbour(member->tag)) continue;
    // At least 1, as it is divided by below.
    const int share = std::max(member->donation_share(), 1);
    for (const auto& neighbour : neighbours) {
      // Reckoned anew for each neighbour, because Give raises the donation. With a share of 50,
      // the first gift is due a minute after the request, and with 100 given the third after
      // three. After a long absence several neighbours give in one go, one share each.
      const int due = member->request_timer + Minute * (1 + member->donation / share);
      if (member->HasRequest() && neighbour->rest_donate_count() > 0 && due <= Now())
        Give(*neighbour, *member);
    }
  }

  const auto leader = circle.leader();
  // A neighbour who leads lets in those who have waited a minute, as long as there are places. A
  // player who leads decides for himself, and neighbours come to ask him.
  if (leader && IsNeighbour(leader->tag)) {
    for (Query row(db_, "SELECT player FROM applicant WHERE circle = ? AND time <= ?", circle.tag,
                   Now() - Minute);
         row.Next();)
      if (const auto member = circle.GetCircleMember(row.Text(0));
          member && member->rank == Reserved && circle.rest_member_count() > 0)
        Admit(*member);
  } else if (leader) {
    Apply();
  }

  // Searched from the back, so it finds the latest player who joined.
  const auto joined = std::ranges::find_if(circle.logs.rbegin(), circle.logs.rend(), [&](const auto& line) {
    return line.action == CircleLogAction::Join && !IsNeighbour(line.tag);
  });
  // A greeting comes at the earliest 20 seconds after joining and within a day, and not if a
  // neighbour has written since. The list must not be empty, or there would be no one to draw.
  if (joined != circle.logs.rend() && !neighbours.empty() && joined->time + Minute / 3 <= Now() &&
      joined->time + ServerTimeUtil::DayInSec > Now() &&
      std::ranges::none_of(circle.chat_logs, [&](const auto& line) {
        return line.time >= joined->time && IsNeighbour(line.tag);
      })) {
    const Circle_Member& host = *neighbours[Draw(0, static_cast<int>(neighbours.size()) - 1)];
    circle.chat_logs.push_back({Now(), host.tag, host.name, "Hi " + joined->name + "!"});
  }
  // A player without a guild has an empty tag, and then there is no row to write.
  if (!circle.tag.empty()) SaveCircle();
}

// Neighbours without a guild ask at those of players: each of them once, and ever more rarely.
void GameServer::Apply() {
  Circle& circle = user_.circle;
  Query asked(db_, "SELECT count(*), max(time) FROM applicant WHERE circle = ?", circle.tag);
  asked.Next();
  // Without any rows the count is 0 and would take away the waiting time, so it is at least 1.
  const int count = std::max(asked.Int(0), 1);
  // The wait since the last request grows with the square of their number: 1 minute after one, 4
  // after two, 9 after three.
  if (asked.Int(1) + count * count * Minute > Now() || circle.rest_member_count() < 1) return;
  for (const Circle_Member& neighbour : neighbours_) {
    // Passed over are those below the point limit, those whose tag stands in a guild's text, and
    // those who have asked here before. The quotes belong to the search: without them "OLLS1"
    // would be found in "OLLS12".
    if (neighbour.point < circle.point_limit ||
        Query(db_, "SELECT 1 FROM circle WHERE instr(circle, ?)", '"' + neighbour.tag + '"').Next() ||
        Query(db_, "SELECT 1 FROM applicant WHERE circle = ? AND player = ?", circle.tag, neighbour.tag)
            .Next())
      continue;
    // The row stays when he is rejected or leaves, so he does not ask here again.
    db_.Run("INSERT INTO applicant (circle, player, time) VALUES (?, ?, ?)", circle.tag, neighbour.tag,
            Now());
    const auto member = circle.members.emplace_back(std::make_shared<Circle_Member>(neighbour));
    member->last_active_time = Now();
    constexpr int Free = 0;
    if (circle.join_type == Free)
      Admit(*member);
    else
      member->rank = Reserved;
    // One at a time; the row just written makes the next one wait.
    return;
  }
}

}  // namespace Veltharn::server
