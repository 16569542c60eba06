/*
 * Lets the player pick one of several stakes for a captain and hands the bet to
 * CrossServerTournamentHandler. init keeps the captain's id and fills the layout; then chooseGem
 * keeps m_choice and the marks in step, and bet derives the amount from m_choice when the button
 * is tapped. The popup doesn't close on sending but when change hears of the bet, or when watch
 * finds that betting has ended.
 */
#include "scene/crossserver/CrossServerBetPopup.h"

#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerTournament.h"
#include "game/crossserver/CrossServerTournamentHandler.h"
#include "game/crossserver/CrossServerTournamentPort.h"
#include "game/login/LoginHandle.h"
#include "game/shop/Cashier.h"
#include "sample/role/Player.h"
#include "scene/crossserver/Flag.h"
#include "ui/BuildScrollView.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

enum Part { Head = 1, Name = 3, Power, Server, Stakes = 8, Country = 10 }; // nodes of CrossServerWarBet.ccbi
enum StakePart { Chosen = 1, Amount, VipLevel, Gem }; // nodes of crossServerStake.ccbi
constexpr float nameWidth = 290;

int vipLevelOf(int choice) { return CrossServerTournament::getBetVipLevelRequiredForRank(choice); }

} // namespace

bool CrossServerBetPopup::init(const CrossServerChallenger& challenger)
{
    if (!PopupScreen::init("CrossServerWarBet.ccbi"))
        return false;
    m_challengerId = challenger.id;
    part<Sprite>({ Head })->setSpriteFrame(challenger.avatarImageName);
    setText(Name, challenger.name);
    fit(*part<Label>({ Name }), nameWidth);
    setText(Power, Global::translate("crossServerWar_playerPower", challenger.fightScore));
    setText(Server, Global::translate("crossSeverWar_serverName", challenger.serverName));
    showFlag(*part<Sprite>({ Country }), challenger.countryName);
    addStakes();
    // Needs the stakes from addStakes, since it marks the chosen one among them.
    chooseGem(0);
    schedule(&CrossServerBetPopup::watch, 1);
    return true;
}

// Adds the stakes from which the player chooses: three in the first row, two in the second one.
void CrossServerBetPopup::addStakes()
{
    constexpr int columns = 3;
    constexpr float width = 156, height = 80;
    for (int choice = 0; choice < CrossServerTournament::betChoices; ++choice) {
        Ref<Node> stake = LayoutReader::read("crossServerStake.ccbi").root;
        int row = choice / columns;
        // The second row starts half a stake further right, so that its two stakes stand centred
        // below three: choice 4 gets x = 108 + 156 = 264 and y = 194 - 80 = 114.
        float first = row == 0 ? 30 : 30 + width / 2;
        stake->setPosition(first + width * static_cast<float>(choice % columns), 194 - height * static_cast<float>(row));
        setLabel(*stake, Amount, std::to_string(CrossServerTournament::getBetAmountForRank(choice)));
        // Level 0 means that no VIP level is needed; the gem and the amount then move to the
        // middle of the height.
        if (int level = vipLevelOf(choice))
            setLabel(*stake, VipLevel, "VIP " + std::to_string(level));
        else
            for (int tag : { Gem, Amount })
                stake->getChildByTag(tag)->setPositionY(stake->getContentSize().height / 2);
        BuildScrollView::createMenuItem(stake)->setHandler([this, choice](Object*) { chooseGem(choice); });
        part({ Stakes })->addChild(stake);
        m_stakes.push_back(stake);
    }
}

void CrossServerBetPopup::chooseGem(int choice)
{
    // A player below the required level only gets the toast, and the earlier choice stays in force
    // with its mark.
    if (Global::player->getUser_state() < vipLevelOf(choice))
        return queueToast("crossServerWar_vip_limit_bet");
    m_choice = choice;
    for (int i = 0; i < static_cast<int>(m_stakes.size()); ++i)
        m_stakes[static_cast<std::size_t>(i)]->getChildByTag(Chosen)->setVisible(i == choice);
}

void CrossServerBetPopup::bet()
{
    int gems = CrossServerTournament::getBetAmountForRank(m_choice);
    // Nothing is sent if the Cashier refuses the sum.
    if (!Cashier::maySpend(gems))
        return;
    make<CrossServerTournamentHandler>()->bet(m_challengerId, gems);
}

// Closes the popup when the captains begin to fight, since nobody can bet any more.
void CrossServerBetPopup::watch()
{
    // Once the popup is closing, the check ends here, or the toast could come again each second
    // until it's gone.
    if (isClosing() || CrossServerTournament::instance().canBet())
        return;
    queueToast("crossServerWar_noBet");
    close();
}

MenuItem::Handler CrossServerBetPopup::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "crossServerWarBetCallback", [this](Object*) { bet(); } }, { "close", { this, &CrossServerBetPopup::close } } });
}

void CrossServerBetPopup::change(Object*, int code)
{
    // Closes after the bet, and when a new login or a new tournament can have brought other captains.
    if (code == CrossServerTournamentHandler::eventBets || code == CrossServerTournamentPort::eventReplaced
        || code == LoginHandle::eventPlayerReplaced)
        close();
}
