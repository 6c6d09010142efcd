/*
 * Maintains a tree of objects in which each one is owned by its parent's child list or, without a
 * parent, by World's list of roots. Changes to the tree move that ownership first and then update
 * the place, the world membership and the activity that follow from the new parent. World matrices
 * are computed on demand and kept until a move marks the subtree. Activity changes and destruction
 * can run callbacks that alter the tree, so these paths work with Refs and check again after each
 * call. Copying reserves slots for a whole tree before it builds any object.
 */
#include "engine/core/SceneObject.h"

#include <fmt/format.h>

#include "engine/core/World.h"

namespace {

// A zero divisor gives 0 instead of infinity, so a flattened axis stays finite: {6, 4, 2} by {2,
// 0, 1} is {3, 0, 2}.
Vec3 Divide(Vec3 v, Vec3 by) {
  auto part = [](float a, float b) { return b == 0 ? 0 : a / b; };
  return {part(v.x, by.x), part(v.y, by.y), part(v.z, by.z)};
}

}  // namespace

// Reads the position through LocalPosition, so that a place rule of the original can resolve it
// before the value is copied.
SceneObject::SceneObject(const SceneObject& original, const TreeCopy&)
    : Referable(original),
      name(original.name),
      tag(original.tag),
      layer(original.layer),
      activeSelf(original.activeSelf),
      localPosition(original.LocalPosition()),
      localRotation(original.localRotation),
      localScale(original.localScale) {}

// ---- Components ----

void SceneObject::Attach(std::unique_ptr<Component> component, const ComponentType& type) {
  component->object = this;
  component->type = &type;
  if (auto* rule = dynamic_cast<PlaceRule*>(component.get())) placeRule = rule;
  Component& attached = *components.emplace_back(std::move(component));
  attached.OnAttached();
  if (active) World::Get().UpdateRunning(attached);
}

// ---- Family ----

SceneObject& SceneObject::Root() {
  SceneObject* root = this;
  while (root->parent) root = root->parent;
  return *root;
}

SceneObject& SceneObject::AddChild(std::string childName) {
  auto& child = *children.emplace_back(std::make_unique<SceneObject>(std::move(childName)));
  child.parent = this;
  child.layer = layer;
  child.SetInWorld(inWorld);
  child.active = active;
  ChildrenChanged();
  return child;
}

// Goes back if a path leads nowhere: with two children named "a", "a/b" is also looked for in the
// second if the first has no "b". Otherwise the earliest match wins.
SceneObject* SceneObject::Find(std::string_view path) const {
  std::size_t slash = path.find('/');
  std::string_view first = path.substr(0, slash);
  for (const auto& child : children) {
    if (child->name != first) continue;
    if (slash == path.npos) return child.get();
    if (SceneObject* found = child->Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

bool SceneObject::IsWithin(const SceneObject& ancestor) const {
  const SceneObject* o = this;
  while (o && o != &ancestor) o = o->parent;
  return o;
}

std::vector<std::unique_ptr<SceneObject>>& SceneObject::Siblings() {
  return parent ? parent->children : World::Get().roots;
}

// The caller becomes the owner, and dropping the result destroys the object. `parent` is left as
// it was, because Siblings needs it to find the right list; callers change it afterwards.
std::unique_ptr<SceneObject> SceneObject::TakeOut() {
  auto& siblings = Siblings();
  auto place = std::ranges::find(siblings, this, &std::unique_ptr<SceneObject>::get);
  auto self = std::move(*place);
  siblings.erase(place);
  if (parent) parent->ChildrenChanged();
  return self;
}

void SceneObject::SetParent(SceneObject* newParent, Keep keep) {
  if (newParent == parent) return;
  // IsWithin also counts the object itself, so this refuses itself as parent as well as its
  // descendants. Either would cut the subtree off in a cycle.
  if (newParent && newParent->IsWithin(*this)) {
    EngineLog::Error(fmt::format("\"{}\" cannot move below itself, to \"{}\"", name, newParent->name));
    return;
  }
  // World values must be read while the old parent is still set, as they are computed through it.
  Vec3 position = Position(), scale = Scale();
  Quaternion rotation = Rotation();

  // Only the scene of the root is looked up here, so an object that becomes a root takes over the
  // one from the root it leaves.
  std::string sceneBefore = Root().scene;
  auto self = TakeOut();
  parent = newParent;
  if (!parent) scene = sceneBefore;
  Siblings().push_back(std::move(self));

  MarkMoved();
  if (placeRule) placeRule->OnParentChanged();
  if (parent) parent->ChildrenChanged();
  if (keep == Keep::WorldPlace) {
    // With a world scale of 6 below a parent of scale 2, the local scale becomes 3.
    SetLocalScale(parent ? Divide(scale, parent->Scale()) : scale);
    SetRotation(rotation);
    SetPosition(position);
  }
  // Activity depends on `inWorld`, so this comes before UpdateActivity. That one runs last because
  // its callbacks may move or destroy things again.
  SetInWorld(!parent || parent->inWorld);
  UpdateActivity();
}

int SceneObject::SiblingIndex() const {
  const auto& siblings = const_cast<SceneObject*>(this)->Siblings();
  return int(std::ranges::find(siblings, this, &std::unique_ptr<SceneObject>::get) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
  auto& siblings = Siblings();
  auto from = siblings.begin() + SiblingIndex();
  auto to = siblings.begin() + std::clamp(index, 0, int(siblings.size()) - 1);
  if (from == to) return;
  // Shifts the objects in between by one place and keeps their order: in A B C D, moving A to 2
  // gives B C A D, and moving D to 1 gives A D B C.
  if (from < to) {
    std::rotate(from, from + 1, to + 1);
  } else {
    std::rotate(to, from, from + 1);
  }
  if (parent) parent->ChildrenChanged();
}

std::vector<Ref<SceneObject>> SceneObject::ChildRefs() const {
  std::vector<Ref<SceneObject>> refs;
  refs.reserve(children.size());
  for (const auto& child : children) refs.emplace_back(child.get());
  return refs;
}

void SceneObject::ChildrenChanged() {
  if (placeRule) placeRule->OnChildrenChanged();
}

// ---- Activity ----

void SceneObject::SetActive(bool on) {
  if (on == activeSelf) return;
  activeSelf = on;
  if (parent) parent->ChildrenChanged();
  UpdateActivity();
}

// Relies on a whole subtree sharing one value: if this object already has it, its children are not
// visited. The count changes once per object that really switches.
void SceneObject::SetInWorld(bool on) {
  if (on == inWorld) return;
  inWorld = on;
  World::Get().objectCount += on ? 1 : -1;
  for (const auto& child : children) child->SetInWorld(on);
}

void SceneObject::UpdateActivity() {
  // Children depend on the parent's `active`, not on its `activeSelf`, so an unchanged result here
  // means that nothing below needs an update.
  bool shouldBe = inWorld && activeSelf && !dying && (!parent || parent->active);
  if (shouldBe == active) return;
  active = shouldBe;

  // Callbacks may add, remove and move any objects and components, so the loops run over copies of the lists.
  std::vector<Ref<Component>> componentsNow;
  for (const auto& component : components) componentsNow.emplace_back(component.get());
  for (const Ref<Component>& component : componentsNow) {
    // A callback has switched this object back, and the nested UpdateActivity has already passed
    // the newer state on. Continuing would act on an outdated one.
    if (active != shouldBe) return;
    if (component) World::Get().UpdateRunning(*component);
  }
  for (const Ref<SceneObject>& child : ChildRefs()) {
    if (active != shouldBe) return;
    if (child && child->parent == this) child->UpdateActivity();
  }
}

void SceneObject::Destroy() { World::Get().markedObjects.emplace_back(this); }

void SceneObject::DestroyAfter(float seconds) {
  World::Get().delayedDestructions.push_back({this, Clock::Get().Time() + seconds});
}

// `dying` is set first, which forces the object inactive and makes a nested call return at once.
// OnDestroy then still finds the parent and working Refs; only afterwards is the tree detached and
// forgotten. The buried list takes over ownership, so the object outlives this method, which runs
// on it.
void SceneObject::DestroyNow() {
  if (dying) return;
  dying = true;
  UpdateActivity();
  CallOnDestroy();
  auto self = TakeOut();
  parent = nullptr;
  SetInWorld(false);
  ForgetTree();
  World::Get().buriedObjects.push_back(std::move(self));
}

void SceneObject::CallOnDestroy() {
  // Goes by index and reads the size anew each time, as a callback may attach components and so
  // reallocate the list.
  for (std::size_t i = 0; i < components.size(); ++i) World::Get().Farewell(*components[i]);
  // OnDestroy may have moved children elsewhere.
  for (const Ref<SceneObject>& child : ChildRefs()) {
    if (child && child->parent == this) child->CallOnDestroy();
  }
}

// Empties all Refs to the subtree while its memory still exists. The destructors later call Forget
// again, which does nothing once the slot is 0.
void SceneObject::ForgetTree() {
  for (const auto& component : components) component->Forget();
  for (const auto& child : children) child->ForgetTree();
  Forget();
}

// ---- Place ----

Vec3 SceneObject::LocalPosition() const {
  if (placeRule) placeRule->ResolvePlace();
  return localPosition;
}

void SceneObject::SetLocalPosition(Vec3 position) {
  localPosition = position;
  MarkMoved();
  if (placeRule) placeRule->OnPlaced();
}

void SceneObject::SetLocalRotation(Quaternion rotation) {
  localRotation = rotation;
  MarkMoved();
}

void SceneObject::SetLocalScale(Vec3 scale) {
  localScale = scale;
  MarkMoved();
}

void SceneObject::SetPosition(Vec3 position) { SetLocalPosition(parent ? parent->ToLocal(position) : position); }

Quaternion SceneObject::Rotation() const { return parent ? parent->Rotation() * localRotation : localRotation; }

void SceneObject::SetRotation(Quaternion rotation) {
  SetLocalRotation(parent ? parent->Rotation().Inverse() * rotation : rotation);
}

// Multiplies axis by axis and ignores rotations in between, unlike WorldMatrix.
Vec3 SceneObject::Scale() const { return parent ? parent->Scale() * localScale : localScale; }

const Matrix& SceneObject::WorldMatrix() const {
  if (worldMatrixIsCurrent) return worldMatrix;
  Vec3 position = LocalPosition();
  worldMatrix = Matrix::From(position, localRotation, localScale);
  // Asking the parent first also brings its matrix up to date. A current matrix thus implies
  // current ancestors, which is what lets MarkMoved stop early.
  if (parent) worldMatrix = parent->WorldMatrix() * worldMatrix;
  worldMatrixIsCurrent = true;
  return worldMatrix;
}

// Undoes the transforms from the root downwards, in each object first the offset, then the
// rotation, then the scale. Without rotation, a point at 10 with position 4 and scale 2 becomes 3.
Vec3 SceneObject::ToLocal(Vec3 point) const {
  if (parent) point = parent->ToLocal(point);
  return Divide(localRotation.Inverse() * (point - LocalPosition()), localScale);
}

void SceneObject::MarkMoved() {
  // If this matrix is out of date, those of all children are as well.
  if (!worldMatrixIsCurrent) return;
  worldMatrixIsCurrent = false;
  for (const auto& child : children) child->MarkMoved();
}

// ---- Copying ----

void SceneObject::ReserveSlots(TreeCopy& copy) const {
  copy.Reserve(*this);
  for (const auto& component : components) copy.Reserve(*component);
  for (const auto& child : children) child->ReserveSlots(copy);
}

std::unique_ptr<SceneObject> SceneObject::CopyTree(const TreeCopy& running) const {
  auto copy = std::make_unique<SceneObject>(*this, running);
  for (const auto& component : components) copy->Attach(component->type->copy(*component), *component->type);
  for (const auto& child : children) {
    // The copies are linked directly, without ChildrenChanged or activity updates, as the tree is
    // still incomplete and belongs to no list of the world.
    auto& childCopy = copy->children.emplace_back(child->CopyTree(running));
    childCopy->parent = copy.get();
  }
  return copy;
}

SceneObject& SceneObject::CopyTo(SceneObject* newParent, std::optional<Vec3> position) const {
  std::unique_ptr<SceneObject> tree;
  {
    // All slots are reserved before the first object is copied, so a Ref to something later in the
    // tree already finds its copy. The block ends `running` before any callbacks below, whose own
    // copies of Refs must keep their targets.
    TreeCopy running;
    ReserveSlots(running);
    tree = CopyTree(running);
  }
  SceneObject& copy = *tree;
  copy.parent = newParent;
  if (!newParent) copy.scene = World::Get().PresentScene();
  copy.Siblings().push_back(std::move(tree));
  if (newParent) newParent->ChildrenChanged();
  if (position) {
    copy.SetPosition(*position);
    copy.SetRotation({});
  }
  // Activation waits until the copy has its parent and its place, so that callbacks see both.
  copy.SetInWorld(!newParent || newParent->inWorld);
  copy.UpdateActivity();
  return copy;
}
