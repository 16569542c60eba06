#pragma once

#include "scene/PopupScreen.h"

// An island that alliances fight for: who holds it, what it brings, and what the player can do there.
class StrongholdInfo : public PopupScreen {
public:
    static engine::Ref<StrongholdInfo> create(int island) { return engine::createNode<StrongholdInfo>(island); }
    using PopupScreen::init;
    bool init(int island);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void flush();
    void go(const char* screen);

    int m_island = 0;
};
