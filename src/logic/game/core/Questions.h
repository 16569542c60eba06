#pragma once

#include "engine/base/Values.h"

#include <functional>

namespace client {
class ActionEvent;
}

// Calls ask(). The requests that it sends don't turn the busy ring, and tellFailure ignores their failures: a screen that
// asks by itself for news should keep what it shows if none comes.
//
//   if (code == Arena::eventChanged)
//       quietly([this] { reload(); });
void quietly(const std::function<void()>& ask);
bool isAskingQuietly();

// Marks a request that was sent within quietly().
struct QuietAction : engine::Integer {
    using Shared::Shared;
};

// Whether a question got no answer in time. For orders, compare with OrderSender::unanswered instead.
bool wasLost(const client::ActionEvent& event);
