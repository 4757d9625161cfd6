#pragma once

#include <string>
#include <vector>

#include "events/FieldEventBase.h"

// The ready-made events that maps and chests use.

/// Gives what a chest holds.
class FieldEventTakarabako : public FieldEventBase {
public:
  std::string takaraItemClassName;
  int takaraItemNum = 1, takaraItemHosei = 0;

  std::string getTakaraMessage() const;
  void originalExec() override;
};

/// An item on the ground that exists once.
class CollectEvent : public FieldEventBase {
public:
  explicit CollectEvent(const std::string& itemClassName);
  void originalExec() override;

private:
  std::string itemClassName_;
};

class FieldEventDummy : public FieldEventBase {
public:
  FieldEventDummy() { addMessages({{"", 0, "ダミーイベントです"}}); }
};

/// Holds a character's own simple lines.
class FieldEventSimpleMessage : public FieldEventBase {};

/// Gives an item for enough species beaten. Its arguments are that number and the item's class.
class FieldEventZukanHosyuOnly : public FieldEventBase {
public:
  explicit FieldEventZukanHosyuOnly(const std::vector<std::string>& argList) : argList_(argList) {}
  void beforeExec() override;

private:
  std::vector<FieldMessage> lines() const;
  std::vector<std::string> argList_;
};

/// A new item; throws where the class is unknown.
std::shared_ptr<class ItemBase> newItem(const std::string& itemClassName, int64_t num);
