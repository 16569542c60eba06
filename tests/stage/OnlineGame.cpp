#include "stage/OnlineGame.h"

#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/TcpConnectProducer.h"
#include "game/core/Global.h"

OnlineGame::OnlineGame(practice::Options options)
    : server(std::move(options))
{
    client::init();
    Global::registerPorts();
    Global::theGameCenterAddress = server.centreAddress();
    Global::connect = engine::make<client::TcpConnectProducer>(server.gameAddress());
}

OnlineGame::~OnlineGame()
{
    Global::connect = nullptr;
    client::run(client::currentTimeMillis()); // tells the connection's end while those who hear of it are there
}
