/*
 * Lists rewards for levels of the command centre and lets the player claim those he has reached.
 * The server says which rewards exist and which are still open, while the centre's level is read
 * from the player's island whenever a row is built. A finished building or a claimed reward
 * therefore only needs the list to be shown again, without a new request.
 */
#include "scene/activity/NoviceGradeScene.h"

#include "classLoad/ClassLoader.h"
#include "common/PortSite.h"
#include "common/Requests.h"
#include "game/activity/ActivityAwardHandler.h"
#include "game/building/BuildingSite.h"
#include "game/core/Command.h"
#include "game/login/LoginHandle.h"
#include "sample/building/Building.h"
#include "sample/campaign/Accumulation.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/activity/ActivityRow.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<NoviceGradeScene> noviceGradeScene("NoviceGradeScene");

int centreLevel()
{
    const Building* centre = Global::player->getIsland()->getBuildingByIndex(PortSite::commandCentre);
    // Without a command centre the level is 0, so each step that wants level 1 or more is still
    // out of reach.
    return centre ? centre->getLevel() : 0;
}

void openCentre(Object*) { openBuilding("CommandCenterScene", PortSite::commandCentre, Building::CommandCentre); }

} // namespace

bool NoviceGradeScene::init()
{
    if (!ActivityPage::init("novice_grade_scene_title", "promotion_grows.png"))
        return false;
    setText(Global::translate("novice_grade_scene_describe"));
    countDown(promotion);
    askForSteps();
    return true;
}

void NoviceGradeScene::askForSteps() { ask(command(ActivityRequest::GetPortSteps)); }

void NoviceGradeScene::read(client::IoBuffer& reply, int)
{
    // In bytes: two for the sid, one for the state and one for the level, which leaves one for the
    // awards.
    constexpr int smallestStep = 5;
    m_steps.clear();
    for (int i = reply.limitCount(reply.readUnsignedByte(), smallestStep); i > 0; --i) {
        auto step = make<Accumulation>();
        step->setSid(reply.readUnsignedShort());
        // True means that the reward is still to be had, false that it is taken.
        step->setState(reply.readBoolean());
        step->getAward() = AwardObj::bytesReadAwards(&reply);
        step->setRequestLevel(reply.readUnsignedByte());
        m_steps.push_back(step);
    }
    show();
}

void NoviceGradeScene::show()
{
    // Open steps come first, then the taken ones, each group by sid: with step 1 taken and 2 and 3
    // open, the order is 2, 3, 1.
    std::ranges::sort(m_steps, {}, [](const Ref<Accumulation>& step) { return std::pair(!step->getState(), step->getSid()); });
    showList(m_steps, this);
}

void NoviceGradeScene::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced)
        askForSteps();
}

void NoviceGradeScene::changeO(Object*, int code, Object*)
{
    // The finished building may be the command centre, which changes progress and buttons. An
    // empty list has no rows to renew.
    if (code == Building::eventFinished && !m_steps.empty())
        show();
}

Ref<Node> NoviceGradeScene::createInfoNode(Object* item)
{
    auto& step = *static_cast<Accumulation*>(item);
    const int wanted = step.getRequestLevel();
    auto row = ActivityRow::create(Global::translate("basis_description_1", wanted), step.getAward());
    if (!step.getState()) {
        row->tellTaken();
        return row;
    }
    row->setProgress(centreLevel(), wanted);
    // Reaching the level exactly is enough: for a wanted level of 5, a centre of level 4 gets the
    // way to the building and one of level 5 the claim.
    if (centreLevel() < wanted)
        row->offerWay("goto_uplevel", openCentre);
    else
        row->offerClaim([this, sid = step.getSid()](Object*) {
            make<ActivityAwardHandler>(Callback<int, int>(this, &NoviceGradeScene::taken))->getGrowthAward(sid);
        });
    return row;
}

void NoviceGradeScene::taken(int sid, int)
{
    // Marks the step as taken in the local list, so that show moves it to the end.
    for (const Ref<Accumulation>& step : m_steps)
        if (step->getSid() == sid)
            step->setState(false);
    show();
}
