/*
 * Declares one factory type for each kind of template, so that a caller picks the kind by type and
 * the template by sid. Each struct passes itself to FactoryInstance, which makes each base a type
 * of its own. Factories.cpp lists the structs and registers each under its CLASS_NAME. Those whose
 * elements need handling of their own override parserAttribute(); the others keep what they
 * inherit.
 */
#pragma once

#include "parser/sample/FactoryInstance.h"

// Factories whose elements contain only templates, or templates and tables:
//   PropFactory::instance()->getSample<Ship>(sid)   the template, which is shared and mustn't be changed
//   PropFactory::instance()->create<Ship>(sid)      a copy of the template
// Both return null if there is no template of that class.

struct PreConditionFactory : FactoryInstance<PreConditionFactory> {
    // A constexpr string is ready before any dynamic initialization, so the registration in
    // Factories.cpp can use it whatever the order in which source files are initialized.
    static constexpr const char* CLASS_NAME = "preConditionFactory";
};
struct BuildingFactory : FactoryInstance<BuildingFactory> {
    static constexpr const char* CLASS_NAME = "buildingFactory";
    // The signature is the same in each factory that overrides it, and the override keyword makes
    // the compiler reject one that no longer matches the base.
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
struct IslandFactory : FactoryInstance<IslandFactory> {
    static constexpr const char* CLASS_NAME = "islandFactory";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
// One factory can hold templates of several classes. The caller names the class he expects, and
// gets null if the template with that sid is of another.
struct PropFactory : FactoryInstance<PropFactory> {
    static constexpr const char* CLASS_NAME = "propFactory";
};
struct EquipmentFactory : FactoryInstance<EquipmentFactory> {
    // Starts with a capital letter, unlike most names here. The string is independent of the
    // struct's name, so renaming the struct mustn't change it.
    static constexpr const char* CLASS_NAME = "EquipmentFactory";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
struct TechnologyFactory : FactoryInstance<TechnologyFactory> {
    static constexpr const char* CLASS_NAME = "technologyFactory";
};
struct SkillFactory : FactoryInstance<SkillFactory> {
    static constexpr const char* CLASS_NAME = "skillFactory";
};
struct ServiceFactory : FactoryInstance<ServiceFactory> {
    static constexpr const char* CLASS_NAME = "serviceFactory";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
// TaskHandler::completed() creates the next daily set here and then lets it read the reply. It has
// to be a copy, because reading into the shared template would change it for everyone.
struct TaskFactory : FactoryInstance<TaskFactory> {
    static constexpr const char* CLASS_NAME = "taskFactory";
};
struct AchievementFactory : FactoryInstance<AchievementFactory> {
    static constexpr const char* CLASS_NAME = "achievementFactory";
};
struct CheckPointFactory : FactoryInstance<CheckPointFactory> {
    static constexpr const char* CLASS_NAME = "checkPointFactory";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
struct ChallengeFactory : FactoryInstance<ChallengeFactory> {
    static constexpr const char* CLASS_NAME = "challengeFactory";
};
struct HeadIconFactory : FactoryInstance<HeadIconFactory> {
    static constexpr const char* CLASS_NAME = "headIconFactory";
};
struct FrameFactory : FactoryInstance<FrameFactory> {
    static constexpr const char* CLASS_NAME = "frameFactory";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
struct OfficerFactory : FactoryInstance<OfficerFactory> {
    // Registered under a name that differs from the type's. Code uses OfficerFactory, while a
    // lookup by name needs this string.
    static constexpr const char* CLASS_NAME = "GeneralsFactory";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
struct OfficerEquipFactory : FactoryInstance<OfficerEquipFactory> {
    static constexpr const char* CLASS_NAME = "generalEquipmentFactory";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
// Like OfficerBoxFactory, it has no parserAttribute() of its own, whereas the two officer
// factories above do.
struct OfficerFormationFactory : FactoryInstance<OfficerFormationFactory> {
    static constexpr const char* CLASS_NAME = "generalsAtlasFactory";
};
struct OfficerBoxFactory : FactoryInstance<OfficerBoxFactory> {
    static constexpr const char* CLASS_NAME = "generalsBoxFactory";
};
// Holds templates, and is separate from spySystem, which keeps the state of the player's spies.
struct spySystemFactory : FactoryInstance<spySystemFactory> {
    static constexpr const char* CLASS_NAME = "SpySystemFactory";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
struct spySkillFactory : FactoryInstance<spySkillFactory> {
    // Has no "Factory" at the end, so the name can't be derived from the type by a rule.
    static constexpr const char* CLASS_NAME = "SpySkill";
};
struct ActivityFactory : FactoryInstance<ActivityFactory> {
    static constexpr const char* CLASS_NAME = "ActivityFactory";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
struct MarivoPointFactory : FactoryInstance<MarivoPointFactory> {
    static constexpr const char* CLASS_NAME = "marivoFactory";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
struct ProgreesivePointFactory : FactoryInstance<ProgreesivePointFactory> {
    static constexpr const char* CLASS_NAME = "progreesivePointFactory";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
struct TreasureIslandFactory : FactoryInstance<TreasureIslandFactory> {
    static constexpr const char* CLASS_NAME = "treasureIslandFactory";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
struct The_ship_of_war_Factory : FactoryInstance<The_ship_of_war_Factory> {
    // Another name that can't be derived from the type.
    static constexpr const char* CLASS_NAME = "BigShipWar";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
struct AllianceWarFactory : FactoryInstance<AllianceWarFactory> {
    static constexpr const char* CLASS_NAME = "allianceWar";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
// A separate type from AllianceWarFactory, with its own name and its own parserAttribute(). A sid
// must be looked up in the factory it belongs to, as neither falls back on the other here.
struct NewAllianceWarFactory : FactoryInstance<NewAllianceWarFactory> {
    static constexpr const char* CLASS_NAME = "allianceWarNew";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
struct TittleSystemFactory : FactoryInstance<TittleSystemFactory> {
    static constexpr const char* CLASS_NAME = "tittleSystemFactory";
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
// Adds only a name, so its elements are read just as the base class does it.
struct VIPPackageFactory : FactoryInstance<VIPPackageFactory> {
    static constexpr const char* CLASS_NAME = "vipDailyAndWeeklyPackageFactory";
};
