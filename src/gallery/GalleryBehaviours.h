#pragma once

#include "core/look/Primitives.h"

/// The pages of the gallery that show the small behaviours, each at work on a stage of its own.
namespace gallery {

void movePage(look::Parent page);
void colorPage(look::Parent page);
void timePage(look::Parent page);
void lifePage(look::Parent page);
void touchPage(look::Parent page);
void passPage(look::Parent page);

}  // namespace gallery
