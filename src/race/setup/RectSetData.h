// Shape of a body, zone or trigger area as scenes describe it.
#pragma once
#include <vector>

#include "engine/Node.h"

namespace Veltharn::Run::Setting {

using engine::Node;
using engine::Ref;
using engine::Vec2;
using engine::Vec3;
using Template = Ref<Node>;  // an object that is copied, never shown itself; compared by identity

struct RectData {
  Vec2 offset, size;  // centre relative to the pivot, full width and height
  FIELDS(engine::NoBase, offset, size)
};

struct RectSetData {
  Ref<Node> pivot;  // what the shape follows; missing: the object's root
  std::vector<RectData> rects;
  FIELDS(engine::NoBase, pivot, rects)
};

}  // namespace Veltharn::Run::Setting
