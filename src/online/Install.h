#pragma once

/// Fills the hooks for requests and the server's clock.
void installOnline();
