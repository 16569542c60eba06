#pragma once

#include "engine/layout/SelectorResolver.h"
#include "extHelper/User.h"
#include "game/core/Busy.h"
#include "game/core/Openable.h"
#include "game/login/LoginTarget.h"
#include "game/login/ServerInfo.h"
#include "game/login/Shared.h"
#include "scene/GameScreen.h"

#include <optional>

// The login screen: connects to the server of the last login, or to the one that is best for a new player, and lets
// the player in with one tap.
class RealLoginScene : public GameScreen<>, public engine::SelectorResolver, public ServerInfo, public OnLoginComplate, public Openable {
public:
    // Events by which other screens ask this one for something
    static constexpr int eventLogin = Shared::eventSignedIn; // fired with changeOO: an account and its password
    static constexpr int eventAgreed = 1181; // fired when the player has agreed to the terms of use
    static constexpr int eventChooseServer = 1232;

    // Becomes the running scene. `reason` can be the key of a text that tells the player why he is here.
    void open(engine::Object* reason) override;

    bool init() override;
    void onEnter() override;
    void keyBackDoubleClicked() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    void setServerInfo(const ServerEntry& server) override;
    ServerEntry getServerInfo() const override { return m_target.server; }
    bool wantsAllServers() const override { return m_hasLostServer; }
    // What the player has typed on the account panel, where it stands again the next time
    struct Typed {
        std::string account;
        std::string password;
    };
    Typed& typed() { return m_typed; }
    // Logs in with the account that the player has with the shop that distributes the game. The token isn't used.
    void Invork(const char* user, const char* token) override;

    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;
    void changeO(engine::Object* source, int code, engine::Object* parameter) override;
    void changeOO(engine::Object* source, int code, engine::Object* account, engine::Object* password) override;

private:
    void login();
    void account();
    void changeServer();
    void resetBestServer();
    void contactUs();
    void openUserProtocol();
    void facebookLogin();

    void useLastAccount();
    void askForDeviceId();
    void osUidCreater(const std::string& id);

    void flushBestServerName();
    void connect();
    void getServerVersion();
    void showServer(const std::string& text);

    // Looks for the server's new address, or offers other servers, when the server doesn't answer.
    void recover();
    void findServerAgain();
    void autoChangeServer();
    void offerOtherServers(const char* reason);

    void showBulletin();
    void setShown(std::initializer_list<int> path, bool isShown);

    LoginTarget m_target;
    Typed m_typed;
    engine::Ref<engine::Node> m_root;
    std::optional<Busy> m_waitsForId;
    bool m_wantsToLogIn = false; // the player wants to log in as soon as the device has an id
    bool m_mayShowBulletin = true;
    bool m_isLookingForServer = false; // the server hasn't answered, so the list of its area is on its way
    bool m_hasLookedForServer = false;
    bool m_hasLostServer = false;
};
