/*
 * Changes or adds one skill of an officer, in his own skills or in his combo skills.
 */
#include "sample/officer/OfficerInfo.h"

#include <algorithm>

void OfficerInfo::setOneSkillInfoDictWithSkillSid_Description_IsActive_IsComboSkill(
    int sid, const std::string& description, bool isActive, bool isCombo, bool onlyExisting)
{
    // A reference, so the changes below reach the member itself.
    std::vector<Skill>& skills = isCombo ? m_theComboSkillInfoArray : m_theSkillInfoArray;
    auto skill = std::ranges::find(skills, sid, &Skill::sid);
    if (skill == skills.end()) {
        if (onlyExisting)
            return;
        // Inserting can move the whole vector, so the iterator is taken anew from insert before it
        // is used below.
        skill = skills.insert(skill, Skill { .sid = sid });
    }
    // A skill just added with an empty description keeps an empty one.
    if (!description.empty())
        skill->description = description;
    skill->isActive = isActive;
}
