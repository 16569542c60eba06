#pragma once

#include "scene/login/FormScreen.h"

#include <functional>

// The invitation to the game, which the player can put into his own words before it goes to a social network. The
// screen closes once the text has been shared.
class SharedBorder : public FormScreen {
public:
    using Receiver = std::function<void(const std::string& text)>;

    static engine::Ref<SharedBorder> create(Receiver receiver) { return engine::createNode<SharedBorder>(std::move(receiver)); }
    bool init(Receiver receiver);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    using FormScreen::init;

    Receiver m_receiver;
    engine::Ref<TextInputBox> m_text;
};
