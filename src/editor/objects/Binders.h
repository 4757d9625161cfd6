#pragma once

#include "editor/objects/CellItemSyousai.h"

/// Each applies one option set to a freshly spawned object, reading the options by their position in OptionSets.cpp.
namespace binders {

using Set = const CellItemSyousai&;
using Stage = const BindContext&;
using Binder = void(Set set, GameObject& cell, Stage stage);

// BlockBinders.cpp
Binder dungeonBlock, pillar, dungeonGround, ground, scaledBlock, crescentBlock, vanishingBlock, star, conveyor,
    forceBlock, pipePart, itemBlock, turnBlock, springPad, moonSwitch, keyHole, invincibility, confiscation;

// MusicBinders.cpp
Binder noteStrength, shiftedNote, fullNote, noteLength, loopStart, playTrigger, stopTrigger, restartTrigger,
    tempoChange, staff, playLine;

// GimmickBinders.cpp
Binder water, bubbleMaker, waterSwitch, screw, launcher, barrel, autoBarrel, shuttlePlatform, swayingPlatform, woodStep,
    lightningElemental, shootingSpike, walker, hopper, hoverer, warp;

// ElectricBinders.cpp
Binder magnetPad, magnetWallPad, magnetStep, bar, rotatingBar, wireSwitch, fan;

// ShapeBinders.cpp
Binder thickBar, coloredBar, coloredThickBar, simpleBlock, simpleGround, cameraZone, decoration;

// TextBinders.cpp
Binder signboard, backgroundText, textObject, sensingText;

}  // namespace binders
