#pragma once

#include "engine/base/Values.h"

#include <functional>

namespace client {
class ActionEvent;
}

// What the game wants to know of its own accord: all that is asked meanwhile goes without the busy ring, and tellFailure
// passes over it. What shows should stay if nothing comes.
//
//   if (code == Arena::eventChanged)
//       quietly([this] { reload(); });
void quietly(const std::function<void()>& ask);
bool isAskingQuietly();

// The action of such a question
struct QuietAction : engine::Integer {
    using Shared::Shared;
};

// Whether nobody has answered. An order has OrderSender::unanswered then.
bool wasLost(const client::ActionEvent& event);
