#pragma once

#include "scene/port/MapView.h"

#include <map>

class Building;

// A map of the player's home with a progress bar over each building that is being upgraded. The port and the island are
// such maps.
class HomeView : public MapView {
public:
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;
    void changeII(engine::Object* source, int code, int x, int y) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

    // Shows all building sites as the player's island has them now.
    virtual void flashBuildMenu() = 0;

    static constexpr int signTag = 1;
    // A speech bubble around an icon; the icon has the tag `signTag`.
    static engine::Ref<engine::Sprite> makeBubble(const std::string& icon);
    // Shows a text in the middle of the screen until the next tap.
    static void createTip(const std::string& text);

protected:
    using MapView::init;
    bool init(const engine::Ref<engine::Node>& map, float minScale);
    // Shows everything anew after a new login has replaced the player.
    virtual void flushAll() { flashBuildMenu(); }

    // Also names the site's item, so that tutorials can point at it.
    void addSite(int site, const engine::Ref<engine::MenuItemSprite>& item, engine::Point place) override;
    void showJobs();
    void addRainOrSnow(engine::Sprite& ground); // if the weather is so
    // Lets the building flash and then opens its screen; touches wait until then.
    void openAfterFlash(engine::Node& item, std::function<void()> open);

private:
    engine::Ref<engine::Node> makeBar(const Building& building) const;
    void updateBar(const Building& building);

    std::map<int, engine::Ref<engine::Node>> m_bars; // progress bars by site
};
