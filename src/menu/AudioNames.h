#pragma once

// Every sound of the game: X(call, sound). A call becomes AudioScript::startSE_<call>.
// clang-format off
#define SOUND_EFFECTS(X) \
  X(Select1, "選択音1") X(Select2, "選択音2") X(Submit1, "決定音1") X(Submit2, "決定音2") X(Submit3, "決定音3") \
  X(Modoru1, "エラー音1") X(Button1, "ボタン音1") X(Button2, "ボタン音2") X(Button3, "ボタン音3") \
  X(Button4, "ボタン音4") X(Attack1, "攻撃1") X(Attack2, "攻撃2") X(Attack3, "攻撃3") X(Attack4, "攻撃4") \
  X(Attack5, "攻撃5") X(Attack6, "攻撃6") X(Attack7, "攻撃7") X(Attack8, "攻撃8") X(Attack9, "攻撃9") \
  X(Attack10, "攻撃10") X(Hyuu1, "ヒュウ1") X(Hyuu2, "ヒュウ2") X(Kobosu1, "こぼす1") X(Syoumetsu1, "消滅1") \
  X(Syoumetsu2, "消滅2") X(Dimention, "Scratch_1") X(ReDimention, "Scratch_2") X(StaticRod, "Atomspheric_2_x150") \
  X(ReStaticRod, "GM2SFX_Clock_1") X(GM2SFX_Clock_1, "GM2SFX_Clock_1") X(GM2SFX_Clock_2, "GM2SFX_Clock_2") \
  X(GM2SFX_Clock_3, "GM2SFX_Clock_3") X(UtyuTemari, "Biosphere_1_short1") X(Kaidan1, "階段音1") \
  X(OpenDoor, "ドア開け") X(PowerUp, "パワーアップ音") X(Zenkaihuku, "全回復音") X(Bakuhatsu1, "爆発音1") \
  X(BeamOn1, "ビーム音1") X(BeamOn2, "ビーム音2") X(Beam1, "beam1") X(Beam2, "beam2") X(Beam3, "beam3") \
  X(Beam4, "beam4") X(Nazotokion, "謎解き音") X(GuiinUp1, "ぐいーーんアップ１") X(GuiinUp2, "ぐいーーんアップ２") \
  X(RapaFanfare1, "ラッパなファンファーレ１") X(karuiSelect1, "軽い選択音１") X(karuiSelect2, "軽い選択音２") \
  X(gachaResult1, "ガチャ結果１") X(gachaResult2, "ガチャ結果２") X(gachaResult3, "ガチャ結果３") \
  X(takarabako, "宝箱開ける音") X(gyurugyuru1, "ぎゅるぎゅる１") X(sensui, "潜水音") X(sensuityu, "潜水中") \
  X(suiihendou, "水位変動") X(denshiketteion1, "電子決定音1") X(denshiketteion2, "電子決定音2") \
  X(denshiketteion3, "電子決定音3") X(denshiketteion4, "電子決定音4") X(denshiketteion5, "電子決定音5") \
  X(ice2, "アイス2") X(garasu1, "ガラス1") X(garasu2, "ガラス2") X(Hyu1, "ヒュ1") X(compute1, "compute1") \
  X(compute2, "compute2") X(binbeam1, "beam1") X(binbeam2, "beam2") X(binbeam3, "beam3") X(binbeam4, "beam4") \
  X(binbeam5, "beam5") X(car1, "car1") X(car2, "car2") X(denwa1, "denwa1") X(sinzou1, "sinzou1") \
  X(sinzou2, "sinzou2") X(Bubble2, "bubble2") X(MeltIce1, "MeltIce1") X(MeltIce2, "MeltIce2") \
  X(MeltRod1, "MeltRod1") X(MeltRod2, "MeltRod2") X(MeltRod3, "MeltRod3") X(Syuuu, "シューッ") \
  X(OkaneCharin, "お金チャリーン") X(PikoponPiano, "ぴこぽんピアノ") X(PuonDenshion, "ぴゅおん電子音") \
  X(Purururun, "ぴゅるるるん") X(Purun, "ぴゅるん") X(ButsukaruOto, "ぶつかる音") X(ButsukaruOto2, "ぶつかる音2") \
  X(Koro, "コロッ") X(ZirinPiano, "ジリンピアノ") X(Tiuntiun, "ティウンティウン") X(Tero, "テロッ") \
  X(DelayJararaPiano, "ディレイジャララピアノ") X(Sindou, "振動") \
  X(HontouniKoredeiinokaPiano, "本当にいいのかピアノ") X(Akuoto, "空く音") \
  X(CoinyouPikoponPiano, "コイン用ぴこぽんピアノ") X(JumpyouPurun, "ジャンプ用ぴゅるん") X(Magne_S, "Magne_1") \
  X(Magne_N, "Magne_2") X(Scratch_1, "Scratch_1") X(Scratch_2, "Scratch_2") X(Scratch_3, "Scratch_3") \
  X(Scratch_4, "Scratch_4") X(Atomspheric_1, "Atomspheric_1") X(Atomspheric_2, "Atomspheric_2_x150") \
  X(Biosphere_1, "Biosphere_1") X(Biosphere_1_short1, "Biosphere_1_short1") X(FX16_1, "FX16_1") X(FX22_1, "FX22_1") \
  X(Taru, "Taru")

// X(call, track, loudness, name in the music bundle), for AudioScript::startBGM_<call>.
#define MUSIC_TRACKS(X) \
  X(MainMenu, "MainMenuBGM", 1.0f, "Zuvedor_IntroLoop") \
  X(Taisen, "TaisenBGM", 1.0f, "TAVILON_Taisen_mix_IntroLoop") \
  X(Taisen_u, "TaisenBGM_u", 1.0f, "TAVILON_Taisen_mix_IntroLoop_u") \
  X(Taisen2, "Taisen2BGM", 1.0f, "TAVILON_Taisen2_mix_IntroLoop") \
  X(Taisen3, "Taisen3BGM", 1.5f, "TAVILON_Taisen3_IntroLoop") \
  X(Win, "WinBGM", 1.0f, "TAVILON_Win_mix_IntroLoop") \
  X(Lose1, "Lose1BGM", 1.0f, "TAVILON_Lose1_mix_128bps") \
  X(Sabaku, "SabakuBGM", 1.0f, "Sabaku_strnashi_IntroLoop") \
  X(Abyss, "AbyssBGM", 1.0f, "abyss_mix2_IntroLoop") \
  X(Alian, "AlianBGM", 1.0f, "Alian_IntroLoop") \
  X(Tpo, "TpoBGM", 1.0f, "Tpo_IntroLoop") \
  X(BossaTavi, "BossaTaviBGM", 1.3f, "BossaTavi_IntroLoop") \
  X(Nami, "NamiBGM", 1.3f, "Nami") \
  X(Maiyoru, "MaiyoruBGM", 1.5f, "Maiyoru_IntroLoop") \
  X(TaviShot1, "TaviShot1BGM", 1.5f, "TaviShot1_IntroLoop") \
  X(TaviShotBoss, "TaviShotBossBGM", 1.5f, "TaviShotBoss1_IntroLoop") \
  X(TaviShotGoal, "TaviShotGoalBGM", 1.5f, "TaviShotGoal1_14dB_128kbps") \
  X(TaviShotResult, "TaviShotResultBGM", 1.5f, "TaviShotResult_fadeIn_IntroLoop") \
  X(TaviBell, "TaviBellBGM", 1.5f, "TaviBell_128kbps") \
  X(MoralaFactory, "MoralaFactoryBGM", 1.8f, "MoralaFactory_IntroLoop") \
  X(SnowyCloud, "SnowyCloudBGM", 1.8f, "SnowyCloud_IntroLoop") \
  X(TaviHip, "TaviHipBGM", 2.0f, "TaviHip3_IntroLoop") \
  X(KodokunoChi, "KodokunoChiBGM", 1.2f, "KodokunoChi4 _IntroLoop") \
  X(SecretCave, "SecretCaveBGM", 1.2f, "mikai3_IntroLoop") \
  X(AlianBeta, "AlianBetaBGM", 1.2f, "Alian_ura_IntroLoop") \
  X(Sekiban, "SekibanBGM", 2.0f, "Sekiban5_loop") \
  X(Snowtavi, "SnowtaviBGM", 2.0f, "mizorehubuki_loop") \
  X(Thinking, "ThinkingBGM", 2.0f, "Tinking_loop") \
  X(Poseidon, "PoseidonBGM", 1.0f, "Poseidon_loop") \
  X(KaerazuNoMori, "KaerazuNoMoriBGM", 1.5f, "KaerazuNoMori_norev5_-13db_loop_128kbps") \
  X(MichibikiNoShinden, "MichibikiNoShindenBGM", 1.0f, "MichibikiNoShinden_2_loop_96kbps") \
  X(Beju, "BejuBGM", 2.0f, "BejuKumowoMiorosu2_-14db_loop_128kbps") \
  X(BejuPiano, "BejuPianoBGM", 2.0f, "BejuKumowoMiorosu2_piano_-17db_loop_-1vol_128kbps") \
  X(Qeri, "QeriBGM", 1.4f, "qeri2_-13db_128kbps_loop") \
  X(Ugsult, "UgsultBGM", 1.5f, "Ugsult2_-13db_160kbps_loop") \
  X(Taisen4, "Taisen4BGM", 1.5f, "TAVILON_Taisen4_IntroLoop") \
  X(SnowMnt, "SnowMntBGM", 1.4f, "SnowMnt_mix3_loop_128kbps") \
  X(LastBattle, "LastBattleBGM", 1.8f, "LastBattle_-14db_128kbps_loop") \
  X(Cris, "CrisBGM", 1.5f, "Cris2_-13db_128kbps_loop") \
  X(Void, "VoidBGM", 1.5f, "Void_noma_128kbps_loop") \
  X(wakingbase, "WakingbaseBGM", 1.5f, "wakingbase_-13db_loop_160kbps")
// clang-format on
