#include "scene/arena/RankAwards.h"

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/Global.h"
#include "scene/AwardPane.h"
#include "scene/GlassPane.h"
#include "scene/TipPanel.h"

void showRankAwards(int rank, const std::vector<AwardObj>& awards, const std::string& note)
{
    constexpr int zOrder = 9999;
    constexpr float gap = 8;
    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    engine::Director::instance().getRunningScene()->addChild(pane, zOrder);
    TipPanel panel(Global::translate("curr_challenge_rank", rank));
    panel.head(Global::translate("curr_challenge_award"));
    for (const AwardObj& award : awards)
        panel.add(AwardPane::createRow(award), gap);
    panel.tell(note);
    panel.show(pane.get());
}
