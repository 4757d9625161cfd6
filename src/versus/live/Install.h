#pragma once

/// Fills the hooks by which lower layers reach the field's real-time room.
void installLive();
