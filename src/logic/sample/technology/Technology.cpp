/*
 * Tells what the next level of a technology costs and requires, using the current level as the
 * index into lists shared with the template. To start research, deductResearchResource tests
 * everything and then takes the price; payBackResearchResource returns it. Neither changes the
 * level: finish() does, and from then on the same getters give the price of the following level.
 */
#include "sample/technology/Technology.h"

#include "client/IoBuffer.h"
#include "engine/base/Log.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/building/PreCondition.h"
#include "sample/role/Player.h"

using namespace engine;

Ref<Technology> Technology::bytesReadTechnology(client::IoBuffer* buffer)
{
    int sid = buffer->readUnsignedShort();
    int level = buffer->readUnsignedByte(); // reads the level also where this client doesn't know the technology
    Ref<Technology> technology = TechnologyFactory::instance()->create<Technology>(sid);
    if (check(technology, "bad Technology sid,the sample is NULL!"))
        technology->m_level = level;
    return technology;
}

// Takes the level alone, so the sid must already have been read from the buffer.
void Technology::bytesRead(client::IoBuffer* buffer) { m_level = buffer->readUnsignedByte(); }

int Technology::getMoneyConsume() const { return Global::valueAtIndex(m_levels->moneyConsumeArray, m_level); }
int Technology::getMetalConsume() const { return Global::valueAtIndex(m_levels->metalConsumeArray, m_level); }
int Technology::getOilConsume() const { return Global::valueAtIndex(m_levels->oilConsumeArray, m_level); }
int Technology::getSiliconConsume() const { return Global::valueAtIndex(m_levels->siliconConsumeArray, m_level); }
int Technology::getUraniumConsume() const { return Global::valueAtIndex(m_levels->uraniumConsumeArray, m_level); }
int Technology::getGemConsume() const { return Global::valueAtIndex(m_levels->gemNumArray, m_level); }
int Technology::getTimeConsume() const { return Global::valueAtIndex(m_levels->timeConsumeArray, m_level); }
int Technology::getExpReward() const { return Global::valueAtIndex(m_levels->expRewardArray, m_level); }
int Technology::getPropConsume() const { return Global::valueAtIndex(m_levels->propConsumeSids, m_level); }
int Technology::getPreconditionSid() const { return Global::valueAtIndex(m_levels->preconditionArray, m_level); }

std::vector<int> Technology::getPropConsumeArray() const
{
    // The list holds a sid followed by a count: sid 57 gives {57, 1}. Sid 0 stands for no prop and
    // gives an empty list.
    int sid = getPropConsume();
    return sid ? std::vector<int> { sid, 1 } : std::vector<int>();
}

// Only compares and takes nothing. Owning exactly the price is enough: 100 money pays for a cost
// of 100. Where the level costs no prop, the player's props aren't asked about.
bool Technology::checkResearchResource(Player* player) const
{
    return player->getMoney() >= getMoneyConsume() && player->getMetal() >= getMetalConsume() && player->getOil() >= getOilConsume()
        && player->getSilicon() >= getSiliconConsume() && player->getUranium() >= getUraniumConsume()
        && player->getGemNum() >= getGemConsume() && (getPropConsume() == 0 || player->checkOwnProp(getPropConsume(), 1));
}

bool Technology::deductResearchResource(Player* player) const
{
    // A sid without a template counts as no precondition. All tests come before the first payment,
    // so a refusal never leaves the price half paid.
    auto* condition = PreConditionFactory::instance()->getSample<PreCondition>(getPreconditionSid());
    if ((condition && !condition->check(player)) || !checkResearchResource(player))
        return false;
    player->pay(*this, 1);
    if (getPropConsume())
        player->removeProp(getPropConsume(), 1);
    return true;
}

bool Technology::payBackResearchResource(Player* player) const
{
    // The price is worked out anew from the current level, so this has to run at the level at
    // which it was paid. After finish() it would return the price of the next level instead.
    player->pay(*this, -1);
    if (getPropConsume())
        player->addProp(getPropConsume(), 1);
    return true;
}

// Values are looked up with valueForLevel, but prices with valueAtIndex, so don't swap one for the
// other.
int Technology::getValue() const { return Global::valueForLevel(m_levels->values, m_level); }

void Technology::setChangeValue(AttrAdjustment& table) const
{
    // Attribute type 0 means that there is none, and the value is then added under the base type
    // alone.
    if (m_attributeType != 0)
        table.add(m_baseType, m_attributeType, getValue(), m_isFix);
    else
        table.add(m_baseType, getValue(), m_isFix);
}

std::string Technology::toString() const { return Sample::toString() + ",[level=" + std::to_string(m_level) + "]"; }
