#pragma once

#include "scene/PopupScreen.h"

// Warns the player before a fight if the equipment that he may win has no room in a store, and offers him ways to make room.
class EquipmentPromptBorder : public PopupScreen {
public:
    // Calls goOn at once if each store has more free places than `things`. Otherwise the warning opens, and goOn is called if
    // the player chooses to go on.
    static void checkRoom(int things, const char* actionKey, std::function<void()> goOn);

    bool init(int store, int things, const char* actionKey, std::function<void()> goOn);
    using PopupScreen::init;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    void describe();

    int m_store = 0; // index of the store that is too full, as in WarehousePage
    int m_things = 0; // the most things that the player may win
    std::function<void()> m_goOn;
};
