#pragma once

#include "engine/base/Callback.h"
#include "engine/scene/Node.h"
#include "game/building/BuildingRules.h"
#include "scene/port/LittleHelperIcon.h"

#include <string>
#include <vector>

// A panel over the port with one tip at a time, such as what to build next. A tap on the panel opens the screen that
// the tip is about.
class PortTips : public engine::Node, public PortSceneRules {
public:
    enum Part { Buttons = 1, Text = 3, Ground = 5 }; // nodes of build_tips.ccbi
    enum Button { GoButton = 1, CloseButton };

    static std::vector<BuildTip> setTipArrayContent(const std::string& text, const std::string& separator);

    // Shows the text on the panel, and fits the height of the panel and its button to the text.
    static void fill(engine::Node& panel, const std::string& text);

    using Go = std::function<void(int site)>;
    static engine::Ref<PortTips> create(Go go) { return engine::createNode<PortTips>(std::move(go)); }
    using Node::init;
    bool init(Go go);

    void flushBuildTip();
    void showLevelTip(int level);
    void hide();

private:
    void readTips();
    void setTipLocation() const;
    static std::string settingsKey();
    BuildTip* findDueTip();
    void layOut(const std::string& text);

    void go();
    void askToCancel();
    void cancel(int levelTip, int site); // closes the tip on this level, or the one on this site if `levelTip` is 0
    int takeLevelTip();
    void jumptoLevel(int level);

    Go m_go;
    engine::Ref<engine::Node> m_panel;
    engine::Ref<LittleHelperIcon> m_littleHelperIcon;
    std::vector<BuildTip> m_tips;
    int m_shownSite = 0;
    int m_levelTip = 0; // the player's level that the shown tip is about, 0 for none
};
