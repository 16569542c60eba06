/*
 * Turns the tournament's records into the state of nodes that a layout has already provided: it
 * switches frames and visibility, sets labels and puts tap areas on places and pairings. fillGroup
 * walks through the places and pairings of one group and leaves them to fillPlace, light and
 * fillFight. Taps reach the owner through showChallenger and showReport. The handlers carry copies
 * of both callback and record, so they depend neither on this struct nor on the records passed in.
 */
#include "scene/crossserver/Bracket.h"

#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/crossserver/CrossServerTournament.h"
#include "kit/str_kit.h"
#include "scene/crossserver/Flag.h"
#include "ui/BuildScrollView.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

enum GroupPart { Places = 1, Lines, FirstFight = 4 }; // nodes of CrossServerWarFinalsNode.ccbi
enum PlacePart { Frame = 1, Name, Power, Server, Bet, BetNumber = 7, Country, Menu, Head, FreeText = 20, Captain };
enum FightPart { Open = 1, Fought };
enum LinePart { Lit = 1, Dark };

constexpr float nameWidth = 168;

// Null when the group has no report for this pairing, which fillFight treats like a fight that
// hasn't happened.
const CrossServerFightReport* reportAt(const CrossServerBattleGroupInfo& info, std::size_t pairing)
{
    return pairing < info.fightReports.size() ? &info.fightReports[pairing] : nullptr;
}

void onTap(const Node& node, std::function<void()> tapped)
{
    node.getChildByTag(Menu)->removeAllChildren(); // removes the area for taps that an earlier call has made
    BuildScrollView::createMenuItem(const_cast<Node*>(&node))->setHandler([tapped = std::move(tapped)](Object*) { tapped(); });
}

} // namespace

void Bracket::fillPlace(const Node& place, const CrossServerChallenger* challenger) const
{
    // An id of 0 marks an empty slot in a record, so it's shown like a null challenger.
    bool isTaken = challenger && challenger->id;
    bool isOwn = isTaken && challenger->id == CrossServerTournament::instance().getSelfChallengerId();
    place.getChildByTag<Sprite>(Frame)->setSpriteFrame(!isTaken ? "bracket_place_free.png"
            : isOwn                                             ? "crossServerWarKuangGreen.png"
                                                                : "crossServerWarKuangBlue.png");
    place.getChildByTag(FreeText)->setVisible(!isTaken);
    Node* captain = place.getChildByTag(Captain);
    captain->setVisible(isTaken);
    if (!isTaken)
        return;
    auto* name = captain->getChildByTag<Label>(Name);
    name->setString(challenger->name);
    fit(*name, nameWidth);
    captain->getChildByTag<Sprite>(Head)->setSpriteFrame(challenger->avatarImageName);
    setLabel(*captain, Power, Global::translate("crossServerWar_playerPower", challenger->fightScore));
    setLabel(*captain, Server, challenger->serverName);
    showFlag(*captain->getChildByTag<Sprite>(Country), challenger->countryName, 26);
    captain->getChildByTag(Bet)->setVisible(challenger->betNumber != 0);
    setLabel(*captain, { Bet, BetNumber }, str_kit::getNumString(challenger->betNumber));
    onTap(place, [show = showChallenger, shown = *challenger] { show(shown); });
}

void Bracket::fillFight(const Node& icon, const CrossServerFightReport* report) const
{
    bool isFought = report && report->fightResult != CrossServerFightReport::NotFought;
    icon.getChildByTag(Open)->setVisible(!isFought);
    icon.getChildByTag(Fought)->setVisible(isFought);
    // showReport gets a pointer into the handler's copy, so a receiver that needs the report later
    // must copy it.
    if (isFought)
        onTap(icon, [show = showReport, shown = *report] { show(&shown); });
    else
        onTap(icon, [show = showReport] { show(nullptr); });
}

void Bracket::light(const Node& line, bool isLit)
{
    line.getChildByTag(Lit)->setVisible(isLit);
    line.getChildByTag(Dark)->setVisible(!isLit);
}

void Bracket::fillGroup(const Node& group, const CrossServerBattleGroupInfo& info, int round) const
{
    constexpr int pairings = 2;
    bool hasBegun = CrossServerTournament::instance().getFinalsStage() >= round; // until the round begins, its captains can still change
    bool isDecided[pairings] {};
    for (int i = 0; i < CrossServerMatchInfo::challengersPerGroup; ++i) {
        const CrossServerChallenger& challenger = info.challengers[static_cast<std::size_t>(i)];
        // A captain who has won at least as many battles as this round's number has won here: in
        // round 2, one win leaves the line dark and two light it.
        bool hasWon = hasBegun && challenger.id && challenger.wonBattleNumber >= round;
        fillPlace(*group.getChildByPath({ Places, i + 1 }), hasBegun ? &challenger : nullptr);
        light(*group.getChildByPath({ Lines, i + 1 }), hasWon);
        // Places 0 and 2 meet in pairing 0, places 1 and 3 in pairing 1, so either winner decides
        // the pairing.
        isDecided[i % pairings] |= hasWon;
    }
    for (int pairing = 0; pairing < pairings; ++pairing) {
        // Behind the lines of the places come those of the pairings: with four places they have
        // the tags 5 and 6.
        light(*group.getChildByPath({ Lines, CrossServerMatchInfo::challengersPerGroup + 1 + pairing }), isDecided[pairing]);
        fillFight(*group.getChildByTag(FirstFight + pairing), reportAt(info, static_cast<std::size_t>(pairing)));
    }
}
