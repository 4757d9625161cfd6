/*
 * Builds the jukebox popup and holds the track table. `started()` plays the track chosen last,
 * since the index is static and outlives the popup. The arrow buttons go through `turn()`, which
 * moves that index and hands it to `updateBGM()` to start the track and show its cartridge and
 * title. Meanwhile `frame()` moves the bars with the sound's spectrum. The music player reads the
 * same table with an index of its own, so a change in the order of the rows touches both.
 */
#include "screens/music/JuceboxPCScript.h"

#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "core/look/Motion.h"
#include "core/status/Possessions.h"
#include "engine/sound/Sound.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "model/ItemBox.h"

namespace {

using enum JuceboxPCScript::MusicTitle;

// The order of the rows is the order of play and gives the number shown before the title. It
// follows neither the enum nor the sprite numbers: "Bossa Tavi" comes first here, yet has the enum
// value 1 and sprite 1, while "毎夜" comes second with 0 and 0. A row can therefore move without
// touching its other values.
constexpr JuceboxPCScript::JuceboxUnit tracks[] = {
    {BossaTavi, "Bossa Tavi", 1, AudioScript::startBGM_BossaTavi},
    {Maiyoru, "毎夜", 0, AudioScript::startBGM_Maiyoru},
    {SnowyCloud, "Snowy Cloud", 14, AudioScript::startBGM_SnowyCloud},
    {KodokunoChi, "退廃", 15, AudioScript::startBGM_KodokunoChi},
    {SecretCave, "Secret Cave", 12, AudioScript::startBGM_SecretCave},
    {Sekiban, "石板", 10, AudioScript::startBGM_Sekiban},
    {Poseidon, "Poseidon", 6, AudioScript::startBGM_Poseidon},
    {Snowtavi, "みぞれ吹雪", 11, AudioScript::startBGM_Snowtavi},
    {Mori, "帰らずの森", 28, AudioScript::startBGM_KaerazuNoMori},
    {MoriDan, "導きの神殿", 29, AudioScript::startBGM_MichibikiNoShinden},
    {Beju_Piano, "ベージュ、雲を見下ろす(pno)", 30, AudioScript::startBGM_BejuPiano},
    {Beju, "ベージュ、雲を見下ろす", 31, AudioScript::startBGM_Beju},
    {Qeri, "Qeri", 32, AudioScript::startBGM_Qeri},
    {Abyss, "Abyss", 8, AudioScript::startBGM_Abyss},
    {MoralaFactory, "Morala Factory", 13, AudioScript::startBGM_MoralaFactory},
    {MainMenu, "おさんぽBGM", 3, AudioScript::startBGM_MainMenu},
    {Tpo, "洞窟BGM", 7, AudioScript::startBGM_Tpo},
    {Sabaku, "砂漠洞窟BGM", 9, AudioScript::startBGM_Sabaku},
    {SnowMnt, "おにぎり山(アナザー)BGM", 35, AudioScript::startBGM_SnowMnt},
    {Taisen, "タビロン対戦１", 16, AudioScript::startBGM_Taisen},
    {Taisen2, "タビロン対戦２", 17, AudioScript::startBGM_Taisen2},
    {Taisen3, "タビロン対戦３", 18, AudioScript::startBGM_Taisen3},
    {Taisen4, "タビロン対戦４", 34, AudioScript::startBGM_Taisen4},
    {Win, "闘技場勝利 & リザルト", 19, AudioScript::startBGM_Win},
    {TaviShot1, "Tavi Shot", 24, AudioScript::startBGM_TaviShot1},
    {TaviShotBoss, "Tavi Shot Boss", 25, AudioScript::startBGM_TaviShotBoss},
    {TaviShotGoal, "Tavi Shot Goal", 26, AudioScript::startBGM_TaviShotGoal},
    {TaviShotResult, "Tavi Shot Result", 27, AudioScript::startBGM_TaviShotResult},
    {TaviBell, "Tavi Bell", 4, AudioScript::startBGM_TaviBell},
    {Menu, "Alian", 37, AudioScript::startBGM_Alian},
    {Menu2, "Alian Beta", 38, AudioScript::startBGM_AlianBeta},
    {LastBattle, "飛翔そして追撃", 36, AudioScript::startBGM_LastBattle},
    {TaviHip, "Tavi Hip", 5, AudioScript::startBGM_TaviHip},
    {Ugsult, "Ugsult", 33, AudioScript::startBGM_Ugsult},
    {Void, "Void", 39, AudioScript::startBGM_Void},
    {Cris, "Cris", 40, AudioScript::startBGM_Cris},
};

// An entry in the box isn't enough: its count must be above zero, so a cartridge with `num` 0
// leaves the track unnamed.
bool ownsCartridge(JuceboxPCScript::MusicTitle title) {
  return std::ranges::any_of(CommonStatus::itemBox->items,
                             [&](const auto& item) { return item->musicTitle == int(title) && item->num > 0; });
}

/// Each bar is scaled from its foot.
std::vector<Ref<GameObject>> addSpectrum(look::Parent parent, look::Area area) {
  constexpr int bands = 20;
  const auto display = look::plate(parent, "Spectrum", area, look::Skin::Field);
  // The field keeps a margin of 20 on each side. With the board's area of 740 x 240 a step is (740
  // - 40) / 20 = 35 and a full bar is 200 high.
  const float step = (area.width - 40) / bands, height = area.height - 40;
  std::vector<Ref<GameObject>> bars;
  for (int i = 0; i < bands; i++) {
    // Centres the row of bars: with a step of 35 they run from -9.5 * 35 = -332.5 to 332.5. The
    // group itself sits at the lower edge and its "Fill" half a height above, so scaling the group
    // keeps the foot in place.
    const auto bar = look::group(display, "Bar", {(float(i) - (bands - 1) / 2.0f) * step, -height / 2, 0, 0});
    look::group(bar, "Fill", {0, height / 2, step - 8, height})->add<Image>()->color =
        Color::mix(palette::sky, palette::blossom, float(i) / (bands - 1));
    // Bars start flat; the first `frame()` lifts them at least to the resting height.
    bar->setScale({1, 0, 1});
    bars.push_back(bar);
  }
  return bars;
}

// The script comes first because the buttons need it as their listener. Its text, picture and bars
// must be filled in here before `started()` and `frame()` use them.
const DefineTemplate board("Jucebox/JuceboxPCBoad", [](GameObject& root) {
  const auto script = root.add<JuceboxPCScript>().get();
  const auto window = look::popup(root, "Frame", {0, 0, 820, 1060}, "ジュークボックス");
  const auto slot = look::plate(window, "Slot", {0, 270, 440, 380}, look::Skin::Field);
  script->CRVDisplay = look::picture(slot, "CRVDisplay", {0, 0, 320, 320}, "");
  script->CRVDisplay->object().add<look::Bobs>();
  look::iconButton(window, "PrevButton", {-310, 270}, "arrow-left")->listen(script, &JuceboxPCScript::prevBGM);
  look::iconButton(window, "NextButton", {310, 270}, "arrow-right")->listen(script, &JuceboxPCScript::nextBGM);
  script->TitleText = look::text(window, "TitleText", {0, -10, 740, 130}, "", look::Type::Heading, Align::Center);
  script->spectBars = addSpectrum(window, {0, -220, 740, 240});
  screens::backButton(window, "CloseButton", {0, -430, 420, 110}, "とじる")->listen(script, &JuceboxPCScript::end);
});

}  // namespace

// The span only points at `tracks`, which has static storage, so it stays valid as long as the
// program runs.
const std::span<const JuceboxPCScript::JuceboxUnit> JuceboxPCScript::JuceBoxUnitList = tracks;

int JuceboxPCScript::stepped(int index, int step) {
  const int count = int(JuceBoxUnitList.size());
  // Adding `count` keeps the left side of % from going negative. With 36 tracks, one back from 0
  // gives (0 - 1 + 36) % 36 = 35, and one on from 35 gives 72 % 36 = 0. A step below `-count`
  // could still give a negative index.
  return (index + step + count) % count;
}

void JuceboxPCScript::turn(int step) {
  if (!CommonFunc::singleTouchCheck()) return;
  PlayingBGMIndex = stepped(PlayingBGMIndex, step);
  updateBGM(PlayingBGMIndex);
}

void JuceboxPCScript::end() {
  if (CommonFunc::singleTouchCheck()) destoryPrefabAndEventEnd();
}

// `index` must lie inside the list, as nothing checks it here. Ownership decides only the picture
// and the words; the track starts either way.
void JuceboxPCScript::updateBGM(int index) {
  const JuceboxUnit& unit = JuceBoxUnitList[size_t(index)];
  const bool isRevealed = ownsCartridge(unit.musicTitle);
  CRVDisplay->sprite =
      isRevealed ? sprites::get("Jukebox/cartridge", unit.CRVSpriteIndex) : sprites::get("Jukebox/unknown");
  unit.StartBGM();
  TitleText->text = fmt::format("{}: ♪ {} ♪\nComposer: {}", index + 1, isRevealed ? unit.MusicShowTitle : "???",
                                isRevealed ? "ORVITH" : "???");
}

void JuceboxPCScript::frame() {
  constexpr float resting = 0.03f, fallPerSecond = 1.5f;
  const std::vector<float> levels = sound::spectrum(int(spectBars.size()));
  for (size_t i = 0; i < spectBars.size(); i++) {
    // A bar jumps up at once but sinks at 1.5 of its full height per second. At 0.8 with a delta
    // of 0.02 it may fall to 0.77: a level of 0.5 leaves it there, a level of 0.9 lifts it to 0.9.
    // The resting height keeps a thin strip visible in silence.
    const float fallen = spectBars[i]->scale().y - fallPerSecond * Time::delta();
    spectBars[i]->setScale({1, std::max({levels[i] * spectScale, fallen, resting}), 1});
  }
}
