#pragma once

/// Lets fields reach pickups and switch blocks.
void installBlocks();
