// The player's attribute bonuses and prosperity

#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "game/officer/OfficerSystem.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/building/TechnologyBuilding.h"
#include "sample/island/Island.h"
#include "sample/prop/Equipment.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"
#include "sample/service/ChapterService.h"
#include "sample/service/Service.h"
#include "sample/skill/Skill.h"

#include <algorithm>

using namespace engine;

namespace {

// Returns how many of the thresholds the value has reached.
int levelOf(const std::vector<int>& thresholds, int value)
{
    // Searches from the highest threshold down, so the list must be in ascending order. For 10,
    // 20, 30 and a value of 25 it stops at 20, and the distance to rend() is 2. If none is
    // reached, the distance is 0.
    auto reached = std::find_if(thresholds.rbegin(), thresholds.rend(), [value](int threshold) { return threshold <= value; });
    return static_cast<int>(thresholds.rend() - reached);
}

Ref<ChapterService> productBuff(int level)
{
    Ref<ChapterService> buff = ServiceFactory::instance()->create<ChapterService>(Player::boomProductBuffSid);
    if (buff)
        buff->setLevel(level);
    return buff;
}

} // namespace

// Rebuilds the whole table from its sources. It is cleared first, so that a skill or buff the
// player has lost leaves nothing behind.
void Player::resetAdjustment()
{
    AttrAdjustment& table = *m_attrAdjustment;
    table.clear();
    // Only the first research building counts. The vector also holds the reference that keeps it
    // alive during the loop.
    std::vector<Ref<Building>> research = m_island->getBuildingByType(Building::Research);
    if (auto* building = research.empty() ? nullptr : as<TechnologyBuilding>(research.front()))
        for (const auto& [sid, technology] : building->getResearchTech())
            technology->setChangeValue(table);
    for (const Ref<Service>& service : m_serviceArray) {
        service->setChangeValue(table);
        if (service->getSkillSid() <= 0)
            continue;
        // The service's skill is created just for this pass, and no one keeps it afterwards.
        if (Ref<Skill> skill = SkillFactory::instance()->create<Skill>(service->getSkillSid())) {
            skill->setLevel(0);
            skill->setChangeValue(table);
        }
    }
    for (const Ref<Skill>& skill : m_skillArray)
        skill->setChangeValue(table);
    if (const Alliance* alliance = Alliance::own())
        for (const Ref<AllianceSkill>& skill : alliance->getSkillArray())
            skill->setChangeValue(table);
    // A threshold of 0 would give level 1 even to a value of 0, hence the separate check of
    // m_boomValue.
    if (int level = getBoomProductBuffLevel(m_boomValue); m_boomValue != 0 && level > 0)
        if (Ref<ChapterService> buff = productBuff(level))
            buff->setChangeValue(table);
    for (const Ref<OfficerFormation>& formation : OfficerSystem::instance().getTheOfficerFormationArray())
        formation->setChangeValue(table);
    resetChapterBuff(&table);
}

void Player::resetChapterBuff(AttrAdjustment* table) const
{
    for (const auto& [sid, buff] : m_chapterBuff)
        buff->setChangeValue(*table);
}

// A buff the player doesn't have is created on the spot but not stored, so changing it has no
// effect on m_chapterBuff.
Ref<ChapterService> Player::getChapterBuff(int sid) const
{
    auto found = m_chapterBuff.find(sid);
    return found == m_chapterBuff.end() ? ServiceFactory::instance()->create<ChapterService>(sid) : found->second;
}

int Player::getBoomLevel(int value) { return levelOf(boomConfigerArray, value); }
int Player::getBoomProductBuffLevel(int value) { return levelOf(boomProductBuffConfigerArray, value); }
int Player::getBoomFightBuffLevel(int value) { return levelOf(boomFightBuffConfigerArray, value); }

int Player::getBoomProductBuffValue(int value)
{
    Ref<ChapterService> buff = productBuff(getBoomProductBuffLevel(value));
    return buff ? buff->getValue() : 0;
}

// Each level of the fight buff has a sid of its own, while the production buff has one sid whose
// level is set. The service here is the factory's sample, so it is only read.
int Player::getBoomFightBuffValue(int value)
{
    auto* service
        = ServiceFactory::instance()->getSample<Service>(Global::valueForLevel(boomFightBuffSidArray, getBoomFightBuffLevel(value)));
    return service ? service->getValue() : 0;
}

// Worn pieces go into a fresh table that the caller gets, and m_attrAdjustment stays untouched.
Ref<AttrAdjustment> Player::getEquipAttrAdjustment() const
{
    auto table = make<AttrAdjustment>();
    resetEquipment(table.get());
    return table;
}

// Writes on top of what the table holds, without clearing it, and needs a piece in every slot of
// the map.
void Player::resetEquipment(AttrAdjustment* table) const
{
    for (const auto& [style, slots] : m_equipped)
        for (const auto& [type, piece] : slots)
            piece->setChangeValue(*table);
}
