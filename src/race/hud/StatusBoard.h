#pragma once
#include <array>
#include <optional>

#include "core/ui/UiLabel.h"
#include "race/hud/StatusBoardMissileType.h"
#include "race/hud/StatusBoardObj.h"

namespace Veltharn::Run::View {

// Templates of the marks for what flies and rolls.
struct StatusBoardMissileSet {
  Ref<StatusBoardObj> _missile1, _missile2, _thunderbolt, _snowball, _ufo;
  FIELDS(engine::NoBase, _missile1, _missile2, _thunderbolt, _snowball, _ufo)
};

// The marks in use, in the order in which they came, and their pools.
class StatusBoardMissileMngr {
 public:
  void Init(const StatusBoardMissileSet& set);
  StatusBoardObj* MakeMissile(StatusBoardMissileType missileType);  // null without a template
  void DestroyDeadMissiles();
  void DestroyAllMissiles();
  void DoHideAllMissiles();
  const std::vector<Ref<StatusBoardObj>>& missiles() const { return _missiles; }

 private:
  struct StatusBoardMissilePool {
    std::unique_ptr<ScenePool<StatusBoardObj>> _pool;
    float _localPos_y = 0;
  };
  std::array<StatusBoardMissilePool, static_cast<size_t>(StatusBoardMissileType::Size)> _pools;
  std::vector<Ref<StatusBoardObj>> _missiles;
};

// The race as a short track, from the last living runner to the first.
class StatusBoard : public engine::Component {
 public:
  std::vector<Ref<StatusBoardPiece>> _pieces;  // by opponent; the last one is the user's
  Ref<Node> _track;
  float _trackRealDistMin_x = 0;     // the least that the track spans
  Ref<Node> _outTrackedAnchor;       // the first of the dead that were left behind
  float _interOutTrackedDist_x = 0;  // between them
  float _dampingSmoothTime = 0.2f;
  engine::SpriteRef _myTeamFrame = nullptr, _enemyFrame = nullptr;
  engine::SpriteRef _myHp = nullptr, _friendHp = nullptr, _enemyHp = nullptr;
  StatusBoardMissileSet _missileSet;
  Ref<UiLabel> _dist, _speed;
  FIELDS(Component, _pieces, _track, _trackRealDistMin_x, _outTrackedAnchor, _interOutTrackedDist_x,
         _dampingSmoothTime, _myTeamFrame, _enemyFrame, _myHp, _friendHp, _enemyHp, _missileSet, _dist,
         _speed)

  void ResetBoard();
  void UpdateView();
  // Null where there is no such slot.
  StatusBoardPiece* MakeMyPiece(int heroId);
  StatusBoardPiece* MakeFriendPiece(int index, int heroId);
  StatusBoardPiece* MakeEnemyPiece(int index, int heroId);
  StatusBoardObj* MakeMissile(StatusBoardMissileType missileType) {
    return _missileMngr.MakeMissile(missileType);
  }
  void SetDistance(int dist);
  void SetSpeed(float speed);

  void OnCreate() override;

 private:
  // An end of the stretch of field that the track shows; follows smoothly.
  struct End {
    std::optional<float> last;
    float velocity = 0;
    float Follow(float pos_x, float smoothTime);
  };
  struct Stretch {
    float min, max;
    bool allDead;
  };
  std::optional<Stretch> FindStretch() const;
  Node* GetPieceParent();
  StatusBoardPiece* GetVillainPiece(int index) const;
  void PlacePieces(const Stretch& stretch, float trackMin, float scale);
  void PlaceMissiles(const Stretch& stretch, float trackMin, float scale);

  StatusBoardMissileMngr _missileMngr;
  Ref<Node> _pieceParentTr;
  End _min, _max;
  std::optional<int> _shownDist;
  std::optional<float> _shownSpeed;
  std::string _text;  // keeps its room from one text to the next
};

}  // namespace Veltharn::Run::View
