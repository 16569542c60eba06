/*
 * Shows what the player can donate to the alliance or to one skill, and sends his donations. flush
 * redraws the target and the rows from the current game data, at the start and after events that
 * change them. A row's button leads straight to donate. A donation of every kind takes two steps:
 * yijianDonate asks for the price in gems, and changeI receives it and opens a choice, whose
 * buttons lead to yijianDonate_resource or yijianDonate_gem.
 */
#include "scene/alliance/DonateBorder.h"

#include "common/AllianceLimits.h"
#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/reward/RewardLook.h"
#include "game/shop/Cashier.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"
#include "scene/alliance/AllianceGrowth.h"
#include "scene/alliance/GrowthRow.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of allianceDonateBorder.ccbi
enum Part { Buttons = 49, Title, Daily = 100, QuickText, Rows = 400, Picture = 500, State, Name, Bar };
enum Button { Quick = 1, Help = 52 };

constexpr int kinds[] = { 4, 0, 1, 2, 3 }; // kinds of resources in the order of the rows, money first

// Needs an alliance, and so do nextStep and flush, which rely on it. Their callers check
// Alliance::own() first.
bool isDayFull() { return Global::player->getDonateUpPoint() >= Alliance::own()->getDoubleDonation().getPointLimit(); }

// The next donation step for a kind of resource; null if the player can donate no more today.
const Donate* nextStep(int kind) { return isDayFull() ? nullptr : Alliance::getDonateData(Alliance::own()->getDonateCount(kind), kind); }

bool canPay(const Donate& step) { return Global::player->getResourceByType(step.kind) >= DonationRow::getNowDonateResource(step); }

// Tells the player the reason itself, so callers just return. The exact level is enough.
bool hasLevelForGems()
{
    if (Global::player->getLevel() >= AllianceLimits::gemDonationLevel)
        return true;
    toast("gem_donate_level_limit");
    return false;
}

} // namespace

bool DonateBorder::init(int sid)
{
    constexpr float gap = 6;
    if (!Alliance::own() || !PopupScreen::init("allianceDonateBorder.ccbi"))
        return false;
    m_sid = sid;
    Node* place = part({ Rows });
    float y = place->getContentSize().height;
    for (int kind : kinds) {
        auto row = DonationRow::create(kind, [this, kind](bool withGems) { donate(kind, withGems); });
        // y is the row's lower edge, so it drops by the height before the row is placed and by the
        // gap afterwards. The first row thus begins at the top of the place.
        y -= DonationRow::height;
        row->setPosition(0, y);
        y -= gap;
        place->addChild(row);
        m_rows[kind] = row;
    }
    ShowTips::attach(*part({ Buttons, Help }), "alliance_donate_tip.ccbi");
    m_bar = GrowthRow::addBar(*part({ Bar }));
    flush();
    return true;
}

void DonateBorder::onExit()
{
    // The choice's buttons hold a bare pointer to this screen, so the choice must not outlast it.
    closepmt();
    PopupScreen::onExit();
}

MenuItem::Handler DonateBorder::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &DonateBorder::close } }, { "yijianDonate", [this](Object*) { yijianDonate(); } } });
}

void DonateBorder::change(Object*, int code)
{
    // Comes first, since the code below redraws from an alliance that no longer exists in this
    // case.
    if (AllianceMembership::hasEnded(code)) {
        removeFromParent();
        return;
    }
    // Closes the choice, since the price in its question is outdated. On a new day, the server's new data for the
    // player often comes before this game's clock notices the day.
    if (code == Alliance::eventDonationPrice || code == Alliance::eventDonationLook || code == LoginHandle::eventPlayerReplaced)
        closepmt();
    if (Alliance::own() && (code == Island::eventResources || code == Alliance::eventGrowth || code == LoginHandle::eventPlayerReplaced))
        flush();
}

void DonateBorder::flush()
{
    showTarget();
    bool isOpen = DonationTarget::of(m_sid).isOpen;
    bool isDone = true;
    for (const auto& [kind, row] : m_rows) {
        const Donate* step = nextStep(kind);
        row->show(step, isOpen);
        // Stays true only if no kind has a step left; a single open kind keeps the button for all
        // of them usable.
        isDone = isDone && !step;
    }
    part<MenuItem>({ Buttons, Quick })->setEnabled(!isDone && isOpen);
    setText(QuickText, Global::translate(isDone ? "donatePointMax" : "quick_donate"));
}

void DonateBorder::showTarget()
{
    constexpr float pictureSize = 90, room = 330;
    DonationTarget target = DonationTarget::of(m_sid);
    auto* picture = part<Sprite>({ Picture });
    picture->setSpriteFrame(target.picture);
    // The width has to be read after the new frame is set, because it depends on the frame. A
    // picture 180 wide gets the scale 0.5.
    picture->setScale(pictureSize / picture->getContentSize().width);
    setText(Name, target.name);
    fit(*part<Label>({ Name }), room);
    setText(State, target.state);
    // The alliance itself, sid 0, keeps its own colour even when it isn't open; a skill that isn't
    // open turns red.
    part({ State })->setColor(m_sid == 0 || target.isOpen ? target.stateColor : Global::globalRed);
    m_bar->setPercentage(target.percentage);
    AllianceGrowth::flushDailyDonate(*part({ Daily }));
}

void DonateBorder::donate(int kind, bool withGems) const
{
    if (MenuItem::isSecondTap) // the next step costs more, and a quick second tap comes before the player can read that
        return;
    // The step is looked up at the tap rather than taken from the row, so that it matches the
    // current count and the day's limit. There is none if the alliance has gone or the limit is
    // reached.
    const Donate* step = Alliance::own() ? nextStep(kind) : nullptr;
    if (!step || (withGems && !hasLevelForGems()))
        return;
    if (!withGems && !canPay(*step))
        return toast("resource limit");
    // Relies on the award types of the resources following Metal in the order of their kinds: kind
    // 0 is Metal itself, kind 4 is four further on.
    const std::string resource = RewardLook::of(AwardObj::Metal + kind).name;
    if (withGems ? !Cashier::maySpend(DonationRow::getNowDonateGem(*step))
                 : !Cashier::maySpend(DonationRow::getNowDonateResource(*step), resource, DonationTarget::of(m_sid).name))
        return;
    auto handler = make<AllianceHandler>();
    if (withGems)
        handler->donateByGem(m_sid, *step);
    else
        handler->donate(m_sid, *step);
}

void DonateBorder::yijianDonate() const { make<AllianceHandler>()->quick_donategetGem(m_sid); }

void DonateBorder::changeI(Object*, int code, int price)
{
    // The alliance may have ended between the question and this answer, and offerChoice
    // dereferences it.
    if (code == AllianceHandler::eventQuickPrice && Alliance::own())
        offerChoice(price);
}

void DonateBorder::offerChoice(int price)
{
    constexpr int texts[] = { 1, 5 }; // nodes of promptBorder.ccbi; one of them shows the question
    // A second answer replaces the first choice, so that two prices never stand open together.
    closepmt();
    auto choice = PromptDialogLayer_NEW::create({},
        { Global::translate("easydonate_choose1"), Global::translate("easydonate_resource"), [this](Object*) { yijianDonate_resource(); } },
        { Global::translate("easydonate_choose2"), Global::translate("easydonate_gem", price),
            [this, price](Object*) { yijianDonate_gem(price); } },
        Global::translate("confirm"));
    choice->show();
    if (Alliance::own()->getDoubleDonation().isOn())
        for (int text : texts)
            choice->getRootNode()->getChildByTag(text)->setColor({ 0, 255, 0 });
    m_choice = choice.get();
}

void DonateBorder::yijianDonate_resource()
{
    // One kind that still has a step and can be paid is enough. If there is none, the choice stays
    // open and the player can still take gems.
    if (!std::ranges::any_of(kinds, [](int kind) {
            const Donate* step = nextStep(kind);
            return step && canPay(*step);
        }))
        return toast("resource limit");
    closepmt();
    make<AllianceHandler>()->quick_donate(m_sid);
}

void DonateBorder::yijianDonate_gem(int price)
{
    // If the level, the price or the gems don't allow it, nothing is sent and the choice stays
    // open. The level is checked first, so its message comes before anything about gems.
    if (!hasLevelForGems() || price == 0 || !Cashier::hasGems(price))
        return;
    closepmt();
    make<AllianceHandler>()->quick_donateByGem(m_sid);
}

void DonateBorder::closepmt()
{
    // The reference is weak, so it is empty once the choice has gone, and calling this without a
    // choice does nothing.
    if (m_choice)
        m_choice->close();
}
