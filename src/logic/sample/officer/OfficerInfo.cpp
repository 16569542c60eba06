/*
 * Builds officers from a template, a rank and a level, and reads them from the server's messages.
 * The readers pass through myCreateOneOfficerInfoWithSid_Rank_Level(), which works out costs and
 * attributes, and then add what only the message knows, such as id, experience and super chips.
 * updateWithAnotherOfficerInfo() carries such data into an existing object: it replaces m_told
 * whole but merges attributes and skills entry by entry. Attribute lists and the value lists of
 * chips share one order, so an index means the same attribute in each.
 */
#include "sample/officer/OfficerInfo.h"

#include "client/IoBuffer.h"
#include "game/officer/OfficerSystemRules.h"
#include "kit/ClampToInt.h"
#include "kit/FindIn.h"
#include "sample/Factories.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

// Entries count from 1: in a table of 3, number 3 gives the last entry and number 4 gives -1,
// which means that there is no further step.
int needAt(const std::vector<int>& table, int number)
{
    return number < 1 || number > static_cast<int>(table.size()) ? -1 : table[static_cast<std::size_t>(number - 1)];
}

float valueAt(const std::vector<float>& table, std::size_t attribute) { return attribute < table.size() ? table[attribute] : 0; }

// Matches by name. Attributes that the other list lacks keep their old values.
void mergeAttributes(std::vector<OfficerInfo::Attribute>& attributes, const std::vector<OfficerInfo::Attribute>& others)
{
    for (const OfficerInfo::Attribute& other : others) {
        auto own = std::ranges::find(attributes, other.name, &OfficerInfo::Attribute::name);
        if (own == attributes.end())
            attributes.push_back(other);
        else
            *own = other;
    }
}

} // namespace

Ref<OfficerInfo> OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(int sid, int rank, int level)
{
    auto officer = make<OfficerInfo>();
    auto* kind = OfficerFactory::instance()->getSample<OfficerInfo>(sid);
    if (kind)
        officer->updateWithAnotherOfficerInfo(*kind);
    // These follow the copy from the template, which would otherwise overwrite them with its own
    // values.
    officer->setTheSid(sid);
    officer->setRank(rank);
    officer->setLevel(level);
    if (!kind)
        return officer;
    // The tables are read from the template because updateWithAnotherOfficerInfo() doesn't copy
    // them to the new officer.
    officer->setExpForLevelUp(needAt(kind->m_expRequiredForLevelUpArray, level));
    officer->setCardsNumberNeededToPromoteRank(needAt(kind->m_promoteRankCardsNumberNeededArray, rank));
    officer->setGoldNumberNeededToPromoteRank(needAt(kind->m_promoteRankGoldNumberNeededArray, rank));
    officer->setOfficerLevelNeededToPromoteRank(needAt(kind->m_promoteRankOfficerLevelNeededArray, rank));

    const std::vector<std::string>& names = OfficerSystemRules::attributeNameArray;
    const std::vector<std::string>& icons = OfficerSystemRules::attributeIconImgNameArray;
    for (std::size_t i = 0; i < names.size(); ++i) {
        const std::string icon = i < icons.size() ? icons[i] : "";
        const float growth = valueAt(kind->m_basicAttributeGrowthValueArray, i);
        const float byLevel = growth * (static_cast<float>(level) - 1);
        const float byRank = growth * (static_cast<float>(rank) - 1) * static_cast<float>(rank);
        // Rank counts by triangular numbers. With base 10, growth 2, level 5 and rank 3, it is 10
        // + 2 * 4 + 2 * 2 * 3 * 0.5 = 24.
        const double basic = static_cast<double>(valueAt(kind->m_basicAttributeBaseValueArray, i)) + byLevel + byRank * 0.5;
        officer->m_theBasicAttributeInfoArray.push_back({ names[i], static_cast<float>(basic), icon });
        // Level plays no part here. With base 5, growth 1, factor 2 and rank 3, it is 5 + 1 * 2 *
        // 2 = 9.
        float extra = valueAt(kind->m_extraAttributeBaseValueArray, i)
            + valueAt(kind->m_extraAttributeGrowthValueArray, i) * (static_cast<float>(rank) - 1) * kind->m_extraAttributeGrowthFactor;
        officer->m_theExtraAttributeInfoArray.push_back({ names[i], extra, icon });
    }
    return officer;
}

Ref<OfficerInfo> OfficerInfo::createChips(int sid, int count)
{
    // Starts from the officer's own kind at rank 1 and level 1, so the chips carry his names and
    // pictures. Only afterwards does the sid change, for example from 7 to 1007.
    Ref<OfficerInfo> chips = myCreateOneOfficerInfoWithSid_Rank_Level(sid, 1, 1);
    // The sum is made in 64 bits, so a huge sid from a message is clamped instead of overflowing.
    const int ownSid = clampToInt(std::int64_t(sid) + chipSid);
    chips->setTheId(ownSid);
    chips->setTheSid(ownSid);
    chips->setIsChip(true);
    chips->setChipsNumber(count);
    return chips;
}

Ref<OfficerInfo> OfficerInfo::bytesReadOfficerInfo(IoBuffer* buffer)
{
    auto officer = make<OfficerInfo>();
    officer->bytesRead(buffer);
    return officer;
}

Ref<OfficerInfo> OfficerInfo::bytesReadOfficerInfoWithoutEquip(IoBuffer* buffer)
{
    auto officer = make<OfficerInfo>();
    officer->bytesReadWithoutEquip(buffer);
    return officer;
}

std::vector<Ref<OfficerInfo>> OfficerInfo::bytesReadPlaces(IoBuffer* buffer)
{
    std::vector<Ref<OfficerInfo>> officers;
    int places = buffer->limitCount(buffer->readUnsignedByte());
    for (int place = 0; place < places; ++place) {
        // An empty place has no more data than this flag, but still counts in the numbering of the
        // places.
        if (!buffer->readBoolean())
            continue;
        // This number and the one after the level aren't used, but must be read to reach the
        // fields behind them.
        buffer->readInt();
        int sid = buffer->readUnsignedShort();
        int rank = buffer->readUnsignedByte();
        int level = buffer->readUnsignedByte();
        buffer->readInt();
        officers.push_back(myCreateOneOfficerInfoWithSid_Rank_Level(sid, rank, level));
        officers.back()->setTheLocation(place);
        officers.back()->bytesReadEquip(buffer);
    }
    return officers;
}

void OfficerInfo::bytesRead(IoBuffer* buffer)
{
    // This must come first: it replaces m_told, and with it the list to which bytesReadEquip()
    // appends.
    bytesReadWithoutEquip(buffer);
    bytesReadEquip(buffer);
}

void OfficerInfo::bytesReadEquip(IoBuffer* buffer)
{
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 2); i > 0; --i)
        if (Ref<OfficerEquipInfo> chip = OfficerEquipInfo::create(buffer->readUnsignedShort()))
            m_told.equipInfoArray.push_back(chip);
}

void OfficerInfo::bytesReadWithoutEquip(IoBuffer* buffer)
{
    int id = buffer->readInt();
    int sid = buffer->readInt();
    int rank = buffer->readInt();
    int level = buffer->readInt();
    updateWithAnotherOfficerInfo(*myCreateOneOfficerInfoWithSid_Rank_Level(sid, rank, level));
    // The id and the experience are set after the update, which replaces both along with the rest
    // of m_told.
    setTheId(id);
    setCurExp(buffer->readInt());
}

void OfficerInfo::updateWithAnotherOfficerInfo(const OfficerInfo& other)
{
    // This includes the super chips, id and experience, so the other object must be complete in
    // these. The template's tables and growth factor stay as they are.
    m_told = other.m_told;
    mergeAttributes(m_theBasicAttributeInfoArray, other.m_theBasicAttributeInfoArray);
    mergeAttributes(m_theExtraAttributeInfoArray, other.m_theExtraAttributeInfoArray);
    updateSkillInfoArrayWithAnotherComboSkillInfoArray(true, other.m_theComboSkillInfoArray);
    updateSkillInfoArrayWithAnotherComboSkillInfoArray(false, other.m_theSkillInfoArray);
}

void OfficerInfo::setOneSkillInfoDictWithSkillSid_Description_IsActive_IsComboSkill(
    int sid, const std::string& description, bool isActive, bool isCombo, bool onlyExisting)
{
    std::vector<Skill>& skills = isCombo ? m_theComboSkillInfoArray : m_theSkillInfoArray;
    auto skill = std::ranges::find(skills, sid, &Skill::sid);
    if (skill == skills.end()) {
        if (onlyExisting)
            return;
        // Inserting may move the vector's storage, so the iterator is taken anew from insert().
        skill = skills.insert(skill, Skill { .sid = sid });
    }
    if (!description.empty())
        skill->description = description;
    // Unlike the description, this is set on each call, so a caller must pass the current state
    // even when only the text changes.
    skill->isActive = isActive;
}

void OfficerInfo::updateSkillInfoArrayWithAnotherComboSkillInfoArray(bool isCombo, const std::vector<Skill>& skills)
{
    for (const Skill& skill : skills)
        setOneSkillInfoDictWithSkillSid_Description_IsActive_IsComboSkill(skill.sid, skill.description, skill.isActive, isCombo);
}

void OfficerInfo::resetComboSkills()
{
    // The entries and their texts stay, so a later call with onlyExisting can switch a skill on
    // again.
    for (Skill& skill : m_theComboSkillInfoArray)
        skill.isActive = false;
}

// Works on a copy of the basic attributes, so repeated calls don't add up. Basic 24, extra 9 and
// two chips of 2 and 3 give 38.
std::vector<OfficerInfo::Attribute> OfficerInfo::getTheAllAttributeAdditionArray() const
{
    std::vector<Attribute> sums = m_theBasicAttributeInfoArray;
    for (std::size_t i = 0; i < sums.size(); ++i) {
        float ofChips = 0;
        for (const Ref<OfficerEquipInfo>& chip : m_told.equipInfoArray)
            ofChips += valueAt(chip->getAddValueArray(), i);
        sums[i].value = ofChips + sums[i].value + (i < m_theExtraAttributeInfoArray.size() ? m_theExtraAttributeInfoArray[i].value : 0);
        // Chips whose values add up to 0 don't mark the attribute.
        sums[i].isEquipAddAttraibute = ofChips != 0;
    }
    return sums;
}

OfficerEquipInfo* OfficerInfo::getEquipByIndex(int slot) const
{
    return findIn(m_told.equipInfoArray, slot, &OfficerEquipInfo::getIndexType);
}

bool OfficerInfo::isHaveEquip() const
{
    // The list can also hold chips of level 0, which aren't implanted and don't count.
    return std::ranges::any_of(m_told.equipInfoArray, [](const auto& chip) { return chip->getIsInUse(); });
}

bool OfficerInfo::isEquipCanLvUp() const
{
    // The level is tested as well because a chip with an empty cost list passes hasWhatItNeeds().
    return std::ranges::any_of(m_told.equipInfoArray, [](const auto& chip) { return !chip->getIsMaxLv() && chip->hasWhatItNeeds(); });
}

// The new chip goes to the end, so the list's order says nothing about slots; getEquipByIndex()
// searches by slot. It must not be null, as the other methods use each entry unchecked.
void OfficerInfo::replaceEquip(int oldSid, const Ref<OfficerEquipInfo>& chip)
{
    auto& chips = m_told.equipInfoArray;
    if (auto old = std::ranges::find(chips, oldSid, [](const auto& held) { return held->getSid(); }); old != chips.end())
        chips.erase(old);
    chips.push_back(chip);
}
