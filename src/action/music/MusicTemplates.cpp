// Notes, marks, staffs, the play line and its controls.
#include "action/blocks/BlockParts.h"
#include "action/music/ActionFieldPlayLineScript.h"
#include "action/music/ContactRelay.h"
#include "core/look/Palette.h"
#include "field/objects/ObjectParts.h"

using namespace blockParts;

namespace {

using Staff = ActionFieldSenhuScript;

// The values rise from the staff to the play line, so that marks show on the staff and the line
// shows on the marks that it crosses.
constexpr int staffOrder = -6, markOrder = -5, iconOrder = -4, lineOrder = -3;

std::string musicArt(const std::string& name) { return "Action/Music/" + name; }

// The script sits on the root, while the picture and the collider hang below `Shift`.
// `setNoteShift` can therefore move what the line meets without touching the root, whose height
// gives the pitch. The collider is only 0.4 cells high, so that a note stays clear of the
// semitones above and below it.
void buildNote(GameObject& root, InstScript::InstType instrument, const std::string& iconName, Color color) {
  const auto note = root.add<ActionFieldOnpuScript>();
  note->InstType = instrument;
  note->shift = GameObject::make("Shift", root);
  note->sprite = childPicture(*note->shift, "Body", musicArt("note"), markOrder);
  note->sprite->size = {1, 1};
  note->sprite->color = color;
  note->iconSprite = childPicture(note->sprite->object(), "Icon", iconName, iconOrder);
  note->iconSprite->size = {0.875f, 0.875f};
  note->noteCollider = objectParts::triggerBox(*note->shift, {1, 0.4f});
}

void defineNotes() {
  // In the order of the instruments' numbers.
  // clang-format off
  const std::string instruments[] = {
      "ピアノ", "オルゴール", "エレピ", "クラビネット", "オルガン", "パイプペダル", "ベース", "シンセベース", "アコギ",
      "エレキギター", "シンセリード", "ドラム", "ドラムマシン", "オーボエ", "フルート", "マリンバ", "鍵盤ハーモニカ",
      "ストリングス", "ストリングス_スタッカート", "ストリングス_ピッツィカート", "ブラス", "ティンパニ",
      "オーケストラ打楽器", "ハープ", "三角波", "矩形波", "ノイズドラム"};
  // clang-format on
  constexpr Color colors[] = {palette::sky, palette::blossom, palette::lime, palette::peach, palette::orchid};
  // The place in the array is the instrument's number, so a name put in between would renumber all
  // that follow. The colours repeat after five: "ドラム" is number 11 and gets colour 11 % 5 = 1,
  // blossom.
  int number = 0;
  for (const std::string& name : instruments) {
    const std::string iconName = icon("楽器/" + (name == "ノイズドラム" ? "ノイズ" : name));
    // Captured by value, since `number` goes on counting and the loop's strings end with it.
    defineCell("Sound/ノート_" + name, [=, color = colors[size_t(number) % std::size(colors)]](GameObject& root) {
      buildNote(root, number, iconName, color);
    });
    number++;
  }
  for (const std::string kind : {"A", "B", "C", "D", "E"})
    defineCell("Sound/バニラノート_" + kind, [](GameObject& root) {
      // The five kinds share one builder and differ only in the root's name, by which the icon is
      // found.
      paletteIcon(root);
      buildNote(root, InstScript::None, icon(root.name()), palette::paper);
    });
}

/// The script's object lies at `x` within the cell; a line meets it there.
template <class Mark>
Mark& buildMark(GameObject& root, float x) {
  // The collider is shifted by half its width, so that its left side lies exactly at `x`. With x =
  // -0.5 it covers -0.5 to -0.4.
  constexpr float width = 0.1f;
  const auto image = picture(root, icon(root.name()), markOrder);
  // The mark's script goes on this object and not on the root, because a loop start hands its own
  // world position to the line as the place of the loop.
  GameObject& edge = *GameObject::make("Edge", root);
  edge.setPosition({x, 0});
  Mark& mark = *edge.add<Mark>();
  mark.sprite = image;
  mark.noteCollider = objectParts::triggerBox(edge, {width, 0.4f});
  mark.noteCollider->offset.x = width / 2;
  return mark;
}

// The 72 rows lie at heights -36 to 35 around the staff, so key 36, the C of octave 3, is level
// with it. The widths of 1 are provisional: `layOut` sets them from the beats and bars at the
// start.
void buildStaff(GameObject& root, int beats) {
  constexpr int rows = Staff::octaves * Staff::semitones;
  const auto staff = root.add<Staff>();
  staff->Hyoushi = beats;
  staff->SyousetsuNum = 100;
  for (int count = 1; count <= 4; count++)
    staff->hyoushiSprites.push_back(sprites::get(musicArt("bar-" + std::to_string(count))));
  staff->rig = root.add<Body>();
  staff->rig->type = BodyType::Kinematic;
  staff->shift2 = GameObject::make("Shift", root);
  // The first bar begins at the left edge of the staff's own cell.
  GameObject& sheet = *GameObject::make("Sheet", staff->shift2);
  // The sheet is a child of `shift2`, which `layOut` moves right by half the width. The half cell
  // to the left stays on top of that, so the left edge remains at -0.5 for any number of bars.
  sheet.setPosition({-0.5f, 0});
  for (int key = 0; key < rows; key++) {
    const int semitone = key % Staff::semitones;
    // The pattern has one character for each semitone from C up; the sharps are 1, 3, 6, 8 and 10.
    const bool isSharp = std::string_view(".#.#..#.#.#.")[size_t(semitone)] == '#';
    const auto row = childPicture(sheet, "Row", musicArt("bar-4"), staffOrder);
    row->object().setPosition({0, float(key - rows / 2)});
    row->fill = Fill::Tiled;
    row->size = {1, 1};
    row->color = (semitone == 0 ? palette::gold : isSharp ? palette::dusk : palette::paper).withAlpha(0.3f);
    staff->Onkai.push_back(row);
  }
  for (int octave = 0; octave < Staff::octaves; octave++) {
    // The labels hang on the root and not on `shift2`, so they stay at the left end when the sheet
    // is moved. Octave 3 stands at 3 * 12 - 36 = 0, beside its C.
    const auto label = GameObject::make("Oct", root)->add<TextMesh>();
    label->text = "Oct" + std::to_string(octave);
    label->order = markOrder;
    label->object().setPosition({-1.4f, float(octave * Staff::semitones - rows / 2)});
  }
  staff->trigger = objectParts::triggerBox(sheet, {1, rows});
  // Each row is centred on its height, so together they reach from -36.5 to 35.5. Without the
  // offset the trigger would miss half of the lowest row.
  staff->trigger->offset.y = -0.5f;
  sheet.add<ContactRelay>()->target = staff;
}

// Body, trigger, bar and step all hang on `seekShaft` and travel together, while the script stays
// on the resting root and hears of contacts through the relay.
void buildPlayLine(GameObject& root) {
  constexpr Vec2 stepSize{2, 0.375f};
  const auto line = root.add<ActionFieldPlayLineScript>();
  // Number 0 is the first instrument of `defineNotes`, the piano.
  line->InstType = 0;
  line->Tempo = 120;
  line->LineGroup = 1;
  line->AutoPlay = true;
  line->seekShaft = GameObject::make("SeekShaft", root);
  line->rig = line->seekShaft->add<Body>();
  line->rig->type = BodyType::Kinematic;
  line->seekShaft->add<ContactRelay>()->target = line;
  line->lineTrigger = objectParts::triggerBox(*line->seekShaft, {0.05f, 1});
  line->lineTrigger->offset.y = -0.5f;  // as the staff, which reaches one cell further down than up
  line->tatebouSr = childPicture(*line->seekShaft, "Bar", musicArt("line"), lineOrder);
  line->setTatehaba(Staff::octaves * Staff::semitones);
  const auto step = childPicture(*line->seekShaft, "Step", art("bar-glass"));
  step->fill = Fill::Tiled;
  step->size = stepSize;
  line->step = step->object();
  objectParts::solidBox(*line->step, stepSize);
  line->step->add<OneWayPlatform>();
  carryRiders(*line->step, stepSize);
}

void defineControl(const std::string& name, ActionFieldLineControlScript::ActionType type) {
  defineCell("Sound/" + name, [type](GameObject& root) {
    picture(root, icon(root.name()), markOrder);
    const auto control = root.add<ActionFieldLineControlScript>();
    control->_ActionType = type;
    // The same group as a new play line has in `buildPlayLine`, so the two work together as
    // placed.
    control->LineGroup = 1;
    control->boxCol = objectParts::triggerBox(root, {1, 1});
    control->editorRange = childPicture(root, "Range", musicArt("range"), staffOrder);
    control->editorRange->color.a = 0.2f;
    control->editorRange->setEnabled(false);  // the editor shows it
  });
}

const Register<ContactRelay> registeredRelay;

// Initialising this constant runs all the definitions; its value has no use of its own. Variables
// of one file are initialised from top to bottom, so the relay is registered before any cell that
// uses it is defined.
const bool defined = [] {
  using Action = ActionFieldLineControlScript::ActionType;
  defineNotes();
  // A loop runs from the left edge of its first cell to the right edge of its last.
  defineCell("Sound/ループ接頭", [](GameObject& root) { buildMark<ActionFieldLoopPrefixScript>(root, -0.5f); });
  // At 0.49 the end of a loop lies 0.01 before the edge of the next cell. Where another loop
  // begins right there, at -0.5 of its own cell, the line meets the end first and closes the old
  // loop before it opens the new one.
  defineCell("Sound/ループ末尾", [](GameObject& root) { buildMark<ActionFieldLoopSuffixScript>(root, 0.49f); });
  defineCell("Sound/テンポチェンジ", [](GameObject& root) { buildMark<ActionFieldTempoChange>(root, -0.5f); });
  defineCell("Sound/線譜", [](GameObject& root) { buildStaff(root, 4); });
  defineCell("Sound/線譜_3拍子", [](GameObject& root) { buildStaff(root, 3); });
  defineCell("Sound/線譜_詳細あり", [](GameObject& root) { buildStaff(root, 4); });
  defineCell("Sound/再生線", buildPlayLine);
  defineControl("再生開始判定", Action::Play);
  defineControl("再生停止判定", Action::Stop);
  defineControl("最初から再生判定", Action::ReStart);
  return true;
}();

}  // namespace
