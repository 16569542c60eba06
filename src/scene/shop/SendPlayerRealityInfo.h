#pragma once

#include "game/core/Openable.h"
#include "scene/login/FormScreen.h"

// Asks the player for the address to which a real prize is sent.
class SendPlayerRealityInfo : public FormScreen, public Openable {
public:
    // The parameter is the sid of the prop that stands for the prize.
    void open(engine::Object* sid) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void sendInfoToServer();

    int m_sid = 0;
    engine::Ref<TextInputBox> m_name;
    engine::Ref<TextInputBox> m_phone;
    engine::Ref<TextInputBox> m_address;
};
