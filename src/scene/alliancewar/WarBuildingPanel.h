#pragma once

#include "decor/ContinuousMenu.h"
#include "engine/draw/ProgressBar.h"
#include "engine/widget/MenuItemSprite.h"
#include "scene/PopupScreen.h"

class AllianceWarTechBuildingInfo;

// One of the alliance's buildings for its wars. An officer holds its button as long as points are to go into it; once he lets go,
// they do.
class WarBuildingPanel : public PopupScreen {
public:
    static engine::Ref<WarBuildingPanel> create(int sid) { return engine::createNode<WarBuildingPanel>(sid); }
    bool init(int sid);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    AllianceWarTechBuildingInfo* building() const;
    void addButton();
    static const char* whyNoGrowth(const AllianceWarTechBuildingInfo& building); // a text's key; null if it can
    void increaseTechnologyPoint();
    void upgradeTechnologyIsland();
    void takeResult(const char* text);
    void fill();
    void showHint(const char* key);

    int m_sid = 0;
    int m_chosen = 0; // points that are to go into it
    int m_step = 0; // how many the last moment of holding has added
    engine::Ref<ContinuousMenu> m_menu;
    engine::Ref<engine::MenuItemSprite> m_plus;
    engine::Ref<engine::ProgressBar> m_bar;
};
