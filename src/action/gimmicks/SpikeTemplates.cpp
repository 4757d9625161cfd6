// What hurts at a touch: spikes and stalactites in four directions, and cacti.
#include "action/gimmicks/GimmickParts.h"
#include "action/gimmicks/Hazards.h"

using namespace gimmickParts;

namespace {

// Also serves as a mark: buildSpike() picks the tint by comparing with exactly this value, so
// another high damage would kill without the warning colour.
constexpr int deadly = 9999;
constexpr Color deadlyTint{1, 0.35f, 0.9f};

struct Spike {
  const char* row;
  const char* picture;  // points up
  /// Of the solid shape, which narrows from the width of the cell to `tip`.
  float height, tip;
  int damage = 1;
  bool shoots = false;
};

// Each row becomes four templates, one for each direction, so these nine make 36. A row that
// shoots has to write out the damage of 1 to reach the last field.
constexpr Spike spikes[] = {
    {"Hari/針", "Action/Gimmicks/spike", 0.55f, 0.5f},
    {"Hari/即死針", "Action/Gimmicks/spike", 0.55f, 0.5f, deadly},
    {"Hari/でか針", "Action/Gimmicks/big-spike", 0.9f, 0.06f},
    {"Hari/即死でか針", "Action/Gimmicks/big-spike", 0.9f, 0.06f, deadly},
    {"Hari/発射でか針", "Action/Gimmicks/shooting-spike", 0.9f, 0.06f, 1, true},
    {"Hari/文字針", "Action/Gimmicks/letter-spike", 0.9f, 0.06f},
    {"Hari/発射文字針", "Action/Gimmicks/shooting-letter-spike", 0.9f, 0.06f, 1, true},
    {"Cave/鍾乳石", "CustomMap/Image/鍾乳石↑", 0.75f, 0.4f},
    {"Cave/鍾乳石2", "CustomMap/Image/鍾乳石2↑", 0.75f, 0.4f},
};

// The arrow ends the row name. Angles run counter-clockwise from up, hence 270 for right.
constexpr std::pair<const char*, float> directions[] = {{"↑", 0}, {"→", 270}, {"↓", 180}, {"←", 90}};

/// The search box turns by itself, so it is a child. "Range" shows it in the editor.
void addShooter(GameObject& root, Collider& outline, float angle) {
  // Before turning, the box reaches from the foot of the spike at -0.5 up to 9.5, along the way it
  // will fly.
  constexpr Vec2 size{1, 10}, middle{0, 4.5f};
  const auto search = area(root, "Search", size);
  const auto script = search->add<ActionFieldHassyaHariScript>();
  script->SearchCollider = search->get<BoxCollider>();
  script->SearchCollider->offset = middle;
  script->searchAfus = sensePlayer(*search);
  script->hassyaTarget = root;
  script->hassyaAfterToTrigger = outline;
  // Hassya() moves the target in world coordinates, so the turn of the root does not carry over
  // and the angle must be given again.
  script->HassyaAngle = angle;
  script->HassyaSpd = 0.45f;
  const auto range = draw(*child(*search, "Range", middle), "Action/Gimmicks/water");
  range->object().setScale({size.x, size.y, 1});
  range->color = {1, 0.3f, 0.3f, 0.25f};
  range->setEnabled(false);
}

void buildSpike(GameObject& root, const Spike& kind, float angle) {
  // The shape below is laid out pointing up; this turn brings it, the picture and the children
  // into the wanted direction.
  root.setAngle(angle);
  draw(root, kind.picture)->color = kind.damage == deadly ? deadlyTint : Color();
  const auto outline = root.add<PolygonCollider>();
  // Heights count from the cell's bottom at -0.5, so a height of 0.55 ends at 0.05.
  const float top = kind.height - 0.5f;
  outline->points = {{-0.45f, -0.5f}, {0.45f, -0.5f}, {kind.tip / 2, top}, {-kind.tip / 2, top}};
  markSolid(root);
  hurts(root, kind.damage);
  if (kind.shoots) addShooter(root, *outline, angle);
}

constexpr std::pair<const char*, float> cacti[] = {
    {"サボテン", 1}, {"サボテン_開花", 1}, {"サボテン_子", 0.7f}, {"サボテン_開花_子", 0.7f}, {"サボテン_親子", 1}};

void buildCactus(GameObject& root, const std::string& name, float scale) {
  const Vec2 cell = draw(root, "CustomMap/Image/" + name)->sprite.size();
  const Vec2 size = cell * scale * Vec2{0.65f, 0.9f};
  // It falls when the ground goes, but cannot be pushed sideways.
  fallingBody(root, 5)->freezeX = true;
  // Lowers the smaller box until its bottom meets that of the picture: for a cell 1 high at scale
  // 1, the box is 0.9 high and moves down by 0.05.
  box(root, size, {0, (size.y - cell.y) / 2});
  markSolid(root);
  hurts(root, 1);
}

// The builders run later and hold references, so the tables must stay at namespace scope.
const bool defined = [] {
  for (const Spike& kind : spikes)
    for (const auto& way : directions)
      defineCell(std::string(kind.row) + way.first, [&](GameObject& root) { buildSpike(root, kind, way.second); });
  for (const auto& kind : cacti)
    defineCell(std::string("Desert/") + kind.first,
               [&](GameObject& root) { buildCactus(root, kind.first, kind.second); });
  return true;
}();

}  // namespace
