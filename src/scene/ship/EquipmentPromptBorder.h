#pragma once

#include "scene/PopupScreen.h"

// Warns before a fight whose spoils might find no room in a store, and leads to every way of making some.
class EquipmentPromptBorder : public PopupScreen {
public:
    // Goes on at once where all stores have room for so many things more, else if the player wants it all the same.
    static void checkRoom(int things, const char* actionKey, std::function<void()> goOn);

    bool init(int store, int things, const char* actionKey, std::function<void()> goOn);
    using PopupScreen::init;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    void describe();

    int m_store = 0; // of the workshop's page
    int m_things = 0; // that the store should have room for
    std::function<void()> m_goOn;
};
