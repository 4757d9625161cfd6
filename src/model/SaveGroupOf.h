#pragma once

struct CharaRow;
struct ItemRow;

/// The save group of a catalogue entry: the one that it names, or else the one that follows from its number.
int saveGroupOf(const CharaRow& row);
int saveGroupOf(const ItemRow& row);
