#pragma once

#include "decor/CCScrollMenu.h"
#include "decor/ScrollView.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Layer.h"
#include "engine/widget/MenuItemSprite.h"
#include "scene/GameScreen.h"

#include <map>
#include <vector>

class Building;

// A map of the player's home that is dragged and zoomed, with an item for each building site and a bar over each running
// job. The port and the island are such views.
class HomeView : public GameScreen<engine::Layer>, public engine::ScrollViewDelegate {
public:
    void setVisible(bool visible) override;

    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;
    void changeII(engine::Object* source, int code, int x, int y) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

    // All sites as the island is now
    virtual void flashBuildMenu() = 0;

    engine::Node* getMap() const { return m_map.get(); }
    ScrollView* getScrollView() const { return m_scrollView.get(); }
    // The item of a site; null where it has none.
    engine::MenuItemSprite* getBuildItem(int site) const;

    // Where a building's badge and signs stand in its item, by its type
    static engine::Point levelLoc(int type);
    // A speech bubble with a sign in it
    static engine::Ref<engine::Sprite> makeBubble(const std::string& icon);
    // A plain text in the middle of the screen, until the next tap
    static void createTip(const std::string& text);

protected:
    static constexpr int eventScrollTo = 1081; // the tutorial brings a place into view
    static constexpr int snow = 2; // a kind of weather
    bool init(const engine::Ref<engine::Node>& map, float minScale);
    // After the server has replaced the player
    virtual void flushAll() { flashBuildMenu(); }

    void addSite(int site, const engine::Ref<engine::MenuItemSprite>& item, engine::Point place);
    void removeSite(int site);
    void sortBuildMenu();
    void showPicture(engine::MenuItemSprite& item, const std::string& frame, bool isGrey, std::uint8_t opacity = 255) const;
    static void showLevel(engine::MenuItemSprite& item, engine::Point place, int level); // 0 hides it
    void showJobs();
    // The building flashes, then the screen opens. Touches wait that long.
    void openAfterFlash(engine::Node& item, std::function<void()> open);
    void openBuilding(const char* screen, int site, int type);

    std::map<int, engine::Ref<engine::MenuItemSprite>> m_sites;
    engine::Ref<CCScrollMenu> m_buildMenu;

private:
    engine::Ref<engine::Node> makeBar(const Building& building) const;
    void updateBar(const Building& building);

    engine::Ref<engine::Node> m_map;
    engine::Ref<ScrollView> m_scrollView;
    std::map<int, engine::Ref<engine::Node>> m_bars; // by site
};
