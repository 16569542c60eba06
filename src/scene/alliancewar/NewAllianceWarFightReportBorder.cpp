/*
 * Fills a battle report's frame with the texts of the alliances' war. The base class supplies the
 * mail, and these overrides turn its names, servers, time and result into the title, the two sides
 * and the opening lines.
 */
#include "scene/alliancewar/NewAllianceWarFightReportBorder.h"

#include "classLoad/ClassLoader.h"
#include "sample/island/PreviewIsland.h"
#include "scene/battle/ReportBody.h"

using namespace engine;

namespace {

Delegating<NewAllianceWarFightReportBorder> newAllianceWarFightReportBorder("NewAllianceWarFightReportBorder");

// A name "Sailor" on the server "S5" becomes "Sailor (S5)", which tells apart players of the same
// name from different servers.
std::string withServer(const std::string& name, const std::string& server) { return name + " (" + server + ")"; }

} // namespace

std::string NewAllianceWarFightReportBorder::getTitle() const { return Global::translate("fight_content_fight_title"); }

std::string NewAllianceWarFightReportBorder::attacker() const
{
    return withServer(mail().getAttackerName(), mail().getAttackerServerName());
}
std::string NewAllianceWarFightReportBorder::defender() const
{
    return withServer(mail().getDefenderName(), mail().getDefenderServerName());
}

void NewAllianceWarFightReportBorder::addFightInfo(ReportBody& body) const
{
    const bool isWon = mail().getFightResult();
    body.addTitle(Global::translate("fight_content_fight_info"));
    // The sentence takes the attacker's name and server first, then the defender's. The result
    // follows the mail's own flag, and its colour changes with it from gain to loss.
    body.addLines({ { Global::translate("new2AllianceWarText_23", mail().getAttackerName(), mail().getAttackerServerName(),
                        mail().getDefenderName(), mail().getDefenderServerName()) },
        { ReportBody::timeText(mail().getSendTime()) },
        { Global::translate("fight_content_result") + Global::translate(isWon ? "fight_content_result_win" : "fight_content_result_defeat"),
            isWon ? ReportBody::gain : ReportBody::loss } });
}
