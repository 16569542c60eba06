#pragma once

#include "engine/draw/ProgressBar.h"
#include "engine/layout/SelectorResolver.h"
#include "engine/text/Label.h"
#include "sample/task/Achievement.h"
#include "ui/BuildScrollView.h"

class AchievementPage : public engine::Node, public ScrollViewContentProducer, public engine::SelectorResolver {
public:
    bool init(engine::Size size);
    using Node::init;
    void flush();
    static bool hasReward();
    void chooseWithReward();
    // Shows the reward that the player has just claimed, and then a star that flies to his points.
    void celebrate();
    // Explains an achievement that another player has reached and shared.
    static void showShared(Achievement& achievement, const std::string& owner);

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void flashNode(engine::Object* item, engine::Node* cell) override;

private:
    enum Category { Basis = 1, Military, Glory };

    void choose(Category category);
    ListItems items() const;
    void showPoints();
    void flyStar();
    void achievementCompleted(Achievement& achievement);
    void showAchievementInfo(engine::Object* item);

    engine::Ref<engine::Node> m_root;
    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::ProgressBar> m_points;
    std::vector<std::string> m_claimed; // the rewards just claimed, until celebrate() shows them
    int m_pointsBefore = 0; // the player's points when he claimed these rewards
    int m_starsDue = 0; // how many stars are still to reach the points; he can claim more while one flies
    Category m_category = Basis;
};
