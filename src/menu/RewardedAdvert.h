#pragma once

#include <functional>
#include <string_view>

/// Stand-in for the network of rewarded videos. Its advert is a card of the game's own art, shown for three seconds.
namespace RewardedAdvert {

enum class Result { Failed, Skipped, Finished };

/// Lets tests see what a real network does on a bad day.
enum class Supply { Normal, SoldOut, Broken };
inline Supply supply = Supply::Normal;

bool isReady(std::string_view placement);
/// `closed` runs once, unless the scene is left first.
void show(std::string_view placement, std::function<void(Result)> closed);

}  // namespace RewardedAdvert
