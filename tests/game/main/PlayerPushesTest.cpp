/*
 * Pushes news to a logged-in player and watches what the game makes of it. The first test sends
 * the extreme values of int through four kinds of news and lets time pass, so that calculations
 * with them really run. The second counts the lines for notice 1008 in the log, which tell when
 * the end of a protection is announced.
 */
#include "client/IoBuffer.h"
#include "common/ClientPort.h"
#include "common/ServiceSid.h"
#include "game/main/PlayerHandler.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "server/PlayerState.h"
#include "stage/Block.h"
#include "stage/LogCapture.h"
#include "stage/PlayerStage.h"

#include <limits>

class PlayerPushesTest : public PlayerStage { };

// The sanitizers watch over what the game works out from these numbers.
TEST_F(PlayerPushesTest, NumbersOfAnySizeCanBeTold)
{
    constexpr int energy = 4, fleet = 15, monthCard = 39, prosperity = 73;
    for (int number : { std::numeric_limits<int>::min(), std::numeric_limits<int>::max() }) {
        // Prosperity goes last, so waiting for its value below also gives the three pushes before
        // it time to arrive.
        for (int type : { fleet, energy, monthCard, prosperity }) {
            client::IoBuffer push;
            push.writeByte(type);
            // The kinds differ in the bytes before the numbers: the fleet has two, energy has one
            // and the others have none.
            if (type == fleet) {
                push.writeByte(0);
                push.writeByte(PlayerEvent::Return);
            } else if (type == energy)
                push.writeByte(2);
            for (int i = 0; i < 5; ++i)
                push.writeInt(number);
            for (int i = 0; i < 8; ++i)
                push.writeByte(0);
            game.server.push("anna", ClientPort::news, push);
        }
        ASSERT_TRUE(runUntil([&] { return player().getBoomValue() == number; }));
        engine::make<PlayerHandler>()->recoverBoom();
        pass(2);
    }
    EXPECT_EQ(player().getEnergyTime(), std::numeric_limits<int>::max());
    // Two returning fleets were pushed, one in each round, but just one may remain.
    EXPECT_EQ(player().getIsland()->getActionFleet().size(), 1u);
}

TEST_F(PlayerPushesTest, TheEndOfHisProtectionIsAnnouncedAsSoonAsItHasBegun)
{
    constexpr int protection = 22;
    const LogCapture log;
    game.server.edit("anna", [](practice::PlayerState& anna) {
        // Changes the server's state alone. The flag in news makes the server send the services
        // along, which hearNews() waits for.
        anna.services[ServiceSid::neutralFlag] = anna.clock + 3600;
        anna.news.services = true;
    });
    hearNews();
    EXPECT_EQ(log.count("notice 1008 in "), 1);
    // The log's count keeps growing: it stays at 1 after the news for the neighbouring cell and
    // reaches 2 after the news for his own.
    for (auto [cell, notices] : { std::pair { player().getIsLandIndex() + 1, 1 }, { player().getIsLandIndex(), 2 } }) {
        game.server.push("anna", ClientPort::news, Block().b(protection).i(cell).b(1).buffer);
        hearNews();
        EXPECT_EQ(log.count("notice 1008 in "), notices) << "a neighbour's protection changes nothing, his own does";
    }
}
