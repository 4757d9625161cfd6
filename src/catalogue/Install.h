#pragma once

/// Fills the hooks that look up rows by class name.
void installCatalogue();
