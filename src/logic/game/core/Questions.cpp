#include "game/core/Questions.h"

#include "client/ActionEvent.h"

#include <utility>

namespace {
bool isQuiet = false;
}

void quietly(const std::function<void()>& ask)
{
    const bool wasQuiet = std::exchange(isQuiet, true);
    ask();
    isQuiet = wasQuiet;
}

bool isAskingQuietly() { return isQuiet; }

bool wasLost(const client::ActionEvent& event) { return event.errorMessage() == client::ServerException::timeOut; }
