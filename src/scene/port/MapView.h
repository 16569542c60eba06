#pragma once

#include "decor/CCScrollMenu.h"
#include "decor/ScrollView.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Layer.h"
#include "engine/widget/MenuItemSprite.h"
#include "scene/GameScreen.h"

#include <map>

// A map of building sites that players drag and zoom. Both a player's own home and his neighbours' ports are such maps.
class MapView : public GameScreen<engine::Layer>, public engine::ScrollViewDelegate {
public:
    void setVisible(bool visible) override;

    engine::Node* getMap() const { return m_map.get(); }
    ScrollView* getScrollView() const { return m_scrollView.get(); }
    // The menu item of a building site; null if nothing is shown there.
    engine::MenuItemSprite* getBuildItem(int site) const;

    // Where a building's item shows the building's level, by the type of the building.
    static engine::Point levelLoc(int type);

protected:
    // The part of the screen in which the map is seen, across the whole width.
    struct Window {
        float bottom;
        float height;
    };
    using GameScreen::init;
    bool init(const engine::Ref<engine::Node>& map, float minScale, Window window);

    virtual void addSite(int site, const engine::Ref<engine::MenuItemSprite>& item, engine::Point place);
    void removeSite(int site);
    void sortBuildMenu();
    void showPicture(engine::MenuItemSprite& item, const std::string& frame, bool isGrey, std::uint8_t opacity = 255) const;
    static void showLevel(engine::MenuItemSprite& item, engine::Point place, int level); // level 0 hides the badge

    std::map<int, engine::Ref<engine::MenuItemSprite>> m_sites;
    engine::Ref<CCScrollMenu> m_buildMenu;

private:
    engine::Ref<engine::Node> m_map;
    engine::Ref<ScrollView> m_scrollView;
};
