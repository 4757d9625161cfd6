#pragma once

#include <string>

/// A slot for a thread that the player grows on this device. `DateFunc` adds its replies once a minute.
struct PracticeThread {
  static constexpr int mostSlots = 3, mostReplies = 1000;
  /// One, and one more for each expansion that the player owns.
  static int slotCount();

  int slot = 0;

  /// Empty while the slot holds no thread.
  std::string title() const;
  std::string naiyou() const;
  std::string createDate() const;
  int resuCount(int ifAbsent = 1) const;
  bool isReady() const { return !title().empty() && resuCount() >= mostReplies; }

  // Each writes the save file.
  /// At the server's time as last fetched.
  void start(const std::string& title, const std::string& naiyou) const;
  void setResuCount(int count) const;
  void clear() const;

private:
  std::string key(const char* suffix) const;
};
