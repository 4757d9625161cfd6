#pragma once

/// The music of an event battle.
enum class BattleBGMType { Taisen2, Yasei, Taisen3, NoChange, Taisen4 };
