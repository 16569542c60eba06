#include "stage/OnlineGame.h"

#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/TcpConnectProducer.h"
#include "game/core/Global.h"

OnlineGame::OnlineGame()
{
    client::init();
    Global::registerPorts();
    Global::theGameCenterAddress = server.centreAddress();
    Global::connect = engine::make<client::TcpConnectProducer>(server.gameAddress());
}

OnlineGame::~OnlineGame()
{
    Global::connect = nullptr;
    constexpr int longerThanAnyRequest = 11'000;
    client::advanceClock(longerThanAnyRequest); // or the next test hears that this one's server doesn't answer
    client::run(client::currentTimeMillis()); // tells the connection's end while those who hear of it are there
}
