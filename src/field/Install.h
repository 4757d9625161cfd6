#pragma once

/// Fills the hooks through which lower layers reach the field, and tells the map checker the field's names.
void installField();
