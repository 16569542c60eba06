/*
 * Shows pages of questions and sends each press to another page, to the daily checklist or to a
 * guided tour. The pages are one table keyed by number, and the number behind a question decides
 * where it leads. Each page is a new LittleHelperScene; the old one leaves the stage before the
 * next thing opens. Which tour begins depends on the player's level, buildings and alliance at the
 * moment of the press.
 */
#include "classLoad/ClassLoader.h"
#include "common/OpeningLevels.h"
#include "common/PortSite.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/AssistantManager.h"
#include "game/main/MainRequests.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/task/HelperPanel.h"
#include "scene/task/OlderDailyScene.h"
#include "ui/SetLabel.h"

#include <map>
#include <vector>

using namespace engine;

namespace {

enum Part { Questions = 2, Captions, CountGround = 5, Count, Hint = 8 }; // nodes of littleHelper_scene.ccbi

constexpr int mainPage = 101;
constexpr int checklist = 124;

struct Question {
    int code; // the number of what the question opens: another page, the checklist or a tour
    const char* text;
};
struct HelperPage {
    const char* title;
    std::vector<Question> questions;
};
// Pages, the checklist and the tours share one range of numbers. A number that is a key here opens
// that page, such as 107 on the main page; one that isn't, such as 108, is looked up in tourFor. A
// new tour must therefore not take the number of a page.
const std::map<int, HelperPage> pages {
    { mainPage,
        { "little_helper_title_1",
            { { 102, "little_helper_title_2" }, { 107, "little_helper_title_3" }, { 114, "little_helper_title_4" },
                { 120, "little_helper_title_5" }, { checklist, "little_helper_title_6" } } } },
    { 102,
        { "little_helper_title_2",
            { { 103, "little_helper_title_7" }, { 104, "little_helper_title_8" }, { 105, "chat_dialog_join" },
                { 106, "little_helper_title_9" } } } },
    { 107,
        { "little_helper_title_3",
            { { 108, "little_helper_title_10" }, { 109, "little_helper_title_11" }, { 110, "little_helper_title_12" },
                { 111, "little_helper_title_13" }, { 112, "little_helper_title_14" }, { 113, "little_helper_title_15" } } } },
    { 114,
        { "little_helper_title_4",
            { { 115, "little_helper_title_16" }, { 116, "little_helper_title_17" }, { 117, "little_helper_title_18" },
                { 118, "little_helper_title_19" }, { 119, "little_helper_title_20" } } } },
    { 120,
        { "little_helper_title_5",
            { { 121, "little_helper_title_21" }, { 122, "little_helper_title_22" }, { 123, "little_helper_title_23" } } } },
};

bool isBuilt(int site) { return Global::player->getIsland()->getBuildingByIndex(site) != nullptr; }

// A yard may stand on its own site or, after conversion, on the site shifted by
// PortSite::converted; for the refit yard only the shifted site is asked. Only the first yard's
// converted site selects the has_1_1 tour: a player with nothing but the second yard gets
// military_presence_has_1.
const char* yardTour()
{
    if (!isBuilt(PortSite::firstYard) && !isBuilt(PortSite::secondYard) && !isBuilt(PortSite::refitYard + PortSite::converted))
        return "military_presence_not_1";
    return isBuilt(PortSite::firstYard + PortSite::converted) ? "military_presence_has_1_1" : "military_presence_has_1";
}

// Returns the first step of the tour for this question that fits how far the player is.
std::string tourFor(int code)
{
    const Player& player = *Global::player;
    bool isExplorer = player.getLevel() >= OpeningLevels::ruins;
    // The table is built anew on each call, so the choices in it reflect the player's present
    // state. It must not be made static, or the first answer would stay for good.
    const std::map<int, const char*> tours {
        { 103, "base_build_1" },
        { 104, "exploit_resourse_1" },
        { 105, Alliance::own() ? "has_join_alliance_1" : "not_join_alliance_1" },
        { 106, "guard_home_1" },
        { 108, yardTour() },
        { 109, "govern_1" },
        { 110, "learn_skill_1" },
        { 111, player.getIsland()->getCommandLevel() >= OpeningLevels::laboratory ? "has_void_test_1" : "not_void_test_1" },
        { 112, isBuilt(PortSite::research) ? "has_tec_study_1" : "not_tec_study_1" },
        { 113, "support_1" },
        { 115, "fight_level_1" },
        { 116, "fight_player_1" },
        { 117, "chanllenge_BOSS_1" },
        { 118, isExplorer ? "has_explore_relic_1" : "not_explore_relic_1" },
        { 119, isExplorer ? "has_void_raiders_1" : "not_void_raiders_1" },
        { 121, "look_rank_1" },
        { 122, "world_chat_1" },
        { 123, "add_friend_1" },
    };
    auto tour = tours.find(code);
    // A number without a tour gives an empty string.
    return tour == tours.end() ? "" : tour->second;
}

// A menu of questions to the little helper. Most of them begin a tour.
class LittleHelperScene : public HelperPanel {
public:
    explicit LittleHelperScene(int page = mainPage)
        : m_page(page)
    {
    }
    bool init() override
    {
        // The page number must be a key of pages, as at throws otherwise. The default page and the
        // numbers passed on by openNextInterface, which checks them first, meet this.
        const HelperPage& page = pages.at(m_page);
        if (!HelperPanel::init("littleHelper_scene.ccbi", Global::translate(page.title)))
            return false;
        setLabel(root(), Hint, Global::translate("little_helper_tips_1"));
        // The layout has a fixed six buttons and captions, tagged from 1. The main page has five
        // questions, so its sixth pair is hidden. A seventh question in the table would not be
        // shown unless mostQuestions and the layout grow too.
        for (int i = 0; i < mostQuestions; ++i) {
            bool isUsed = i < static_cast<int>(page.questions.size());
            auto* button = root().getChildByPath<MenuItem>({ Questions, i + 1 });
            auto* caption = root().getChildByPath<Label>({ Captions, i + 1 });
            button->setVisible(isUsed);
            caption->setVisible(isUsed);
            if (!isUsed)
                continue;
            caption->setString(Global::translate(page.questions[static_cast<std::size_t>(i)].text));
            // The number is captured by value, because the handler runs long after this loop has
            // ended.
            button->setHandler([this, code = page.questions[static_cast<std::size_t>(i)].code](Object*) { openNextInterface(code); });
        }
        // The base class calls showToday only on a change of the player's data, so the first
        // filling has to happen here, once the nodes exist.
        showToday();
        return true;
    }

private:
    static constexpr int mostQuestions = 6;

    void showToday() override
    {
        // Only the main page carries the count, since it alone leads to the checklist. With 0 open
        // entries both the number and its ground are hidden.
        int open = m_page == mainPage ? OlderDailyScene::getOlderDailyNum() : 0;
        root().getChildByTag(CountGround)->setVisible(open > 0);
        auto* count = root().getChildByTag<Label>(Count);
        count->setVisible(open > 0);
        count->setString(std::to_string(open));
    }

    void openNextInterface(int code)
    {
        // Leaving the parent may drop the last reference to this panel, while its own handler is
        // still running and this is still passed to fire below. The local reference keeps it alive
        // until the method returns.
        Ref<Node> held(this);
        removeFromParent();
        if (pages.contains(code))
            return make<LittleHelperScene>(code)->open(nullptr);
        if (code == checklist)
            return make<OlderDailyScene>()->open(nullptr);
        // The three events go out in this order before the tour begins, and by then this panel has
        // already left the stage.
        for (int event : { MainRequests::eventPort, AssistantManager::eventLeadsOn, AssistantManager::eventHidesTips })
            fire(event, this);
        AssistantManager::assistantAction(tourFor(code));
    }

    int m_page;
};

Delegating<LittleHelperScene> littleHelperScene("LittleHelperScene");

} // namespace
