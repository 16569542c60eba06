/*
 * Runs the part that the chapter screens have in common: heading, grid of points, star count,
 * energy, and the offer to sweep the whole chapter. A derived class supplies the points, the foot
 * and the reaction to a tap through virtual methods, and calls build from its own init. From then
 * on, flush asks for the points anew and redraws, so no copy of them is kept here that could go
 * stale. Events lead to a full flush, or to a refresh of the foot or the energy alone. A sweep
 * goes from the player's consent to a request, and its result comes back as an event.
 */
#include "scene/campaign/PointScreen.h"

#include "common/CampaignRules.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/battle/FightManager.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "sample/role/Player.h"
#include "scene/battle/FightScene.h"
#include "scene/campaign/EnergyLine.h"
#include "scene/campaign/Sweep.h"
#include "scene/campaign/SweepPane.h"
#include "scene/fleet/FleetSetting.h"
#include "ui/PressedPicture.h"
#include "ui/PulseLight.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <numeric>

using namespace engine;

namespace {

// Nodes of checkPointBorder.ccbi
constexpr int titleLabel = 3;
constexpr int rankPicture = 4;
constexpr int progressLabel = 6;
constexpr int descriptionLabel = 50;
constexpr int energyLabel = 201;
// The layout holds all of these feet at once, and build leaves one of them visible.
constexpr int feet[] { 130, 131, 132 };
constexpr float above = 232; // least room above the chapter's points; half of the room to spare is added
constexpr float below = 150;

} // namespace

// Ends in a flush, which calls points and flushFoot of the derived class. Whatever these two read,
// such as the chapter, must be set before build is called.
bool PointScreen::build(const Heading& heading, int footTag)
{
    if (!SlidingScreen::init("checkPointBorder.ccbi"))
        return false;
    // Has to precede the flush below, because foot() finds its node by this tag.
    m_foot = footTag;
    setLabel(*m_root, titleLabel, heading.title);
    setLabel(*m_root, descriptionLabel, heading.description);
    m_root->getChildByTag<Sprite>(rankPicture)->setSpriteFrame(heading.rank);
    for (int part : feet)
        m_root->getChildByTag(part)->setVisible(part == footTag);
    m_grid = PointGrid::create([this](int point) { emigrated(point); });
    // On a screen 1136 high, 198 are to spare after the four rows of 139, and the grid's top lies
    // at 1136 - 232 - 99 = 805. If the room is too short, the spare is negative and counts as 0,
    // so the grid keeps its distance from the top and reaches further down.
    float spare = getContentSize().height - above - 4 * PointGrid::pitch - below;
    m_grid->setPosition((getContentSize().width - 4 * PointGrid::pitch) / 2, getContentSize().height - above - std::max(spare / 2, 0.f));
    m_root->addChild(m_grid);
    flush();
    return true;
}

MenuItem::Handler PointScreen::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &PointScreen::close } }, { "allWipeOut", [this](Object*) { wipeOutAll(); } } });
}

void PointScreen::flush()
{
    std::vector<PointGrid::Point> all = points();
    m_grid->show(all);
    int stars = std::accumulate(all.begin(), all.end(), 0, [](int sum, const PointGrid::Point& point) { return sum + point.stars; });
    // Twelve points with three stars each make a total of 36.
    setLabel(*m_root, progressLabel, Global::translate("scheduleChapter", stars, CampaignRules::allStars * static_cast<int>(all.size())));
    showEnergy(*m_root->getChildByTag<Label>(energyLabel));
    flushFoot();
}

void PointScreen::showChest(int chest, int light, const std::string& picture, bool isReady, int least)
{
    constexpr int chestMenu = 1;
    auto* button = foot()->getChildByPath<MenuItemSprite>({ chestMenu, chest });
    button->setNormalImage(Sprite::createWithSpriteFrameName(picture));
    button->setSelectedImage(pressedPicture(picture, 166));
    auto* glow = foot()->getChildByTag<Sprite>(light);
    glow->setVisible(isReady);
    // This runs on each refresh of the foot, and a second pulse would run on top of the first. The
    // pulse also starts on a hidden light, and is then already running when the chest becomes
    // ready.
    if (glow->getRunningActionCount() == 0)
        pulseLight(*glow, least);
}

int PointScreen::countConsume() const
{
    std::vector<PointGrid::Point> all = points();
    // Beaten points are left out, as they are closed to further fights for now.
    return static_cast<int>(std::ranges::count_if(
        all, [](const PointGrid::Point& point) { return point.stars >= CampaignRules::allStars && !point.isBeaten; }));
}

void PointScreen::wipeOutAll()
{
    int times = countConsume();
    int energy = Global::player->getEnergy();
    if (times == 0)
        return toast("no_wipe_out");
    if (energy <= 0)
        return FleetSetting::buyEnergy(1); // tells the player that he needs one energy, which sweeps one point
    // A point costs one energy, so the smaller number limits the sweep: 5 points and 3 energy make
    // an offer of 3.
    const int named = std::min(times, energy);
    Sweep::ask(named, true, { this, [this, named](Object*) { sweepAll(named); } });
}

// Asks again if more battles than the player has agreed to can be swept by now, since he pays for each.
void PointScreen::sweepAll(int agreed)
{
    // Energy may have grown while the question was open. If the player agreed to 3 and 4 are
    // possible now, he is asked about 4; if fewer are possible, his consent still covers them.
    if (std::min(countConsume(), Global::player->getEnergy()) > agreed)
        return wipeOutAll();
    // The request names the chapter but no number of battles, so the number has to be checked
    // before this call.
    make<CampaignHandler>()->sweepAll(chapter());
}

void PointScreen::change(Object*, int code)
{
    // These events are handled even while a fight is showing, unlike those further down.
    switch (code) {
    case FightScene::eventPointsLeft:
        // Nothing may follow but the return, as leaving the parent can drop the last reference to
        // this screen.
        removeFromParent();
        return;
    case FightScene::eventStarsChanged:
    case FightScene::eventRuinsOver:
        return flush();
    }
    if (FightManager::isShowing()) // the end of the fight shows the new stars
        return;
    switch (code) {
    case CampaignHandler::eventRuinsPeriod:
    case LoginHandle::eventLoaded:
    case Player::eventChanged:
    case PlayerPushes::eventEnergy:
        return flush();
    case CampaignHandler::eventProgress:
    case CampaignHandler::eventRuinsProgress:
        // Progress events concern the foot alone, so the points aren't read again.
        flushFoot();
    }
}

void PointScreen::changeI(Object*, int code, int)
{
    if (code == Player::eventEnergy)
        showEnergy(*m_root->getChildByTag<Label>(energyLabel));
}

void PointScreen::changeO(Object*, int code, Object* object)
{
    auto* result = as<SweepResult>(object);
    // Results of other chapters are ignored. Since isOwn is false by default, a kind of chapter
    // that doesn't override it never shows a result here.
    if (code != CampaignHandler::eventSwept || !result || !isOwn(*result))
        return;
    // The screen is brought up to date first, so that it is already right behind the pane.
    flush();
    SweepPane::show(*result, chapter() >= CampaignRules::firstRuins ? "RuinsPoint_wipeOut" : "TearPoint_wipeOut");
}
