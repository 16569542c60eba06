/*
 * Turns a scout's mail into a page and leads from there to an attack. The island sid in the mail
 * splits the work: 0 means a player's port with its loot, another value an island with its
 * production and owner. The defenders follow, with a verdict that weighs them against the player's
 * own ships. As that verdict depends on the ships at home and on the fleets under way, changes to
 * either build the page anew. The attack button passes through questions that the player can turn
 * down before the fleet settings open.
 */
#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "common/MapGrid.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetChoicer.h"
#include "game/mail/EmailPort.h"
#include "game/map/TargetInfo.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/ChoiceFleet.h"
#include "sample/island/Island.h"
#include "sample/island/PreviewIsland.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "scene/battle/ReportBody.h"
#include "scene/battle/ReportReader.h"
#include "scene/map/AttackQuestion.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

// The report of a scout: what he has seen on an island or in a player's port, with a button to attack it
class ReadScoutBorder : public ReportReader {
protected:
    std::string getTitle() const override { return Global::translate("scout_content_scout_title"); }
    std::vector<Button> getButtons() override { return { { "ty_102.png", { this, &ReadScoutBorder::attack } }, deleteButton() }; }
    Ref<Node> makeBody() override;
    void deleteReport() override;
    void change(Object* source, int code) override;
    void changeO(Object* source, int code, Object* object) override;

private:
    bool isHome() const { return mail().getIslandSid() == 0; } // whether the scout has seen a player's port
    // May be null, so each caller checks the result before using it.
    PreviewIsland* island() const { return IslandFactory::instance()->getSample<PreviewIsland>(mail().getIslandSid()); }
    void addHome(ReportBody& body) const;
    void addIsland(ReportBody& body) const;
    void attack();
    void sureAttack();
};

Delegating<ReadScoutBorder> readScoutBorder("ReadScoutBorder");

std::string productName(int kind) { return Global::translate("scout_content_product_" + std::to_string(kind)); }

// How strong so many ships of a kind are in battle, without anybody's research or equipment
double strengthOf(int sid, int count)
{
    const auto* ship = PropFactory::instance()->getSample<Ship>(sid);
    // A ship without a sample adds nothing to the sum of its fleet.
    if (!ship)
        return 0;
    // Defence counts once and attack by its factor. With defence 20, attack 40, factor 2 and life
    // 400, this gives 100, the root of 100 * 400 is 200, and three such ships count 600. The
    // result grows evenly with the number of ships, so squadrons can simply be added up.
    double attack = ship->getDefence() + double(ship->getAttack()) * ship->getAttackFactor();
    return count * std::sqrt(attack * ship->getLife());
}

bool hasSentFleetTo(int cell)
{
    // Looks only at the target cell, so it must get the same kind of map index as the mail's
    // island index.
    return std::ranges::any_of(
        Global::player->getIsland()->getActionFleet(), [cell](const Ref<AttackEvent>& event) { return event->getTargetIndex() == cell; });
}

// Compares the defenders with the best fleet that the player can send now. If he has already sent ships there, there is no
// comparison: the ships left in port don't tell how strong the fleet on its way is.
std::vector<ReportBody::Line> compare(const Email& report)
{
    // If one fleet has less than this share of the other's strength, it nearly always loses.
    constexpr double clearly = 0.8;
    double theirs = 0;
    for (const Email::Sighting& seen : report.getScoutArray())
        theirs += strengthOf(seen.shipSid, seen.num);
    FleetChoicer best;
    best.flashTroopCache();
    best.maxFire(false);
    double own = 0;
    for (const Ref<ChoiceFleet>& squadron : best.getAllChoiceFleet())
        own += strengthOf(squadron->sid, squadron->num);
    // With no ships to send, every defender would come out as stronger, so no verdict is given.
    // The caller then leaves out the whole card.
    if (own == 0 || hasSentFleetTo(report.getIslandIndex()))
        return {};
    // With an own strength of 1000, defenders below 800 are weaker, those from 800 to just under
    // 1250 are equal, and from 1250 on they are stronger. The share is applied once to each side,
    // so the middle range is the same whichever fleet is the larger.
    if (theirs < own * clearly)
        return { { Global::translate("scout_content_weaker"), ReportBody::gain } };
    if (theirs * clearly < own)
        return { { Global::translate("scout_content_equal"), { 255, 224, 138 } } };
    return { { Global::translate("scout_content_stronger"), ReportBody::loss } };
}

Ref<Node> ReadScoutBorder::makeBody()
{
    const Email& report = mail();
    int column = MapGrid::getColByindex(report.getIslandIndex()) + 1;
    int row = MapGrid::getRowByindex(report.getIslandIndex()) + 1;
    ReportBody body;
    body.addTitle(Global::translate("scout_content_target_info"));
    std::string place = isHome()
        ? Global::translate("scout_content_player", report.getScoutName(), column, row)
        : Global::translate("scout_content_island", report.getScoutName(), island() ? island()->getLevel() : 0, column, row);
    std::vector<ReportBody::Line> lines { { place, { 255, 224, 138 } },
        { ReportBody::timeText(report.getSendTime(), "scout_content_time") } };
    // A port gets this line in either case: it names the player who reinforces it, or uses the
    // text for none.
    if (isHome())
        lines.push_back(
            { report.getReinforceName().empty() ? Global::translate("fight_content_fight_type_8_2")
                                                : Global::translate("fight_content_fight_type_8_1", report.getReinforceName()) });
    // Tells the player that the report goes with his next login, since the server doesn't keep it.
    if (EmailPort::getEmailById(report.getId()))
        lines.push_back({ Global::translate("scout_content_kept") });
    body.addLines(lines);
    body.addTitle(Global::translate(isHome() ? "scout_content_loot" : "fight_content_resource_info"));
    isHome() ? addHome(body) : addIsland(body);

    body.addTitle(Global::translate("alliance_challenge_enemy_info"));
    const std::vector<Email::Sighting>& ships = report.getScoutArray();
    // Must come before compare(): an empty list adds up to 0 and would be called weaker than any
    // fleet the player has.
    if (ships.empty()) {
        body.addLines({ { Global::translate("fight_content_null") } });
        return body.stack();
    }
    if (const std::vector<ReportBody::Line> verdict = compare(report); !verdict.empty())
        body.addLines(verdict);
    std::vector<Ref<Node>> cells;
    // addCells() fills rows of two, so the rows become 0 and 3, 1 and 4, 2 and 5. Positions 0 to 2
    // thus form the left column.
    for (int position : { 0, 3, 1, 4, 2, 5 }) { // the ships stand as they do in battle, the front row on the left
        auto seen = std::ranges::find(ships, position, &Email::Sighting::position);
        // An empty position still gets a cell. If position 3 were skipped, the ship at 1 would
        // slip up into the right column and all later ones would shift.
        cells.push_back(seen == ships.end() ? ReportBody::makeCell("", {})
                                            : ReportBody::makeShip(seen->shipSid, "(" + std::to_string(seen->num) + ")", {}));
    }
    body.addCells(cells);
    return body.stack();
}

void ReadScoutBorder::addHome(ReportBody& body) const
{
    const Email& report = mail();
    std::vector<Ref<Node>> cells;
    int kind = 0;
    // The order is bound to the numbers of the kinds: metal is 1 and money 5. The number picks
    // both the icon and the name, so moving an amount in this list would put it under another
    // product.
    for (std::int64_t amount : { report.getMetal(), report.getOil(), report.getSilicon(), report.getUranium(), report.getMoney() }) {
        ++kind;
        cells.push_back(ReportBody::makeCell(RewardLook::awardIcon(kind),
            { Global::translate("scout_content_player_plunder", productName(kind), str_kit::getLongNumString(amount)) }));
    }
    body.addCells(cells);
}

void ReadScoutBorder::addIsland(ReportBody& body) const
{
    constexpr int minutesAnHour = 60;
    const Email& report = mail();
    const PreviewIsland* place = island();
    // Without a sample, the name is looked up for kind 0.
    std::string product = productName(place ? place->getType() : 0);
    // Holds only while no defender is named: ships without a name belong to pirates, and without
    // ships nobody is there.
    std::string owner = Global::translate(report.getScoutArray().empty() ? "scout_content_nobody" : "scout_content_pirates");
    std::vector<ReportBody::Line> lines;
    // A named defender replaces the default owner. The text grows to the form "Name (Alliance)
    // Service:10%", with one more service for each buff that has a sample. The amount to collect
    // is shown only in this case.
    if (!report.getDefenderName().empty()) {
        owner = report.getDefenderName();
        if (!report.getDefenderAllianName().empty())
            owner += " (" + report.getDefenderAllianName() + ")";
        for (int sid : report.getBuffIdArray())
            if (auto* service = ServiceFactory::instance()->getSample<Service>(sid))
                owner += " " + Global::translate(service->getName()) + formatText(":%d%%", service->getValue());
        lines.push_back({ Global::translate("scout_content_collect_num", str_kit::getNumString(report.getProduction()), product) });
    }
    // The sample's product is multiplied by 60 for the amount of an hour, and the fraction is cut
    // off: 1.51 gives 90.6 and is shown as 90.
    if (place)
        lines.push_back({ Global::translate(
            "scout_content_defend", str_kit::getNumString(static_cast<int>(place->getProduct() * minutesAnHour)), product) });
    // The enemy mark is tested first, so its colour wins over the other two. An owner without a
    // name keeps the default colour, and other named owners are yellow.
    lines.push_back({ Global::translate("scout_content_defend_name", owner),
        report.getIsAllianceEnemy()            ? ReportBody::loss
            : report.getDefenderName().empty() ? Color3 {}
                                               : Color3 { 255, 255, 0 } });
    // An end time below 0 is raised to 0, which keeps the subtraction within the range of int. The
    // result is then negative, and the line about the remaining time is left out.
    int left = std::max(report.getIslandEndTime(), 0) - client::currentRectifiedTimeSeconds();
    if (left > 0)
        lines.push_back({ Global::translate("costTime1", str_kit::getTimeString(left)) });
    body.addLines(lines);
}

// Compares anew when the player's own ships change.
void ReadScoutBorder::change(Object* source, int code)
{
    // The base class must still get the event, since it closes the reader for some codes.
    ReportReader::change(source, code);
    if (code == Island::eventTroops)
        showAnew();
}

void ReadScoutBorder::changeO(Object* source, int code, Object* object)
{
    ReportReader::changeO(source, code, object);
    // A fleet that sets out or is taken off the list can change the answer of hasSentFleetTo(),
    // and with it whether a verdict is shown at all.
    if (code == PlayerEvent::eventAdded || code == PlayerEvent::eventRemoved)
        showAnew();
}

// Deletes the report only on this device, since the server doesn't keep it.
void ReadScoutBorder::deleteReport()
{
    EmailPort* mails = EmailPort::getPort();
    // The mail is removed before the event goes out, because ReportReader::change() closes the
    // reader only if the mail can't be found by its id any more.
    mails->removeEmail({ mail().getId() });
    fire(EmailPort::eventRemoved, &mail());
}

void ReadScoutBorder::attack()
{
    const Player& player = *Global::player;
    const Email& report = mail();
    const bool isOfAllies = Alliance::isOwn(report.getDefenderAllianName());
    // The player's own place ends here with a message, before any question is asked.
    if (report.getDefenderName() == player.getName())
        return showDialog("city_info_cant_attack_tip");
    // If the scouted player is a friend, the question is about him, otherwise about the defender.
    const std::string& commander = player.checkFriendList(report.getScoutName()) ? report.getScoutName() : report.getDefenderName();
    // An ally's port has a question of its own, which takes precedence over the general ones. Null
    // means that nothing needs to be asked, and the check of the fleet limit follows.
    const char* question = isOfAllies && isHome() ? "scout_port_of_ally" : questionBeforeAttack(commander, report.getDefenderAllianName());
    if (question)
        return askBeforeAttack(question, { this, &ReadScoutBorder::sureAttack },
            isOfAllies && !isHome() ? "\n" + Global::translate("scout_held_by_allies") : "");
    // A reached limit doesn't forbid the attack here. It asks first, and a yes leads to the same
    // sureAttack().
    if (player.getIsland()->getCurrentActionFleetNum(Global::player.get()) >= player.getActionFleetNum())
        return PromptDialogLayer::ask(Global::translate("city_info_fleetLimit"), "confirm", { this, &ReadScoutBorder::sureAttack });
    sureAttack();
}

void ReadScoutBorder::sureAttack()
{
    // The fleet settings learn about the target only through this object. The type is set only if
    // the island has a sample, so for a port the flag, the cell and the name have to do.
    auto target = make<TargetInfo>();
    target->setIndex(mail().getIslandIndex());
    target->setIsPlayer(isHome());
    target->setName(mail().getScoutName());
    if (const PreviewIsland* place = island())
        target->setType(place->getType());
    openScreen("AEFFleetSetting", target.get());
}

} // namespace
