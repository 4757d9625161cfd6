#pragma once

#include <stdexcept>
#include <string>
#include <vector>

namespace engine::sound {

// The line and word reader shared by the music and effect notations.

/// A line, for the log.
struct Place {
  std::string file;
  int line = 0;
  void complain(const std::string& what) const;
};

struct BadText : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// Hands out the words of a line, one by one; throws BadText when one is missing or wrong.
class Words {
public:
  explicit Words(const std::string& line);
  bool more() const { return next_ < words_.size(); }
  const std::string& next() const;
  const std::string& take();
  double number(double low, double high);
  /// 0 to 100 as 0 to 1; from -100 on where `low` is -1.
  float share(float low = 0);
  /// Throws when words are left.
  void end() const;

private:
  std::vector<std::string> words_;
  size_t next_ = 0;
};

double toNumber(const std::string& text, double low, double high);
/// "c#5": a key from 0 to 127.
int toNote(const std::string& text);

/// Calls `read` for each line that isn't empty or a comment; an exception is logged with the file and line.
void eachLine(const std::string& file, const std::string& text,
              const std::function<void(const Place& place, const std::string& line)>& read);

}  // namespace engine::sound
