#pragma once

#include "engine/base/Callback.h"
#include "engine/scene/Node.h"
#include "game/building/BuildingRules.h"
#include "scene/port/LittleHelperIcon.h"

#include <string>
#include <vector>

// The panel over the port that suggests one thing at a time. A tap on it leads there.
class PortTips : public engine::Node, public PortSceneRules {
public:
    static std::vector<BuildTip> setTipArrayContent(const std::string& text, const std::string& separator);

    // The panel and what can be tapped of it become as high as the text, and hang below the quest and the news line.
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
    void cancel();
    int takeLevelTip();
    void jumptoLevel(int level);

    Go m_go;
    engine::Ref<engine::Node> m_panel;
    engine::Ref<LittleHelperIcon> m_littleHelperIcon;
    std::vector<BuildTip> m_tips;
    int m_shownSite = 0;
    int m_levelTip = 0; // 0 where none is shown
};
