/*
 * Builds the row for a skill that a spy has, or for the next place he can still fill, from one
 * shared layout. Both ways in go through createRow, which starts with the mark and the three
 * buttons hidden; after that each case shows only what it needs. Button handlers keep a spy's id
 * or a SpyOrder instead of a reference to the spy or skill, so they don't depend on how long those
 * objects live. The remaining time is the part that keepFresh keeps up to date; the buttons stay
 * as they were when the row was built.
 */
#include "scene/spy/SpySkillRow.h"

#include "client/ClientHelpers.h"
#include "decor/BalancedLines.h"
#include "decor/GraySprite.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spySystem.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "scene/spy/SpyOrder.h"
#include "ui/BobbingMark.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of spy_skill_node.ccbi
enum Part { Ground = 1, Picture, Clock, Name, Time, Description, Buttons, Mark };
enum Button { Main = 1, Second, Third }; // a button's caption has the tag `captions` + button
constexpr int captions = 10;

constexpr int violet = 4;

// Null text hides both the button and its caption and leaves the old handler in place. Item and
// caption are separate nodes, so both have to be switched together.
void showButton(Node& row, Button button, const char* text, MenuItem::Handler tapped)
{
    auto* item = row.getChildByPath<MenuItem>({ Buttons, button });
    auto* label = row.getChildByTag<Label>(captions + button);
    item->setVisible(text != nullptr);
    label->setVisible(text != nullptr);
    if (!text)
        return;
    item->setHandler(std::move(tapped));
    label->setString(Global::translate(text));
    fit(*label, 88);
}

// A row has a single mark, so a second call would move it to the other button. It sits 20 above
// the button's own position.
void showMark(Node& row, Button button)
{
    constexpr float rise = 20;
    Node* mark = row.getChildByTag(Mark);
    mark->setPositionY(row.getChildByPath({ Buttons, button })->getPositionY() + rise);
    mark->setVisible(true);
    bobMark(mark);
}

// Greys out a button that showButton has already shown. The caption is a separate node and keeps
// its look.
void disable(Node& row, Button button)
{
    auto* item = row.getChildByPath<MenuItemSprite>({ Buttons, button });
    item->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_91.png"));
    item->setEnabled(false);
}

// Only the time that a skill still lasts has a clock, not "Recovers in 5m0s" or "Uses left: 8".
void showLeft(Node& row, const std::string& text, bool isDuration)
{
    constexpr float behindClock = 136, alone = 108;
    row.getChildByTag(Clock)->setVisible(isDuration && !text.empty());
    // The position depends on isDuration alone, even if the text is empty and the clock therefore
    // hidden.
    row.getChildByTag(Time)->setPositionX(isDuration ? behindClock : alone);
    setLabel(row, Time, text);
}

Ref<Node> createRow(int quality, const std::string& picture, const std::string& name, const std::string& description)
{
    Ref<Node> row = LayoutReader::read("spy_skill_node.ccbi").root;
    // The picture numbers begin at 0 and the qualities at 1: quality 4 takes spy_ui_tiao_3.png.
    row->getChildByTag<NineSlice>(Ground)->setSpriteFrame(
        SpriteFrameCache::instance().find("spy_ui_tiao_" + std::to_string(quality - 1) + ".png"));
    row->getChildByTag<Sprite>(Picture)->setSpriteFrame(picture);
    setLabel(*row, Name, name);
    setLabel(*row, Description, description);
    row->getChildByTag(Mark)->setVisible(false);
    showLeft(*row, "", false);
    for (Button button : { Main, Second, Third })
        showButton(*row, button, nullptr, {});
    return row;
}

// The handlers copy the id, because the reference to the spy may be gone by the time of a tap.
void showPatrol(Node& row, const spyInfo& spy)
{
    int id = spy.getTheId();
    if (spy.getWorkState() == spyInfo::SPY_STATE_PATROLLING)
        showButton(row, Main, "spy_stop_patrol", [id](Object*) { make<SpyHandler>()->stopPatrolOrInvestigation(id); });
    else
        showButton(row, Main, "spy_use_skill_patrol", [id](Object*) { make<SpyHandler>()->useSpyOneSkill(id, spySkill::Patrol); });
    // Only the start of a patrol needs a spy who is whole. Stopping one stays possible in any
    // condition.
    if (spy.getWorkState() != spyInfo::SPY_STATE_PATROLLING && !spy.isWhole())
        disable(row, Main);
    showButton(row, Second, "cross_server_readFightReport", [id](Object*) { make<SpyHandler>()->requestFightReportList(id); });
    if (spy.getIsHaveNewReport())
        showMark(row, Second);
}

// The main button uses the skill, except while an assault is searching: then it opens the islands
// instead.
void showOther(Node& row, const spyInfo& spy, const spySkill& skill)
{
    auto order = make<SpyOrder>(spy.getTheId(), skill.getSid());
    bool isSearching = skill.getSid() == spySkill::Assault && skill.isWorking();
    if (!isSearching)
        showButton(row, Main, "spy_use_skill", [order](Object*) { order->ask(); });
    // This order carries the quality, not the sid, because spyChangeSkillScene reads the order's
    // skill as a colour.
    showButton(row, Second, "spy_change_skill",
        [order = make<SpyOrder>(spy.getTheId(), skill.getQuality())](Object*) { openScreen("spyChangeSkillScene", order.get()); });
    // With islands in hand but no search running, Main still offers the skill and Third opens the
    // islands. During a search Main is free, so it opens them and Third stays hidden.
    if (skill.getSid() == spySkill::Assault && (isSearching || !skill.getTheIslandArray().empty()))
        showButton(row, isSearching ? Main : Third, "spy_open_island_assault",
            [order](Object*) { openScreen("SpyIslandAssaultScene", order.get()); });
}

// Returns the text for the row's time line, or an empty one if there is nothing to count. The
// caller decides separately, by getIsShowTime, whether a clock goes with it.
std::string leftOf(const spyInfo& spy, const spySkill& skill)
{
    int now = client::currentTimeSeconds();
    switch (skill.getSid()) {
    case spySkill::Patrol: {
        int seconds = spySystem::instance().getSecondsToRecover(spy);
        return seconds > 0 ? Global::translate("spy_hp_recovery") + str_kit::getTimeString(seconds) : "";
    }
    case spySkill::Assault:
        return skill.isWorking() ? Global::translate("spy_island_assault_remain_cnt") + std::to_string(skill.getRemainCnt()) : "";
    case spySkill::Treatment:
    case spySkill::Sabotage:
    case spySkill::GreatSabotage: // sabotage lasts at the damaged port, not with the spy
        return "";
    default:
        break;
    }
    if (!skill.isWorking())
        return "";
    // The work time has two meanings: the second at which the skill ends, or a number of uses.
    // With an end at 1000 and now at 940, 60 seconds are shown; without a shown time, a value of 8
    // appears as it is.
    return skill.getIsShowTime() ? str_kit::getTimeString(skill.getWorkTime() - now)
                                 : Global::translate("spy_skill_use_time") + std::to_string(skill.getWorkTime());
}

} // namespace

Ref<Node> SpySkillRow::create(const spyInfo& spy, const spySkill& skill)
{
    Ref<Node> row
        = createRow(skill.getQuality(), skill.getImageName(), Global::translate(skill.getName()), Global::translate(skill.getDes()));
    if (skill.getSid() == spySkill::Patrol)
        showPatrol(*row, spy);
    else
        showOther(*row, spy, skill);
    // Spy and skill are looked up anew by id and sid at each refresh. If the spy is gone or has
    // exchanged the skill, the line goes empty instead of reading an old object.
    keepFresh(row, [id = spy.getTheId(), sid = skill.getSid()](Node& node) {
        const spyInfo* owner = spySystem::instance().getOneSpyById(id);
        const spySkill* shown = owner ? owner->getSkillBySid(sid) : nullptr;
        showLeft(node, shown ? leftOf(*owner, *shown) : "", shown && shown->getIsShowTime());
    });
    return row;
}

// The number of skills the spy has serves as the index of the next place, so places are taken to
// fill in order: patrol first, then violet and the colours after it.
Ref<Node> SpySkillRow::createFree(const spyInfo& spy)
{
    constexpr const char* comesWith[] { "spy_skill_unlock_tip3", "spy_skill_unlock_tip4", "spy_skill_unlock_tip5" };
    constexpr const char* pictures[] { "spy_skill_icon_purple.png", "spy_skill_icon_orange.png", "spy_skill_icon_red.png" };
    std::size_t known = spy.getTheSkillArray().size();
    const auto& names = spySystem::spyRankUnlockSkillName;
    // The arrays above have three entries and are read at known - 1, so the list of names must not
    // have more than four.
    if (known >= names.size())
        return nullptr;
    std::string name = Global::translate(names[known]);
    Ref<Node> row;
    if (known == 0) {
        const auto* patrol = spySkillFactory::instance()->getSample<spySkill>(spySkill::Patrol);
        row = createRow(1, patrol->getImageName(), name, Global::translate(patrol->getDes()));
        GraySprite::turnGrey(*row->getChildByTag<Sprite>(Picture));
        showLeft(*row, Global::translate("tittle_scene_lock") + " (" + Global::translate("spy_skill_unlock_tip1") + ")", false);
    } else {
        // One known skill gives 4, violet; three give 6, the last colour with a picture here.
        int quality = violet + static_cast<int>(known) - 1;
        bool canLearn = spy.canLearnSkill();
        // The row has either a hint about what unlocks the place or the button to learn, not both.
        row = createRow(quality, pictures[known - 1], name, canLearn ? "" : Global::translate(comesWith[known - 1]));
        if (canLearn) {
            showButton(*row, Main, "spy_learn",
                [order = make<SpyOrder>(spy.getTheId(), quality)](Object*) { openScreen("spyChangeSkillScene", order.get()); });
            showMark(*row, Main);
        }
    }
    return row;
}
