/*
 * Keeps the stage, the props and the answer callback from init() until go() writes them with the
 * chosen fleet into one fight request and removes the screen.
 */
#include "scene/fleet/ChallengeSetting.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/campaign/Challenge.h"

using namespace engine;

bool ChallengeSetting::init(int sid, const std::vector<int>& props, const FightOrder::Answered& answered)
{
    if (!FleetSetting::init())
        return false;
    m_challenge = sid;
    m_props = props;
    m_answered = answered;
    const auto* challenge = ChallengeFactory::instance()->getSample<Challenge>(sid);
    setDescription(challenge ? Global::translate(challenge->getDescription()) : "");
    return true;
}

void ChallengeSetting::go()
{
    if (!checkFleet())
        return;
    // The number of props goes ahead of the props themselves and must fit into one byte.
    Command request = command(StageRequest::Fight).number16(m_challenge).byte(static_cast<int>(m_props.size()));
    for (int prop : m_props)
        request.number16(prop);
    choicer().writeFleets(request);
    make<FightOrder>(m_answered)->send(ServerPort::stage, request);
    removeFromParent();
}

void ChallengeSetting::change(Object* source, int code)
{
    // The stage belongs to the alliance, so the end of the membership closes the screen, and the
    // base class doesn't get this code.
    if (AllianceMembership::hasEnded(code))
        return close();
    FleetSetting::change(source, code);
}
