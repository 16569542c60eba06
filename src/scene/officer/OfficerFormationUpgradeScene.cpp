/*
 * Lets the player raise a formation's level with the officers in the feed slots. The number
 * m_order says which formation is shown, and formation() looks it up anew for each use.
 * flushOfficerFormation() draws everything that depends on the formation and ends with
 * flushOfficerProgress(), which the slots also call on their own whenever their officers change.
 * An upgrade goes out as a request after the player has confirmed it, and change() draws the
 * result.
 */
#include "scene/officer/OfficerFormationUpgradeScene.h"

#include "decor/GraySprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/officer/OfficerHandler.h"
#include "scene/PageArrows.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of officer_formation_upgradescene.ccbi
enum Part { Name = 1, Arrows, Buttons, Levels = 7, Progress, Slots = 10 };
enum Arrow { Back = 1, Forward };
enum Button { ChooseForMe = 1, Teach };
enum LevelPart { CurrentLevel = 2, CurrentBonus, NextLevel, NextBonus, NextSign };
constexpr int progressText = 3;

} // namespace

bool OfficerFormationUpgradeScene::init(int order)
{
    if (!PagedScreen::init("officer_formation_upgrade_title"))
        return false;
    m_order = order;
    m_content = LayoutReader::read("officer_formation_upgradescene.ccbi", this).root;
    addChild(m_content);
    swayArrows(*m_content->getChildByPath({ Arrows, Back }), *m_content->getChildByPath({ Arrows, Forward }));
    // Both buttons need a grey picture, because they are disabled at the highest level.
    for (auto [button, picture] : { std::pair(ChooseForMe, "button_yellow_mid_normal.png"), { Teach, "button_green_mid_normal.png" } })
        m_content->getChildByPath<MenuItemSprite>({ Buttons, button })->setDisabledImage(GraySprite::createWithSpriteFrameName(picture));
    Node* progress = m_content->getChildByTag(Progress);
    // The bar with the expected total lies below the learned one, so only the part that the chosen
    // officers would add sticks out.
    progress->addChild(m_toLearn = ProgressBar::createWithSpriteFrameName("formation_progress_more.png"), 1);
    progress->addChild(m_learned = ProgressBar::createWithSpriteFrameName("formation_progress.png"), 2);
    // The callback reads m_slots, which is set only when create() returns. This works because the
    // slots don't call it while they are being created.
    m_slots = OfficerFeedSlots::create([this] { flushOfficerProgress(); });
    m_content->getChildByTag(Slots)->addChild(m_slots);
    flushOfficerFormation();
    return true;
}

MenuItem::Handler OfficerFormationUpgradeScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "prePage", [this](Object*) { turn(-1); } }, { "nextPage", [this](Object*) { turn(1); } },
            { "autoAddOfficer", [this](Object*) { m_slots->autoAddOfficer(); } },
            { "officerFormationUpgrade", { this, &OfficerFormationUpgradeScene::officerFormationUpgrade } } },
        PagedScreen::onResolveCCBCCMenuItemSelector(name));
}

void OfficerFormationUpgradeScene::change(Object*, int code)
{
    // This only shows the toast; the new level is drawn on one of the two codes below.
    if (code == OfficerSystem::eventFormationUpgraded)
        toast("officer_formation_upgrade_success");
    if (code == OfficerSystem::eventFormations || code == LoginHandle::eventPlayerReplaced)
        flushOfficerFormation();
}

int OfficerFormationUpgradeScene::neighbour(int step) const
{
    auto active = OfficerSystem::instance().getOfficerFormationActivateArray();
    auto place = std::ranges::find(active, m_order, [](const auto& other) { return other->getOrder(); });
    // With the active formations 1, 3 and 6 and m_order 3, step -1 gives 1 and step 1 gives 6.
    // From 6, step 1 gives 0. If the shown formation isn't active itself, both directions give 0.
    // The ends are checked before the iterator moves, so step must be 1 or -1.
    if (place == active.end() || (step < 0 ? place == active.begin() : place + 1 == active.end()))
        return 0;
    return (*(place + step))->getOrder();
}

void OfficerFormationUpgradeScene::turn(int step)
{
    int order = neighbour(step);
    if (!order)
        return;
    // The order has to change before the slots are emptied, since fill() calls
    // flushOfficerProgress() at once, which would otherwise draw the formation just left.
    m_order = order;
    m_slots->fill({});
    flushOfficerFormation();
}

void OfficerFormationUpgradeScene::officerFormationUpgrade()
{
    const OfficerFormation* shown = formation();
    if (!shown)
        return;
    // Names no more experience than the formation can still take: officers worth 500 with 300
    // missing are announced as 300.
    int exp = std::min(OfficerSystem::getOfficerArrayAddExpForFormation(m_slots->getOfficers()), shown->getMissingExp());
    m_slots->ask({ Global::translate("officer_formation_upgrade_tipTitle"), Global::translate("officer_formation_upgrade_tip1", exp),
                     "officer_formation_upgrade_tip2" },
        [sid = shown->getSid()](const std::vector<int>& ids) { make<OfficerHandler>()->officerFormationUpgrade(sid, ids); });
}

void OfficerFormationUpgradeScene::flushOfficerFormation()
{
    const OfficerFormation* shown = formation();
    if (!shown)
        return;
    const int level = shown->getLv();
    const bool isHighest = level >= shown->getLvMax();
    setLabel(*m_content, Name, Global::translate(shown->getName()));
    auto say = [this](int part, const std::string& text) { setLabel(*m_content, { Levels, part }, text); };
    auto bonus = [shown](int ofLevel) { return Global::translate(shown->getDescription(), shown->getAttributeAddByLv(ofLevel)); };
    say(CurrentLevel, Global::translate("officer_formation_upgrade_curLevel", level));
    say(CurrentBonus, bonus(level));
    // At the highest level this line is empty, and the line for the next bonus says that there is
    // no higher level.
    say(NextLevel, isHighest ? "" : Global::translate("officer_formation_upgrade_nextLevel", level + 1));
    say(NextBonus, isHighest ? Global::translate("officer_formation_upgrade_maxLevel") : bonus(level + 1));
    m_content->getChildByPath({ Levels, NextSign })->setVisible(!isHighest);
    for (int button : { ChooseForMe, Teach })
        m_content->getChildByPath<MenuItem>({ Buttons, button })->setEnabled(!isHighest);
    // An arrow is visible only if turn() would find an active formation in its direction.
    for (auto [arrow, step] : { std::pair(Back, -1), { Forward, 1 } })
        m_content->getChildByPath({ Arrows, arrow })->setVisible(neighbour(step) != 0);
    // Comes last as the bars depend on the level too, and a change of formation doesn't always
    // pass through the slots.
    flushOfficerProgress();
}

void OfficerFormationUpgradeScene::flushOfficerProgress()
{
    const OfficerFormation* shown = formation();
    if (!shown)
        return;
    const int needed = shown->getNeededUpgExpByLv(shown->getLv());
    const int total = shown->getCurExp() + OfficerSystem::getOfficerArrayAddExpForFormation(m_slots->getOfficers());
    // The bar stops at 100, and the divisor is at least 1 so that a need of 0 doesn't divide by
    // zero. With 200 needed, 50 learned and 250 in the slots, the bars show 25 and 100, while the
    // text gives the uncapped 300.
    auto percent = [needed](int exp) { return std::min(100.f * static_cast<float>(exp) / static_cast<float>(std::max(needed, 1)), 100.f); };
    m_content->getChildByTag(Progress)->setVisible(shown->getLv() < shown->getLvMax());
    m_learned->setPercentage(percent(shown->getCurExp()));
    m_toLearn->setPercentage(percent(total));
    setLabel(*m_content, { Progress, progressText }, Global::translate("officer_chips_num", total, needed));
}
