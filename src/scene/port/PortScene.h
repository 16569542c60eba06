/*
 * Adds behaviour to the look of the port that PortLook provides: it answers events and taps, and
 * moves the camera. Events enter through the change overrides, and the private methods without
 * parameters serve as entries for the table of reactions. The tips and the sunshine layer are
 * created during init, so nothing may use the tips before that.
 */
#pragma once

#include "scene/port/PortLook.h"
#include "scene/port/PortTips.h"
#include "support/SunshineLayer.h"

class PortScene : public PortLook<HomeView> {
public:
    static engine::Ref<PortScene> create() { return engine::createNode<PortScene>(); }
    bool init() override;

    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    void changeOO(engine::Object* source, int code, engine::Object* first, engine::Object* second) override;
    void changeII(engine::Object* source, int code, int x, int y) override;

    void scrollViewDidScroll(engine::Scroller*) override;

    void flashBuildMenu() override;

    // Zooms out at once, as far as possible.
    void setPortSceneMinScales();
    // Zooms in again slowly.
    void resetPortSceneScalesAni();
    // Moves the view around the whole port.
    void createAerialViewAni();

protected:
    void flushAll() override;
    void tapBuilding(int site, int type) override;

private:
    // Which function answers which events of the bus.
    struct Reaction {
        // Any one of these codes is enough to run the method.
        std::vector<int> codes;
        // Without parameters, so methods that need the event's data can't be listed.
        void (PortScene::*react)();
    };
    static const std::vector<Reaction> reactions;

    void initBuilding();
    void convertBuildFlush();
    void openEntrance(const PortEntrance& entrance, engine::Node& item);
    bool isOpen(const PortEntrance& entrance) const;
    void flushEntrances();
    void flashBuildProduceBorder();
    void addWeather();

    void flushShip();
    void flushChampion() { m_champion->flush(); }
    void flushTips() { m_tips->flushBuildTip(); }
    void hideTips() { m_tips->hide(); }
    void askForNews();
    void askWhetherNewsAreLeft();
    void announceMissions();
    void showUsualSize();
    // The zooming methods of this class go through here, so that m_namesSuppressed is set each
    // time.
    void zoomTo(float scale);
    void zoomIn(float seconds);
    // Takes the corners by value, because each leg uses up the first one and passes on the rest.
    void fly(std::vector<engine::Point> corners, float speed);

    engine::Ref<PortTips> m_tips;
    engine::Ref<SunshineLayer> m_sunshine; // null unless the sun shines
    // The offset at the latest scroll, from which the next one works out how far to move the
    // clouds.
    engine::Point m_lastOffset;
};
