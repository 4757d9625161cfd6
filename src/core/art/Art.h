#pragma once

/// Makes every picture of the game known to engine::pictures.
void registerArt();
