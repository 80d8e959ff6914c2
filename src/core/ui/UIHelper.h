// Turns numbers and ids into what the player sees. Texts are empty and sprites null when there are none.
#pragma once
#include <string>

#include "core/DbLocal.h"
#include "engine/Format.h"
#include "engine/Machine.h"

namespace Veltharn {

class UIHelper {
 public:
  using Sprite = engine::SpriteRef;

  // --- texts
  // Without arguments the text stays as it is, braces included.
  static std::string GetLocalText(int local_id) { return DbLocal::instance().GetStr(local_id); }
  template <class... Args>
  static std::string GetLocalText(int local_id, const Args&... arg) {
    return engine::Format(DbLocal::instance().GetStr(local_id), arg...);
  }
  static std::string GetColorText(const std::string& colorCode, const std::string& text) {
    return "<color=" + colorCode + ">" + text + "</color>";
  }

  // --- sprites
  static Sprite GetHeroSprite(int heroTableId);
  static Sprite GetItemSprite(int itemId);
  static Sprite GetElementIcon(int elementTableId);
  static Sprite GetElementBaseFrame(int grade);
  static Sprite GetElementBannerFrame(int grade);
  static Sprite GetMatchRankIcon(int rank);  // 1: first
  static Sprite GetCountryIcon(const std::string& code);

  // --- names from the tables
  static std::string GetHeroName(int heroTableId);
  static std::string GetElementGradeName(int grade);
  static std::string GetStageName(int mapTier);
  static std::string GetStageName(int mapTier, int mapType);
  static std::string GetStageName(int mapTier, int mapType, bool rizUde);
  static std::string GetRizUdeLeagueStageName(int mapType);
  static std::string GetTutorialStageName(int tutorialNumber);
};

}  // namespace Veltharn
