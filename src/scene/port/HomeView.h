#pragma once

#include "scene/port/MapView.h"

#include <map>

class Building;

// A map of the player's home, with a bar over each running job. The port and the island are such views.
class HomeView : public MapView {
public:
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;
    void changeII(engine::Object* source, int code, int x, int y) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

    // All sites as the island is now
    virtual void flashBuildMenu() = 0;

    // A speech bubble with a sign in it
    static engine::Ref<engine::Sprite> makeBubble(const std::string& icon);
    // A plain text in the middle of the screen, until the next tap
    static void createTip(const std::string& text);

protected:
    static constexpr int snow = 2; // a kind of weather
    bool init(const engine::Ref<engine::Node>& map, float minScale);
    // After the server has replaced the player
    virtual void flushAll() { flashBuildMenu(); }

    void addSite(int site, const engine::Ref<engine::MenuItemSprite>& item, engine::Point place) override; // tutorials know it
    void showJobs();
    // The building flashes, then the screen opens. Touches wait that long.
    void openAfterFlash(engine::Node& item, std::function<void()> open);
    void openBuilding(const char* screen, int site, int type);

private:
    engine::Ref<engine::Node> makeBar(const Building& building) const;
    void updateBar(const Building& building);

    std::map<int, engine::Ref<engine::Node>> m_bars; // by site
};
