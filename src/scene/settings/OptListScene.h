/*
 * Declares a form screen whose buttons come from a static table of member functions and
 * conditions, so that a new option takes a table entry and a method.
 */
#pragma once

#include "scene/login/FormScreen.h"

// The options: the player's account, the server, how the game behaves, help, and invitations for friends.
class OptListScene : public FormScreen {
public:
    static engine::Ref<OptListScene> create() { return engine::createNode<OptListScene>(); }

    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;

private:
    struct Button {
        const char* caption;
        const char* picture;
        void (OptListScene::*open)();
        // Takes no screen, so it can go only by global state. It is asked anew whenever the grid
        // is built.
        bool (*isShown)();
    };
    static const Button buttons[];

    void changeItemState();

    void bindAccount();
    void changePassword();
    void fbLogout();
    void unlockAccount();
    void changeAccount();
    void clearAccount();
    // The second step of clearAccount, reached through its prompt.
    void sureClearAccount();

    void serverList();
    void gameSetting();
    void noticeSetting();
    void purchaseSetting();
    void choiceLanguage();
    void contactUs();
    void video();
};
