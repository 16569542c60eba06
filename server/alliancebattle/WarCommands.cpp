/*
 * Answers the game's requests about alliance wars: declaring one, answering a declaration, listing
 * reports and replaying a battle. The handlers check the request, take the gems and write the
 * reply, while declareWar and answerWar change the war itself. Reports are read from the member's
 * own alliance, which keeps its own copy of each.
 */
#include "server/alliance/AllianceCommands.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/BattleCommands.h"
#include "server/alliancebattle/WarState.h"
#include "server/alliancebattle/Wars.h"
#include "server/mail/MailboxState.h"

namespace practice {

namespace {

void declare(CommandRequest& request)
{
    MemberRequest at(request, Leader);
    const AllianceState* enemy = at.realm.part<AlliancesState>().find(request.body.readUtf());
    if (!enemy)
        throw Refusal("alliance_gone");
    // Only an alliance on the list of enemies can be challenged, and one war between the same two
    // is the limit, whoever declared it and whatever its phase. declareWar doesn't check this
    // itself.
    if (!at.alliance.enemies.contains(enemy->id) || areAtWar(at.realm, at.alliance.id, enemy->id))
        throw Refusal("declarewar_operate_limit");
    // The gems are taken at the declaration, not when the war begins. If the other side refuses or
    // lets the time run out, answerWar has them mailed back.
    at.player.payGems(Catalog::shipped().rules("roleFactory").number("allianceDeclareWarPrice"), true);
    request.reply.writeUtf(enemy->name);
    declareWar(at.realm, at.alliance, *enemy, at.now);
}

void answer(CommandRequest& request)
{
    MemberRequest at(request, Leader);
    auto mail = std::ranges::find(mailsOf(at.player), request.body.readInt(), &MailState::id);
    bool isAccepted = request.body.readBoolean();
    // The check for the end of the list comes first, as the others read the mail. A declaration
    // can be answered once, and only before its deadline: at endsAt itself it is too late.
    if (mail == mailsOf(at.player).end() || mail->type != MailType::WarDeclaration || mail->isTaken || mail->endsAt <= at.now)
        throw Refusal("alliance_declaration_over");
    const AllianceState* attacker = whoDeclares(at.realm, *mail);
    // The letter can outlive its war, for example if the attacking alliance was dismissed, so the
    // war is looked up too.
    if (!attacker || !areAtWar(at.realm, attacker->id, at.alliance.id))
        throw Refusal("alliance_declaration_over");
    mail->isTaken = true;
    request.reply.writeBoolean(isAccepted);
    request.reply.writeUtf(attacker->name);
    answerWar(at.realm, *attacker, at.alliance, isAccepted, at.now);
}

// One handler serves both lists: with true it shows victories and defeats in battles, with false
// the results of whole wars. The order is that of warReports, where addReport puts the newest
// first.
template <bool ofBattles> void tellReports(CommandRequest& request)
{
    MemberRequest at(request);
    std::vector<const WarReportState*> reports;
    for (const WarReportState& report : at.alliance.battle.warReports)
        if (report.isOfBattle() == ofBattles)
            reports.push_back(&report);
    // The page number is the only thing that the request holds, and the page is cut from the
    // filtered list, so reports of the other kind don't leave gaps.
    writePage(request.reply, reports, request.body.readUnsignedByte(), [&](const WarReportState* report, int) {
        request.reply.writeByte(report->type);
        request.reply.writeInt(report->at);
        request.reply.writeUtf(report->player);
        request.reply.writeUtf(report->enemy);
        request.reply.writeUtf(report->info());
    });
}

void replay(CommandRequest& request)
{
    MemberRequest at(request);
    int id = request.body.readInt();
    auto report = std::ranges::find(at.alliance.battle.warReports, id, &WarReportState::battle);
    // Reports on the end of a war have 0 as their battle, so a request for 0 would find one of
    // them, which has no replay.
    if (id == 0 || report == at.alliance.battle.warReports.end())
        throw Refusal("email_is_gone");
    // The replay is kept as text, which report() made with digitsOf, and is turned back into bytes
    // here.
    std::string bytes = bytesOf(report->replay);
    request.reply.write(bytes.data(), static_cast<int>(bytes.size()));
}

} // namespace

Commands warCommands()
{
    return {
        { { ServerPort::alliance, AllianceRequest::DeclareWar }, declare },
        { { ServerPort::alliance, AllianceRequest::AnswerWar }, answer },
        { { ServerPort::alliance, AllianceRequest::GetBattles }, tellReports<true> },
        { { ServerPort::alliance, AllianceRequest::GetWarResults }, tellReports<false> },
        { { ServerPort::alliance, AllianceRequest::ReplayBattle }, replay },
    };
}

} // namespace practice
