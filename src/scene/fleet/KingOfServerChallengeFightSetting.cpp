/*
 * Turns the general fleet screen into one for challenging the king: it hides the tabs, adds a
 * panel for air support and sends the order. The player's choice lives in m_hasAirSupport, from
 * which showSupport redraws the panel, and it reaches the server only when go() writes it into the
 * request. The king's name is kept from the opening of the screen, while the other data about the
 * king is read afresh whenever it is needed.
 */
#include "scene/fleet/KingOfServerChallengeFightSetting.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/role/KingOfServerDataStruct.h"
#include "sample/role/Player.h"
#include "scene/building/SpeedUp.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

constexpr int description = 2;
constexpr int buttonMenu = 3;
constexpr int price = 4;
constexpr int gem = 5;
// Captions and marks of the tabs in fleetSetting.ccbi, which this fight doesn't have.
constexpr int unused[] { 3, 4, 5, 11, 12 };
constexpr int tabMenu = 2;
constexpr int tabs[] { FleetSetting::FleetPage, FleetSetting::DispatchTab, FleetSetting::RepairTab };

// Without data about the king, support counts as not free, so the price is shown and the player is
// asked.
bool isFree()
{
    const KingOfServerDataStruct* king = Global::player->getKingOfServerData();
    return king && king->getIsFreeSupport();
}

} // namespace

bool KingOfServerChallengeFightSetting::init(const FightOrder::Answered& answered)
{
    if (!FleetSetting::init())
        return false;
    m_answered = answered;
    // A copy, so the request still names this king if the data changes while the screen is open.
    if (const KingOfServerDataStruct* king = Global::player->getKingOfServerData())
        m_king = king->getKingName();
    for (int part : unused)
        root()->getChildByTag(part)->setVisible(false);
    for (int tab : tabs)
        root()->getChildByPath({ tabMenu, tab })->setVisible(false);
    setDescription(Global::translate("king_of_server_challenge_rule"));
    makeSupportPanel();
    return true;
}

// Sets m_panel, which showSupport reads, so the call to showSupport has to come last.
void KingOfServerChallengeFightSetting::makeSupportPanel()
{
    m_panel = LayoutReader::read("airSupport.ccbi").root;
    setLabel(*m_panel, description, Global::translate("airsupport_des"));
    m_panel->getChildByPath<MenuItem>({ buttonMenu, 1 })->setHandler([this](Object*) { useAirSupport(); });
    m_panel->setPosition(listLeft, getContentSize().height - 130);
    fleetPage()->addChild(m_panel);
    showSupport();
}

void KingOfServerChallengeFightSetting::useAirSupport()
{
    if (MenuItem::isSecondTap) // the second of two quick taps would take back what the first one has done
        return;
    // Taking the choice back or using free support costs nothing, so neither needs the question
    // about gems.
    if (m_hasAirSupport || isFree())
        return sureUseAirSupport();
    SpeedUp::askForGems(KingOfServerDataStruct::airSupportGemCost, "use_airSupport_prompt", "confirm", SpeedUp::NoKind,
        [self = Weak<KingOfServerChallengeFightSetting>(this)] {
            // The answer can come after the screen has closed, hence the weak reference.
            if (self)
                self->sureUseAirSupport();
        });
}

// Only notes the player's choice; the server takes the gems when the fight begins.
void KingOfServerChallengeFightSetting::sureUseAirSupport()
{
    m_hasAirSupport = !m_hasAirSupport;
    showSupport();
}

// There are three looks: the gem with its price if support costs gems and isn't chosen, the
// caption for use if it is free and not chosen, and the caption for cancelling once it is chosen,
// free or not.
void KingOfServerChallengeFightSetting::showSupport()
{
    bool hasPrice = !m_hasAirSupport && !isFree();
    m_panel->getChildByTag(gem)->setVisible(hasPrice);
    setLabel(*m_panel, price,
        hasPrice ? std::to_string(KingOfServerDataStruct::airSupportGemCost)
                 : Global::translate(m_hasAirSupport ? "alliance_challenge_cancel_use_prop" : "alliance_challenge_use_prop"));
    auto* button = m_panel->getChildByPath<MenuItemSprite>({ buttonMenu, 1 });
    button->setNormalImage(Sprite::createWithSpriteFrameName(m_hasAirSupport ? "ty_40.png" : "ty_38.png"));
    button->setSelectedImage(Sprite::createWithSpriteFrameName(m_hasAirSupport ? "ty_41.png" : "ty_39.png"));
}

void KingOfServerChallengeFightSetting::go()
{
    const KingOfServerDataStruct* king = Global::player->getKingOfServerData();
    // The test for null comes first because king is used below; a fleet that fails checkFleet
    // isn't sent either.
    if (!king || !checkFleet())
        return;
    if (!king->getIsHaveKing()) // somebody else has ended the king's reign
        return showDialog("king_of_server_waitting");
    // The order of the fields is part of the request's format: the name, one byte for air support
    // (1 or 0), then the fleets.
    Command request = command(ArenaRequest::ChallengeKing).text(m_king).byte(m_hasAirSupport);
    choicer().writeFleets(request);
    // The order gets the callback that init was given, so the screen can go without waiting for
    // the reply.
    make<FightOrder>(m_answered)->send(ServerPort::arena, request);
    removeFromParent();
}
