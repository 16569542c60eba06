#include "client/Client.h"

#include "client/BuiltInPorts.h"
#include "client/ChangeQueue.h"
#include "client/ConnectFactory.h"
#include "client/DataAccessHandler.h"
#include "client/Timer.h"

namespace client {

ConnectFactory* getConnectFactory()
{
    static auto* factory = new ConnectFactory;
    return factory;
}

DataAccessHandler* dataAccessHandler()
{
    static auto* handler = new DataAccessHandler;
    return handler;
}

void init()
{
    PortService& ports = getConnectFactory()->getPortService();
    ports.setPort(1, engine::make<EchoPort>());
    ports.setPort(2, engine::make<PingPort>());
    ports.setPort(4, dataAccessHandler());
    ports.setPort(LoginCollisionPort::clientPort, engine::make<LoginCollisionPort>());
    ports.setPort(1024, engine::make<TestPort>());
    getConnectFactory()->start();
}

void run(std::int64_t now)
{
    getConnectFactory()->listen(); // before the timers, so that a reply that has arrived isn't taken for a time-out
    getTimer()->fire(now);
    updateTheChangeMsgArray();
}

} // namespace client
