#pragma once

/// Starts the track that a scene names by its `bgmIndex`. 0 keeps the music; an unknown index is the main menu's.
void startBGMOfIndex(int index);
