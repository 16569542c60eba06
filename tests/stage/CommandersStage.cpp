/*
 * Plays several players' games against one practice world in a single process, calling the
 * server's command handlers directly. An order runs its handler, then tellAll gathers the news for
 * the commanders and deliver lets their games read it. All games share Global::player, so each
 * step first puts the right player there; after deliver, it is the last commander's.
 */
#include "stage/CommandersStage.h"

#include "client/ActionEvent.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "common/ServerPort.h"
#include "engine/base/Values.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AlliancePort.h"
#include "game/core/ForePort.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/login/LoadReply.h"
#include "game/social/ComradePort.h"
#include "server/Command.h"
#include "server/player/Looks.h"
#include "server/sea/Voyages.h"
#include "stage/Assets.h"
#include "stage/ScriptedServer.h"

using engine::make;

CommandersStage::CommandersStage()
{
    useGameData();
    client::init();
}

CommandersStage::~CommandersStage()
{
    // Global::player outlives the fixture, so the next test would otherwise find this one's
    // player.
    Global::player = nullptr;
    PromptManager::instance()->clear();
}

CommandersStage::Who CommandersStage::logIn(const std::string& name)
{
    auto commander = std::make_shared<ServedCommander>();
    practice::Account& account = world.accounts[name];
    commander->state = &practice::addRole(world, account, 0, name, practice::PlayerState::settled(client::currentTimeSeconds()));
    commander->account = &account;
    account.session = commander;
    load(commander);
    // load has left the newly read player in Global::player.
    commander->game = Global::player;
    commanders.push_back(commander);
    return commander;
}

void CommandersStage::load(const Who& who)
{
    client::IoBuffer request, reply;
    std::shared_ptr<practice::Session> session = who;
    practice::CommandRequest command { world, session, request, reply };
    practice::everyCommand().at({ ServerPort::load })(command);
    ASSERT_TRUE(LoadReply::read(reply));
    // Bytes left over would mean that the game's reader and the server's writer disagree about the
    // format.
    ASSERT_EQ(reply.length(), 0);
}

bool CommandersStage::order(const Who& who, Block& request, int serverPort)
{
    practice::Voyages(world, 0).settle(client::currentTimeSeconds());
    Global::player = who->game;
    client::IoBuffer reply;
    // Taken before the handler runs, since that uses up the request; the answer below needs this
    // byte to tell which command it belongs to.
    int command = request.buffer.unread().front();
    std::shared_ptr<practice::Session> session = who;
    bool isDone = true;
    try {
        practice::CommandRequest command { world, session, request.buffer, reply };
        practice::commandFor(practice::everyCommand(), serverPort, request.buffer)(command);
        EXPECT_EQ(request.buffer.length(), 0);
    } catch (const practice::Refusal&) {
        // A refusal leaves no answer for the game to read, but the news is still told below.
        isDone = false;
    }
    if (isDone && serverPort == ServerPort::alliance) {
        client::ActionEvent answer(client::ActionEvent::succeeded, make<engine::Integer>(command), make<client::IoBuffer>(reply));
        make<AllianceHandler>()->action(answer);
    }
    tellAll(who);
    return isDone;
}

void CommandersStage::tellAll(const Who& who)
{
    for (const practice::Push& news : who->state->takeNews(client::currentTimeSeconds()))
        who->later.emplace(who->later.begin(), news.clientPort, news.payload); // the player's own news come before those of other players
    practice::tellNewLooks(world, 0);
    practice::Voyages(world, 0).tellOthers(who.get(), client::currentTimeSeconds());
    deliver();
}

void CommandersStage::deliver()
{
    for (const Who& commander : commanders) {
        Global::player = commander->game;
        // The exchange empties the list before the loop, so news that is added while the game
        // reads waits for the next call. News for ports other than these three is dropped.
        for (auto& [port, payload] : std::exchange(commander->later, {}))
            if (port == ClientPort::alliance)
                AlliancePort().transmit(*make<ScriptedServer>(), payload);
            else if (port == ClientPort::comrade)
                ComradePort().transmit(*make<ScriptedServer>(), payload);
            else if (port == ClientPort::news)
                ForePort().transmit(*make<ScriptedServer>(), payload);
        commander->game = Global::player; // the news may have brought a new player object
    }
}
