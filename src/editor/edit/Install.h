#pragma once

/// Gives the stage scene its edit screen.
void installEdit();
