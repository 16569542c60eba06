#pragma once

#include "decor/CCScrollMenu.h"
#include "decor/ScrollView.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Layer.h"
#include "engine/widget/MenuItemSprite.h"
#include "scene/GameScreen.h"

#include <map>

// A map that is dragged and zoomed, with an item for each building site, whoever lives there.
class MapView : public GameScreen<engine::Layer>, public engine::ScrollViewDelegate {
public:
    void setVisible(bool visible) override;

    engine::Node* getMap() const { return m_map.get(); }
    ScrollView* getScrollView() const { return m_scrollView.get(); }
    // The item of a site; null where it has none.
    engine::MenuItemSprite* getBuildItem(int site) const;

    // Where a building's badge and signs stand in its item, by its type
    static engine::Point levelLoc(int type);

protected:
    // What shows it: above its lower end, and so high
    struct Window {
        float bottom;
        float height;
    };
    bool init(const engine::Ref<engine::Node>& map, float minScale, Window window);

    virtual void addSite(int site, const engine::Ref<engine::MenuItemSprite>& item, engine::Point place);
    void removeSite(int site);
    void sortBuildMenu();
    void showPicture(engine::MenuItemSprite& item, const std::string& frame, bool isGrey, std::uint8_t opacity = 255) const;
    static void showLevel(engine::MenuItemSprite& item, engine::Point place, int level); // 0 hides it

    std::map<int, engine::Ref<engine::MenuItemSprite>> m_sites;
    engine::Ref<CCScrollMenu> m_buildMenu;

private:
    engine::Ref<engine::Node> m_map;
    engine::Ref<ScrollView> m_scrollView;
};
