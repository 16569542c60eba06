/*
 * Lets the player fill several fleets for one fight and sends them together, either to the ruins
 * or to the great channel. groups() holds all the fleets, and m_group tells which of them the
 * slots on the page show. m_isAttackIso says that the fleets are the ones kept from before; the
 * slots then stay locked until a reset. go() makes the checks, and send() passes the fleets to the
 * handler for the kind of fight.
 */
#include "scene/fleet/MultFleetSetting.h"

#include "common/CampaignRules.h"
#include "decor/GraySprite.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/text/Label.h"
#include "game/campaign/CampaignHandler.h"
#include "game/channel/GreatChannelHandler.h"
#include "game/core/Tell.h"
#include "sample/Factories.h"
#include "sample/campaign/GreatPoint.h"
#include "sample/campaign/RuinsPoint.h"
#include "sample/campaign/RuinsPointInfo.h"
#include "scene/campaign/WipeOutScene.h"
#include "scene/fleet/MultFleetInfoBorder.h"
#include "scene/fleet/NoShips.h"
#include "ui/PressedPicture.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

constexpr int groupFrame = 25;
constexpr int tabMenu = 4;
constexpr int resetTab = 4;

void ask(const char* text, const MenuItem::Handler& sure) { PromptDialogLayer::ask(Global::translate(text), "confirm", sure); }

} // namespace

bool MultFleetSetting::init(int point, MultFleetChoicer::Kind kind)
{
    // Set before the base class starts, so that whatever it calls on this object already finds
    // them.
    m_point = point;
    m_kind = kind;
    if (!FleetSetting::init())
        return false;
    bool isRuins = kind == MultFleetChoicer::Ruins;
    fleetPage()->getChildByPath({ EnemyMenu, EnemyButton })->setVisible(isRuins);
    for (int part : { SweepMenu, SweepCaption })
        fleetPage()->getChildByTag(part)->setVisible(isRuins);
    setLabel(*fleetPage(), SweepCaption, Global::translate("wipeOut"));
    const auto* ruins = CheckPointFactory::instance()->getSample<RuinsPoint>(point);
    const auto* great = CheckPointFactory::instance()->getSample<GreatPoint>(point);
    setDescription(Global::translate(ruins ? ruins->getDescription() : great ? great->getDescription() : ""));
    showEnergyCost(isRuins ? 1 : 0);
    // enableMenu can disable both buttons, so they need a grey picture for that state.
    for (int item : { AutoItem, PresetItem })
        fleetPage()
            ->getChildByPath<MenuItemSprite>({ Buttons, item })
            ->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_70.png"));
    makeTabs();
    // The kept fleets have to be loaded before isAsKept can compare with them, and m_isAttackIso
    // has to be set before choicePage, which reads it in flushGroups. If no kept fleet has ships,
    // that path resets the screen and unlocks the slots.
    groups().showKept();
    m_isAttackIso = groups().isAsKept();
    enableMenu(!m_isAttackIso);
    choicePage(1);
    return true;
}

void MultFleetSetting::makeTabs()
{
    Node* frame = fleetPage()->getChildByTag(groupFrame);
    frame->setVisible(true);
    auto* menu = frame->getChildByTag<Menu>(tabMenu);
    for (int group = 1; group <= MultFleetChoicer::groups; ++group) {
        // An empty node serves as the picture, so the tab only catches taps over the frame's own
        // artwork.
        auto area = Node::create();
        area->setContentSize(64, 56);
        auto tab = MenuItemSprite::create(area, nullptr, nullptr, [this, group](Object*) { choicePage(group); });
        tab->setPosition(frame->getChildByTag(group)->getPosition());
        // The tag is the number of the group, so the numbers must stay below resetTab, which has
        // its tag in the same menu.
        menu->addChild(tab, 0, group);
    }
    auto button = MenuItemSprite::create(Sprite::createWithSpriteFrameName("reset_buttom.png"), pressedPicture("reset_buttom.png", 128),
        nullptr, [this](Object*) { reset(); });
    button->setScale(0.8f);
    button->setPosition(frame->getChildByTag(1)->getPosition() - Point { 96, 0 });
    menu->addChild(button, 0, resetTab);
    auto caption = Label::create(Global::translate("player_info_clear_skill"), "Helvetica-Bold", 20);
    caption->setPosition(button->getContentSize().width / 2, button->getContentSize().height / 2);
    button->addChild(caption);
}

void MultFleetSetting::choicePage(int group)
{
    m_group = group;
    // The switch comes before the redrawing, or the slots would still show the ships of the
    // previous group.
    groups().changeChoicer(group);
    slots().flushFleetNode();
    flushGroups();
}

void MultFleetSetting::flushGroups()
{
    for (int group = 1; group <= MultFleetChoicer::groups; ++group)
        fleetPage()->getChildByPath({ groupFrame, group })->setVisible(group == m_group);
    // resetFleets comes back here through choicePage. It clears m_isAttackIso first, so the second
    // pass ends the recursion.
    if (groups().hasFleet() == 0 && m_isAttackIso)
        resetFleets();
}

// Locks the slots without a tip, so a tap on a locked slot does nothing at all.
void MultFleetSetting::enableMenu(bool enabled)
{
    slots().setLocked(!enabled);
    for (int item : { AutoItem, PresetItem })
        fleetPage()->getChildByPath<MenuItem>({ Buttons, item })->setEnabled(enabled);
}

void MultFleetSetting::reset()
{
    if (groups().hasFleet() == 0)
        return showDialog("null_fleet");
    ask("sure_reset_fleet", { this, &MultFleetSetting::resetFleets });
}

void MultFleetSetting::resetFleets()
{
    m_isAttackIso = false;
    groups().clearAll();
    enableMenu(true);
    choicePage(1);
}

// Fills all the groups, not just the one on the page, and then returns to the first.
void MultFleetSetting::autoDeploy()
{
    if (!groups().maxAllFire())
        tellNoShips();
    choicePage(1);
}

// Having no fleet is checked first, then energy, which only the ruins need. If some groups are
// still empty, the player has to agree, and that answer leads straight to send() without repeating
// the checks.
void MultFleetSetting::go()
{
    int filled = groups().hasFleet();
    if (filled == 0)
        return showDialog("needFleet");
    if (m_kind == MultFleetChoicer::Ruins && Global::player->getEnergy() <= 0)
        return buyEnergy(1);
    if (filled < MultFleetChoicer::groups)
        return ask("not_full_fleet", { this, &MultFleetSetting::send });
    send();
}

void MultFleetSetting::send()
{
    if (m_kind == MultFleetChoicer::GreatChannel)
        make<GreatChannelHandler>()->attack(m_point, groups());
    else
        make<CampaignHandler>()->attackRuins(m_point, groups(), m_isAttackIso && groups().isAsKept());
    removeFromParent();
}

// Looks the point up as one of the ruins, which holds because init hides the sweep menu for the
// other kind. With fewer than all the stars the player gets a message instead of the sweep.
void MultFleetSetting::wipeOut()
{
    const auto* point = CheckPointFactory::instance()->getSample<RuinsPoint>(m_point);
    if (Global::player->getRuinsPointInfo()->getRuinsPointStar(point->getChapter(), point->getIndex()) < CampaignRules::allStars)
        return showDialog("wipeOutNeed3star");
    WipeOutScene::open(m_point);
}

void MultFleetSetting::showEnemy() { MultFleetInfoBorder::showRuins(m_point); }
