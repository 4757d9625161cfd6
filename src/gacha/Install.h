#pragma once

/// Lets the wallet tell the gacha that a draw is paid.
void installGacha();
