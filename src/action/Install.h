#pragma once

/// Fills the field's hooks for tools and side-view stages. Called once, at the start.
void installAction();
