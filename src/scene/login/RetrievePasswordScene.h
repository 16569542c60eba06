#pragma once

#include "scene/login/FormScreen.h"

// Proves by a mailed code that an account is the player's: to set a forgotten password anew, or to unlock the account,
// so that its address can be changed.
class RetrievePasswordScene : public FormScreen {
public:
    static engine::Ref<RetrievePasswordScene> create() { return engine::createNode<RetrievePasswordScene>(false); }
    using FormScreen::init;
    bool init(bool isUnlocking);
    void keyBackSingleClicked() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int answer) override;

private:
    void send();
    void sure();
    void mailUnlockCode();
    void showPage(int page);
    void clearInputBox();
    void startWait(); // shows how long the player has to wait for the next code
    void endWait();
    void showWait();
    void tellMailAnswer(int answer);
    void tellPasswordAnswer(int answer);

    static inline int lastSendTime = 0; // when the player last asked for a code

    bool m_isUnlocking = false;
    engine::Ref<TextInputBox> m_first; // box for the address, or for the code that unlocks the account
    engine::Ref<TextInputBox> m_password;
    engine::Ref<TextInputBox> m_repeated;
    engine::Ref<TextInputBox> m_code;
};
