// Reads props, ships, bags of rewards, equipment and its materials, and VIP packages.

#include "classLoad/ClassLoader.h"
#include "game/ship/FleetEquipmentSceneRules.h"
#include "parser/Attributes.h"
#include "sample/Factories.h"
#include "sample/prop/AwardObjBag.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/prop/LimiteProp.h"
#include "sample/prop/Ship.h"
#include "sample/prop/VIPPackageInfo.h"

using engine::make;

namespace {

// Fills a Prop from its data. NormalPropParser and ShipParser name this parser as their base and
// add tables of their own, so a row changed here also concerns normal props, limited props and
// ships.
struct PropParser : TableParser<PropParser, Prop> {
    static constexpr const char* CLASS_NAME = "prop";
    static constexpr const char* wrongObject = "PropParser prop==null";
    // Each row ties a key in the data to the setter that takes its value, and the setter's
    // parameter gives the type wanted: a number, a flag, a text or a list. Several keys differ
    // from their setters, such as buildExperience, which goes to setExpReward. The list from
    // propConsume holds pairs, so 2001, 3, 2002, 1 means three of 2001 and one of 2002 for each
    // piece. The table has no row for m_produceCap or the daily discount, so those values have to
    // come from elsewhere.
    static constexpr Attribute<Prop> attributes[] = {
        { "name", intoText<&Prop::setName> },
        { "description", intoText<&Prop::setDescription> },
        { "description1", intoText<&Prop::setDescription1> },
        { "style", into<&Prop::setStyle> },
        { "icon", into<&Prop::setIcon> },
        { "price", into<&Prop::setPrice> },
        { "sortId", into<&Prop::setSortId> },
        { "isUseable", into<&Prop::setIsUseable> },
        { "serviceSid", into<&Prop::setServiceSid> },
        { "moneyConsume", into<&Prop::setMoneyConsume> },
        { "metalConsume", into<&Prop::setMetalConsume> },
        { "oilConsume", into<&Prop::setOilConsume> },
        { "siliconConsume", into<&Prop::setSiliconConsume> },
        { "uraniumConsume", into<&Prop::setUraniumConsume> },
        { "gemConsume", into<&Prop::setGemConsume> },
        { "propConsume", into<&Prop::setPropConsumeArray> },
        { "timeConsume", into<&Prop::setTimeConsume> },
        { "buildExperience", into<&Prop::setExpReward> },
        { "type", into<&Prop::setType> },
        { "gemCost", into<&Prop::setGemCost> },
        { "limitLevel", into<&Prop::setLimitLevel> },
        { "UseBatch", into<&Prop::setIsBatchUsel> },
        { "UseBatchShow", into<&Prop::setUseBatchShow> },
        { "realityProp", into<&Prop::setIsRealityProp> },
        { "isJumpPage", into<&Prop::setIsJumpPage> },
        { "jumpPageType", into<&Prop::setJumpPageType> },
    };
};

// Adds two counts to what PropParser reads, so the common keys need no second listing here.
struct NormalPropParser : TableParser<NormalPropParser, NormalProp, PropParser> {
    static constexpr const char* CLASS_NAME = "normalProp";
    static constexpr const char* wrongObject = "NormalProp normalProp==null";
    static constexpr Attribute<NormalProp> attributes[] = {
        { "count", into<&NormalProp::setCount> },
        { "maxCount", into<&NormalProp::setMaxCount> },
    };
};

// Inherits the table of NormalPropParser unchanged and differs in the name of the element and in
// the object that it makes.
struct LimitePropParser : NormalPropParser {
    static constexpr const char* CLASS_NAME = "limiteProp";
    // The inherited rows call setters of NormalProp, so the object made here has to be usable as
    // one.
    engine::Ref<engine::Object> loadObj() override { return make<LimiteProp>(); }
};

// Reads a ship as a prop with more attributes: the costs of building come from the rows of
// PropParser, the fighting values and the costs of a refit from the rows here.
struct ShipParser : TableParser<ShipParser, Ship, PropParser> {
    static constexpr const char* CLASS_NAME = "ship";
    static constexpr const char* wrongObject = "ShipParser ship==null";
    // Rows that name a get method, such as the one for resist, write into the vector that the
    // method returns by reference, so these getters must go on returning the ship's own vector and
    // not a copy. The keys type and gemCost also stand in PropParser's table, but here they lead
    // to separate fields of Ship. The key upgradeShipConsume fills the refit's list, whose sids
    // can be ships or other props. No row sets m_isUpgrade or m_isAlliance, which choose how a
    // ship object is used and are not part of its data.
    static constexpr Attribute<Ship> attributes[] = {
        { "life", into<&Ship::setLife> },
        { "normalAbilitySid", into<&Ship::setAttackAbilitySid> },
        { "abilitySidArray", into<&Ship::getAbilitySidArray> },
        { "defence", into<&Ship::setDefence> },
        { "attack", into<&Ship::setAttack> },
        { "accurate", into<&Ship::setAccurate> },
        { "avoid", into<&Ship::setAvoid> },
        { "critical", into<&Ship::setCritical> },
        { "decritical", into<&Ship::setDecritical> },
        { "resist", into<&Ship::getResistArray> },
        { "type", into<&Ship::setType> },
        { "favoriteType", into<&Ship::getFavoriteTypeArray> },
        { "fightStyle", into<&Ship::setFightStyle> },
        { "attackType", into<&Ship::setAttackType> },
        { "glodCost", into<&Ship::setGlodCost> },
        { "gemCost", into<&Ship::setGemCost> },
        { "carryResource", into<&Ship::setCarryResource> },
        { "skill", into<&Ship::setSkill> },
        { "skillValue", into<&Ship::setSkillValue> },
        { "attackFactor", into<&Ship::setAttackFactor> },
        { "upgradeMetalConsume", into<&Ship::setUpgradeMetalConsume> },
        { "upgradeOilConsume", into<&Ship::setUpgradeOilConsume> },
        { "upgradeSiliconConsume", into<&Ship::setUpgradeSiliconConsume> },
        { "upgradeUraniumConsume", into<&Ship::setUpgradeUraniumConsume> },
        { "upgradeMoneyConsume", into<&Ship::setUpgradeMoneyConsume> },
        { "upgradeShipConsume", into<&Ship::getUpgradePropConsumeArray> },
        { "upgradeTimeConsume", into<&Ship::setUpgradeTimeConsume> },
        { "labSkillSid", into<&Ship::setLabSkillSid> },
        { "deck", into<&Ship::setDeckName> },
    };
};

// Reads rewards such as "1,500:8,2001,3": type and amount or, if the type needs one, type, sid and amount.
void readAwards(std::vector<AwardObj>& awards, const char* text)
{
    // The new text replaces the old rewards, so reading into the same bag twice does not double
    // them.
    awards.clear();
    forEachPiece(text, ":", [&awards](std::string_view entry) {
        std::vector<std::int64_t> parts;
        attribute::convert(entry, parts);
        // Padding with zeros makes the three reads below valid for a short entry: 1,500 becomes 1,
        // 500, 0. Numbers after the third are dropped.
        parts.resize(3);
        int type = static_cast<int>(parts[0]);
        // The type decides what the second number means, so it has to be known before the other
        // two are read.
        bool hasSid = AwardObj::hasSid(type);
        // The constructor takes the amount before the sid, the reverse of the order in the text.
        // The entry 1,500 gives type 1, amount 500 and sid 0, while 8,2001,3 gives type 8, amount
        // 3 and sid 2001.
        awards.emplace_back(type, parts[hasSid ? 2 : 1], hasSid ? static_cast<int>(parts[1]) : 0);
    });
}

struct AwardObjBagParser : TableParser<AwardObjBagParser, AwardObjBag> {
    static constexpr const char* CLASS_NAME = "awardObjBag";
    static constexpr const char* wrongObject = "AwardObjBagParser bag==null";
    // Both keys use the format of readAwards, and lambdas stand in for setters because that format
    // needs its own reading. The two lists stay apart in the bag.
    static constexpr Attribute<AwardObjBag> attributes[] = {
        { "awardArray", [](AwardObjBag& bag, const char* text) { readAwards(bag.getAwardArray(), text); } },
        { "randomAwardArray", [](AwardObjBag& bag, const char* text) { readAwards(bag.getRandomAwardArray(), text); } },
    };
};

// Stands on its own and not on PropParser, so the keys it shares with props, such as name, icon
// and limitLevel, have to be listed again.
struct EquipmentParser : TableParser<EquipmentParser, Equipment> {
    static constexpr const char* CLASS_NAME = "Equipment";
    static constexpr const char* wrongObject = "EquipmentParser Equipment==null";
    // The keys maxexp and exp are easily confused: maxexp goes through getExpArray and exp through
    // getEquipExp. Both rows name get methods, which therefore have to give access to the stored
    // value.
    static constexpr Attribute<Equipment> attributes[] = {
        { "name", into<&Equipment::setName> },
        { "icon", into<&Equipment::setIcon> },
        { "describe", into<&Equipment::setDes> },
        { "consume", into<&Equipment::setConsume> },
        { "gain", into<&Equipment::setGain> },
        { "style", into<&Equipment::setStyle> },
        { "type", into<&Equipment::setType> },
        { "nextSid", into<&Equipment::setNextSid> },
        { "steps", into<&Equipment::setSteps> },
        { "maxexp", into<&Equipment::getExpArray> },
        { "exp", into<&Equipment::getEquipExp> },
        { "maxlevel", into<&Equipment::setMaxLevel> },
        { "limitLevel", into<&Equipment::setLimitLevel> },
    };
};

// Reads the materials apart from the equipment, since the two tables send some equal keys to
// different members.
struct EquipmentMaterialParser : TableParser<EquipmentMaterialParser, EquipmentMaterial> {
    static constexpr const char* CLASS_NAME = "EquipmentMaterial";
    static constexpr const char* wrongObject = "EquipmentParser EquipmentMaterial==null";
    // Here exp goes to setExp and consume goes through getConsumeArray, while EquipmentParser
    // sends exp through getEquipExp and consume to setConsume. A row copied from one table to the
    // other therefore needs its target checked.
    static constexpr Attribute<EquipmentMaterial> attributes[] = {
        { "name", into<&EquipmentMaterial::setName> },
        { "icon", into<&EquipmentMaterial::setIcon> },
        { "describe", into<&EquipmentMaterial::setDes> },
        { "nextSid", into<&EquipmentMaterial::setNextSid> },
        { "maxCount", into<&EquipmentMaterial::setMaxCount> },
        { "levelUpNum", into<&EquipmentMaterial::setLevelUpNum> },
        { "moneyConsume", into<&EquipmentMaterial::setMoneyConsume> },
        { "exp", into<&EquipmentMaterial::setExp> },
        { "steps", into<&EquipmentMaterial::setSteps> },
        { "consume", into<&EquipmentMaterial::getConsumeArray> },
        { "moneySell", into<&EquipmentMaterial::setMoneySell> },
        { "lastSid", into<&EquipmentMaterial::setLastSid> },
    };
};

// Reads the fixed part of a package: its texts, level limits and prices.
struct VIPPackageParser : TableParser<VIPPackageParser, VIPPackageInfo> {
    static constexpr const char* CLASS_NAME = "vipDailyAndWeeklyPackage";
    static constexpr const char* wrongObject = "VIPPackageParser pVIPPackageInfo==null";
    // The key tittle is spelled as the data must spell it, so changing it here alone would lose
    // the text. The type, counts, sort order, special flag and rewards of a package have no row
    // and are set by other means.
    static constexpr Attribute<VIPPackageInfo> attributes[] = {
        { "tittle", into<&VIPPackageInfo::setTittle> },
        { "des", into<&VIPPackageInfo::setDes> },
        { "visibleMaxLv", into<&VIPPackageInfo::setVisibleMaxLv> },
        { "visibleMinLv", into<&VIPPackageInfo::setVisibleMinLv> },
        { "buyMaxLv", into<&VIPPackageInfo::setBuyMaxLv> },
        { "buyMinLv", into<&VIPPackageInfo::setBuyMinLv> },
        { "originalPrice", into<&VIPPackageInfo::setOriginalPrice> },
        { "nowPrice", into<&VIPPackageInfo::setNowPrice> },
    };
};

// Constructing these objects during static initialization hands each parser type and its element
// name to Delegating. Nothing else in this namespace refers to them, so they must stay although
// they look idle, and a new parser needs an object of its own.
Delegating<PropParser> _PropParser(PropParser::CLASS_NAME);
Delegating<NormalPropParser> _NormalPropParser(NormalPropParser::CLASS_NAME);
Delegating<LimitePropParser> _LimitePropParser(LimitePropParser::CLASS_NAME);
Delegating<ShipParser> _ShipParser(ShipParser::CLASS_NAME);
Delegating<AwardObjBagParser> _AwardObjBagParser(AwardObjBagParser::CLASS_NAME);
Delegating<EquipmentParser> _EquipmentParser(EquipmentParser::CLASS_NAME);
Delegating<EquipmentMaterialParser> _EquipmentMaterialParser(EquipmentMaterialParser::CLASS_NAME);
Delegating<VIPPackageParser> _VIPPackageParser(VIPPackageParser::CLASS_NAME);

// Holds the attributes of the equipment factory's own element, not those of a piece. The key
// limitLevel in EquipmentParser belongs to one piece, whereas here it carries levels for slots.
constexpr Attribute<EquipmentFactory> factoryAttributes[] = {
    { "limitLevel",
        [](EquipmentFactory&, const char* text) {
            // Each pair is a slot followed by its level, so 2 and 15 set the level of slot 2 to
            // 15.
            std::vector<std::array<int, 2>> pairs;
            attribute::convert(text, pairs);
            // The levels go into a static table shared by the whole program, which is why the
            // factory argument has no name. A later pair for the same slot replaces the earlier
            // one, and slots that are not mentioned are left as they were.
            for (auto [slot, level] : pairs)
                FleetEquipmentSceneRules::limitLevelDic[slot] = level;
        } },
};

} // namespace

// Takes the factory's attributes from the element alone; the context and the object play no part.
void EquipmentFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*)
{
    readAttributes(element, factoryAttributes, *this);
}
