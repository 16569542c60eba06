#pragma once

#include "game/login/GameVerificationManager.h"
#include "scene/login/FormScreen.h"

// Shows a distorted code and asks which of four it is, until the player has been right often enough.
class GameVerificationScene : public FormScreen {
public:
    // Returns null while a GameVerificationScene is open, which then takes over the server's new demand.
    static engine::Ref<engine::Node> create(engine::Object* manager);

    void keyBackSingleClicked() override { }
    bool isModal() const override { return true; }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    using FormScreen::init;
    bool init(GameVerificationManager* manager);
    void flushVerificationCode();
    void flushLocalVerificationCount();
    void sendVerificationCode(engine::Object* option);
    void countDown();
    void fail(const char* reason);
    void leave();

    static inline engine::Weak<GameVerificationScene> m_open;

    engine::Ref<GameVerificationManager> m_manager;
    GameVerificationManager::Question m_question;
    int m_rightAnswers = 0; // in a row
    int m_deadline = 0;
    bool m_isAwaiting = true; // whether the server's answer brings a new question; false once the player has passed
};
