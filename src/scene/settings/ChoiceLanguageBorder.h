#pragma once

#include "game/core/Openable.h"
#include "scene/login/FormScreen.h"

#include <string>

// Lets the player choose the game's language. A new language leads back to the login screen, since open screens keep their
// texts.
class ChoiceLanguageBorder : public FormScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    engine::Ref<engine::Node> makeItem(int index);
    void setLanguageState(const std::string& folder);
    void applyLanguage();

    std::string m_current;
    std::string m_chosen;
    engine::Ref<engine::Node> m_items;
};
