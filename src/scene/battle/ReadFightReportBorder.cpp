/*
 * Builds the screens that show a fight report from the mail: title, body and buttons, drawn from
 * one Email object. makeBody passes a single ReportBody through the sections, so the order of its
 * calls sets the order of the sections. The sections choose their words and numbers by the fight
 * kind, by whether the fight was a torpedo strike, and by whether the report is shared with other
 * readers. The two later classes bring their own title and fight section, and the last one also
 * its own names and buttons. Attacking back takes two server requests, whose answers both arrive
 * in action, with m_targetIsland kept between them.
 */
#include "scene/battle/ReadFightReportBorder.h"

#include "classLoad/ClassLoader.h"
#include "common/FightKind.h"
#include "common/IslandKind.h"
#include "common/MapGrid.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/Asker.h"
#include "engine/base/Format.h"
#include "engine/draw/ProgressBar.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/battle/FightManager.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/map/IslandBlock.h"
#include "game/reward/RewardLook.h"
#include "sample/AwardObj.h"
#include "sample/Factories.h"
#include "sample/island/PreviewIsland.h"
#include "scene/ShareMenu.h"
#include "scene/battle/BattleResult.h"
#include "scene/battle/ReportBody.h"
#include "scene/battle/ReportOfficers.h"
#include "scene/map/ProsperityLook.h"
#include "scene/map/WorldScene.h"
#include "ui/PlaceBehind.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <optional>
#include <ranges>

using namespace engine;

namespace {

// The values are used as node tags in getChildByTag, so a new entry in the middle would shift the
// later ones away from their nodes: Prosperity is 2 and BarPlace is 4.
enum ProsperityPart { SideName = 1, Prosperity, ProsperityLost, BarPlace }; // nodes of fight_report_prosperous.ccbi

Delegating<ReadFightReportBorder> readFightReportBorder("ReadFightReportBorder");
Delegating<ReadChallengeFightReportBorder> readChallengeFightReportBorder("ReadChallengeFightReportBorder");
Delegating<ReadCrossServerFightReportBorder> readCrossServerFightReportBorder("ReadCrossServerFightReportBorder");

// Gives "Rex (Owls)" for the name Rex and the alliance Owls, and plain "Rex" if the alliance is
// empty. The cross-server report passes a server name as the second argument.
std::string withAlliance(const std::string& name, const std::string& alliance)
{
    return alliance.empty() ? name : name + " (" + alliance + ")";
}

// Appends the translated good or bad word to a text that is already translated, and picks the
// colour from the same flag, so that word and colour can't disagree.
ReportBody::Line outcome(const std::string& text, bool isGood, const char* good, const char* bad)
{
    return { text + Global::translate(isGood ? good : bad), isGood ? ReportBody::gain : ReportBody::loss };
}

using Losses = std::vector<Email::ShipChange>;

struct DefenceLosses {
    Losses first; // ships of the first defender, who may be a guest of the owner
    // Losses of the owner, whose ships only fight after all ships of his guest are sunk.
    std::optional<Losses> owner;
};

// Splits the losses of the defending side between guest and owner. The report holds only one sum
// per ship type, so the guest's share is worked out from the squadrons he started with: once he is
// sunk, he has lost them all. Losses are negative numbers. If the sum for a type is -50 and the
// guest had squadrons of 20 and 10, he gets -30 and the owner keeps -20.
DefenceLosses lostInDefence(const Email& report)
{
    constexpr int attackers = 0, defenders = 1;
    const FightReader::Events& events = report.getFightEventArray();
    // This has to be a copy, because the loop below moves the guest's share out of it while the
    // report must stay as it is.
    Losses left = report.getDefenceShipInfoArray();
    // A change of fighter won by the attackers shows that the first defender is beaten. Without a
    // guest, or without such an event, no split is needed and the whole list goes to the first
    // defender.
    bool isGuestSunk = !report.getReinforceName().empty() && std::ranges::any_of(events, [](const Ref<FightEvent>& event) {
        return event->getType() == FightEvent::CHANGE_FIGHTER && event->getWinnerTeamId() == attackers;
    });
    if (!isGuestSunk)
        return { left, std::nullopt };
    Losses guests;
    // The first event lists the squadrons as they stood at the start. Reading front() is possible
    // here because a matching event was found above, so the list isn't empty.
    for (const Ref<Fighter>& squadron : events.front()->getFighterArray()) {
        auto lost = std::ranges::find(left, squadron->getShipSid(), &Email::ShipChange::sid);
        // Skips the attackers' squadrons, and ship types for which the defence has no recorded
        // loss. The second test must come before lost is dereferenced below.
        if (squadron->getTeam() != defenders || lost == left.end())
            continue;
        // A guest can have several squadrons of one ship type, so they are added up in a single
        // entry, which starts at 0 and is created on first sight.
        auto known = std::ranges::find(guests, squadron->getShipSid(), &Email::ShipChange::sid);
        if (known == guests.end())
            known = guests.insert(known, { squadron->getShipSid(), 0 });
        // The same number leaves one list and enters the other, so for each ship type the two
        // shares still add up to the recorded loss.
        known->num -= squadron->getNum();
        lost->num += squadron->getNum();
    }
    // Drops the types of which the owner lost nothing. If the sum was -30 and the guest had 30
    // ships, 0 is left and the entry goes. The list can end up empty, which still differs from
    // nullopt: the owner's turn came, but he lost no ships.
    std::erase_if(left, [](const Email::ShipChange& change) { return change.num >= 0; });
    return { guests, left };
}

} // namespace

// Both tests are needed: the mail type already marks a torpedo report while its fight kind is
// still 0, and the kind also finds strikes that come under another mail type.
bool ReadFightReportBorder::isTorpedo() const
{
    return mail().getType() == Email::TorpedoReport || ReportKind::isTorpedo(mail().getFightType());
}
// True for the kinds in which the reader was on the defending side, either with his own place or
// as a guest protecting another player.
bool ReadFightReportBorder::isDefence() const
{
    using enum ReportKind::Value;
    return isOneOf(mail().getFightType(), { DefendHome, DefendIsland, ProtectedHome, ProtectOther });
}
// For these kinds addFightInfo shows the result without the words for attack or defence.
bool ReadFightReportBorder::hasIsland() const
{
    using enum ReportKind::Value;
    return isOneOf(mail().getFightType(), { AttackBoss, AttackNian, AttackEliteMonster });
}
// Whether the details have come. The report of a torpedo strike gets its kind only with the details.
bool ReadFightReportBorder::isComplete() const { return isTorpedo() ? mail().getFightType() != 0 : ReportReader::isComplete(); }

std::string ReadFightReportBorder::getTitle() const
{
    return Global::translate(isTorpedo() ? "fight_content_torpedo_title" : "fight_content_fight_title");
}

std::string ReadFightReportBorder::attacker() const { return withAlliance(mail().getAttackerName(), mail().getAttackerAllianName()); }

// Names the player who protects the island, or else its owner.
std::string ReadFightReportBorder::defender() const
{
    const std::string& protector = mail().getReinforceName();
    return withAlliance(protector.empty() ? mail().getDefenderName() : protector, mail().getDefenderAllianName());
}

// Unlike defender(), this names the owner even if a guest protects him. The prosperity section and
// the owner's own list of losses need that, as the guest's name would be wrong there.
std::string ReadFightReportBorder::owner() const { return withAlliance(mail().getDefenderName(), mail().getDefenderAllianName()); }

// Picks the sentence that says what happened. The translation key ends in the number of the fight
// kind, so each kind handled with this key needs its own text, with placeholders in the order of
// the arguments passed below.
std::string ReadFightReportBorder::typeLine() const
{
    const Email& report = mail();
    int type = report.getFightType();
    std::string key = "fight_content_fight_type_" + std::to_string(type);
    auto* island = IslandFactory::instance()->getSample<PreviewIsland>(report.getIslandSid());
    if (report.getIsShared() && !isTorpedo()) // a shared report is read by others, so "you" would be wrong
        return Global::translate("fight_content_shared_fight", attacker(), island ? Global::translate(island->getName()) : owner());
    using enum ReportKind::Value;
    switch (type) {
    case AttackIsland:
    case AttackBoss:
    case AttackNian:
    case AttackEliteMonster:
        // If there is no sample for the island's sid, the owner's name stands in for the island's
        // name and the level is given as 0.
        return Global::translate(key, island ? Global::translate(island->getName()) : owner(), island ? island->getLevel() : 0);
    case AttackHome:
        return Global::translate(key, owner());
    case DefendHome:
    case ProtectOther:
        return Global::translate(key, attacker());
    case DefendIsland:
        return Global::translate(key, report.getTargetName(), attacker());
    case AttackHeldIsland:
        return Global::translate(key, owner(), report.getTargetName());
    case ProtectedHome:
        return Global::translate(key, report.getReinforceName(), attacker());
    case TorpedoOfOthers:
        return Global::translate(key);
    case OwnTorpedo:
        // A shared torpedo report gets as far as this because the test for shared reports above
        // leaves torpedoes out, so the choice of wording is made here.
        return Global::translate(report.getIsShared() ? "fight_content_shared_torpedo" : key, report.getTitleTargetName());
    // Other kinds have no sentence, and addFightInfo then adds a line with empty text.
    default:
        return {};
    }
}

void ReadFightReportBorder::addFightInfo(ReportBody& body) const
{
    const Email& report = mail();
    body.addTitle(Global::translate("fight_content_fight_info"));
    std::vector<ReportBody::Line> lines { { typeLine() } };
    // Torpedo reports skip the protector, the place, the result, honor and feats, and show only
    // the sentence and the time.
    if (!isTorpedo()) {
        const std::string& protector = report.getReinforceName();
        if (!protector.empty())
            lines.push_back({ Global::translate("fight_content_fight_type_8_1", protector) });
        else if (report.getFightType() == ReportKind::DefendHome)
            lines.push_back({ Global::translate("fight_content_fight_type_8_2") });
        int cell = report.getIslandIndex();
        // The column and row are shown counted from 1, so column 0 and row 4 appear as 1 and 5.
        lines.push_back({ report.getIsShared()
                // readers of a shared report aren't told where the place lies
                ? Global::translate("fight_content_place1", report.getTargetName())
                : Global::translate(
                    "fight_content_place", report.getTargetName(), MapGrid::getColByindex(cell) + 1, MapGrid::getRowByindex(cell) + 1) });
    }
    lines.push_back({ ReportBody::timeText(report.getSendTime(), isTorpedo() ? "fight_content_torpedo_time" : "fight_content_time") });
    if (!isTorpedo()) {
        std::string side = hasIsland() ? "" : Global::translate(isDefence() ? "fight_content_defende_type" : "fight_content_attack_type");
        lines.push_back(outcome(Global::translate("fight_content_result") + side, report.getFightResult(), "fight_content_result_win",
            "fight_content_result_defeat"));
        // Honor can be lost as well as won, so any value but 0 is shown, while feats are shown
        // only if there are some.
        if (report.getHonorValue() != 0)
            lines.push_back(ReportBody::amount(Global::translate("email_honor"), report.getHonorValue()));
        if (report.getFeats() > 0)
            lines.push_back(ReportBody::amount(Global::translate("officer_feats"), report.getFeats()));
    }
    body.addLines(lines);
}

// Adds a prosperity row for the attacker and one for the owner. A limit of 0 on either side drops
// the whole section, which also keeps the percentage from being divided by zero.
void ReadFightReportBorder::addProsperity(ReportBody& body) const
{
    const Email& report = mail();
    if (report.getAttackerBoomLimite() == 0 || report.getDefenderBoomLimite() == 0)
        return;
    body.addTitle(Global::translate("prosperous_title"));
    auto add = [&body](const std::string& name, int value, int limit, int lost) {
        // The cast has to come before the division, since 150 / 200 in whole numbers would be 0
        // and not 75 percent.
        float percent = static_cast<float>(value) / static_cast<float>(limit) * 100;
        const ProsperityLook look = ProsperityLook::of(percent);
        Ref<Node> row = LayoutReader::read("fight_report_prosperous.ccbi").root;
        setLabel(*row, SideName, name);
        auto* number = row->getChildByTag<Label>(Prosperity);
        number->setString(formatText("%d/%d", value, limit));
        number->setColor(look.color);
        auto* loss = row->getChildByTag<Label>(ProsperityLost);
        // The label is emptied if nothing was lost, so no "-0" appears. The attacker's row is
        // always passed 0 and therefore never shows a loss.
        loss->setString(lost > 0 ? "-" + std::to_string(lost) : "");
        placeBehind(*loss, *number);
        auto bar = ProgressBar::createWithSpriteFrameName(look.bar);
        // Prosperity can exceed its limit: 250 of 200 gives 125 percent. The look and the text use
        // the real value, and only the bar stops at 100.
        bar->setPercentage(std::min(percent, 100.f));
        // The BarPlace node only marks the spot in the layout; the bar itself is created in code
        // because its image depends on the percentage.
        bar->setPosition(row->getChildByTag(BarPlace)->getPosition());
        row->addChild(bar);
        body.add(row);
    };
    add(attacker(), report.getAttackerBoom(), report.getAttackerBoomLimite(), 0);
    add(owner(), report.getDefenderBoom(), report.getDefenderBoomLimite(), report.getDefenderBoomLose());
}

// Lists the goods won, or for a raided player the goods taken from him. The numbers carry no sign
// of their own here: 12 becomes "+12" or, as a loss, "-12" in the loss colour. An empty list is
// told in the title.
void ReadFightReportBorder::addAwards(ReportBody& body) const
{
    const Email::Awards& awards = mail().getAwardInfoArray();
    const bool isLoss = mail().getFightType() == ReportKind::Raided;
    std::string title = Global::translate(isLoss ? "fight_content_goods_lost" : "fight_content_fight_award");
    body.addTitle(awards.empty() ? title + ": " + Global::translate("fight_content_null") : title);
    std::vector<Ref<Node>> cells;
    for (const AwardObj& award : awards) {
        cells.push_back(BattleResult::makeAwardItem(award));
        auto* amount = cells.back()->getChildByTag<Label>(BattleResult::Amount);
        amount->setString((isLoss ? "-" : "+") + std::to_string(award.getNum()));
        if (isLoss)
            amount->setColor(ReportBody::loss);
    }
    body.addCells(cells);
}

// Shows the resources brought by the fight. An island of gems has one cell for gems, other places
// have five cells for kinds 1 to 5. Torpedo reports get this section only for an island of gems.
void ReadFightReportBorder::addResources(ReportBody& body) const
{
    constexpr int ofGems = 6;
    const std::map<int, int>& resources = mail().getResourceInfoDic();
    auto* island = IslandFactory::instance()->getSample<PreviewIsland>(mail().getIslandSid());
    bool isGems = island && island->getType() == IslandKind::gems;
    if (isTorpedo() && !isGems)
        return;
    std::string title = Global::translate("fight_content_resource_info");
    // This is also true for an empty map, so no entries and entries that are all 0 are both
    // treated as no resources.
    if (std::ranges::all_of(resources, [](const auto& resource) { return resource.second == 0; })) {
        if (mail().getAwardInfoArray().empty()) // rewards can contain resources, and "Resources: None" would then be wrong
            body.addTitle(title + ": " + Global::translate("fight_content_null"));
        return;
    }
    body.addTitle(title);
    std::vector<Ref<Node>> cells;
    // Gems have a different number in each place: 6 as the key in the report, IslandKind::gems in
    // the text key and 7 for the icon. The loop runs once for gems and five times otherwise.
    for (int kind = isGems ? ofGems : 1; kind <= (isGems ? ofGems : 5); ++kind) {
        auto found = resources.find(kind);
        ReportBody::Line line
            = ReportBody::amount(Global::translate("scout_content_product_" + std::to_string(isGems ? IslandKind::gems : kind)),
                found == resources.end() ? 0 : found->second);
        // A kind missing from the map still gets a cell with 0, so a report with only 300 of kind
        // 2 shows 0, 300, 0, 0, 0.
        cells.push_back(ReportBody::makeCell(RewardLook::awardIcon(isGems ? 7 : kind), line));
    }
    body.addCells(cells);
}

// Puts the officers of both sides next to each other. If just one side has officers, the other
// still gets its column; only if both have none is the section cut down to its title.
void ReadFightReportBorder::addOfficers(ReportBody& body) const
{
    std::string title = Global::translate("fight_content_officer_info");
    std::vector<Ref<Node>> sides;
    bool isEmpty = true;
    for (auto [side, officers] : { std::pair("fight_content_our_officer_info", mail().getAttackerOfficerInfoArray()),
             { "fight_content_enemy_officer_info", mail().getDefenderOfficerInfoArray() } }) {
        isEmpty = isEmpty && (!officers || officers->size() == 0);
        // The officer list can be null, in which case an empty Array is passed on, as the function
        // takes the list itself and not a pointer.
        sides.push_back(createReportOfficers(Global::translate(side), officers ? *officers : Array()));
    }
    if (isEmpty)
        return body.addTitle(title + ": " + Global::translate("fight_content_null"));
    body.addTitle(title);
    body.addCells(sides);
}

// Adds one group of ships with an optional heading. An empty list gets a line saying so. The cells
// are made from the last entry to the first, and the numbers are printed with the minus sign they
// already have.
void ReadFightReportBorder::addShips(ReportBody& body, const std::string& heading, const std::vector<Email::ShipChange>& losses) const
{
    std::vector<ReportBody::Line> lines;
    if (!heading.empty())
        lines.push_back({ heading, { 255, 224, 138 } });
    if (losses.empty())
        lines.push_back({ Global::translate("fight_content_null") });
    if (!lines.empty())
        body.addLines(lines);
    std::vector<Ref<Node>> cells;
    for (const Email::ShipChange& change : losses | std::views::reverse)
        cells.push_back(ReportBody::makeShip(change.sid, std::to_string(change.num), ReportBody::loss));
    body.addCells(cells);
}

// Lists the ships by side: attacker, first defender and, if the guest was sunk, the owner.
// defender() gives the guest's name if there is one, which matches defence.first, whose ships
// belong to him in that case.
void ReadFightReportBorder::addLosses(ReportBody& body) const
{
    std::vector<Email::ShipChange> attackers = mail().getAttackShipInfoArray();
    const DefenceLosses defence = lostInDefence(mail());
    const bool allComeHome = isOneOf(mail().getType(), { Email::ArenaReport, Email::PlunderReport, Email::NewAllianceWarReport })
        || isOneOf(mail().getFightType(), { ReportKind::AttackBoss, ReportKind::AttackNian });
    body.addTitle(Global::translate(allComeHome ? "fight_content_ship_out" : "fight_content_ship_lose"));
    if (isTorpedo()) { // one list for both sides, with only the ships that were hit
        // The defenders go in front because addShips turns the list round: defenders d1, d2 and
        // attacker a1 come out as a1, d2, d1.
        attackers.insert(attackers.begin(), defence.first.begin(), defence.first.end());
        return addShips(body, "", attackers);
    }
    addShips(body, Global::translate("fight_content_attacker", attacker()), attackers);
    addShips(body, Global::translate("fight_content_defender", defender()), defence.first);
    // Tests whether there is a second list, not whether it has entries: an owner who fought
    // without losses still gets his heading and the line for an empty list.
    if (defence.owner)
        addShips(body, Global::translate("fight_content_defender", owner()), *defence.owner);
}

// Builds the body section by section. addLosses and the hint at the end both call lostInDefence,
// which works on copies, so the second call gives the same result as the first.
Ref<Node> ReadFightReportBorder::makeBody()
{
    ReportBody body;
    addFightInfo(body);
    addProsperity(body);
    // a report of this type lists the resources, so an empty list of rewards is left out
    const bool hasResources = mail().getType() == Email::Report;
    if (hasAwards() && !(hasResources && mail().getAwardInfoArray().empty()))
        addAwards(body);
    if (hasResources)
        addResources(body);
    if (!isTorpedo())
        addOfficers(body);
    addLosses(body);
    const DefenceLosses defence = lostInDefence(mail());
    // Finds the reader's own losses. An attacker has the attack list. The owner of a protected
    // home has the second list, which is missing if his guest held out. Other defenders, including
    // a guest, fought first and have the first list. The branches yield a temporary vector, and
    // the const reference keeps it alive to the end of the method.
    const Losses& own = !isDefence()                         ? mail().getAttackShipInfoArray()
        : mail().getFightType() == ReportKind::ProtectedHome ? defence.owner.value_or(Losses())
                                                             : defence.first;
    // A shared report has readers who took no part in the fight, so the losses aren't theirs.
    bool hasOwnLosses = !mail().getIsShared() && !own.empty();
    if (isTorpedo() ? mail().getFightType() != ReportKind::OwnTorpedo
                    : hasOwnLosses && mail().getType() == Email::Report && mail().getFightType() != ReportKind::AttackBoss)
        body.addLines({ { Global::translate(isTorpedo() ? "fight_content_tip_2" : "fight_content_tip_1"), { 143, 176, 194 } } });
    return body.stack();
}

// The third value of a button is its condition. For the email button it is false if getReceiver
// finds nobody to write to, as openEmail passes the name on without a test of its own.
std::vector<ReportReader::Button> ReadFightReportBorder::getButtons()
{
    std::vector<Button> buttons { { "ty_101.png", { this, &ReadFightReportBorder::playFight }, mail().getHasBattlePlayData() } };
    if (isDefence())
        buttons.push_back({ "ty_102.png", { this, &ReadFightReportBorder::attack } });
    buttons.push_back({ "ty_103.png", { this, &ReadFightReportBorder::openEmail }, !getReceiver().empty() });
    buttons.push_back({ "ty_104.png", { this, &ReadFightReportBorder::shareReport }, !mail().getSharedTitle().empty() });
    buttons.push_back(deleteButton());
    return buttons;
}

void ReadFightReportBorder::playFight()
{
    // The battle data has to be read before the players and events are handed to FightManager, and
    // before the flag for a shared report is put into the player data.
    mail().resetAndReadBattlePlayData();
    if (mail().getIsShared())
        mail().getPlayerInfoArray()->set("isShared", make<Bool>(true));
    FightManager::instance()->init(mail().getPlayerInfoArray(), mail().getFightEventArray(), mail().getAwardInfoArray(), {}, true);
}

// Gives the name of the other player, or an empty string if the fight kind has none to write to,
// as with an attack on a boss.
std::string ReadFightReportBorder::getReceiver() const
{
    using enum ReportKind::Value;
    int type = mail().getFightType();
    if (isDefence() || isOneOf(type, { Challenge, Challenged }))
        return mail().getAttackerName();
    return isOneOf(type, { AttackHome, AttackHeldIsland }) ? mail().getDefenderName() : "";
}

void ReadFightReportBorder::openEmail()
{
    auto receiver = make<String>(getReceiver());
    openScreen("WriteEmailBorder", receiver.get());
}

// The button must be a MenuItem, since the result of the cast is dereferenced at once.
void ReadFightReportBorder::shareReport(Object* button) { ShareMenu::open(*as<MenuItem>(button), ShareMenu::Report, Ref<Object>(&mail())); }

// Asks the server what lies where the attacker came from, since he may have moved away since then.
void ReadFightReportBorder::attack() { access(ServerPort::map, islandBlockRequest(mail().getAttackerIndex(), 1, 1), FindAttacker); }

// Handles the answers to both requests of attack(). The first, FindAttacker, reads the island at
// the attacker's old place and, if he is still there, sends the second. The answer to that one,
// TellAttacker, opens the island's info with the m_targetIsland stored by the first.
void ReadFightReportBorder::action(client::ActionEvent& event)
{
    client::IoBuffer* answer = event.reply();
    if (!answer)
        return tellFailure(event);
    // The player may have closed the screen while the request was under way, and then nothing more
    // should be opened or asked.
    if (isLeft(*this))
        return;
    if (event.actionId() == TellAttacker)
        return WorldScene::showIslandInfo(event, m_targetIsland.get());
    // The count comes before the island in the answer, so it must be read first or the island
    // would be read from the wrong byte.
    answer->readUnsignedByte(); // skips the number of islands, since the game has asked about one
    m_targetIsland = PreviewIsland::bytesReadPreviewIsland(answer);
    // The place may now be empty, hold something other than a player, or belong to someone else.
    // The name is compared with the one in the report, so the player isn't led to a stranger.
    if (!m_targetIsland || !m_targetIsland->getIsPlayer() || m_targetIsland->getName() != mail().getAttackerName())
        return queueToast("Des_Island_NULL");
    access(ServerPort::fleet, command(FleetRequest::GetHome).number(m_targetIsland->getIndex()), TellAttacker);
}

std::string ReadChallengeFightReportBorder::getTitle() const
{
    return Global::translate(mail().getType() == Email::PlunderReport ? "fight_content_fight_title" : "fight_content_challenge_title");
}

// Gives the words placed between the result label and the outcome. Being challenged and being
// raided share the text for defence, and a kind not in the table gives an empty string.
std::string ReadChallengeFightReportBorder::sideOf(const Email& report)
{
    static constexpr std::pair<int, const char*> sides[] { { ReportKind::Challenge, "fight_content_challenge" },
        { ReportKind::Challenged, "fight_content_defende_type" }, { ReportKind::Raid, "fight_content_plunder" },
        { ReportKind::Raided, "fight_content_defende_type" } };
    const auto* side = std::ranges::find(sides, report.getFightType(), &std::pair<int, const char*>::first);
    return side == std::end(sides) ? "" : Global::translate(side->second);
}

void ReadChallengeFightReportBorder::addFightInfo(ReportBody& body) const
{
    const Email& report = mail();
    std::string type = std::to_string(report.getFightType());
    bool isPlunder = report.getType() == Email::PlunderReport;
    body.addTitle(Global::translate(isPlunder ? "fight_content_plunder_info" : "fight_content_challenged_info"));
    if (report.getIsShared()) { // a shared report is read by others, so "you" would be wrong
        bool isDefence = isOneOf(report.getFightType(), { ReportKind::Challenged, ReportKind::Raided });
        std::string text
            = Global::translate(isPlunder ? "fight_content_shared_plunder" : "fight_content_shared_challenge", attacker(), defender());
        // The result is stored from the view of the player whose report it is, so it has to be
        // turned round for a defender. A raided player who won gives true != true, which is false,
        // and the defender is named; a challenger who won gives true != false, and the attacker is
        // named.
        std::string winner = report.getFightResult() != isDefence ? attacker() : defender();
        return body.addLines({ { text }, { ReportBody::timeText(report.getSendTime()) },
            { Global::translate("cross_server_fight_content_result") + winner, ReportBody::gain } });
    }
    // The text for a raid takes only the target's name, while the one for a challenge takes the
    // player's own rank, the target's name and the target's rank, in that order.
    std::string text = isPlunder
        ? Global::translate("fight_content_plunder_type_" + type, report.getTargetName())
        : Global::translate("fight_content_challenge_type_" + type, report.getSelfRank(), report.getTargetName(), report.getTargetRank());
    body.addLines({ { text }, { ReportBody::timeText(report.getSendTime()) },
        outcome(Global::translate("fight_content_result") + sideOf(report), report.getFightResult(), "fight_content_result_win",
            "fight_content_result_defeat") });
}

std::string ReadCrossServerFightReportBorder::getTitle() const
{
    return Global::translate(
        mail().getType() == Email::CrossServerReport ? "cross_server_fight_report_title" : "alliance_war_fight_report_title");
}

// Puts the server in brackets for a cross-server fight, where players come from different servers,
// and the alliance otherwise.
std::string ReadCrossServerFightReportBorder::attacker() const
{
    const Email& report = mail();
    bool isCrossServer = report.getType() == Email::CrossServerReport;
    return withAlliance(report.getAttackerName(), isCrossServer ? report.getAttackerServerName() : report.getAttackerAllianName());
}

std::string ReadCrossServerFightReportBorder::defender() const
{
    const Email& report = mail();
    bool isCrossServer = report.getType() == Email::CrossServerReport;
    return withAlliance(report.getDefenderName(), isCrossServer ? report.getDefenderServerName() : report.getDefenderAllianName());
}

// Here a true result means that the attacker won, whoever reads the report, so it isn't turned
// round as in the challenge report.
void ReadCrossServerFightReportBorder::addFightInfo(ReportBody& body) const
{
    const Email& report = mail();
    body.addTitle(Global::translate("fight_content_fight_info"));
    std::vector<ReportBody::Line> lines {
        { Global::translate("cross_server_fight_report_content", attacker(), defender()) }, { ReportBody::timeText(report.getSendTime()) },
        { Global::translate("cross_server_fight_content_result") + (report.getFightResult() ? attacker() : defender()), ReportBody::gain }
    };
    // The rates are fractions, so 0.256 is shown as 25.60%. The lines appear only in cross-server
    // reports, with the attacker first.
    for (auto [name, rate] :
        { std::pair(attacker(), report.getAttackerShipLoseRate()), std::pair(defender(), report.getDefenderShipLoseRate()) })
        if (report.getType() == Email::CrossServerReport)
            lines.push_back({ formatText("%s: %s%.2f%%", name, Global::translate("ship_lose_Rate"), rate * 100) });
    body.addLines(lines);
}

// Offers the replay and, for reports other than cross-server ones, sharing. A report that is
// already shared can't be shared again from here.
std::vector<ReportReader::Button> ReadCrossServerFightReportBorder::getButtons()
{
    std::vector<Button> buttons { { "ty_101.png", { this, &ReadCrossServerFightReportBorder::playFight }, mail().getHasBattlePlayData() } };
    if (mail().getType() != Email::CrossServerReport && !mail().getIsShared())
        buttons.push_back({ "ty_104.png", { this, &ReadCrossServerFightReportBorder::shareReport } });
    return buttons;
}
