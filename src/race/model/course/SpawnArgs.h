// Requests for new mobs and runners. They are created at one moment of a step only.
#pragma once
#include "core/ModelArgsHandler.h"
#include "race/setup/RandomBoxData.h"

namespace Veltharn::Run {
class HeroId;
}

namespace Veltharn::Run::Model {

using engine::Node;
using engine::Ref;
using engine::Vec2;
using engine::Vec3;
using Setting::ItemType;

struct SpawnMobArgs {
  Setting::Template viewTemplate;
  Vec3 pos;
  Ref<Node> absorberTr, absorberRootTr;  // the mob starts out being absorbed
  HeroId* makerId = nullptr;
  ItemType itemType = ItemType::None;
  int pocketIndex = 0;

  // Resets the whole request, including the references to the template and both absorber nodes, so
  // a reused one starts from the defaults above.
  void Clear() { *this = {}; }
};

class SpawnMobArgsHandler : public ModelArgsHandler<SpawnMobArgs> {
 public:
  using ModelArgsHandler::Enqueue;
  // The full form, to which the short ones below pass their missing values. The using-declaration
  // is needed because these overloads would otherwise hide the base class's Enqueue.
  void Enqueue(Node* viewTemplate, Vec3 pos, Node* absorberTr, Node* absorberRootTr, HeroId* makerId,
               ItemType itemType, int pocketIndex);
  void Enqueue(Node* viewTemplate, Vec3 pos) {
    Enqueue(viewTemplate, pos, nullptr, nullptr, nullptr, ItemType::None, 0);
  }
  void Enqueue(Node* viewTemplate, Vec3 pos, Node* absorberTr, Node* absorberRootTr) {
    Enqueue(viewTemplate, pos, absorberTr, absorberRootTr, nullptr, ItemType::None, 0);
  }
  void Enqueue(Node* viewTemplate, Vec3 pos, HeroId* makerId, ItemType itemType) {
    Enqueue(viewTemplate, pos, nullptr, nullptr, makerId, itemType, 0);
  }
  // WaveMngr::SpawnNote comes through here, with pocketIndex 0 for a mob that is not a pocket.
  void Enqueue(Node* viewTemplate, Vec3 pos, int pocketIndex) {
    Enqueue(viewTemplate, pos, nullptr, nullptr, nullptr, ItemType::None, pocketIndex);
  }
};

struct SpawnHeroArgs {
  int teamId = 0;
  Setting::Template viewTemplate;
  Vec3 pos;
  bool onUserControl = false;
  int playDataIndex = 0;  // of an opponent's recorded run

  // Drops just the template reference. Team, position, control flag and playDataIndex keep their
  // old values, so whoever fills a reused request must write them again.
  void Clear() { viewTemplate = nullptr; }
};

class SpawnHeroArgsHandler : public ModelArgsHandler<SpawnHeroArgs> {
 public:
  using ModelArgsHandler::Enqueue;
  void Enqueue(Node* viewTemplate, Vec3 pos);
};

// Shares SpawnHeroArgs with the handler above, but its Enqueue also takes a teamId and a
// playDataIndex.
class SpawnVillainArgsHandler : public ModelArgsHandler<SpawnHeroArgs> {
 public:
  using ModelArgsHandler::Enqueue;
  void Enqueue(int playDataIndex, int teamId, Node* viewTemplate, Vec3 pos);
};

}  // namespace Veltharn::Run::Model
