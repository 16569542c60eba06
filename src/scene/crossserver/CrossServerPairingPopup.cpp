/*
 * Fills a popup from one fight report: both captains with server and flag, who won the attack and
 * the defence, and the losses of both with the winner's name. Only the report's id is kept after
 * init. A button for one of the two battles makes read ask the server for its details, and the
 * answer comes back through action, which hands it to showCrossServerReport.
 */
#include "scene/crossserver/CrossServerPairingPopup.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/crossserver/CrossServerTournamentHandler.h"
#include "scene/crossserver/CrossServerReport.h"
#include "scene/crossserver/Flag.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

enum Part { Title = 2, Fights, Losses };
enum FightsPart { Sides = 1, Attack, Defence };
enum SidePart { FirstServer = 2, FirstName = 4, FirstFlag = 6 }; // the tag after each of these is the second captain's
enum BattlePart { FirstPlate = 1, SecondPlate = 3, FirstResult, SecondResult };
enum LossPart { FirstLoss = 2, Winner = 5 };
constexpr float nameWidth = 250;

} // namespace

bool CrossServerPairingPopup::init(const CrossServerFightReport& report, const std::string& titleKey)
{
    if (!PopupScreen::init("CrossServerWarBattle Report.ccbi"))
        return false;
    m_reportId = report.id;
    setText(Title, Global::translate(titleKey));
    showSides(report);
    showBattle(Attack, report.attackResult);
    showBattle(Defence, report.defenceResult);
    showLosses(report);
    return true;
}

void CrossServerPairingPopup::showSides(const CrossServerFightReport& report) const
{
    constexpr float gap = 6;
    for (int i : { 0, 1 }) {
        const CrossServerFightReport::Side& side = report.sides[i];
        auto* name = part<Label>({ Fights, Sides, FirstName + i });
        name->setString(side.name);
        fit(*name, nameWidth);
        auto* server = part<Label>({ Fights, Sides, FirstServer + i });
        server->setString(side.serverName);
        auto* flag = part<Sprite>({ Fights, Sides, FirstFlag + i });
        showFlag(*flag, side.country);
        // Puts the flag's right edge 6 to the left of the centred server name, whose width is
        // known only after setString. With the name at x 200 and 80 wide, and a flag 40 wide at
        // scale 0.5, this gives 200 - 40 - 10 - 6 = 144.
        flag->setPositionX(
            server->getPositionX() - server->getContentSize().width / 2 - flag->getContentSize().width * flag->getScaleX() / 2 - gap);
    }
}

// The tags of plate and label lie below the node of the battle. firstWins is the first captain's
// result, and the second gets the opposite, so there's no draw.
void CrossServerPairingPopup::showBattle(int battle, bool firstWins) const
{
    auto show = [&](int plate, int label, bool hasWon) {
        part<Sprite>({ Fights, battle, plate })->setSpriteFrame(hasWon ? "bracket_won.png" : "bracket_lost.png");
        setLabel(*m_root, { Fights, battle, label },
            Global::translate(hasWon ? "qualifyingInformationContentNode_win" : "qualifyingInformationContentNode_fail"));
    };
    show(FirstPlate, FirstResult, firstWins);
    show(SecondPlate, SecondResult, !firstWins);
}

void CrossServerPairingPopup::showLosses(const CrossServerFightReport& report) const
{
    const auto& [first, second] = report.sides;
    for (int i : { 0, 1 }) {
        const CrossServerFightReport::Side& side = report.sides[i];
        // The smaller share is green, the larger one red. In a tie the first captain gets red and
        // the second green, because only the second comparison accepts equal values.
        bool isLess = i == 0 ? first.fightDamagePercent < second.fightDamagePercent : second.fightDamagePercent <= first.fightDamagePercent;
        auto* label = part<Label>({ Losses, FirstLoss + i });
        // The share is a fraction: a damage of 500 with 0.125 is shown as "500 (12.50%)".
        label->setString(formatText("%d (%.2f%%)", side.fightDamage, side.fightDamagePercent * 100));
        label->setColor(isLess ? Global::globalGreen : Global::globalRed);
    }
    const std::string& winner = report.fightResult == CrossServerFightReport::FirstWon ? first.name : second.name;
    setLabel(*m_root, { Losses, Winner }, Global::translate("crossServerWar_wonInfo", winner));
}

void CrossServerPairingPopup::read(bool isAttack)
{
    access(ServerPort::tournament, crossServerReportRequest(m_reportId, isAttack), TournamentRequest::GetReport);
}

void CrossServerPairingPopup::action(client::ActionEvent& event) { showCrossServerReport(*this, event); }

MenuItem::Handler CrossServerPairingPopup::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "showAttackFightReport", [this](Object*) { read(true); } }, { "showDefenceFightReport", [this](Object*) { read(false); } },
            { "closeFightTips", { this, &CrossServerPairingPopup::close } } });
}
