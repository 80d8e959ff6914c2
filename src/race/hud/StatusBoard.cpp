/*
 * Shows the race on a short track. The owner puts runners and missiles on the board and gives them
 * real positions; UpdateView then finds the stretch of course to show, lets its ends follow
 * smoothly and turns real positions into local ones on the track. Missiles come from one pool for
 * each kind and go back in the sweep that opens UpdateView, once they are off the board.
 */
#include "race/hud/StatusBoard.h"

#include "engine/Format.h"

namespace Veltharn::Run::View {

COMPONENT(StatusBoard)

// --- marks

void StatusBoardMissileMngr::Init(const StatusBoardMissileSet& set) {
  // Must stand in the order of StatusBoardMissileType, whose value is the index into the pools.
  const Ref<StatusBoardObj>* templates[] = {&set._missile1, &set._missile2, &set._thunderbolt, &set._snowball,
                                            &set._ufo};
  for (size_t kind = 0; kind < _pools.size(); ++kind) {
    StatusBoardObj* original = templates[kind]->get();
    // A kind without a template gets no pool, and MakeMissile returns null for it.
    if (!original) continue;
    _pools[kind]._localPos_y = original->node().localPosition().y;
    _pools[kind]._pool = std::make_unique<ScenePool<StatusBoardObj>>(original, original->node().parent());
    _pools[kind]._pool->DestroyItem(original);  // it is the first one to be used
  }
}

StatusBoardObj* StatusBoardMissileMngr::MakeMissile(StatusBoardMissileType missileType) {
  const auto kind = static_cast<size_t>(missileType);
  // Refuses Size; a negative value becomes a huge one in the cast and is refused as well.
  if (kind >= _pools.size()) return nullptr;
  StatusBoardObj* missile = ScenePooler<StatusBoardObj>::MakeItem(_pools[kind]._pool.get());
  if (!missile) return nullptr;
  const engine::Vec3 now = missile->node().localPosition();
  // ShowAt changes x alone, so a reused mark gets its template's height back here.
  missile->node().SetLocalPosition(engine::Vec3(now.x, _pools[kind]._localPos_y, now.z));
  _missiles.emplace_back(missile);
  return missile;
}

void StatusBoardMissileMngr::DestroyDeadMissiles() {
  // Backwards, so that an erased entry shifts just those already looked at.
  for (size_t i = _missiles.size(); i-- > 0;) {
    StatusBoardObj* missile = _missiles[i].get();
    if (missile && missile->IsOnBoard()) continue;
    _missiles.erase(_missiles.begin() + i);
    ScenePooler<StatusBoardObj>::Pooling(missile);
  }
}

void StatusBoardMissileMngr::DestroyAllMissiles() {
  // The sweep takes what is off the board, so all marks leave it first.
  for (const auto& missile : _missiles) missile->SetOnBoard(false);
  DestroyDeadMissiles();
}

void StatusBoardMissileMngr::DoHideAllMissiles() {
  for (const auto& missile : _missiles) missile->Hide();
}

// --- the board

void StatusBoard::OnCreate() {
  _missileMngr.Init(_missileSet);
  SetDistance(0);
  SetSpeed(0);
}

void StatusBoard::ResetBoard() {
  _missileMngr.DestroyAllMissiles();
  for (const auto& piece : _pieces) piece->SetOnBoard(false);
  SetDistance(0);
  SetSpeed(0);
  // Without this the next race would begin with the track gliding over from the old stretch.
  _min = _max = {};
}

StatusBoardPiece* StatusBoard::MakeMyPiece(int heroId) {
  StatusBoardPiece* piece = _pieces.empty() ? nullptr : _pieces.back().get();
  if (piece) piece->Set(heroId, _myTeamFrame, _myHp);
  return piece;
}

StatusBoardPiece* StatusBoard::GetVillainPiece(int index) const {
  // The last piece is the user's and is refused here, like an index outside the list.
  return index >= 0 && index < static_cast<int>(_pieces.size()) - 1 ? _pieces[index].get() : nullptr;
}

StatusBoardPiece* StatusBoard::MakeFriendPiece(int index, int heroId) {
  StatusBoardPiece* piece = GetVillainPiece(index);
  if (piece) piece->Set(heroId, _myTeamFrame, _friendHp);
  return piece;
}

StatusBoardPiece* StatusBoard::MakeEnemyPiece(int index, int heroId) {
  StatusBoardPiece* piece = GetVillainPiece(index);
  if (piece) piece->Set(heroId, _enemyFrame, _enemyHp);
  return piece;
}

void StatusBoard::SetDistance(int dist) {
  if (std::exchange(_shownDist, dist) == dist) return;
  _text = engine::FormatNumber(dist, "N0");
  _dist->SetText(_text += "<size=27> m</size>");
}

void StatusBoard::SetSpeed(float speed) {
  if (std::exchange(_shownSpeed, speed) == speed) return;
  _text = engine::FormatNumber(speed, "N1");
  _speed->SetText(_text += "<size=27> m/s</size>");
}

float StatusBoard::End::Follow(float pos_x, float smoothTime) {
  // With nothing to follow yet, the end jumps to its place at rest; later calls glide. Unscaled
  // time keeps the pace apart from the time scale.
  if (!last) velocity = 0;
  last = last ? engine::SmoothDamp(*last, pos_x, velocity, smoothTime, engine::App::Get().time.unscaledDelta)
              : pos_x;
  return *last;
}

Node* StatusBoard::GetPieceParent() {
  // Looked up once, from the first piece there is. Local places on the track are reckoned in this
  // parent.
  if (!_pieceParentTr)
    for (const auto& piece : _pieces)
      if (piece && !_pieceParentTr) _pieceParentTr = piece->node().parent();
  return _pieceParentTr.get();
}

// From the last living runner to the first; of all when none lives.
std::optional<StatusBoard::Stretch> StatusBoard::FindStretch() const {
  std::optional<Stretch> living, all;
  const auto add = [](std::optional<Stretch>& stretch, float pos_x, bool allDead) {
    if (!stretch) stretch = {pos_x, pos_x, allDead};
    stretch->min = std::min(stretch->min, pos_x);
    stretch->max = std::max(stretch->max, pos_x);
  };
  for (const auto& piece : _pieces) {
    if (!piece || !piece->IsOnBoard()) continue;
    // This stretch is returned just when nobody lives, so its allDead may be true from the start.
    add(all, piece->GetRealPos_x(), true);
    if (!piece->IsDead()) add(living, piece->GetRealPos_x(), false);
  }
  return living ? living : all;
}

void StatusBoard::UpdateView() {
  _missileMngr.DestroyDeadMissiles();
  const Node* parent = GetPieceParent();
  // Without a parent, a track or a piece on the board there is no scale, so the missiles are
  // hidden.
  if (!parent) return _missileMngr.DoHideAllMissiles();
  if (!_track) {
    for (const auto& piece : _pieces) piece->Hide();
    return _missileMngr.DoHideAllMissiles();
  }
  std::optional<Stretch> stretch = FindStretch();
  if (!stretch) return _missileMngr.DoHideAllMissiles();

  constexpr float Margin = 1.05f;
  const float center = (stretch->min + stretch->max) / 2;
  // Runners at 100 and 140 with a least span of 100: the middle is 120, half is 50 * 1.05 = 52.5,
  // and the track aims at 67.5 to 172.5.
  const float half = std::max(stretch->max - stretch->min, _trackRealDistMin_x) / 2 * Margin;
  stretch->min = _min.Follow(center - half, _dampingSmoothTime);
  stretch->max = _max.Follow(center + half, _dampingSmoothTime);

  const auto corners = _track->corners();
  const float trackMin = parent->ToLocal(corners[0]).x, trackMax = parent->ToLocal(corners[2]).x;
  const float width = stretch->max - stretch->min;
  // A track 420 wide over a stretch of 105 gives 4, so a runner 32.5 past the start stands 130
  // from trackMin. A stretch of no width puts everything at trackMin.
  const float scale = width > engine::Tolerance ? (trackMax - trackMin) / width : 0;
  PlacePieces(*stretch, trackMin, scale);
  PlaceMissiles(*stretch, trackMin, scale);
}

// Its ends follow late: who lives past one of them stands there. Dead ones that fell behind line up before
// it.
void StatusBoard::PlacePieces(const Stretch& stretch, float trackMin, float scale) {
  std::optional<float> lastOut;
  // From the back, so that the user's piece, the last one, is the first to claim the anchor when
  // left behind.
  for (size_t i = _pieces.size(); i-- > 0;) {
    StatusBoardPiece* piece = _pieces[i].get();
    if (!piece) continue;
    const float pos_x = piece->GetRealPos_x();
    const bool dead = piece->IsDead();
    // A dead runner beyond the front end is hidden, where a living one is held at the edge.
    if (!piece->IsOnBoard() || (dead && pos_x > stretch.max)) {
      piece->Hide();
    } else if (!dead || pos_x >= stretch.min) {
      piece->ShowAt(trackMin + (std::clamp(pos_x, stretch.min, stretch.max) - stretch.min) * scale);
    } else if (!stretch.allDead) {
      // With the anchor at -230 and a distance of 30, the dead stand at -230, -260 and so on.
      // Without an anchor the first stands one distance before trackMin.
      if (lastOut || !_outTrackedAnchor)
        lastOut = lastOut.value_or(trackMin) - _interOutTrackedDist_x;
      else
        lastOut = _pieceParentTr->ToLocal(_outTrackedAnchor->position()).x;
      piece->ShowAt(*lastOut);
    } else {
      // With nobody alive there is no line of those left behind; a piece before the stretch is
      // hidden until the end has followed.
      piece->Hide();
    }
  }
}

void StatusBoard::PlaceMissiles(const Stretch& stretch, float trackMin, float scale) {
  for (const auto& missile : _missileMngr.missiles()) {
    const float pos_x = missile->GetRealPos_x();
    // Missiles are not held at the edges as living runners are; outside the stretch they vanish
    // but stay in use.
    if (pos_x < stretch.min || pos_x > stretch.max)
      missile->Hide();
    else
      missile->ShowAt(trackMin + (pos_x - stretch.min) * scale);
  }
}

}  // namespace Veltharn::Run::View
