/*
 * Moves a mob's pivot, or its root where no separate pivot exists, by field offsets.
 */
#include "race/view/MobBody.h"

#include "race/model/shape/Field.h"

namespace Veltharn::Run::View {

using Model::Field;

MobBody::MobBody(const Setting::MobData& data, Node* rootTr) : _tr(rootTr) {
  const Ref<Node>& pivot = data.rectColliders.pivot;
  if (!pivot || pivot == rootTr) return;
  _tr = pivot;
  _startPos = pivot->localPosition();
  _hasStartPos = true;
}

void MobBody::Restore() {
  if (_hasStartPos) _tr->SetLocalPosition(_startPos);
  _badPos = false;
}

// The call that reads the place still returns false, so movement starts on the next; a failed read
// is tried again.
bool MobBody::HasPos() {
  if (!_badPos) return true;
  _badPos = !Field::instance().TryGetInFieldOffset(_tr.get(), _pos);
  return false;
}

void MobBody::SetPos(Vec2 pos) {
  _pos = pos;
  Field::instance().SetOffsetTo(_tr.get(), pos);
}

}  // namespace Veltharn::Run::View
