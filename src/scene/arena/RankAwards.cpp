/*
 * Opens a panel with the rank as its title, a row for each reward and the note at the end; without
 * rewards, the heading and the note still appear.
 */
#include "scene/arena/RankAwards.h"

#include "dialogs/AwardPane.h"
#include "dialogs/TipPanel.h"
#include "dialogs/ZOrder.h"
#include "game/core/Global.h"

void showRankAwards(int rank, const std::vector<AwardObj>& awards, const std::string& note)
{
    constexpr float gap = 8;
    TipPanel panel(Global::translate("curr_challenge_rank", rank));
    panel.head(Global::translate("curr_challenge_award"));
    for (const AwardObj& award : awards)
        panel.add(AwardPane::createRow(award), gap);
    panel.tell(note);
    panel.open(ZOrder::panes);
}
