#pragma once

#include "decor/ContinuousMenu.h"
#include "engine/draw/ProgressBar.h"
#include "engine/widget/MenuItemSprite.h"
#include "scene/PopupScreen.h"

class AllianceWarTechBuildingInfo;

// One of the buildings that an alliance has for its wars. While an officer holds the button, he chooses more and more points;
// when he lets go, the points go into the building.
class WarBuildingPanel : public PopupScreen {
public:
    static engine::Ref<WarBuildingPanel> create(int sid) { return engine::createNode<WarBuildingPanel>(sid); }
    bool init(int sid);
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    AllianceWarTechBuildingInfo* building() const;
    void addButton();
    // Key of the text with the reason; null if the building can grow.
    static const char* whyNoGrowth(const AllianceWarTechBuildingInfo& building);
    void increaseTechnologyPoint();
    void upgradeTechnologyIsland();
    void takeResult(const char* text);
    void fill();
    void showHint(const char* key);

    int m_sid = 0;
    int m_chosen = 0; // how many of the alliance's points the officer has chosen for the building so far
    int m_step = 0; // how many points the held button has added last
    engine::Ref<ContinuousMenu> m_menu;
    engine::Ref<engine::MenuItemSprite> m_plus;
    engine::Ref<engine::ProgressBar> m_bar;
};
