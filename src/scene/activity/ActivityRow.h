#pragma once

#include "engine/widget/MenuItem.h"
#include "sample/AwardObj.h"

#include <string>

class BuildScrollView;

// A row of an activity's list: what is asked of the player, what it brings, and where he stands with it.
//   auto row = ActivityRow::create(Global::translate("basis_description_1", level), awards);
//   row->setProgress(hall, level);
//   row->offerClaim([sid](Object*) { make<GrowthHandler>()->claim(sid); });
// At its right is a button or a word, or nothing.
class ActivityRow : public engine::Node {
public:
    static constexpr float width = 606;
    static constexpr float height = 146;

    static engine::Ref<ActivityRow> create(const std::string& title, const std::vector<AwardObj>& awards)
    {
        return engine::createNode<ActivityRow>(title, awards);
    }
    using Node::init;
    bool init(const std::string& title, const std::vector<AwardObj>& awards);

    void setProgress(int current, int total);
    void offerClaim(engine::MenuItem::Handler claim);
    // To where the player can do something about it. The caption is a key, as are the words below.
    void offerWay(const char* caption, engine::MenuItem::Handler way);
    void tell(const char* word, engine::Color3 color = { 188, 214, 230 });
    void tellTaken() { tell("dailyScene_Button"); }

    // In a list that has just been made: the first row with something to claim is what the player has come for.
    static void scrollToClaim(const BuildScrollView& list);

private:
    void offer(int button, const char* caption, engine::MenuItem::Handler handler);

    engine::Ref<engine::Node> m_root;
};
