/*
 * Runs a game world in memory for one player, without a network. The constructor fills the world
 * and ties the account to a line, and ask then runs the command for a request directly and returns
 * its reply.
 */
#include "stage/ServedPlayer.h"

#include "client/ClientHelpers.h"
#include "server/Strangers.h"
#include "server/login/Accounts.h"
#include "server/sea/Voyages.h"

using namespace practice;

namespace {
struct Line : Session {
    void push(int clientPort, const client::IoBuffer& payload) override { pushLater(clientPort, payload); }
};
} // namespace

ServedPlayer::ServedPlayer(const std::string& account, PlayerState (*begin)(int now))
    : line(std::make_shared<Line>())
    , m_account(account)
{
    const int now = client::currentTimeSeconds();
    addStrangers(world);
    Voyages(world, 0).settle(now);
    Account& owner = world.accounts[account];
    addRole(world, owner, 0, "Anna", begin(now));
    // Account and line have to know each other before the first request.
    line->account = &owner;
    owner.session = line;
    Voyages(world, 0).settle(now + 1);
}

PlayerState& ServedPlayer::state() { return *roleOn(world.accounts.at(m_account), 0); }

client::IoBuffer ServedPlayer::ask(int serverPort, const client::IoBuffer& request)
{
    // The command reads from a copy, so the caller can send the same request again.
    client::IoBuffer rest(std::string(request.unread())), reply;
    refusal.clear();
    try {
        CommandRequest command { world, line, rest, reply };
        commandFor(everyCommand(), serverPort, rest)(command);
    } catch (const Refusal& reason) {
        // Whatever the command had already written into the reply is dropped.
        refusal = reason.what();
        return {};
    }
    return reply;
}
