#pragma once

#include "engine/base/Values.h"

#include <functional>
#include <string>
#include <utility>

namespace client {
class ActionEvent;
class IoBuffer;
} // namespace client
class Player;

// Calls ask(). The requests that it sends don't turn the busy ring, and tellFailure ignores their failures, unless the player still
// waits for the answer since before a new login: a screen that asks by itself for news should keep what it shows if none comes.
//
//   if (code == Arena::eventChanged)
//       quietly([this] { reload(); });
void quietly(const std::function<void()>& ask);
bool isAskingQuietly();

// The number of a question, as its answer brings it back.
struct QuestionNumber : engine::Integer {
    QuestionNumber(int number, int serverPort, const client::IoBuffer& payload);
    ~QuestionNumber() override;

    const std::pair<int, std::string> kind; // server port and command; a list may ask for another page than before
    const engine::Weak<Player> player; // who asked; a new login replaces him
    bool isQuiet; // sent within quietly(), and not in place of a question whose failure the player would be told
    bool isAskedAgain = false; // after a new login
};

// Whether a question got no answer in time. For orders, compare with OrderSender::unanswered instead.
bool wasLost(const client::ActionEvent& event);
// Whether a question was lost that has been asked again after a new login.
bool isOutdated(const client::ActionEvent& event);
