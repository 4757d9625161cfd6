#pragma once

/// Gives characters and chests their events, and tells the map checker the names of events and trainers.
void installEvents();
