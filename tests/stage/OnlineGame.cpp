#include "stage/OnlineGame.h"

#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/TcpConnectProducer.h"
#include "game/core/Global.h"

ServerLink::ServerLink(const std::string& gameAddress, const std::string& centreAddress)
{
    client::init();
    Global::registerPorts();
    Global::theGameCenterAddress = centreAddress;
    Global::connect = engine::make<client::TcpConnectProducer>(gameAddress);
}

ServerLink::~ServerLink()
{
    Global::connect = nullptr;
    client::run(client::currentTimeMillis()); // tells the listeners that the connection has ended, while they still exist
}
