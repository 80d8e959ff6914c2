#pragma once
#include "core/ui/HeroTransformAsset.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// A runner: his hero in the frame of its grade, and his flag.
class Portrait : public engine::Component {
 public:
  Ref<HeroTransformAsset> _tfData;
  Ref<Node> heroGroup;  // all of it, hidden while nobody is there
  Ref<Image> heroImage, heroFrame, countryIconImage;
  FIELDS(Component, _tfData, heroGroup, heroImage, heroFrame, countryIconImage)

  void Show(int heroId, const std::string& countryCode);
  void Arrive(int heroId, const std::string& countryCode);  // jumps up when he was not there before
  void Clear() { heroGroup->SetActive(false); }
};

}  // namespace Veltharn::Outgame
