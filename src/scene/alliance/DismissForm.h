#pragma once

#include "scene/login/FormScreen.h"

// Asks the leader to write a word before he can dissolve his alliance, so that it doesn't happen by mistake.
class DismissForm : public FormScreen {
public:
    static engine::Ref<DismissForm> create() { return engine::createNode<DismissForm>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    static constexpr const char* DISMISS_STRING = "dismiss";

    static std::string question();
    void dismiss();

    int m_allianceId = 0;
    engine::Ref<TextInputBox> m_word;
};
