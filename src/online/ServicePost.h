#pragma once

#include "engine/Owner.h"
#include "engine/net/Http.h"

/// A post to the game's service that does its work once, however often it is sent.
///
/// When no answer comes, nobody knows whether the work was done. So each post bears a number, and the same post after
/// such a failure bears the same one; the service then repeats its first answer and not the work. It doesn't matter who
/// sends it again: a "再通信" button, or the player who presses the first button anew. Once it is answered, the next
/// one of the same content counts as a new one.
struct ServicePost {
  engine::Owner owner;
  std::string address;
  /// May bring its own "request_number", for what another change of its folder can overtake. A field that changes from
  /// one try to the next, such as a time or a count, must be named in `contentOf`; else a repeat counts as something
  /// new.
  engine::Form form;
  double timeout = 100;
  /// The field with a random id for what the post makes. A repeat has that of the first.
  std::string newId{};

  /// What the service can't have said, such as a network's login page, is a failure too; so is a reply for which
  /// `success` throws BrokenReply.
  void send(engine::Http::Success success, engine::Http::Failure failure);

  /// The last post to this endpoint had no answer at one of its tries. A refusal of a later one says nothing about
  /// that: it may come from something between the game and the service.
  static bool mayHaveArrived(const std::string& endpoint);
};
