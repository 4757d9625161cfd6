#pragma once

/// The template that draws a weather over its parent; null where there is nothing to see.
const char* weatherEffect(int weather);
