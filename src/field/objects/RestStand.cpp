// The rest stand: a bench that heals, and three posts that lead to screens. Each of them saves the place.
#include "core/SavedPlace.h"
#include "core/SceneChanger.h"
#include "core/status/Field.h"
#include "engine/physics/Contact.h"
#include "field/FieldControl.h"
#include "field/FieldNpcScript.h"
#include "field/FieldPause.h"
#include "field/objects/ObjectParts.h"
#include "menu/AudioScript.h"

namespace {

/// Leads to a screen when the player walks into it.
class RestPost : public Component {
public:
  std::string nextSceneName;
  bool backable = false;

  void contactEnter(const Contact& contact) override { contactStay(contact); }
  void contactStay(const Contact& contact) override {
    const auto player = contact.get<FieldControl>();
    if (!player || !player->walking || !fieldCanBegin()) return;
    const Vec2 from = player->object().worldPosition().xy(), post = object().worldPosition().xy();
    const bool isBeside = std::abs(from.x - post.x) > 0.5f,
               isSideways = direction::isHorizontal(CommonStatus::playerDirect);
    if (CommonStatus::playerDirect != direction::toward(from, post) || isBeside != isSideways) return;
    AudioScript::startSE_Submit1();
    backable ? SceneChanger::goSceneAsBackable(nextSceneName) : SceneChanger::goScene(nextSceneName);
  }
};

/// Saves the place when the player begins to rest.
class RestBench : public Component {
public:
  void frame() override {
    const bool isUsed = get<FieldNpcScript>()->eventing;
    if (isUsed && !wasUsed_) savePlaceOnField();
    wasUsed_ = isUsed;
  }

private:
  bool wasUsed_ = false;
};

GameObject& addPiece(GameObject& root, const std::string& name, float x, float width, const std::string& picture) {
  const auto piece = GameObject::make(name, root);
  piece->setPosition({x, 0});
  objectParts::standing(*piece, "Image", "FieldObjects/" + picture);
  objectParts::solidBox(*piece, {width, 0.9f});
  return *piece;
}

void addPost(GameObject& root, const std::string& name, float x, const std::string& picture, const std::string& scene,
             bool backable) {
  const auto post = addPiece(root, name, x, 1, picture).add<RestPost>();
  post->nextSceneName = scene;
  post->backable = backable;
}

void addMapPost(GameObject& root, float x) { addPost(root, "地図", x, "map-post", "Bouken", false); }

/// The way to the menus alone, one cell wide.
const DefineTemplate mapPost("Field/MapPost", [](GameObject& root) { addMapPost(root, 0); });

/// Five cells wide, and the gap in its middle.
void buildStand(GameObject& root, float gap) {
  GameObject& bench = addPiece(root, "ベンチ", -1.5f - gap / 2, 2, "bench");
  bench.add<FieldNpcScript>()->eventClassName = "FieldEvent00103";
  bench.add<RestBench>();
  addMapPost(root, -gap / 2);
  addPost(root, "HP", 1 + gap / 2, "hp-machine", "KoukokuRoom", true);
  addPost(root, "PP", 2 + gap / 2, "pp-machine", "KoukokuRoom", true);
}

const DefineTemplate restStand("Field/RestStand", [](GameObject& root) { buildStand(root, 0); });

/// From the side he reaches only what has a free end, so the inner two face a gap into which he jumps.
const DefineTemplate sideViewStand("SideView/RestStand", [](GameObject& root) { buildStand(root, 1.5f); });

}  // namespace
