#pragma once

#include "game/core/Openable.h"
#include "scene/login/FormScreen.h"

// Asks where a real prize is to be sent.
class SendPlayerRealityInfo : public FormScreen, public Openable {
public:
    // Gets the prop's sid.
    void open(engine::Object* sid) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void sendInfoToServer();

    int m_sid = 0;
    engine::Ref<TextInputBox> m_name;
    engine::Ref<TextInputBox> m_phone;
    engine::Ref<TextInputBox> m_address;
};
