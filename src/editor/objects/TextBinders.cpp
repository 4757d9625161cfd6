/*
 * Puts a cell's text and numeric options into its text objects. A signboard splits its text into
 * pages, with braced parts going to the back. The other three binders share layOutText for options
 * 0 to 2, and the two with a hit box pass layOutHitBox the index where its six options start. In
 * those three, markCell follows the layout.
 */
#include <string_view>

#include "action/Probes.h"
#include "action/gimmicks/Hazards.h"
#include "editor/objects/BinderParts.h"
#include "engine/Strings.h"
#include "field/FieldNpcScript.h"
#include "field/objects/FieldDamageScript.h"
#include "field/objects/FieldTrapMoveGroundScript.h"

namespace binders {
namespace {

constexpr size_t maxPages = 11;
constexpr int maxShownUnits = 3000;
constexpr const char* blankPage = "なにも書かれていない";

/// Empty pages don't count.
std::vector<std::string> pagesOf(std::string_view message) {
  constexpr std::string_view separator = "[page]";
  std::vector<std::string> pages;
  while (!message.empty() && pages.size() < maxPages) {
    // Without a separator the rest is the last page. "A[page][page]B" gives A and B, as the empty
    // stretch between is skipped.
    const size_t end = std::min(message.find(separator), message.size());
    if (end > 0) pages.emplace_back(message.substr(0, end));
    message.remove_prefix(std::min(end + separator.size(), message.size()));
  }
  return pages;
}

/// Every "{{...}}" that ends in its own line, with its braces. Not std::regex, whose recursion overflows the stack on a
/// stranger's long text.
std::string bracedParts(const std::string& page) {
  std::string parts;
  for (const std::string& line : text::split(page, '\n')) {
    size_t begin = line.find("{{");
    while (begin != std::string::npos) {
      // Searching from three past the opening demands at least one character inside, so "{{}}"
      // alone doesn't count but "{{a}}" does.
      const size_t end = line.find("}}", begin + 3);
      if (end == std::string::npos) break;
      parts += line.substr(begin, end + 2 - begin);
      begin = line.find("{{", end + 2);
    }
  }
  return parts;
}

/// Text, size and shift: the first three options of every text object. `scaled` is the text's object or one above it.
void layOutText(Set set, GameObject& cell, GameObject& scaled) {
  const auto mesh = scaled.getBelow<TextMesh>();
  mesh->text = text::first(set.TextInput.value(), maxShownUnits);
  // Centers the text by moving it left by half its width: 10 wide at scale 0.5 gives x = -2.5. The
  // layout is measured, so the text must be set first.
  mesh->object().setPosition({-mesh->layout().width() / 2 * mesh->object().scale().x, 0});
  scaleTo(scaled, real(set, 0) * 0.1f);
  moveBy(*cell.child("Shaft"), Vec2{real(set, 1), real(set, 2)} * 0.1f);
}

/// The six options from `first` on: size, offset, damage and how the box is met.
void layOutHitBox(Set set, int first, GameObject& holder) {
  enum { Solid, Passable, OneWay };
  const auto hitBox = holder.child("Atari");
  const auto box = hitBox->get<BoxCollider>();
  box->size = Vec2{real(set, first), real(set, first + 1)} * 0.1f;
  box->offset = Vec2{real(set, first + 2), real(set, first + 3)} * 0.1f;
  // The image copies the box's size and offset, so the area shown matches the one that collides.
  holder.child("AtariImage")->setScale({box->size.x, box->size.y, 1});
  holder.child("AtariImage")->setPosition(box->offset);

  const auto damage = hitBox->get<FieldDamageScript>();
  damage->damageValue = set.value(first + 4);
  // Without damage the script goes altogether, rather than staying with a value of 0.
  if (damage->damageValue == 0) damage->remove();

  const int type = set.value(first + 5);
  // The holder arrives with the parts for every type, and those that don't fit are removed: Solid
  // loses the one-way platform, Passable that and the jumpable script, OneWay neither.
  box->trigger = hitBox->get<FieldTrapMoveGroundScript>()->isNotGround = type == Passable;
  if (type != OneWay) hitBox->get<OneWayPlatform>()->remove();
  if (type == Passable) hitBox->get<ActionFieldJumpableScript>()->remove();
}

}  // namespace

void signboard(Set set, GameObject& cell, Stage) {
  auto& front = cell.child("表看板")->getBelow<FieldNpcScript>()->simpleMessages;
  auto& back = cell.child("裏看板")->getBelow<FieldNpcScript>()->simpleMessages;
  front.clear();
  back.clear();
  for (std::string page : pagesOf(set.TextInput.value())) {
    const std::string braced = bracedParts(page);
    // "Hi{{there}}" leaves Hi for the front and there for the back.
    if (!braced.empty()) page = text::replaced(page, braced, "");
    const std::string hidden = text::replaced(text::replaced(braced, "{{", ""), "}}", "");
    front.push_back(page.empty() ? blankPage : page);
    // A page with nothing hidden repeats the front, so both sides always have the same number of
    // pages.
    back.push_back(hidden.empty() ? front.back() : hidden);
  }
  // With no pages at all, each side still gets one blank page to show.
  if (front.empty()) front = back = {blankPage};
}

void backgroundText(Set set, GameObject& cell, Stage stage) {
  const auto mesh = cell.getBelow<TextMesh>();
  layOutText(set, cell, *cell.child("Shaft/Text"));
  const bool isInFront = set.value(4) == 1;
  moveBy(*cell.child("Shaft"), {0, 0, isInFront ? -real(set, 3) : real(set, 3)});
  // The sign of the order flips along with the depth, so both agree on what is in front.
  if (isInFront) mesh->order = -mesh->order;
  markCell(cell, cell.worldPosition(), stage);
}

void textObject(Set set, GameObject& cell, Stage stage) {
  const auto holder = cell.child("Shaft/文字");
  layOutText(set, cell, *holder);
  layOutHitBox(set, 3, *holder);
  markCell(cell, cell.worldPosition(), stage);
  // The hit box uses options 3 to 8, so movement starts at 9. A distance of 0 leaves the mover as
  // built, and options 10 and 11 are ignored.
  if (set.value(9) == 0) return;
  const auto mover = cell.get<FieldTrapMoveGroundScript>();
  mover->moveValue = real(set, 9);
  mover->SetMoveType(FieldTrapMoveGroundScript::MoveType::MoveValue);
  mover->moveSpd = real(set, 10) * 0.01f;
  setCourse(*mover, set.value(11));
}

void sensingText(Set set, GameObject& cell, Stage stage) {
  const auto holder = cell.child("Shaft/検知移動文字");
  layOutText(set, cell, *holder);
  const auto search = cell.child("Shaft/Search");
  const auto detector = search->get<ActionFieldHassyaHariScript>();
  layOutSearchBox(*detector->SearchCollider, *search->child("SearchImage"), set.value(4), set.value(5));
  // This angle is taken off the one already set, while the search area's angle below replaces the
  // old one. Both options count against the engine's direction.
  detector->HentekoAngle -= real(set, 7);
  search->setAngle(-real(set, 3));
  detector->HassyaSpd = real(set, 6) * 0.01f;
  // Options 3 to 7 belong to the search, so the hit box takes 8 to 13.
  layOutHitBox(set, 8, *holder);
  markCell(cell, cell.worldPosition(), stage);
}

}  // namespace binders
