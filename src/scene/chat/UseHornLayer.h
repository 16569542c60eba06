#pragma once

#include "decor/TextInputBox.h"
#include "game/core/Openable.h"
#include "scene/PopupScreen.h"

// Where the player writes what a horn tells the whole server. `open` gets the kind of horn: 1 big, 2 of hearts, 3
// festival, 4 birthday.
class UseHornLayer : public PopupScreen, public TextInputDelegate, public Openable {
public:
    void open(engine::Object* kind) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void textChange(TextInputBox*) override { showHint(); }
    void change(engine::Object* source, int code) override;

private:
    bool init(int kind);
    void showCount();
    void showHint();
    void setSending(bool isSending);
    void sendHornMessage();
    void buyAndSendHorn();

    int m_kind = 1;
    int m_sentAt = 0;
    engine::Ref<TextInputBox> m_text;
};
