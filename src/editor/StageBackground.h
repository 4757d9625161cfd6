#pragma once

#include <map>

#include "editor/CustomMapDetail.h"

/// Creates a stage's background from the templates under "CustomMap/BG/": a "2d" one, which fills the view, a "3d" one
/// with depth, or both. With an empty parent the result is the template's example. An unknown type gives nothing.
std::map<std::string, Ref<GameObject>> CreateOrLoadBG(BGType bgType, const Ref<GameObject>& parent2d,
                                                      const Ref<GameObject>& parent3d);

/// A still of the background as a widget that fills `parent`, for thumbnails.
Ref<GameObject> createBGThumbnail(BGType bgType, const Ref<GameObject>& parent);
