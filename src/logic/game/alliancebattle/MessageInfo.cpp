/*
 * Reads a report about the alliances' islands and puts it into words for the player. bytesRead
 * fills the fields; getSentence then chooses a numbered text by the report's type, by whether the
 * player's own alliance took part, and by which names are empty. An unknown type gives an empty
 * sentence.
 */
#include "game/alliancebattle/MessageInfo.h"

#include "client/IoBuffer.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/island/AllianceIsland.h"
#include "sample/skill/Skill.h"

namespace {

// The number completes the text's key, so 3 looks up "allianceFightReportContent3". The values
// must come in the order that this text expects.
template <class... Values> std::string sentence(int number, const Values&... values)
{
    return Global::translate("allianceFightReportContent" + std::to_string(number), values...);
}

} // namespace

void MessageInfo::bytesRead(client::IoBuffer* buffer)
{
    m_id = buffer->readInt();
    m_type = buffer->readUnsignedByte();
    m_time = buffer->readInt();
    m_islandSid = buffer->readUnsignedShort();
    m_gain = buffer->readUnsignedByte();
    m_skillSid = buffer->readUnsignedShort();
    m_attacker = buffer->readUtf();
    m_defender = buffer->readUtf();
    // The value isn't used, but it has to be read to get to the leader's name behind it.
    buffer->readBoolean();
    m_leader = buffer->readUtf();
    m_hasBattleBuff = buffer->readUnsignedByte() != 0;
}

std::string MessageInfo::getIslandName() const
{
    const auto* island = IslandFactory::instance()->getSample<AllianceIsland>(m_islandSid);
    return island ? Global::translate(island->getName()) : "";
}

// A gain has no battle. A change of holder has one only if both names are there, since otherwise
// the island was free or was given up.
bool MessageInfo::hasReplay() const { return m_type != Gain && (m_type != NewHolder || (!m_attacker.empty() && !m_defender.empty())); }

std::string MessageInfo::tellNewHolder() const
{
    bool haveAttacked = Alliance::isOwn(m_attacker);
    bool haveDefended = Alliance::isOwn(m_defender);
    // Without a defender the island was free, and without an attacker its holder has left it. What
    // remains is a conquest, told in three ways: text 4 if the player's alliance won, 7 if it lost
    // the island, and 1 if both sides are strangers.
    if (m_defender.empty())
        return haveAttacked ? sentence(3, m_leader, getIslandName()) : sentence(2, m_attacker, getIslandName());
    if (haveAttacked)
        return sentence(4, m_leader, m_defender);
    if (m_attacker.empty())
        return haveDefended ? sentence(9, m_leader, getIslandName()) : sentence(8, m_defender, getIslandName());
    return haveDefended ? sentence(7, m_attacker) : sentence(1, m_attacker, m_defender);
}

std::string MessageInfo::getSentence() const
{
    switch (m_type) {
    case NewHolder:
        return tellNewHolder();
    case FailedAttack:
        // A stranger's failed attack is told by the attacker's name alone. For the player's own
        // alliance, the flag chooses text 11 instead of 5.
        if (!Alliance::isOwn(m_attacker))
            return sentence(6, m_attacker);
        return sentence(m_hasBattleBuff ? 11 : 5, m_leader, m_defender);
    case Gain: {
        // If the sid leads to no skill, the gain is told without a skill's name.
        const auto* skill = SkillFactory::instance()->getSample<Skill>(m_skillSid);
        return skill ? sentence(10, m_gain, Global::translate(skill->getName())) : sentence(12, m_gain);
    }
    case StandOff:
        return sentence(13, m_attacker);
    }
    return {};
}
