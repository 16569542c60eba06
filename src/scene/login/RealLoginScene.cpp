/*
 * Runs the login screen: finds a server, keeps a connection to it, and passes the account,
 * password and server in m_target to LoginRoad. onEnter starts with the last login's server or
 * asks for the best one, and setServerInfo switches to another. login goes through its conditions
 * in turn, and where one has to wait for the device id or the player's consent, the answer calls
 * login again from the top. Events come in through the change methods; a timeout leads to recover,
 * which fetches the server list once and tries again.
 */
#include "scene/login/RealLoginScene.h"

#include "classLoad/ClassLoader.h"
#include "client/TcpConnectProducer.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/PromptDialogLayer.h"
#include "dialogs/ZOrder.h"
#include "engine/draw/Sprite.h"
#include "engine/file/Settings.h"
#include "engine/host/Device.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "extHelper/exthelper.h"
#include "game/core/AudioManager.h"
#include "game/core/BuildSettings.h"
#include "game/core/Bulletin.h"
#include "game/core/Command.h"
#include "game/core/OSUidKit.h"
#include "game/core/Tell.h"
#include "game/login/AccountHandler.h"
#include "game/login/LastLogin.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginRoad.h"
#include "game/login/ServerListGetter.h"
#include "game/login/ServerLoginRecord.h"
#include "game/login/Shared.h"
#include "game/settings/EmailAddrHandle.h"
#include "game/shop/Cashier.h"
#include "kit/str_kit.h"
#include "scene/core/UpdateDemand.h"
#include "scene/login/SystemBulletin.h"
#include "scene/settings/UserProtocol.h"
#include "scene/settings/UserProtocolHandle.h"
#include "support/DawnLight.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<RealLoginScene> realLoginScene("RealLoginScene");

// Nodes of RealLogin.ccbi
constexpr int versionLabel = 2;
constexpr int accountLabel = 4;
// The social and retry items are children of this node and are reached by the path through it,
// while the labels hang directly below the root.
constexpr int menu = 5;
constexpr int serverLabel = 8;
constexpr int socialLabel = 10;
constexpr int socialItem = 11;
constexpr int retryItem = 13;

constexpr int platform = 26;
constexpr int actionVersion = 1050;

constexpr std::size_t longestName = 25; // in bytes; a longer name is shown shortened
constexpr std::size_t beginningOfLongName = 10;

std::string shortened(const std::string& name)
{
    // A name of 25 bytes is still shown whole; one of 26 is shortened.
    if (name.size() <= longestName)
        return name;
    std::string beginning;
    // Adds whole characters until 10 bytes are reached, so no character is cut in half. With
    // characters of three bytes the length goes 3, 6, 9, 12, which leaves four characters before
    // the dots.
    for (const std::string& character : str_kit::get_utf8_array(name))
        if (beginning.size() < beginningOfLongName)
            beginning += character;
    return beginning + "...";
}

// Sounds, the arrow home, titles and horns are on until the player switches them off.
void setUsualOptions()
{
    Settings& settings = Settings::instance();
    // The two sound options are treated as a pair: if one of them has no stored value, both are
    // switched on, even if the other was stored as off.
    bool knowsSound = !settings.getText("music_setting").empty() && !settings.getText("effect_setting").empty();
    for (const char* option : { "music_setting", "effect_setting" })
        if (!knowsSound)
            settings.setBool(option, true);
    // These are judged one by one, so a missing option leaves the others as they are.
    for (const char* option : { "location_setting", "tittle_system_setting", "horn_setting" })
        if (settings.getText(option).empty())
            settings.setBool(option, true);
    // Read back after the defaults are filled in, so the first start already plays with them.
    AudioManager::instance()->setMusicEnabled(settings.getBool("music_setting"));
    AudioManager::instance()->setEffectEnabled(settings.getBool("effect_setting"));
}

} // namespace

void RealLoginScene::open(Object* reason)
{
    // If the layout can't be set up, the running scene stays.
    if (!init())
        return;
    auto scene = Scene::createWith(Ref<RealLoginScene>(this));
    // The prompt is added to the new scene and not the running one, so it is still there after the
    // replacement.
    if (std::string text = textOf(reason); !text.empty())
        scene->addChild(PromptDialogLayer::create({}, refusalText(text)), ZOrder::dialogs);
    Director::instance().replaceScene(scene);
}

bool RealLoginScene::init()
{
    if (!GameScreen::init())
        return false;
    m_root = LayoutReader::read("RealLogin.ccbi", this).root;
    addChild(m_root);
    // A height of exactly 960 still takes the lower picture.
    auto background = Sprite::create(getContentSize().height > 960 ? "Default_1136.jpg" : "Default_960.jpg");
    background->setAnchorPoint(0, 0);
    // The picture lies at the bottom, the light above it at -1, and the layout above both.
    addChild(background, -2);
    addChild(DawnLight::create(getContentSize().height), -1);
    setLabel(*m_root, versionLabel, exthelper::getVersionName());
    setShown({ menu, socialItem }, Global::isAuthLogin);
    setShown({ socialLabel }, Global::isAuthLogin);
    // The retry item stays hidden until the search for the best server has failed.
    setShown({ menu, retryItem }, false);
    // Needs m_root, since it writes the account's name into a label of the layout.
    useLastAccount();
    setUsualOptions();
    return true;
}

void RealLoginScene::onEnter()
{
    GameScreen::onEnter();
    AudioManager::instance()->playMusic("backGround3", true);
    EmailAddrHandle::getAddress();
    if (Cashier* cashier = Cashier::instance())
        cashier->askForPrices();
    // init has taken the account and password of the last login; its server is taken here, each
    // time the screen is entered.
    m_target.server = LastLogin::get().server;
    if (!m_target.server.name.empty()) {
        showServer(Global::translate("server_name", m_target.server.name));
        connect();
    } else {
        // The area selects the server list that resetBestServer asks, so a gap has to be filled in
        // before that call.
        if (m_target.server.area == ServerEntry::unknownArea)
            m_target.server.area = host::Device::getCountry();
        resetBestServer();
    }
    // Asked for early, so that the id may be there by the time the player taps the login. As
    // m_wantsToLogIn isn't set here, the arrival of the id alone doesn't log anyone in.
    if (Global::OS_UDID.empty())
        askForDeviceId();
    showBulletin();
}

void RealLoginScene::keyBackDoubleClicked() { User::exit(); }

MenuItem::Handler RealLoginScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "login", { this, &RealLoginScene::login } }, { "account", { this, &RealLoginScene::account } },
            { "changeServer", { this, &RealLoginScene::changeServer } }, { "resetBestServer", { this, &RealLoginScene::resetBestServer } },
            { "contactUs", { this, &RealLoginScene::contactUs } }, { "openUserProtocol", { this, &RealLoginScene::openUserProtocol } },
            { "facebookLogin", { this, &RealLoginScene::facebookLogin } } });
}

void RealLoginScene::setShown(std::initializer_list<int> path, bool isShown)
{
    if (Node* node = m_root->getChildByPath(path))
        node->setVisible(isShown);
}

void RealLoginScene::useLastAccount()
{
    // Takes over the account and password but leaves m_target.server alone, because this also runs
    // after a refused login or a new password, when the chosen server should stay.
    LoginTarget last = LastLogin::get();
    m_target.account = last.account;
    m_target.password = last.password;
    // For a social account the stored user name is shown in place of the account itself.
    std::string name = ::Shared::isSocial(last.account) ? Settings::instance().getText(::Shared::userNameKey) : last.account;
    setLabel(*m_root, accountLabel, last.isGuest() ? Global::translate("gust") : shortened(name));
}

void RealLoginScene::account() { openScreen("AccountLoginScene", this); }

void RealLoginScene::contactUs() { Global::sendBugReport(); }

void RealLoginScene::openUserProtocol() { UserProtocol::open(UserProtocol::Terms); }

void RealLoginScene::facebookLogin() { ::Shared::instance()->signIn(::Shared::LogIn); }

void RealLoginScene::askForDeviceId()
{
    // Held until osUidCreater resets it, whether or not that brings an id.
    m_waitsForId.emplace();
    client::OSUidKit::instance().getOSuid({ this, &RealLoginScene::osUidCreater });
}

void RealLoginScene::osUidCreater(const std::string& id)
{
    m_waitsForId.reset();
    Global::OS_UDID = id;
    // Takes the wish and clears it in one step, so one tap leads to one login at most, even if
    // this returns early below.
    const bool wantsToLogIn = std::exchange(m_wantsToLogIn, false);
    const std::string& failure = client::OSUidKit::instance().getKeepingFailure();
    if (!id.empty() && !failure.empty())
        return showDialog("port_not_kept", failure); // after he has read this, the player has to tap the login once more
    // If the player hasn't tapped the login, a missing id is passed over in silence. OS_UDID is
    // then still empty, so the next tap asks again.
    if (!wantsToLogIn)
        return;
    if (id.empty())
        showDialog("login_time_out");
    else
        login();
}

void RealLoginScene::showServer(const std::string& text) { setLabel(*m_root, serverLabel, text); }

void RealLoginScene::resetBestServer()
{
    // Stands in the label until the search ends: flushBestServerName replaces it with a name, or
    // changeI with a request to choose.
    showServer(Global::translate("getServerListing"));
    setShown({ menu, retryItem }, false);
    ServerListGetter::of(m_target.server.area).initBestServer();
}

void RealLoginScene::flushBestServerName()
{
    // Without a best server the label and the target stay as they are.
    if (const ServerEntry* best = ServerListGetter::of(m_target.server.area).getBestServer())
        setServerInfo(*best);
}

void RealLoginScene::changeServer() { openScreen("ServerList", this); }

void RealLoginScene::setServerInfo(const ServerEntry& server)
{
    // A newly chosen server starts with a clean record, so recover may search the list once for it
    // as well.
    m_hasLookedForServer = m_hasLostServer = false;
    setShown({ menu, retryItem }, false);
    showServer(Global::translate("server_name", server.name));
    // Has to be worked out before the next line overwrites the old address, or the comparison
    // would hold for every server and no new connection would be made. Choosing the same server
    // again keeps the connection.
    bool isConnected = Global::connect && server.address == m_target.server.address;
    m_target.server = server;
    if (!isConnected)
        connect();
}

void RealLoginScene::connect()
{
    // In a single assignment the new producer would be made before the old one was let go.
    Global::connect = nullptr; // ends the old connection first
    Global::connect = make<client::TcpConnectProducer>(m_target.server.address);
    // As the listener, this screen hears eventConnected in change, which then asks for the
    // server's version.
    Global::connect->setListener(this);
    Global::serverVersion = 0; // until this server tells its own
}

void RealLoginScene::getServerVersion()
{
    // The reply arrives in action.
    askQuietly(ServerPort::player, command(PlayerRequest::GetVersion).byte(platform), actionVersion);
}

void RealLoginScene::action(client::ActionEvent& event)
{
    if (!event.reply())
        return; // if the server can't be reached, the login will tell the player
    // The reply is read in sequence, the version first and the address for the update second, so
    // these two reads can't be swapped.
    Global::serverVersion = static_cast<int>(event.reply()->readFloat());
    Global::theUpdateClientUrl = event.reply()->readUtf();
    if (Global::checkGameVersion())
        return;
    LoginHandle::instance().reset(); // ends a login for which the player has tapped before this answer came
    UpdateDemand::show(Global::theUpdateClientUrl);
}

void RealLoginScene::login()
{
    // Until the bulletin setting has come and the version passes, a tap does nothing and shows no
    // message here.
    if (!Global::hasGotBulletinViewSettingFromServer || !Global::checkGameVersion())
        return;
    if (Global::OS_UDID.empty()) {
        // osUidCreater finds this wish when the id arrives, and calls login again.
        m_wantsToLogIn = true;
        return askForDeviceId();
    }
    // The button of this prompt starts the search for the best server over; the player then has to
    // tap the login again.
    if (m_target.server.address.empty())
        return PromptDialogLayer::ask(Global::translate("cannotConnect"), "reConnect", { this, &RealLoginScene::resetBestServer });
    // If this returns true the login ends here. The player's consent comes back as eventAgreed,
    // and change then calls login once more.
    if (UserProtocolHandle::showProtocol(eventAgreed))
        return;
    // Removes everything up to and including the last mark, so the account is what follows it.
    // With a mark of 3 bytes at index 4, the first 7 bytes go.
    if (std::size_t mark = m_target.account.rfind(::Shared::AUTH_TYPE); mark != std::string::npos)
        m_target.account.erase(0, mark + std::string_view(::Shared::AUTH_TYPE).size());
    // For an account that isn't social, the stored social login id is emptied. The test has to
    // follow the removal of the mark, as it looks at the account that is really used.
    if (!::Shared::isSocial(m_target.account))
        Settings::instance().setText(::Shared::AUTH_LOGIN_ID, {});
    // From here on showBulletin adds nothing, so no bulletin covers a login that is under way.
    m_mayShowBulletin = false;
    LoginRoad::logIn(m_target, LoginRoad::Otherwise::Stay);
}

void RealLoginScene::Invork(const char* user, const char*)
{
    if (!user)
        return;
    m_target.account = user;
    // The password comes from the build's settings, since the caller supplies the account alone.
    m_target.password = BuildSettings::get("channelPassword");
    LoginRoad::logIn(m_target, LoginRoad::Otherwise::Stay);
}

void RealLoginScene::change(Object* source, int code)
{
    switch (code) {
    case client::TcpConnectProducer::eventConnected:
        getServerVersion();
        break;
    case ServerListGetter::eventBestServer:
        // If a server has been chosen in the meantime, a best server that is reported late doesn't
        // replace it.
        if (m_target.server.name.empty())
            flushBestServerName();
        break;
    case ServerListGetter::eventServerList:
        // The lists of other areas fire the same event, so the source is compared too. Without a
        // pending search, a refreshed list is ignored.
        if (m_isLookingForServer && source == &ServerListGetter::of(m_target.server.area))
            findServerAgain();
        break;
    case eventAgreed:
        login();
        break;
    case eventChooseServer:
        changeServer();
        break;
    case Bulletin::eventDemanded:
        showBulletin();
        break;
    case Bulletin::eventClosed:
        m_mayShowBulletin = false;
        break;
    }
}

void RealLoginScene::changeI(Object*, int code, int value)
{
    if (code == AccountHandler::eventPasswordSet && value == AccountHandler::Set)
        return useLastAccount(); // the last login's account may have a new password now
    if (code != ServerListGetter::eventFailed)
        return;
    // With a server already chosen, the failed search for the best one doesn't matter and the
    // label stays.
    if (value == ServerListGetter::failedBestServer && m_target.server.name.empty()) {
        showServer(Global::translate("choice_server"));
        setShown({ menu, retryItem }, true);
    }
    // The flag is cleared just when the list itself has failed, and the player hears of it just if
    // recover was waiting for that list.
    if (value == ServerListGetter::failedList && std::exchange(m_isLookingForServer, false))
        showDialog("login_time_out");
}

void RealLoginScene::changeOO(Object*, int code, Object* account, Object* password)
{
    if (code != eventLogin)
        return;
    // The server in m_target stays, so the new account logs in to the one already chosen.
    m_target.account = textOf(account);
    m_target.password = textOf(password);
    login();
}

void RealLoginScene::changeO(Object*, int code, Object* exception)
{
    auto* failure = as<client::ServerException>(exception);
    if (code != LoginHandle::eventFailed || !failure)
        return;
    // A timeout says nothing against the account, so m_target is kept for another try. Any other
    // message is treated as a refusal.
    if (failure->message == client::ServerException::timeOut)
        return recover();
    // Has to come before useLastAccount, which overwrites the refused account in m_target.
    AccountHandler::tellUnheard(m_target.account);
    useLastAccount(); // the next tap on the login uses it, not the refused account
    showDialogText(refusalText(failure->message));
}

void RealLoginScene::recover()
{
    const ServerEntry& server = m_target.server;
    // One search is allowed for each chosen server. Without this test, a server that stays silent
    // would send recover, findServerAgain and login round in a circle.
    if (m_hasLookedForServer)
        return showDialog("login_time_out");
    // The list is chosen by area and searched by id, so without either of them there is nothing to
    // look up.
    if (!server.hasId() || server.area == ServerEntry::unknownArea)
        return offerOtherServers("reset_server");
    m_isLookingForServer = m_hasLookedForServer = true;
    ServerListGetter::of(server.area).flushServerList();
}

void RealLoginScene::findServerAgain()
{
    m_isLookingForServer = false;
    // Looked up by id, since the address is the very thing that may have changed.
    const ServerEntry* server = ServerListGetter::of(m_target.server.area).getServerById(m_target.server.serverId);
    if (!server)
        return offerOtherServers("server_is_gone");
    if (server->state == ServerEntry::Maintenance)
        return showDialog("server_hold_on");
    // Written directly and not through setServerInfo, which would reset m_hasLookedForServer and
    // so allow another search after each timeout.
    m_target.server = *server;
    connect();
    login();
}

void RealLoginScene::offerOtherServers(const char* reason)
{
    PromptDialogLayer::create({}, Global::translate(reason), { {}, { this, &RealLoginScene::autoChangeServer }, nullptr })->show();
}

void RealLoginScene::autoChangeServer()
{
    // Taken out of the login record before the server list opens.
    ServerLoginRecord::instance().removeServerByName(m_target.server.name, m_target.server.area);
    // wantsAllServers passes this on to whoever asks, until setServerInfo clears it with the next
    // choice.
    m_hasLostServer = true;
    changeServer();
}

// Shows the bulletin once, but not after the player has closed it or begun to log in.
void RealLoginScene::showBulletin()
{
    // The exchange stands first so that the demand is used up even when the bulletin may not be
    // shown. In the other order it would stay set and be met by a later call.
    if (std::exchange(Global::needToShowBulletinView, false) && m_mayShowBulletin)
        addChild(SystemBulletin::create(), 1);
}
