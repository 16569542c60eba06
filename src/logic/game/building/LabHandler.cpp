/*
 * Orders the upgrade or the reset of one skill and turns the answer into the player's new level
 * and a toast. The action id given to the order decides in action() how the answer is read. A
 * reset can also be turned down within a normal answer, which then lists the learned skills that
 * stand in its way.
 */
#include "game/building/LabHandler.h"

#include "client/ActionEvent.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/Factories.h"
#include "sample/role/Player.h"
#include "sample/skill/Skill.h"

namespace {
enum Action { Upgrade = 1001, Reset };
} // namespace

std::string LabHandler::nameOf(int skill)
{
    const auto* sample = SkillFactory::instance()->getSample<Skill>(skill);
    return sample ? Global::translate(sample->getName()) : "";
}

void LabHandler::upgrade() { order(ServerPort::lab, command(LabRequest::Upgrade).number16(m_skill), Upgrade); }

void LabHandler::reset()
{
    order(ServerPort::lab, command(LabRequest::Reset).number16(m_skill).number16(Global::player->getLabSkillLevelBySid(m_skill)), Reset);
}

void LabHandler::refuseReset(const std::vector<int>& learned)
{
    std::string names;
    // The separator goes in front of every name but the first.
    for (int skill : learned)
        names += (names.empty() ? "" : ", ") + nameOf(skill);
    showDialog("no_reset", names);
}

void LabHandler::action(client::ActionEvent& event)
{
    client::IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    if (event.actionId() == Reset)
        return resetDone(*reply);
    // The level comes from the answer and isn't counted up here.
    int level = reply->readUnsignedByte();
    Global::player->setLabSkillLevelBySid(m_skill, level);
    toast("lab_skill_upgrade_success", nameOf(m_skill), level);
}

void LabHandler::resetDone(client::IoBuffer& reply)
{
    // The flag decides what follows: one byte with the new level, or a count and that many skills
    // of two bytes each.
    if (reply.readBoolean()) {
        Global::player->setLabSkillLevelBySid(m_skill, reply.readUnsignedByte());
        return toast("lab_skill_reset_success", nameOf(m_skill));
    }
    std::vector<int> learned;
    for (int count = reply.limitCount(reply.readUnsignedShort(), 2); count > 0; --count)
        learned.push_back(reply.readUnsignedShort());
    refuseReset(learned);
}
