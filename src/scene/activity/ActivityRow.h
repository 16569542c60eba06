#pragma once

#include "engine/widget/MenuItem.h"
#include "sample/AwardObj.h"

#include <string>

class BuildScrollView;

// A row in an activity's list: what the player has to do, what he gets for it, and his progress. At the right is a button, a
// word, or nothing.
//  auto row = ActivityRow::create(Global::translate("basis_description_1", step.getRequestLevel()), step.getAward());
//  row->setProgress(centre->getLevel(), step.getRequestLevel());
//  row->offerClaim([sid = step.getSid()](Object*) { make<ActivityAwardHandler>()->getGrowthAward(sid); });
class ActivityRow : public engine::Node {
public:
    static constexpr float height = 146;

    static engine::Ref<ActivityRow> create(const std::string& title, const std::vector<AwardObj>& awards)
    {
        return engine::createNode<ActivityRow>(title, awards);
    }
    using Node::init;
    bool init(const std::string& title, const std::vector<AwardObj>& awards);

    void setProgress(int current, int total);
    // The button is grey as long as the player hasn't done what the row asks for.
    void offerClaim(engine::MenuItem::Handler claim, bool isDone = true);
    // Shows a button that opens the screen where the player can do what the row asks for. The caption is a key of the
    // translations.
    void offerWay(const char* caption, engine::MenuItem::Handler way);
    void tell(const char* word, engine::Color3 color = { 188, 214, 230 });
    void tellTaken() { tell("dailyScene_Button"); }

    // Scrolls a new list to its first row with a reward to claim, since the player has come for that.
    static void scrollToClaim(const BuildScrollView& list);

private:
    void offer(int button, const char* caption, engine::MenuItem::Handler handler);

    engine::Ref<engine::Node> m_root;
};
