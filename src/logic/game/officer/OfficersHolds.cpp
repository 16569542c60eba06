/*
 * Adds up two kinds of bonus from the officers in the fleet: cargo attributes, rounded one by one,
 * count just for officers standing in `place`, while full-holds skills count wherever their owner
 * stands.
 */
#include "game/officer/OfficersHolds.h"

#include "common/OfficerSkill.h"
#include "game/officer/OfficerSystem.h"

#include <cmath>

using namespace engine;

int officersHolds(int place)
{
    int percent = 0;
    for (const Ref<OfficerInfo>& officer : OfficerSystem::instance().getTheOfficersInUseArray()) {
        if (officer->getTheLocation() == place)
            for (const OfficerInfo::Attribute& raised : officer->getTheAllAttributeAdditionArray())
                if (raised.name == "officer_cargo")
                    percent += static_cast<int>(std::lround(raised.value));
        // An officer with a nonzero sid from before his awakening adds awakenedFullHolds to each
        // such skill.
        for (const OfficerInfo::Skill& known : officer->getTheSkillInfoArray())
            if (OfficerSkill skill = OfficerSkill::of(known.description); skill.craft == OfficerSkill::fullHolds)
                percent += skill.percent + (officer->getBeforeAwakeSid() ? OfficerSkill::awakenedFullHolds : 0);
    }
    return percent;
}
