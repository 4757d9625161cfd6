// Blocks that are struck, that push, and that give way.
#include "action/Probes.h"
#include "action/blocks/BlockParts.h"
#include "action/blocks/Movers.h"
#include "field/objects/FieldDamageScript.h"
#include "field/objects/ObjectParts.h"

using namespace blockParts;

namespace {

/// In the order of the editor's choices, which stages store.
std::vector<std::string> itemBlockContents() {
  // clang-format off
  std::vector<std::string> paths = {
      "Coin/モララコイン_自動取得", "Coin/モララコイン_落下", "Obj/カーリンググリーン", "Obj/カーリングレッド",
      "Obj/ジャンプ台", "Obj/ボム", "Obj/ボム3点セット", "Item/父者キノコ", "Soubi/鉄の剣", "Soubi/ウィップ",
      "Soubi/フリーズロッド", "Soubi/メルトロッド", "Soubi/リバウンドバブル", "Soubi/冥界のブーメラン",
      "Water/スポンジ", "Enemy/ぽ", "Enemy/てぃむぽっぽ", "Enemy/MORAL-B84", "Enemy/マジックソーダ",
      "Enemy/マジックソーダ_コイン入り", "Enemy/ブロックマジックソーダ", "Enemy/メルトゲル",
      "Enemy/メルトゲル_コイン入り", "Enemy/ブロックメルトゲル", "Switch/ムーンスイッチ", "Switch/インパクトブロック",
      "Obj/カーリングミッドナイト", "Obj/カーリングサンライト", "Enemy/ジサクジエン", "Enemy/またんき",
      "Item/いのちのかけら", "Soubi/ハンマー", "Soubi/スタティックロッド", "Soubi/ディメンションロッド",
      "Soubi/宇宙手鞠", "Soubi/エンジェルブーツ", "Soubi/ダッシュブーツ", "Soubi/マグネロッド", "Water/ほしうき",
      "Water/とげうき", "Water/木箱", "Metal/鉄箱", "Electric/ナチュラルマグネブロックS_落下",
      "Electric/ナチュラルマグネブロックN_落下", "Electric/マグネブロックS_落下", "Electric/マグネブロックN_落下",
      "Electric/マグネパッドS", "Electric/マグネパッドN", "Soubi/プラズマロッド", "Soubi/ゴムブーツ",
      "Soubi/ノーマルジャンプ", "Item/モララチョコ", "Item/プレミアムモララチョコ", "Item/タビコーラ", "Item/非常食",
      "Item/食べごたえキノコ", "Item/エネルギータンク", "Item/毒薬", "Item/テトロドキシン", "Item/退化の霞",
      "Item/スタワー"};
  // clang-format on
  for (std::string& path : paths) path.insert(0, "CustomMap/Cell/");
  // The prefix is the one `defineCell` adds, so entries match template names. A new path belongs
  // at the end, because one put in the middle would shift the place of each path after it.
  return paths;
}

/// Four quarters that fly apart and fade. The block gives them its picture.
void buildFragments(GameObject& root) {
  constexpr float seconds = 0.6f, gravity = 35;
  // The centres lie 0.5 apart and the pieces are 0.45 wide, which leaves a gap of 0.05 between
  // them at the start.
  for (const Vec2 corner : {Vec2{-1, 1}, Vec2{1, 1}, Vec2{-1, -1}, Vec2{1, -1}}) {
    const auto piece = childPicture(root, "Fragment", icon("ひび割れブロック"), effectOrder);
    piece->size = {0.45f, 0.45f};
    piece->object().setPosition(corner * 0.25f);
    eachFrame(piece, [piece, corner, time = 0.0f]() mutable {
      time += Time::delta();
      // Upper pieces start at 10 upwards and lower ones at 6, while the sides part at 3 each. The
      // position is worked out from the total time and not added up, so the path does not depend
      // on the frame rate. After 0.6 seconds an upper piece is at 0.25 + 6 - 6.3 = -0.05, a lower
      // one at -0.25 + 3.6 - 6.3 = -2.95.
      const Vec2 speed{corner.x * 3, 8 + corner.y * 2};
      piece->object().setPosition(corner * 0.25f + speed * time - Vec2{0, gravity / 2 * time * time});
      piece->object().setAngle(corner.x * -500 * time);
      // Stays opaque for the first two thirds: the product reaches 1 at 0.4 seconds, is 0.5 at 0.5
      // seconds and 0 at 0.6, when the root is destroyed.
      piece->color.a = std::min(1.0f, 3 * (1 - time / seconds));
    });
  }
  after(root, seconds, [&root] { root.destroy(); });
}

// Returns a reference into the status component, so that callers can change the sound's
// neighbours, such as `breakLv` and `_BreakEle`, after the common values are set.
BreakBlock& breakable(GameObject& root, BreakBlock::BreakSE sound) {
  BreakBlock& part = block(root, icon(root.name()))._BreakBlock;
  part.isBreakable = true;
  part.breakEffectPrefab = "CustomMap/Effect/Fragments";
  part._BreakSE = sound;
  return part;
}

// The effect templates are referred to by path from `breakEffectPrefab`, `meltEffectPrefab` and
// `damagePrefab`. A path changed here has to change there too.
void defineStruckBlocks() {
  Templates::define("CustomMap/Effect/Fragments", buildFragments);
  Templates::define("CustomMap/Effect/Steam", [](GameObject& root) { objectParts::playOnce(root, "smoke", 1.5f); });
  Templates::define("CustomMap/Effect/Bump", [](GameObject& root) {
    // The area spans 0.45 to 0.95 above the block's middle, so it overlaps the upper edge of the
    // cell by 0.05 and reaches whatever stands on it.
    hazard(root, "Damage", {0.9f, 0.5f}, 10, FieldDamageScript::TEAM_MIKATA).setPosition({0, 0.7f});
  });

  defineCell("Special/アイテムブロック", [](GameObject& root) {
    ItemBlock& item = status(root)._ItemBlock;
    item.blockSpriteRenderer = picture(root, art("item"), level, 8);
    item.emptySprite = sprites::get(art("item-empty"));
    item.itemPrefabs = itemBlockContents();
    // The first path of the list is the default content, so the list must not be empty.
    item.itemPrefab = item.itemPrefabs.front();
    item.panchableCntMax = 1;
    item.damagePrefab = "CustomMap/Effect/Bump";
    root.add<BoxCollider>();
    unit(root);
    // What stops walkers and beams is a child, so that a hidden block can be without it.
    GameObject& wall = *GameObject::make("Collider", root);
    solid(wall, {1, 0.9f});
    // `solid` has just added a unit to the child. It is taken off again because the root has its
    // own, made above.
    wall.get<ActionFieldUnitScript>()->remove();
  });
  defineCell("Special/くるりんブロック", [](GameObject& root) {
    // Assigns a whole new value, so members not named here get their defaults.
    block(root, icon(root.name()))._KururinBlock = {.isKururinBlock = true, .kururinTime = 100};
    const auto spin = root.add<SpriteAnimeScript>();
    spin->sprites = sprites::all(art("turn"));
    spin->changeTime = 2;
    spin->IsStop = spin->isOutsideCameraActive = true;
    // The turning animation begins both stopped and disabled, and the block shows its plain
    // picture until then. It is added after `block`, so the unit's list of animations does not
    // hold it.
    spin->setEnabled(false);
  });
  Templates::define("ActionField/ParallelBlock", [](GameObject& root) {
    solid(root);
    ParallelBlock& parallel = status(root)._ParallelBlock;
    parallel.isParallelBlock = parallel.isParallelLoop = true;
    for (const char* face : {"dice-1", "dice-2", "dice-3"}) {
      GameObject& shown = childPicture(root, face, art(face))->object();
      // The test has to run before the face is appended: the list is empty for "dice-1" alone, so
      // that face starts active and the other two start hidden.
      shown.setActive(parallel.paralellObjList.empty());
      parallel.paralellObjList.emplace_back(shown);
    }
  });

  defineCell("Special/ひび割れブロック", [](GameObject& root) { breakable(root, BreakBlock::BreakSE::Bakuhatsu); });
  // Too hard for a head or a plain punch.
  defineCell("Planet/ガラスブロック",
             [](GameObject& root) { breakable(root, BreakBlock::BreakSE::Garasu).breakLv = 200; });
  defineCell("Special/ツタ", [](GameObject& root) {
    BreakBlock& ivy = breakable(root, BreakBlock::BreakSE::Sword);
    // `status` below finds the component that `breakable` made, so the wall jump flag and the
    // break settings end up together.
    ivy._BreakEle = BreakBlock::BreakEle::Ivy;
    ivy.breakLv = 0;
    status(root).isWallJumpable = true;
  });
  defineCell("Snow/氷モララブロック", [](GameObject& root) {
    IceBlock& ice = block(root, icon(root.name()))._IceBlock;
    ice.isIceBlock = true;
    ice.meltEffectPrefab = "CustomMap/Effect/Steam";
  });
  defineCell("Special/クライムブロック",
             [](GameObject& root) { block(root, icon(root.name())).isWallJumpable = true; });
  defineCell("Planet/アンチディメンションブロック", [](GameObject& root) {
    picture(root, icon(root.name()));
    falling(root, 2);
    // The box is 0.02 short of the cell at each side and 0.01 at top and bottom, so a falling
    // block does not rub against its neighbours.
    solid(root, {0.96f, 0.98f});
    unit(root).Dimationable = ActionFieldUnitScript::DimationableType::Impossible;
  });
}

void defineConveyor(const std::string& path, const std::string& frames, BlockDirect direct) {
  // Captured by value, since the builder runs after this function's arguments are gone.
  defineCell(path, [=](GameObject& root) {
    block(root, art(frames))._MoveBlock = {.isMoveBlock = true, .moveDirect = direct, .moveVelocity = 100};
  });
}

void definePushingBlocks() {
  struct Way {
    std::string name, frames;
    BlockDirect direct;
  };
  // Arrow blocks exist for left and right only, sand and force blocks for all four ways, which
  // makes ten cells.
  for (const Way& way : {Way{"左", "left", BlockDirect::Left}, Way{"右", "right", BlockDirect::Right},
                         Way{"上", "up", BlockDirect::Up}, Way{"下", "down", BlockDirect::Down}}) {
    if (way.direct == BlockDirect::Left || way.direct == BlockDirect::Right)
      defineConveyor("Move/矢印ブロック_" + way.name, "arrow-" + way.frames, way.direct);
    defineConveyor("Desert/流砂ブロック_" + way.name, "sand-" + way.frames, way.direct);
    defineCell("Move/フォースブロック_" + way.name, [way](GameObject& root) {
      picture(root, art("force-" + way.frames), behind, 4)->color.a = 0.7f;
      // A trigger in place of `solid`: figures enter the field and are pushed inside it, where the
      // conveyors above push from a solid cell.
      objectParts::triggerBox(root, {1, 1});
      status(root)._MoveTrigger = {.isMoveTrigger = true, .moveDirect = way.direct, .moveVelocity = 200};
    });
  }

  defineCell("Obj/ジャンプ台", [](GameObject& root) {
    const auto image = picture(root, icon(root.name()));
    falling(root, 5);
    // The box spans -0.5 to 0.4, and the trigger on "Top" spans 0.35 to 0.55. It therefore sticks
    // out 0.15 above the solid part and is touched by what lands there.
    solid(root, {0.96f, 0.9f})->offset.y = -0.05f;
    GameObject& top = *GameObject::make("Top", root);
    top.setPosition({0, 0.45f});
    objectParts::triggerBox(top, {0.8f, 0.2f});
    // The spring belongs to the status of "Top", not of the root, while the picture it is given is
    // the root's.
    SpringBlock& spring = status(top)._SpringBlock;
    spring.IsSpringBlock = spring.TopBound = true;
    spring.boundForce = 900;
    spring.SpringSprite = image;
    spring.SpringSprites = sprites::all(art("spring"));
  });
}

void defineSoftBlocks() {
  defineCell("Water/スポンジ", [](GameObject& root) {
    SpongeBlock& sponge = status(root)._SpongeBlock;
    sponge.isSpongeBlock = true;
    sponge.spongeObj = root;
    sponge.spongeSpriteRenderer = picture(root, icon(root.name()));
    // The dry sprite is read back from the renderer, so the picture has to be set first.
    sponge.waterOutSpongeSprite = sponge.spongeSpriteRenderer->sprite;
    sponge.waterInSpongeSprite = sprites::get(art("sponge-wet"));
    sponge.withBubbleSprite = sprites::get(art("sponge-bubbles"));
    sponge.scaleSpd = {0.02f, 0.02f, 0.02f};
    sponge.baseScale = {1, 1, 1};
    sponge.maxScale = {3, 3, 3};
    falling(root);
    solid(root, {0.96f, 0.96f});
    // Has to follow `solid`, which sets the flag to true.
    status(root).beamStop = false;  // shots enter it: see `IceCheck`
  });
  Templates::define("ActionField/NoteBlock", [](GameObject& root) {
    picture(root, art("note"));
    solid(root, {0.94f, 0.94f});  // clear of its neighbours, or it would never come to rest
    OnpuBlock& note = status(root)._OnpuBlock;
    note.IsOnpuBlock = note.IsBoinable = true;
  });
}

// The initialiser runs the definitions during static initialisation, so `Templates::define` has to
// work that early. Sprites are looked up inside the builders, not here.
const bool defined = [] {
  defineStruckBlocks();
  definePushingBlocks();
  defineSoftBlocks();
  return true;
}();

}  // namespace
