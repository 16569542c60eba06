#include "scene/crossserver/CrossServerAwardScene.h"

#include "classLoad/ClassLoader.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerTournament.h"
#include "game/crossserver/CrossServerTournamentPort.h"
#include "scene/crossserver/TournamentPlaces.h"
#include "scene/crossserver/TournamentRewards.h"

#include <utility>

using namespace engine;

namespace {

Delegating<CrossServerAwardScene> crossServerAwardScene("CrossServerAwardScene");

bool isFinalOver() { return CrossServerTournament::instance().checkIfTheTournamentFinalMatchIsFinished(); }

} // namespace

bool CrossServerAwardScene::init()
{
    if (!PagedScreen::init("crossServer_award_border_title", { "crossServer_award_border_awardPage", "crossServer_award_border_rankPage" }))
        return false;
    m_isFinalOver = isFinalOver();
    choose(FirstPage);
    schedule(&CrossServerAwardScene::watchFinal, 1);
    return true;
}

// The news of the rewards can come before the final ends by the device's clock, which may be a second late. So the pages hear
// when it has ended.
void CrossServerAwardScene::watchFinal()
{
    const bool wasOver = std::exchange(m_isFinalOver, isFinalOver());
    if (m_isFinalOver && !wasOver)
        fire(CrossServerTournamentPort::eventMatchInfos);
}

Ref<Node> CrossServerAwardScene::makePage(Page page)
{
    if (page == FirstPage)
        return TournamentRewards::create(pageSizeWithMargins());
    return TournamentPlaces::create(pageSizeWithMargins());
}
