// The start point, the sign, the camera zone and the text objects.
#include "action/gimmicks/GimmickParts.h"
#include "action/gimmicks/Hazards.h"
#include "core/look/Palette.h"
#include "editor/objects/CellMarkers.h"
#include "field/FieldCameraScript.h"
#include "field/FieldNpcScript.h"

using namespace gimmickParts;
using blockParts::icon;

namespace {

constexpr int backgroundTextOrder = -25, areaOrder = -10;

/// A see-through square that only the editor shows; its scale gives it its size.
void addArea(GameObject& parent, const std::string& name, Color color) {
  const auto area = child(parent, name);
  const auto image = draw(*area, "CustomMap/Parts/plain", areaOrder);
  image->size = {1, 1};
  image->color = color;
  area->add<FieldCustomCellOptionScript>();
}

const DefineCell start("Point/スタート地点",
                       [](GameObject& root) { draw(root, icon(root.name()), blockParts::behind); });

const DefineCell cameraZone("Event/カメラズーム", [](GameObject& root) {
  const auto symbol = child(root, "Image");
  draw(*symbol, icon(root.name()));
  symbol->add<FieldCustomCellOptionScript>();
  const auto zone = area(root, "Zone", {1, 1});
  zone->add<FieldCameraCtrlScript>();
  addArea(*zone, "Range", palette::sky.withAlpha(0.15f));
});

/// It is read by walking into it, so it is no wall to the player's probes, which would stop him short of it.
Ref<GameObject> addSignFace(GameObject& root, const std::string& name, const std::string& picture) {
  const auto face = child(root, name);
  draw(*face, picture);
  box(*face, {0.9f, 0.8f}, {0, -0.1f});
  face->add<FieldNpcScript>()->simpleMessages = {"なにも書かれていない"};
  return face;
}

const DefineCell sign("Event/看板", [](GameObject& root) {
  ParallelBlock& faces = blockParts::status(root)._ParallelBlock;
  faces.isParallelBlock = true;
  faces.parallelLv = redSignLv;
  faces.paralellObjList = {addSignFace(root, "表看板", icon(root.name())),
                           addSignFace(root, "裏看板", "CustomMap/Parts/red-sign")};
  faces.paralellObjList.back()->setActive(false);
  // Ground to jump from, inside the outline of the faces.
  box(root, {0.5f, 0.9f}, {0, -0.05f});
  markSolid(root);
});

/// The child "Text", in which a full-width character takes one unit.
void addText(GameObject& parent, int order) {
  constexpr float fontSize = 32;  // what a <size> tag is measured against
  const auto glyphs = child(*child(parent, "Text"), "Glyphs");
  glyphs->setScale({1 / fontSize, 1 / fontSize, 1});
  const auto mesh = glyphs->add<TextMesh>();
  mesh->font = Font::Art;
  mesh->align = Align::Left;  // centred lines would tear text art apart
  mesh->size = fontSize;
  mesh->color = palette::white;
  mesh->outline = 2.5f;
  mesh->outlineColor = palette::ink;
  mesh->order = order;
}

/// A text with its hit box, below the child "Shaft".
Ref<GameObject> addSolidText(GameObject& root, const std::string& name) {
  const auto holder = child(*child(root, "Shaft"), name);
  addText(*holder, behindFigures);
  const auto hitBox = child(*holder, "Atari");
  hitBox->add<Body>()->type = BodyType::Kinematic;
  box(*hitBox, {1, 1});
  hitBox->add<OneWayPlatform>();
  hitBox->add<ActionFieldJumpableScript>();
  hurts(*hitBox, 1);
  blockParts::carryRiders(*hitBox);
  addArea(*holder, "AtariImage", palette::leaf.withAlpha(0.45f));
  return holder;
}

const DefineCell backgroundText("Word/背景文字",
                                [](GameObject& root) { addText(*child(root, "Shaft"), backgroundTextOrder); });

const DefineCell textObject("Word/文字", [](GameObject& root) {
  addSolidText(root, "文字");
  root.add<FieldTrapMoveGroundScript>()->moveDirect.clear();
});

void buildSensingText(GameObject& root) {
  const auto holder = addSolidText(root, "検知移動文字");
  const auto search = area(*root.child("Shaft"), "Search", {1, 1});
  const auto detector = search->add<ActionFieldHassyaHariScript>();
  detector->SearchCollider = search->get<BoxCollider>();
  detector->searchAfus = sensePlayer(*search);
  detector->hassyaTarget = holder;
  addArea(*search, "SearchImage", palette::coral.withAlpha(0.25f));
}

const DefineCell sensingFloor("Word/検知文字_床プリセット", buildSensingText);
const DefineCell sensingEnemy("Word/検知文字_敵プリセット", buildSensingText);

}  // namespace
