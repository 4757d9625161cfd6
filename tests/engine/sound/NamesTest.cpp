// Every sound that the game asks for is there, can be heard and keeps its place among the others.
#include <gtest/gtest.h>

#include "engine/Log.h"
#include "engine/sound/Recipe.h"
#include "engine/sound/Record.h"

using namespace engine;
using namespace engine::sound;

namespace {

// The names are separated by white space, so the line breaks have no meaning and a name can't
// contain a space.
const char* const tracks = R"(
MainMenuBGM TaisenBGM TaisenBGM_u Taisen2BGM Taisen3BGM WinBGM Lose1BGM SabakuBGM AbyssBGM AlianBGM TpoBGM
BossaTaviBGM NamiBGM MaiyoruBGM TaviShot1BGM TaviShotBossBGM TaviShotGoalBGM TaviShotResultBGM TaviBellBGM
MoralaFactoryBGM SnowyCloudBGM TaviHipBGM KodokunoChiBGM SecretCaveBGM AlianBetaBGM SekibanBGM SnowtaviBGM
ThinkingBGM PoseidonBGM KaerazuNoMoriBGM MichibikiNoShindenBGM BejuBGM BejuPianoBGM QeriBGM UgsultBGM
Taisen4BGM SnowMntBGM LastBattleBGM CrisBGM VoidBGM WakingbaseBGM)";

// A name must match its recipe to the character: the digits at the end are full-width in some
// names and plain in others.
const char* const effects = R"(
選択音1 選択音2 決定音1 決定音2 決定音3 エラー音1 ボタン音1 ボタン音2 ボタン音3 ボタン音4 攻撃1 攻撃2 攻撃3
攻撃4 攻撃5 攻撃6 攻撃7 攻撃8 攻撃9 攻撃10 ヒュウ1 ヒュウ2 こぼす1 消滅1 消滅2 Scratch_1 Scratch_2
Atomspheric_2_x150 GM2SFX_Clock_1 GM2SFX_Clock_2 GM2SFX_Clock_3 Biosphere_1_short1 階段音1 ドア開け
パワーアップ音 全回復音 爆発音1 ビーム音1 ビーム音2 beam1 beam2 beam3 beam4 謎解き音 ぐいーーんアップ１
ぐいーーんアップ２ ラッパなファンファーレ１ 軽い選択音１ 軽い選択音２ ガチャ結果１ ガチャ結果２ ガチャ結果３
宝箱開ける音 ぎゅるぎゅる１ 潜水音 潜水中 水位変動 電子決定音1 電子決定音2 電子決定音3 電子決定音4
電子決定音5 アイス2 ガラス1 ガラス2 ヒュ1 compute1 compute2 beam5 car1 car2 denwa1 sinzou1 sinzou2 bubble2
MeltIce1 MeltIce2 MeltRod1 MeltRod2 MeltRod3 シューッ お金チャリーン ぴこぽんピアノ ぴゅおん電子音
ぴゅるるるん ぴゅるん ぶつかる音 ぶつかる音2 コロッ ジリンピアノ ティウンティウン テロッ
ディレイジャララピアノ 振動 本当にいいのかピアノ 空く音 コイン用ぴこぽんピアノ ジャンプ用ぴゅるん Magne_1
Magne_2 Scratch_3 Scratch_4 Atomspheric_1 Biosphere_1 FX16_1 FX22_1 Taru)";

std::vector<std::string> names(const char* list) {
  std::istringstream in(list);
  // The empty second iterator stands for the end of the stream.
  return {std::istream_iterator<std::string>(in), {}};
}

// Must be declared before the listener, as objects of one file are initialised in this order.
// Listening begins before the tests run, so each of them clears what was logged earlier.
std::vector<std::string> complaints;
const auto listening = log::listen([](log::Level, const std::string& text) { complaints.push_back(text); });

TEST(Names, EveryTrackPlays) {
  complaints.clear();
  for (const auto& name : names(tracks)) {
    const auto track = score(name);
    // Stops the test here, since the lines below read through the pointer.
    ASSERT_TRUE(track) << name;
    // The part that repeats must last longer than 10, so that a short loop doesn't wear out the
    // listener.
    EXPECT_GT(track->length - track->loop, 10) << name;
    const auto samples = record(track, 8);
    // Both bounds together keep the tracks within 20 of each other in loudness, so none is lost or
    // stands out when the music changes.
    EXPECT_GT(loudness(samples, 2, 3), -32) << name;
    EXPECT_LT(loudness(samples, 2, 3), -12) << name;
    EXPECT_LT(peak(samples), 1) << name;
  }
  EXPECT_EQ(complaints, std::vector<std::string>());
}

TEST(Names, EveryEffectSoundsAndNoTwoAreAlike) {
  complaints.clear();
  std::set<std::vector<float>> different;
  for (const auto& name : names(effects)) {
    const Recipe* found = recipe(name);
    ASSERT_TRUE(found) << name;
    const auto clip = renderEffect(*found);
    const auto& samples = clip->samples;
    EXPECT_GT(loudness(samples, 1, 0.1), -30) << name;
    EXPECT_LT(peak(samples), 1) << name;
    // A clip has one channel, so this limits it to less than four seconds.
    EXPECT_LT(samples.size(), size_t(4 * rate)) << name;
    // insert() reports false if the same samples are there already. Two names with identical sound
    // thus fail, with the later one named.
    EXPECT_TRUE(different.insert(samples).second) << name;
  }
  // Compared with an empty list and not by its size, so that a failure prints what was logged.
  EXPECT_EQ(complaints, std::vector<std::string>());
}

}  // namespace
