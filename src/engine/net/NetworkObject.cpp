/*
 * Ties an object to a RoomClient, which keeps the record of its owner and shared state under
 * `id_`. Scene objects register themselves when they start, while created ones get their client
 * and id from RoomClient. Without a client or a record, an object counts as this device's own.
 * Positions that arrive set a target in follow(), and frame() glides there.
 */
#include "engine/net/NetworkObject.h"

#include "engine/GameObject.h"
#include "engine/Time.h"
#include "engine/net/RoomClient.h"

namespace engine {

static const Register<NetworkObject> registered;

void NetworkObject::describe(Description& d) {
  d.field("sceneId", &NetworkObject::sceneId);
  d.field("sharesPosition", &NetworkObject::sharesPosition);
}

void NetworkObject::started() {
  if (!client_ && sceneId > 0) RoomClient::game().add(*this);
}

void NetworkObject::destroyed() {
  if (client_) client_->remove(*this);
}

bool NetworkObject::isMine() const {
  const auto shared = client_ ? client_->find(id_) : nullptr;
  return !shared || client_->isMine(shared->info);
}

const rooms::PlayerInfo* NetworkObject::owner() const {
  const auto shared = client_ ? client_->find(id_) : nullptr;
  if (!shared) return nullptr;
  // An owner of 0 means nobody in particular, and the first player in the list stands for it.
  for (const rooms::PlayerInfo& player : client_->players_)
    if (shared->info.owner == 0 || shared->info.owner == player.number) return &player;
  return nullptr;
}

Vec3 NetworkObject::destination() const { return framesToTarget_ > 0 ? target_ : object().worldPosition(); }

void NetworkObject::takeOver() {
  const auto shared = client_ ? client_->find(id_) : nullptr;
  if (!shared || id_ >= rooms::firstCreated || client_->isMine(shared->info)) return;
  shared->info.owner = client_->number_;
  client_->send(pack(rooms::TakeOver{id_, client_->number_}));
  client_->share(*shared);  // before anyone else takes it
}

void NetworkObject::callAll(const std::string& name, const ValueList& arguments) {
  if (client_) client_->send(pack(rooms::Call{id_, name, arguments}));
}

std::vector<RoomScript*> NetworkObject::scripts() const {
  std::vector<RoomScript*> result;
  for (const auto& component : object().components())
    if (auto* script = dynamic_cast<RoomScript*>(component.get())) result.push_back(script);
  return result;
}

void NetworkObject::follow(Vec3 target) {
  constexpr float jump = 3;  // farther than anyone walks between two messages
  if (!sharesPosition || !std::isfinite(target.length())) return;
  target_ = target;
  // A little longer than to the next message, so that a late one makes no stop.
  framesToTarget_ = Time::fps() / 20 + 2;
  // One frame left means that frame() goes the whole way at once.
  if ((target - object().worldPosition()).length() > jump) framesToTarget_ = 1;
}

void NetworkObject::frame() {
  if (framesToTarget_ == 0) return;
  const Vec3 place = object().worldPosition();
  // With 5 frames left it goes 1/5 of the way, then 1/4 of the rest, and with 1 left it lands on
  // the target.
  object().setWorldPosition(place + (target_ - place) * (1 / float(framesToTarget_--)));
}

}  // namespace engine
