/*
 * Links nodes into trees, runs the lives of their components, copies templates and works out
 * places. Changes of parent or of the active switch end in UpdateActive, which wakes a subtree or
 * puts it to sleep through Activate. Changes of place call Touch, whose new stamp makes PoseIn
 * compute again instead of using its cache. LayoutChanged counts up the arranging nodes above a
 * change, while Arrange and Fit store a layout's results without doing so. Destroy runs the hooks,
 * takes the subtree out of the tree and hands it to App.
 */
#include "engine/Node.h"

#include <algorithm>

#include "engine/App.h"

namespace Veltharn::engine {
namespace {

// One counter serves all nodes, so two touches do not share a stamp.
uint64_t lastStamp;

// Built at first use, so that classes can be added while static objects are still being
// constructed. The keys only view the names, which must therefore outlive the map.
std::unordered_map<std::string_view, const ClassInfo*>& Classes() {
  static std::unordered_map<std::string_view, const ClassInfo*> classes;
  return classes;
}

}  // namespace

const ClassInfo* ClassInfo::Find(std::string_view name) {
  const auto it = Classes().find(name);
  return it == Classes().end() ? nullptr : it->second;
}

std::vector<const ClassInfo*> ClassInfo::All() {
  std::vector<const ClassInfo*> all;
  for (const auto& entry : Classes()) all.push_back(entry.second);
  return all;
}

// A second class of the same name is refused with false, and the first one stays.
bool ClassInfo::Add(ClassInfo& info) { return Classes().emplace(info.name, &info).second; }

// ------------------------------------------------------------------------------------------- components

Component::~Component() {
  if (listed_) App::Get().Delist(*this);
}

Node& Component::node() const { return node_ ? *node_ : *Ref<Node>(); }

void Component::SetEnabled(bool on) {
  if (enabled_ == on) return;
  enabled_ = on;
  if (node_) UpdateActive();
}

void Component::Create() {
  // On a sleeping node OnCreate waits for the first activation. The flag is set before the hook,
  // so that a hook that leads back here does not run it twice.
  if (created_ || !node_->active_) return;
  created_ = true;
  OnCreate();
}

void Component::UpdateActive() {
  const bool wanted = node_->active_ && enabled_;
  // A component that was not created yet gets no enable hook; Create has to come first.
  if (active_ == wanted || !created_) return;
  active_ = wanted;
  if (active_) {
    App::Get().Enlist(*this);
    OnEnable();
  } else {
    OnDisable();
    // OnDisable may have switched the component on again, and routines started since then must go
    // on.
    if (!active_) StopRoutines();
  }
}

RoutineHandle Component::StartRoutine(Routine routine) {
  // While the component is inactive the routine is dropped and the handle is empty.
  return active_ ? App::Get().routines.Start(*this, std::move(routine)) : RoutineHandle();
}

void Component::StopRoutines() { App::Get().routines.StopAll(*this); }

// ------------------------------------------------------------------------------------------------- tree

Node::~Node() {
  EndLife();
  for (Node* child : children_) {
    child->parent_ = nullptr;
    delete child;
  }
}

Node& Node::Make(std::string name, Node* parent) {
  Node* node = new Node;
  node->name = std::move(name);
  node->Attach(parent ? parent : &App::Get().activeScene().root());
  // Only after Attach, since the active state depends on the parent.
  node->UpdateActive();
  return *node;
}

void Node::Attach(Node* parent) {
  parent_ = parent;
  if (parent) parent->children_.push_back(this);
  Touch();
  LayoutChanged();
}

void Node::Detach() {
  // Must come before the link is cut, because it climbs through parent_.
  LayoutChanged();
  if (parent_) std::erase(parent_->children_, this);
  parent_ = nullptr;
}

void Node::SetParent(Node* parent) {
  if (gone_ || !parent_) return;  // roots, and the neutral node behind a missing reference, stay
  if (!parent) parent = &App::Get().activeScene().root();
  // A parent from the node's own subtree would close a ring cut off from the root. IsUnder counts
  // the node itself too.
  if (parent == parent_ || parent->IsUnder(this)) return;
  Detach();
  // The local place is kept, so the node may jump on the screen.
  Attach(parent);
  UpdateActive();
  // Counts by index, as a hook may add components and move the list's storage.
  for (size_t i = 0; i < components_.size(); ++i) components_[i]->OnParentChanged();
}

int Node::index() const {
  if (!parent_) return 0;
  const auto& all = parent_->children_;
  return static_cast<int>(std::find(all.begin(), all.end(), this) - all.begin());
}

void Node::SetIndex(int i) {
  if (!parent_) return;
  auto& all = parent_->children_;
  i = std::clamp(i, 0, static_cast<int>(all.size()) - 1);
  const int now = index();
  if (now == i) return;
  // Moving A to 2 in A B C D gives B C A D; moving D to 1 gives A D B C by the line after.
  if (now < i) std::rotate(all.begin() + now, all.begin() + now + 1, all.begin() + i + 1);
  if (now > i) std::rotate(all.begin() + i, all.begin() + now, all.begin() + now + 1);
  LayoutChanged();
}

// Depth first: a child's whole subtree is searched before its next sibling, and the node itself is
// not tested.
Node* Node::Find(std::string_view wanted) const {
  for (Node* child : children_) {
    if (child->name == wanted) return child;
    if (Node* found = child->Find(wanted)) return found;
  }
  return nullptr;
}

bool Node::IsUnder(const Node* ancestor) const {
  for (const Node* n = this; n; n = n->parent_)
    if (n == ancestor) return true;
  return false;
}

Node& Node::root() {
  Node* n = this;
  while (n->parent_) n = n->parent_;
  return *n;
}

Scene* Node::scene() const {
  const Node& top = const_cast<Node*>(this)->root();
  for (const auto& scene : App::Get().scenes())
    if (&scene->root() == &top) return scene.get();
  return nullptr;
}

void Node::Destroy() {
  if (gone_ || !parent_) return;
  gone_ = true;
  // Leaves the tree first, so that nothing a hook looks up finds it any more.
  activeSelf_ = false;
  // Disable hooks run while the subtree still hangs on its parent.
  UpdateActive();
  Detach();
  std::vector<Node*> all;
  Walk(true, [&](Node& n) { all.push_back(&n); });
  // The whole subtree is marked before the first OnDestroy, so a hook that destroys one of these
  // nodes again does nothing.
  for (Node* n : all) n->gone_ = true;
  for (Node* n : all)
    for (size_t i = 0; i < n->components_.size(); ++i)
      if (n->components_[i]->created_) n->components_[i]->OnDestroy();
  // A second pass, so that EndLife comes after the last OnDestroy of the subtree.
  for (Node* n : all) {
    for (const auto& c : n->components_) c->EndLife();
    n->EndLife();
  }
  App::Get().Bury(std::unique_ptr<Node>(this));
}

// ------------------------------------------------------------------------------------------- activation

void Node::SetActive(bool on) {
  if (activeSelf_ == on || gone_) return;
  activeSelf_ = on;
  LayoutChanged();
  UpdateActive();
}

// Marks the whole subtree before any hook runs and lists parents before their children. A child
// switched off by itself is left out with all below it.
void Node::MarkActive(bool on, std::vector<Component*>& found) {
  active_ = on;
  if (on) ++activations_;
  for (const auto& c : components_) found.push_back(c.get());
  for (Node* child : children_)
    if (child->activeSelf_ && !child->gone_) child->MarkActive(on, found);
}

void Node::UpdateActive() {
  const bool on = activeSelf_ && parent_ && parent_->active_;
  if (on != active_) Activate(on);
}

// Wakes a subtree or puts it to sleep. Hooks may do the same to any node meanwhile, so each step looks at the
// present state, and nobody gets a hook twice.
void Node::Activate(bool on) {
  // A stack of lists kept for reuse: activation happens in the middle of races.
  static std::vector<std::vector<Component*>> spare;
  std::vector<Component*> list;
  if (!spare.empty()) {
    list = std::move(spare.back());
    spare.pop_back();
  }
  MarkActive(on, list);
  // All are created before the first is enabled, so that OnEnable can build on what OnCreate did
  // elsewhere in the subtree.
  for (Component* c : list) c->Create();
  for (Component* c : list) c->UpdateActive();
  list.clear();
  spare.push_back(std::move(list));
}

Component& Node::Add(const ClassInfo& info) {
  components_.push_back(info.create());
  Component& c = *components_.back();
  // Both are set before Create, because hooks may ask for them.
  c.node_ = this;
  c.info_ = &info;
  c.Create();
  c.UpdateActive();
  return c;
}

// --------------------------------------------------------------------------------------------- templates

Node* Node::Copy(std::vector<std::pair<const Object*, Object*>>& twins) const {
  // The copy stays inactive and runs no hooks here; twins pairs each original with its copy for
  // Instantiate.
  Node* copy = new Node;
  copy->name = name;
  copy->local_ = local_;
  copy->activeSelf_ = activeSelf_;
  if (rect_) copy->rect_ = std::make_unique<UiRect>(*rect_);
  twins.emplace_back(this, copy);
  for (const auto& c : components_) {
    copy->components_.push_back(c->info_->create());
    Component& twin = *copy->components_.back();
    twin.node_ = copy;
    twin.info_ = c->info_;
    c->info_->fields().Copy(&twin, c.get());
    twins.emplace_back(c.get(), &twin);
  }
  for (const Node* child : children_) child->Copy(twins)->Attach(copy);
  return copy;
}

Node& Node::Instantiate(Node* parent) const {
  std::vector<std::pair<const Object*, Object*>> twins;
  Node* copy = Copy(twins);
  // Sorted by the originals' addresses for the binary search below.
  std::sort(twins.begin(), twins.end());
  const auto repoint = [&](RefSlot slot) {
    const Object* target = slot.get(slot.ref);
    const auto it = std::lower_bound(twins.begin(), twins.end(), target,
                                     [](const auto& twin, const Object* o) { return twin.first < o; });
    // A reference into the template now points to the twin; one that leads outside stays shared.
    if (target && it != twins.end() && it->first == target) slot.set(slot.ref, it->second);
  };
  copy->Walk(true, [&](Node& n) {
    for (const auto& c : n.components_) c->info_->fields().VisitRefs(c.get(), repoint);
  });
  // Only now, with the references set, may the hooks of the copy run; earlier they could reach
  // into the template.
  copy->Attach(parent ? parent : &App::Get().activeScene().root());
  copy->UpdateActive();
  return *copy;
}

// ------------------------------------------------------------------------------------------------- place

Vec3 Pose::Undo(Vec3 p) const {
  // Takes back the position, then the rotation, then the scale: with position 10 and scale 2 the
  // point 14 becomes 4 and then 2. An axis scaled to 0 gives 0 instead of a division by zero.
  const Vec3 v = rotation.Inverse().Rotate(p - position);
  return {scale.x != 0 ? v.x / scale.x : 0, scale.y != 0 ? v.y / scale.y : 0,
          scale.z != 0 ? v.z / scale.z : 0};
}

void Node::Touch() { stamp_ = ++lastStamp; }

const Pose& Node::PoseIn(const Node* ancestor) const {
  // One slot is for the world and one for the ancestor asked for last, which is why the frame is
  // compared as well.
  Cached& cached = cached_[ancestor ? 1 : 0];
  // A rectangle's place follows the size of what is above, the ancestor included.
  const uint64_t stamp = Stamp(rect_ ? nullptr : ancestor);
  if (cached.stamp == stamp && cached.frame == ancestor) return cached.pose;
  cached.pose = {localPosition(), local_.rotation, local_.scale};
  if (parent_ && parent_ != ancestor) cached.pose = parent_->PoseIn(ancestor) * cached.pose;
  cached.stamp = stamp;
  cached.frame = ancestor;
  return cached.pose;
}

void Node::SetLocalPosition(Vec3 p) {
  if (rect_) {
    const Vec3 now = RectPosition();
    if (now == p) return;
    // A rectangle's place follows from its anchors, so the offset takes up the difference: from x
    // 100 to 120 adds 20. Depth is not part of the rectangle and is kept in local_.
    rect_->position += (p - now).xy();
    local_.position.z = p.z;
  } else {
    if (local_.position == p) return;
    local_.position = p;
  }
  Touch();
}

void Node::SetLocalRotation(Quat q) {
  if (local_.rotation == q) return;
  local_.rotation = q;
  Touch();
}

void Node::SetLocalScale(Vec3 s) {
  if (local_.scale == s) return;
  local_.scale = s;
  Touch();
}

void Node::SetPosition(Vec3 p) { SetLocalPosition(parent_ ? parent_->ToLocal(p) : p); }

// -------------------------------------------------------------------------------------------- rectangles

const UiRect& Node::rect() const {
  static const UiRect none{{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {}, {}};
  return rect_ ? *rect_ : none;
}

void Node::SetRect(const UiRect& rect) {
  if (rect_ && *rect_ == rect) return;
  UiRect moved = this->rect();
  moved.position = rect.position;
  if (moved != rect) LayoutChanged();  // layouts do not mind a child that is only moved
  if (rect_)
    *rect_ = rect;
  else
    rect_ = std::make_unique<UiRect>(rect);
  Touch();
}

void Node::SetAnchored(Vec2 p) {
  UiRect r = rect();
  r.position = p;
  SetRect(r);
}

void Node::SetSize(Vec2 size) {
  UiRect r = rect();
  const Vec2 parentSize = parent_ ? parent_->size() : Vec2();
  // The stored size is what is added to the share between the anchors: with anchors 0 and 1 in a
  // parent 800 wide, a width of 780 is stored as -20.
  r.size = size - (r.anchorMax - r.anchorMin) * parentSize;
  r.fitWidth = r.fitHeight = false;
  SetRect(r);
}

void Node::LayoutChanged() {
  // Starts at the node itself if it arranges, else at its parent, and stops at the first one that
  // does not arrange.
  for (Node* n = arranging_ ? this : parent_; n && n->arranging_; n = n->parent_) {
    ++n->layoutStamp_;
    ++App::Get().layoutChanges_;
  }
}

void Node::Arrange(Box inParent) {
  const Box parent = parent_ ? parent_->box() : Box();
  UiRect r = rect();
  // From the top left corner, so that the place stays right when the parent is fitted to its content.
  if (r.anchorMin.x == r.anchorMax.x) r.anchorMin.x = r.anchorMax.x = 0;
  if (r.anchorMin.y == r.anchorMax.y) r.anchorMin.y = r.anchorMax.y = 1;
  const Vec2 span = r.anchorMax - r.anchorMin;
  // In a parent of 200 by 100 with its pivot at the lower left, a box at (10, 60) of 50 by 30 with
  // a centred pivot gets the size (50, 30) and, from the top left corner, the position (35, -25).
  r.size = inParent.size - span * parent.size;
  r.position =
      inParent.min + inParent.size * r.pivot - parent.min - parent.size * (r.anchorMin + span * r.pivot);
  SetArranged(r);
}

void Node::Fit(Vec2 size) {
  UiRect r = rect();
  // Adding the difference is right for stretched anchors too: from 100 to 130 the stored size
  // grows by 30.
  r.size += size - this->size();
  SetArranged(r);
}

void Node::SetArranged(const UiRect& rect) {
  if (rect_ && *rect_ == rect) return;
  if (!rect_) rect_ = std::make_unique<UiRect>();
  *rect_ = rect;
  Touch();
  // LayoutChanged is not called, so a layout's own results leave the layoutStamp_ of the nodes
  // above alone.
  ++App::Get().layoutChanges_;
}

Vec2 Node::size() const {
  if (!rect_) return {};
  if (rect_->anchorMin == rect_->anchorMax || !parent_) return rect_->size;
  return (rect_->anchorMax - rect_->anchorMin) * parent_->size() + rect_->size;
}

Box Node::box() const {
  // The pivot is the origin: a width of 100 with pivot 0.5 begins at -50.
  const Vec2 s = size();
  return {s * rect().pivot * -1.0f, s};
}

// In the order lower left, upper left, upper right, lower right.
std::array<Vec3, 4> Node::corners() const {
  const Box b = box();
  return {ToWorld(b.min), ToWorld(Vec2{b.min.x, b.max().y}), ToWorld(b.max()),
          ToWorld(Vec2{b.max().x, b.min.y})};
}

Vec3 Node::RectPosition() const {
  const Box parent = parent_ ? parent_->box() : Box();
  // The pivot picks the point between the anchors: 0.25 and 0.75 with pivot 0.5 give 0.5. Needs
  // rect_, which SetLocalPosition checks before it calls.
  const Vec2 anchor = rect_->anchorMin + (rect_->anchorMax - rect_->anchorMin) * rect_->pivot;
  return Vec3(parent.min + parent.size * anchor + rect_->position, local_.position.z);
}

}  // namespace Veltharn::engine
