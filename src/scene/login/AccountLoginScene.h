#pragma once

#include "game/core/Openable.h"
#include "scene/login/FormScreen.h"

struct ServerEntry;

// Where the player logs in as a guest or with an account, which he types or picks from the earlier ones
class AccountLoginScene : public FormScreen, public Openable {
public:
    // `serverInfo` is the RealLoginScene behind this screen, which knows the server and does the login.
    void open(engine::Object* serverInfo) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void onExit() override;
    void change(engine::Object* source, int code) override;

private:
    static constexpr int eventIdLogin = 1182;
    static constexpr int eventGuestLogin = 1183;

    void hideSocialLogin();
    void idLogin();
    void guestLogin();
    void facebookLogin();
    void retrievePassword();
    void changeServer();
    ServerEntry server() const;
    bool hasServer() const;
    void logIn(const std::string& account, const std::string& password);

    void showRecordsItem(bool isShown);
    std::vector<std::string> earlierAccounts() const;
    void pullDown();
    void closePullDown();
    engine::Ref<engine::Node> makeSurroundings();
    engine::Ref<engine::Node> makeRecord(const std::string& name, float y);
    void deleteAccountRecord(const std::string& name);

    engine::Weak<engine::Object> m_loginScreen;
    engine::Ref<TextInputBox> m_account;
    engine::Ref<TextInputBox> m_password;
    engine::Weak<engine::Node> m_records;
};
