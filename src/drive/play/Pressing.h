#pragma once

#include "drive/GameDriver.h"

/// Would a tap on its middle reach it?
bool isTouchable(const GameObject& object);
/// Taps this very object. It waits for a transition that covers it, and scrolls the list that it is in.
void pressObject(GameDriver& driver, const Ref<GameObject>& object);
/// The same for the newest object of that name, which is the one in the topmost popup; waits for it to appear.
void pressNewest(GameDriver& driver, const std::string& name);
