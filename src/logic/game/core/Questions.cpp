/*
 * Marks questions as quiet and tracks those under way, so that one repeated for a new Player
 * object can be told from its lost predecessor. Each QuestionNumber enters the set when it is made
 * and leaves it when destroyed.
 */
#include "game/core/Questions.h"

#include "client/ActionEvent.h"
#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"

#include <set>

namespace {
bool isQuiet = false;
auto& underWay = *new std::set<QuestionNumber*>; // never destroyed, since questions may still be under way as the game ends
} // namespace

void quietly(const std::function<void()>& ask)
{
    const bool wasQuiet = std::exchange(isQuiet, true);
    ask();
    // Puts back the former value rather than false, so that a nested call leaves the outer one
    // quiet.
    isQuiet = wasQuiet;
}

bool isAskingQuietly() { return isQuiet; }

QuestionNumber::QuestionNumber(int number, int serverPort, const client::IoBuffer& payload)
    : Shared(number)
    , kind(serverPort, payload.unread().substr(0, 1))
    , player(Global::player.get())
    , isQuiet(isAskingQuietly())
{
    for (QuestionNumber* former : underWay)
        if (former->value == value && former->kind == kind && former->player.lock() != Global::player) {
            // If number 7 is sent again with the same port and first payload byte, a timeout of
            // the former 7 counts as outdated.
            former->isAskedAgain = true;
            isQuiet = isQuiet && former->isQuiet; // the player waits for this answer now
        }
    underWay.insert(this);
}

QuestionNumber::~QuestionNumber() { underWay.erase(this); }

bool wasLost(const client::ActionEvent& event) { return event.errorMessage() == client::ServerException::timeOut; }

bool isOutdated(const client::ActionEvent& event)
{
    const auto* question = engine::as<QuestionNumber>(event.action());
    return question && question->isAskedAgain && wasLost(event);
}
