#include "engine/GameObject.h"

#include <cxxabi.h>

#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/World.h"

namespace engine {

// The tree

std::vector<std::shared_ptr<GameObject>>& GameObject::siblings() const {
  return parent_ ? parent_->children_ : scene_->roots;
}

void GameObject::setParent(const Ref<GameObject>& parent, bool keepWorldPlace) {
  GameObject* target = parent.get();
  if (target == parent_) return;
  if (target && (target == this || target->isBelow(*this))) {
    log::error("{} can't be put below itself", name_);
    return;
  }
  const Vec3 position = worldPosition(), scale = worldScale();
  const Quat rotation = worldRotation();
  const auto self = std::static_pointer_cast<GameObject>(shared_from_this());
  std::erase(siblings(), self);
  parent_ = target;
  setScene(target ? target->scene_ : &Scenes::current());
  siblings().push_back(self);
  if (keepWorldPlace) {
    const Vec3 outer = parent_ ? parent_->worldScale() : Vec3{1, 1, 1};
    const auto part = [](float all, float by) { return by == 0 ? all : all / by; };
    scale_ = {part(scale.x, outer.x), part(scale.y, outer.y), part(scale.z, outer.z)};
    setWorldRotation(rotation);
    setWorldPosition(position);
  }
  moved();
  refreshActive();
}

std::vector<Ref<GameObject>> GameObject::children() const {
  std::vector<Ref<GameObject>> result;
  result.reserve(children_.size());
  for (const auto& child : children_)
    if (has(*child)) result.push_back(child);
  return result;
}

std::vector<Ref<GameObject>> GameObject::descendants() const {
  std::vector<Ref<GameObject>> result;
  const auto collect = [&](const GameObject& object, const auto& self) -> void {
    for (const auto& child : object.children_) {
      if (!object.has(*child)) continue;
      result.push_back(child);
      self(*child, self);
    }
  };
  collect(*this, collect);
  return result;
}

Ref<GameObject> GameObject::child(std::string_view path) const {
  const auto slash = path.find('/');
  const auto first = path.substr(0, slash);
  for (const auto& child : children_) {
    if (!has(*child) || child->name_ != first) continue;
    if (slash == std::string_view::npos) return child;
    if (auto found = child->child(path.substr(slash + 1))) return found;
  }
  return {};
}

bool GameObject::isBelow(const GameObject& other) const {
  for (const GameObject* o = parent_; o; o = o->parent_)
    if (o == &other) return true;
  return false;
}

int GameObject::siblingIndex() const {
  const auto& all = siblings();
  return int(std::find_if(all.begin(), all.end(), [&](const auto& o) { return o.get() == this; }) - all.begin());
}

void GameObject::setSiblingIndex(int index) {
  auto& all = siblings();
  const int from = siblingIndex(), to = std::clamp(index, 0, int(all.size()) - 1);
  if (from < to) std::rotate(all.begin() + from, all.begin() + from + 1, all.begin() + to + 1);
  if (from > to) std::rotate(all.begin() + to, all.begin() + from, all.begin() + from + 1);
}

// The transform

void GameObject::moved() {
  version_++;
  if (!worldKnown_) return;  // then the descendants are already dirty
  worldKnown_ = false;
  for (const auto& child : children_) child->moved();
}

const Mat4& GameObject::world() const {
  if (!worldKnown_) {
    world_ = Mat4::place(position_, rotation_, scale_);
    if (parent_) world_ = parent_->world() * world_;
    worldKnown_ = true;
  }
  return world_;
}

Vec3 GameObject::worldPosition() const {
  const Mat4& w = world();
  return {w.m[12], w.m[13], w.m[14]};
}

void GameObject::setWorldPosition(Vec3 position) {
  setPosition(parent_ ? parent_->world().inverse().point(position) : position);
}

Quat GameObject::worldRotation() const { return parent_ ? parent_->worldRotation() * rotation_ : rotation_; }

void GameObject::setWorldRotation(Quat rotation) {
  setRotation(parent_ ? parent_->worldRotation().inverse() * rotation : rotation);
}

Vec3 GameObject::worldScale() const { return parent_ ? parent_->worldScale() * scale_ : scale_; }

// Copies

Ref<GameObject> GameObject::copy(const Ref<GameObject>& parent) const {
  World::Building building;
  CopyMap map;
  const auto shape = [&](const GameObject& from, const Ref<GameObject>& below, const auto& self) -> Ref<GameObject> {
    const auto to = make(from.name_, below);
    map[&from] = to.get();
    to->tag = from.tag;
    to->layer = from.layer;
    to->size_ = from.size_;
    to->position_ = from.position_;
    to->rotation_ = from.rotation_;
    to->scale_ = from.scale_;
    for (const auto& component : from.components_)
      if (!component->removed_) to->add(*component->type_).enabled_ = component->enabled_;
    for (const auto& child : from.children_)
      if (from.has(*child)) self(*child, to, self);
    to->setActive(from.activeSelf_);
    return to;
  };
  const auto root = shape(*this, parent, shape);
  for (const auto& [from, to] : map) {
    size_t next = 0;
    for (const auto& component : from->components_) {
      if (component->removed_) continue;
      Component& copy = *to->components_[next++];
      for (const Field& field : component->type_->description().fields) field.copy(*component, copy, map);
    }
  }
  return root;
}

// References and types

void raiseMissing(const char* type, bool empty) {
  int status = 0;
  const std::unique_ptr<char, void (*)(void*)> plain(abi::__cxa_demangle(type, nullptr, nullptr, &status), std::free);
  throw MissingReference(fmt::format("{} {}", status == 0 ? plain.get() : type, empty ? "was never set" : "is gone"));
}

namespace detail {

const GameObject* objectOf(const GameObject* object) { return object; }
const GameObject* objectOf(const Component* component) { return &component->object(); }

std::string plainName(const std::type_info& type) {
  int status = 0;
  const std::unique_ptr<char, void (*)(void*)> plain(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                     std::free);
  const std::string name = status == 0 ? plain.get() : type.name();
  const auto colon = name.rfind(':');
  return colon == std::string::npos ? name : name.substr(colon + 1);
}

}  // namespace detail

const Description& ComponentType::description() const {
  if (!built) {
    built = std::make_unique<Description>();
    describe(*built);
  }
  return *built;
}

namespace {
std::map<std::string, const ComponentType*, std::less<>>& registeredTypes() {
  static std::map<std::string, const ComponentType*, std::less<>> types;
  return types;
}
}  // namespace

void Components::add(const ComponentType& type) {
  if (registeredTypes().emplace(type.name, &type).first->second != &type)
    throw std::logic_error("two components are named " + type.name);
}

const ComponentType* Components::find(std::string_view name) {
  const auto found = registeredTypes().find(name);
  return found == registeredTypes().end() ? nullptr : found->second;
}

std::vector<const ComponentType*> Components::all() {
  std::vector<const ComponentType*> result;
  for (const auto& [name, type] : registeredTypes()) result.push_back(type);
  return result;
}

// Values in JSON

void to_json(json& j, Vec2 v) { j = json::array({v.x, v.y}); }
void from_json(const json& j, Vec2& v) { v = {j.at(0), j.at(1)}; }
void to_json(json& j, Vec3 v) { j = json::array({v.x, v.y, v.z}); }
void from_json(const json& j, Vec3& v) { v = {j.at(0), j.at(1), j.at(2)}; }

void to_json(json& j, Color c) {
  if (std::max({c.r, c.g, c.b, c.a}) > 1) {
    j = json::array({c.r, c.g, c.b, c.a});
    return;
  }
  const auto part = [](float v) { return int(std::lround(std::max(v, 0.0f) * 255)); };
  j = fmt::format("#{:02x}{:02x}{:02x}{:02x}", part(c.a), part(c.r), part(c.g), part(c.b));
}

void from_json(const json& j, Color& c) {
  if (j.is_array()) {
    c = {j.at(0), j.at(1), j.at(2), j.at(3)};
    return;
  }
  const auto text = j.get<std::string>();
  if ((text.size() != 9 && text.size() != 7) || text[0] != '#' ||
      text.find_first_not_of("0123456789abcdefABCDEF", 1) != std::string::npos)
    throw std::invalid_argument("not a colour: " + text);
  const unsigned long value = std::stoul(text.substr(1), nullptr, 16);
  c = Color::rgb(unsigned(value & 0xffffff), text.size() == 9 ? float(value >> 24) / 255 : 1);
}

}  // namespace engine
