/*
 * Checks when the handle sends its requests, by moving the client's clock and counting what
 * arrives at a peer. The events are passed to the handle directly, and the connection is the
 * global one that the handle sends on.
 */
#include "game/core/GameDataPushHandle.h"
#include "client/IoBuffer.h"
#include "client/TcpConnectProducer.h"
#include "game/core/Global.h"
#include "stage/Peer.h"

#include <gtest/gtest.h>

using client::TcpConnectProducer;

TEST(GameDataPushHandle, AsksAtOnceAndOnceMoreTwoSecondsAfterTheLastEvent)
{
    client::init();
    Peer peer;
    Global::connect = engine::make<TcpConnectProducer>(peer.url());
    EXPECT_FALSE(GameDataPushHandle::send()) << "a connection that is still to come keeps the player's order, not this";
    ASSERT_TRUE(peer.accept());
    auto handle = engine::make<GameDataPushHandle>();
    handle->start();
    auto requestsAfter = [&](int milliseconds) {
        client::advanceClock(milliseconds);
        client::run(client::currentTimeMillis());
        int count = 0;
        while (peer.unread() > 0) {
            client::IoBuffer header(peer.read(8));
            // Each message starts with eight bytes. The first number is skipped, the second one is
            // the length of the body.
            header.readInt();
            count += peer.read(static_cast<std::size_t>(header.readInt())) == "\x07\xD0\1";
        }
        return count;
    };
    client::IoBuffer first(std::string_view("?"));
    Global::connect->send(first);
    // One byte of text and the eight bytes before it make nine.
    peer.read(9); // waits until the connection is in use

    EXPECT_EQ(requestsAfter(1), 0);
    handle->change(nullptr, GameDataPushHandle::eventPushWanted);
    handle->change(nullptr, GameDataPushHandle::eventPushWanted);
    EXPECT_EQ(requestsAfter(1), 1);
    handle->change(nullptr, GameDataPushHandle::eventPushWanted);
    // The third event brings a request by about 1502 ms. The closing one is still missing at 2502
    // ms and is there at 3502 ms, two seconds after that run.
    EXPECT_EQ(requestsAfter(1500), 1);
    EXPECT_EQ(requestsAfter(1000), 0);
    EXPECT_EQ(requestsAfter(1000), 1);
    EXPECT_EQ(requestsAfter(3000), 0);
    Global::connect = nullptr;
}
