// Requests with lists, records and results, whose keys go out in the order of the fields; and an answer.
#pragma once
#include "core/user/Circle.h"
#include "core/user/Deck.h"
#include "core/user/Element.h"
#include "core/user/IngameActionCount.h"

namespace Veltharn {

// What a race brought of one element.
struct ResultElement {
  int element_id = 0, count = 0;
  FIELDS(engine::NoBase, element_id, count)

  std::string ToString() const { return Element(element_id, count).ToString(); }
};

struct UserPacket {
  std::string tag, cert;
  FIELDS(engine::NoBase, tag, cert)
};

struct DeckPacket : UserPacket {
  Deck deck;
  FIELDS(UserPacket, deck)
};

struct ElementPacket : UserPacket {
  std::vector<Element> elements;
  bool gem = false;  // paid with gems
  FIELDS(UserPacket, elements, gem)
};

struct StageResultPacket : UserPacket {
  std::string record_tag;
  int stage_type = 0, map_type = 0, hero_id = 0, play_point = 0;
  std::string play_data;
  int gold = 0;
  std::vector<ResultElement> elements;
  int apply_delay = 0;  // seconds until the result counts
  int attack = 0, defense = 0, jump = 0, dash = 0, destroy = 0;
  int tier = 0;  // of the map
  FIELDS(UserPacket, record_tag, stage_type, map_type, hero_id, play_point, play_data, gold, elements,
         apply_delay, attack, defense, jump, dash, destroy, tier)
};

std::vector<ResultElement> GetResultElements(const IngameActionCount& actCount);
// All but the player, the tier and the outcome. `actCount` may be null.
StageResultPacket MakeResult(const std::string& record_tag, int stageType, int mapType, int hero_id,
                             const std::string& play_data, const IngameActionCount* actCount,
                             int apply_delay);

struct StageResultSoloPacket : StageResultPacket {
  int rank = 0;
  FIELDS(StageResultPacket, rank)
};

struct StageResultTeamPacket : StageResultPacket {
  bool win = false;
  FIELDS(StageResultPacket, win)
};

// League races
struct ResultPacket : StageResultPacket {
  int rank = 0;
  bool win = false;
  FIELDS(StageResultPacket, rank, win)
};

// What a search for guilds finds.
struct Circle_List {
  std::vector<Circle_Base> circles;
  FIELDS(engine::NoBase, circles)
};

}  // namespace Veltharn
