#pragma once

#include "scene/port/ChampionNotice.h"
#include "scene/port/HarbourShips.h"
#include "scene/port/HomeView.h"
#include "scene/port/PortAmbience.h"
#include "scene/port/PortTips.h"
#include "support/SunshineLayer.h"

// The home port: its buildings, the entrances to all else, and a living harbour around them.
class PortScene : public HomeView {
public:
    static engine::Ref<PortScene> create() { return engine::createNode<PortScene>(); }
    ~PortScene() override;
    bool init() override;

    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    void changeOO(engine::Object* source, int code, engine::Object* first, engine::Object* second) override;
    void changeII(engine::Object* source, int code, int x, int y) override;

    void scrollViewDidScroll(engine::Scroller*) override;
    void scrollViewDidZoom(engine::Scroller*) override;
    void scrollViewDidStopMove(engine::Scroller*) override { setBUildName(false); }
    void scrollViewDidStopZoom(engine::Scroller*) override { setBUildName(false); }

    void flashBuildMenu() override;
    // Names stand over the buildings while the map is dragged.
    void setBUildName(bool isShown);

    // For the tutorial: from far away, and slowly back
    void setPortSceneMinScales();
    void resetPortSceneScalesAni();
    // A tour of the whole port
    void createAerialViewAni();

protected:
    void flushAll() override;

private:
    struct Entrance;
    static const Entrance entrances[];
    // To events on the bus
    struct Reaction {
        std::vector<int> codes;
        void (PortScene::*react)();
    };
    static const std::vector<Reaction> reactions;

    void initBuilding();
    void createBuildMenu(int site, int type);
    void convertBuildFlush();
    void openBuildingUI(int site, int type);
    void createEntrance(const Entrance& entrance);
    void openEntrance(const Entrance& entrance, engine::Node& item);
    bool isOpen(const Entrance& entrance) const;
    void flushEntrances();
    void flashBuildProduceBorder();
    void addName(engine::Node& item, const std::string& text, engine::Point place);
    void addWeather();

    void flushShip() { m_ships.flushShip(); }
    void flushChampion() { m_champion->flush(); }
    void flushTips() { m_tips->flushBuildTip(); }
    void hideTips() { m_tips->hide(); }
    void askForNews();
    void askWhetherNewsAreLeft();
    void announceMissions();
    void showUsualSize();
    void zoomTo(float scale);
    void zoomIn(float seconds);
    void fly(std::vector<engine::Point> corners, float speed);

    std::map<int, int> m_types; // of the buildings that the sites are for
    std::map<const Entrance*, engine::Ref<engine::MenuItemSprite>> m_entrances;
    std::vector<engine::Weak<engine::Node>> m_names;
    HarbourShips m_ships;
    Sky m_sky;
    engine::Ref<PortTips> m_tips;
    engine::Ref<ChampionNotice> m_champion;
    engine::Ref<SunshineLayer> m_sunshine; // in fair weather
    engine::Point m_lastOffset;
    bool m_namesSuppressed = false; // until the next movement
};
