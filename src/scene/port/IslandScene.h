#pragma once

#include "scene/port/HomeView.h"
#include "scene/port/LittleHelperIcon.h"
#include "scene/port/PortAmbience.h"

// The home island with the mines, and the way back to the port.
class IslandScene : public HomeView {
public:
    static constexpr int eventToPort = 1060;

    static engine::Ref<IslandScene> create() { return engine::createNode<IslandScene>(); }
    ~IslandScene() override;
    bool init() override;
    void change(engine::Object* source, int code) override;
    void scrollViewDidZoom(engine::Scroller*) override { m_sky.zoom(getMap()->getScale()); }
    void flashBuildMenu() override;

private:
    static bool isUranium(int site);

    void initBuilding();
    void createBuildMenu(int site);
    void openSite(int site);
    void openBuildScene(int site);
    void addFreeSiteTip();
    void flushTips();
    void close();
    void sureclose();
    void addAirplanes();

    engine::Ref<engine::Node> m_tipPanel;
    engine::Ref<LittleHelperIcon> m_littleHelperIcon;
    int m_freeSite = 0; // the free site that the tip leads to
    Sky m_sky;
};
