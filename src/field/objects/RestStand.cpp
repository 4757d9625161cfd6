// The rest stand: a bench that heals, and three posts that lead to screens. Leaving by a post saves the place.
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

void addMapPost(GameObject& root) { addPost(root, "地図", 0, "map-post", "Bouken", false); }

/// The way to the menus alone, one cell wide.
const DefineTemplate mapPost("Field/MapPost", addMapPost);

/// Five cells wide.
const DefineTemplate restStand("Field/RestStand", [](GameObject& root) {
  addPiece(root, "ベンチ", -1.5f, 2, "bench").add<FieldNpcScript>()->eventClassName = "FieldEvent00103";
  addMapPost(root);
  addPost(root, "HP", 1, "hp-machine", "KoukokuRoom", true);
  addPost(root, "PP", 2, "pp-machine", "KoukokuRoom", true);
});

}  // namespace
