/*
 * Asks the server to raise a skill and repeats the change on the local player only after a reply.
 * The books, the level and the adjustments are settled before the global listeners hear of it.
 */
#include "game/main/SkillHandler.h"

#include "client/ActionEvent.h"
#include "common/ItemSid.h"
#include "common/ServerPort.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/GuideManager.h"
#include "sample/Factories.h"
#include "sample/role/Player.h"
#include "sample/skill/Skill.h"

using namespace engine;

void SkillHandler::levelUpSkill()
{
    client::IoBuffer payload;
    payload.writeShort(m_sid);
    order(ServerPort::skill, payload, eventLevelUp);
}

void SkillHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    Ref<Skill> skill = Global::player->getSkill(m_sid);
    bool isNew = !skill;
    // A skill that the player lacks is created here and starts at level 1; a known one rises by
    // one, say from 4 to 5.
    if (isNew)
        skill = SkillFactory::instance()->create<Skill>(m_sid);
    if (!skill)
        return;
    Global::player->removeProp(ItemSid::skillBook, skill->getPropRequire());
    skill->setLevel(isNew ? 1 : skill->getLevel() + 1);
    if (isNew)
        Global::player->addSkill(skill);
    Global::player->resetAdjustment();
    Global::globalListenerList->changeO(this, eventLevelUp, skill.get());
    if (!GuideManager::checkGuide())
        fire(eventGuide, this);
}
