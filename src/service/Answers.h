#pragma once

#include "service/Endpoint.h"

namespace service {

/// Does what the call asks for, inside its transaction. A client whose answer was lost sends the same "request_number"
/// again: it gets the first answer, and nothing is done twice. Only changes that were answered with a word are
/// remembered, and for a week.
Answer answerOnce(Call& call, const Endpoint& endpoint);

}  // namespace service
