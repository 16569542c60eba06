/*
 * Starts the client: initGame() sets up the protocol and the network library, registers the
 * message handlers, reads the build's settings and adds the listeners. From then on the scheduler
 * drives the network through clientMainLooper, which holds it back during short taps.
 * registerPorts() binds handlers to their port numbers and runs after client::init(), since it
 * also looks up a port it does not make. The login and connection queries read the shared members
 * player and connect.
 */
#include "client/BuiltInPorts.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/ConnectFactory.h"
#include "client/Protocol.h"
#include "client/TcpConnectProducer.h"
#include "engine/base/Log.h"
#include "engine/host/Device.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scheduler.h"
#include "engine/touch/TouchDispatcher.h"
#include "game/activity/ActivityPort.h"
#include "game/activity/RecruitPort.h"
#include "game/alliance/AlliancePort.h"
#include "game/alliancewar/AllianceWarPort.h"
#include "game/battle/FightPort.h"
#include "game/chat/MessagePort.h"
#include "game/core/BuildSettings.h"
#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/ForePort.h"
#include "game/core/GameDataPushHandle.h"
#include "game/core/Global.h"
#include "game/core/OSUidKit.h"
#include "game/crossserver/CrossServerChallengePort.h"
#include "game/crossserver/CrossServerTournamentPort.h"
#include "game/escort/ChargeDartPort.h"
#include "game/login/GameVerificationManager.h"
#include "game/login/ServerLoginRecord.h"
#include "game/mail/EmailPort.h"
#include "game/main/PromptHandle.h"
#include "game/officer/OfficerPort.h"
#include "game/shop/ServerCashier.h"
#include "game/social/ComradePort.h"
#include "game/spy/SpyPort.h"
#include "sample/role/Player.h"

#include <limits>

using namespace engine;

namespace {

constexpr float pumpInterval = 1.0f / 60;

// Lets the network library do its work once a frame, but not while the player taps: news could rebuild a list, and take the
// button away from under his finger.
class clientMainLooper : public Object, public TouchHandler {
public:
    void run(float seconds)
    {
        constexpr float longestTap = 0.3f;
        // Grows while a finger is down and falls back to 0 without one. At 60 frames a second the
        // network rests for about 18 frames of a touch; during a longer press or a drag it runs
        // again, so holding a finger down cannot stall the connection.
        m_touched = m_fingers > 0 ? m_touched + seconds : 0;
        if (m_touched == 0 || m_touched > longestTap)
            client::run(client::currentTimeMillis());
    }
    // Returns true for each finger, as the count is raised first. Each begin needs its end or
    // cancel: with a count stuck above zero, m_touched would stay beyond longestTap and later taps
    // would no longer hold the network back.
    bool ccTouchBegan(Touch&) override { return ++m_fingers > 0; }
    void ccTouchEnded(Touch&) override { --m_fingers; }
    void ccTouchCancelled(Touch&) override { --m_fingers; }

private:
    int m_fingers = 0;
    float m_touched = 0; // for how many seconds
};

// Each field is passed as its own fallback, so a setting missing from the build keeps the default
// of client::Protocol.
client::Protocol configuredProtocol()
{
    client::Protocol protocol;
    protocol.randomMask = BuildSettings::getNumber("protocolRandomMask", protocol.randomMask);
    protocol.serialState = BuildSettings::getNumber("protocolSerialState", protocol.serialState);
    protocol.firstSerial = BuildSettings::getNumber("protocolFirstSerial", protocol.firstSerial);
    return protocol;
}

} // namespace

// Meant to be called once. The static objects are made a single time, but a second call would
// schedule the looper and add the listeners again.
void Global::initGame()
{
    srand48(client::currentTimeMillis());
    // Set before client::init() and before there is a connection, so that both find the configured
    // values.
    client::Protocol::use(configuredProtocol());
    client::init();
    static auto* looper = new clientMainLooper;
    Director::instance().getScheduler().schedule({ looper, &clientMainLooper::run }, pumpInterval);
    // The looper has to learn of touches meant for buttons too, since these are the taps it waits
    // for.
    Director::instance().getTouchDispatcher().add(looper, std::numeric_limits<int>::min(), false);
    registerPorts();
    initConnect();

    // MyDownloadManager sends this version to the update service, so it has to be set before the
    // first request.
    clientResourceVersion = BuildSettings::get("resourceVersion");
    theBulletingAddress = BuildSettings::get("bulletinAddress");
    isAuthLogin = BuildSettings::getNumber("socialLogin", 0) != 0;
    client::OSUidKit::instance().setPostData("port=2&type=4");
    OS_UDID = client::getOSuidInSystemCache();
    ServerCashier::configer();
    globalListenerList->addListener(Cashier::instance());
    gameDataPushHandle->start();
    globalListenerList->addListener(gameDataPushHandle);
    static auto* prompts = new PromptHandle;
    globalListenerList->addListener(prompts);
    logInfo("当前国家:%s", host::Device::getCountry().c_str());
    ServerLoginRecord::instance().init();
}

void Global::registerPorts()
{
    client::PortService& ports = client::getConnectFactory()->getPortService();
    ports.setPort(ForePort::clientPort, make<ForePort>());
    ports.setPort(MessagePort::clientPort, make<MessagePort>());
    ports.setPort(EmailPort::clientPort, make<EmailPort>());
    ports.setPort(FightPort::clientPort, make<FightPort>());
    ports.setPort(GameVerificationManager::clientPort, make<GameVerificationManager>());
    // This port is not made here. If the service already has one, it is only told where to report
    // a collision.
    if (Ref<client::TransmitHandler> port = ports.getPort(client::LoginCollisionPort::clientPort))
        as<client::LoginCollisionPort>(port.get())->setListener(globalListenerList);
    ports.setPort(AlliancePort::clientPort, make<AlliancePort>());
    ports.setPort(AllianceWarPort::clientPort, make<AllianceWarPort>());
    ports.setPort(RecruitPort::clientPort, make<RecruitPort>());
    ports.setPort(ActivityPort::clientPort, make<ActivityPort>());
    ports.setPort(OfficerPort::clientPort, make<OfficerPort>());
    ports.setPort(SpyPort::clientPort, make<SpyPort>());
    ports.setPort(ComradePort::clientPort, make<ComradePort>());
    ports.setPort(ChargeDartPort::clientPort, make<ChargeDartPort>());
    ports.setPort(CrossServerTournamentPort::clientPort, make<CrossServerTournamentPort>());
    ports.setPort(CrossServerChallengePort::clientPort, make<CrossServerChallengePort>());
    // An existing object, unlike the ports made above, so its other users and the port service
    // share the same one.
    ports.setPort(DataAccessAtReturnHandle::returnPort, handle);
}

void Global::initConnect() { client::http::initHttp(); }

// Rests on player alone, so it can be true while isConnected() is false, for instance after the
// connection is lost.
bool Global::isLoggedIn() { return player != nullptr; }

bool Global::isConnected() { return connect && connect->isConnected(); }
