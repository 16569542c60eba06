#pragma once

#include "game/map/BookMarkHandler.h"
#include "game/map/TargetInfo.h"
#include "scene/PopupScreen.h"

// Adds a bookmark for a place on the world map, to the player's list or to his alliance's.
class CollectBorder : public PopupScreen {
public:
    static engine::Ref<CollectBorder> create() { return engine::createNode<CollectBorder>(); }
    bool init() override;
    void setTargetInfo(const engine::Ref<TargetInfo>& target);

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void toggle(int flag);
    void save(BookMarkHandler::Owner owner);
    std::string targetName() const;

    engine::Ref<TargetInfo> m_target;
    int m_type = 0; // marks of the new bookmark, as flags of BookMark
};
