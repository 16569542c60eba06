#pragma once

#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/StandingClock.h"
#include "game/core/ForePort.h"
#include "game/core/Global.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "server/PlayerState.h"
#include "stage/Assets.h"
#include "stage/ScriptedServer.h"

#include <gmock/gmock.h>

#include <optional>

// A player on the practice server, and the game that reads his record. Both have the same clock, and only the test
// moves it on. Otherwise a second could begin between server and game on a busy machine.
class LoadedPlayer : public testing::Test {
protected:
    LoadedPlayer()
    {
        useGameData();
        client::init();
    }
    ~LoadedPlayer() override
    {
        if (Global::player)
            Global::player->getIsland()->stopTimer();
        Global::player = nullptr;
    }

    void load()
    {
        client::IoBuffer block;
        state.write(block, client::currentTimeSeconds());
        engine::Ref<Role> role = Role::bytesReadRole(&block);
        ASSERT_EQ(role, Global::player);
        ASSERT_EQ(block.length(), 0);
        ASSERT_FALSE(block.hasFailed());
    }
    // Loads the player, and starts the timer that lets time pass on his island.
    void play()
    {
        load();
        Global::player->getIsland()->pushStart();
    }
    // Lets the server and the game live through the time second by second.
    void pass(int seconds)
    {
        while (seconds-- > 0) {
            letClockRun(1);
            client::run(client::currentTimeMillis());
            state.advance(client::currentTimeSeconds());
        }
    }
    // Moves the clock on without any work of the server or the game.
    void letClockRun(int seconds)
    {
        const std::int64_t then = client::currentTimeMillis() + seconds * 1000LL;
        m_clock.reset();
        client::advanceClock(then - client::currentTimeMillis());
        m_clock.emplace();
    }
    template <class Write> void push(int type, Write write)
    {
        client::IoBuffer payload;
        payload.writeByte(type);
        write(payload);
        ForePort().transmit(*engine::make<ScriptedServer>(), payload);
    }
    void tellNews()
    {
        ForePort port;
        auto connection = engine::make<ScriptedServer>();
        for (practice::Push& news : state.takeNews(client::currentTimeSeconds()))
            if (news.clientPort == ForePort::clientPort)
                port.transmit(*connection, news.payload);
    }
    // Numbers that a player sees in his port
    std::vector<std::int64_t> figures() const
    {
        const Player& player = *Global::player;
        std::vector<std::int64_t> all { player.getLevel(), player.getExp(), player.getEnergy(), player.getPropNum(2041) };
        for (int kind = 1; kind <= 5; ++kind)
            all.push_back(player.getResource(kind));
        for (int site : { 0, 1, 2, 10, 15 })
            all.push_back(player.getIsland()->getBuildingByIndex(site)->getLevel());
        for (int ship : { 10001, 10002 })
            all.push_back(player.getIsland()->getShipsNumBySid(ship));
        return all;
    }
    static Building* building(int site) { return Global::player->getIsland()->getBuildingByIndex(site); }

private:
    std::optional<client::StandingClock> m_clock { std::in_place };

protected:
    practice::PlayerState state = practice::PlayerState::settled(client::currentTimeSeconds());
};
