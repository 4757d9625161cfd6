#pragma once

#include "core/look/Parts.h"

/// The pages of the gallery that show the small behaviours, each at work on a stage of its own.
namespace gallery {

void movePage(look::On page);
void colorPage(look::On page);
void timePage(look::On page);
void lifePage(look::On page);
void touchPage(look::On page);
void passPage(look::On page);

}  // namespace gallery
