#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/draw/Text.h"
#include "engine/ui/TouchTarget.h"

namespace engine {

/// Makes parts of its object's text clickable.
class Links : public TouchTarget {
public:
  /// Every match of a regular expression is shown in the colour, and a tap on it hands out its text. Where matches
  /// overlap the first pattern has them.
  void add(const std::string& pattern, Color color, std::function<void(const std::string&)> clicked);
  void clear();

  bool contains(Vec2 point) const override;
  void clicked(const Finger& finger) override;
  void created() override;

private:
  struct Link {
    std::string pattern;
    Color color;
    std::function<void(const std::string&)> clicked;
  };
  /// The link at a point and the text that it matched.
  std::pair<const Link*, std::string> at(Vec2 point) const;
  void refresh();
  std::vector<Link> links_;
};

}  // namespace engine
