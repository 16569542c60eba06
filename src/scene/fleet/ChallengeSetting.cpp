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
    client::IoBuffer payload = command(StageRequest::Fight);
    payload.writeShort(m_challenge);
    payload.writeByte(static_cast<int>(m_props.size()));
    for (int prop : m_props)
        payload.writeShort(prop);
    choicer().writeFleets(payload);
    make<FightOrder>(m_answered)->send(ServerPort::stage, payload);
    removeFromParent();
}

void ChallengeSetting::change(Object* source, int code)
{
    if (AllianceMembership::hasEnded(code))
        return close();
    FleetSetting::change(source, code);
}
