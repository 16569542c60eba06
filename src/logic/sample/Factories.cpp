/*
 * Registers the factories of Factories.h under their CLASS_NAME during static initialization.
 */
#include "sample/Factories.h"

#include "classLoad/ClassLoader.h"

namespace {

// The pack expands to one Delegating for each factory, held in a tuple. A further factory needs
// only its type in the list below, and a CLASS_NAME.
template <class... Factories> struct Registered {
    std::tuple<Delegating<Factories>...> factories { Delegating<Factories>(Factories::CLASS_NAME)... };
};
const Registered<PreConditionFactory, BuildingFactory, IslandFactory, PropFactory, EquipmentFactory, TechnologyFactory, SkillFactory,
    ServiceFactory, TaskFactory, AchievementFactory, CheckPointFactory, ChallengeFactory, HeadIconFactory, FrameFactory, OfficerFactory,
    OfficerEquipFactory, OfficerFormationFactory, OfficerBoxFactory, spySystemFactory, spySkillFactory, ActivityFactory, MarivoPointFactory,
    ProgreesivePointFactory, TreasureIslandFactory, The_ship_of_war_Factory, AllianceWarFactory, NewAllianceWarFactory, TittleSystemFactory,
    VIPPackageFactory>
    registered;

} // namespace
