// With this a screen begins.
#pragma once
#include "core/ui/GaugeHandler.h"
#include "core/ui/TabHandler.h"
#include "core/ui/UIHelper.h"
#include "core/ui/UiChangeDigit.h"
#include "engine/Animator.h"
#include "engine/Format.h"
#include "lobby/framework/OutgameController.h"
#include "lobby/framework/RowSet.h"
#include "net/DataMngr.h"

namespace Veltharn::Outgame {

using engine::Animator;
using engine::Format;
using engine::Image;
using engine::Signal;
using engine::Vec2;
using Sprite = engine::SpriteRef;

// Does nothing and has an empty player while there is none.
inline DataMngr& Data() { return *DataMngr::instance(); }
// The player's races: results to be claimed, and what is kept of each.
inline IngameDataTool& Records() { return *Data().Races(); }

// An image without a sprite is hidden.
inline void ShowSprite(const Ref<Image>& image, Sprite sprite) {
  image->SetSprite(sprite);
  image->node().SetActive(sprite != nullptr);
}

}  // namespace Veltharn::Outgame
