/*
 * Adds what a player's officers bring to his side of a battle. For each officer in the fleet,
 * addOfficers() works out his attributes from level, rank and super chips and adds them to the
 * place where he stands, then adds his skill and the combinations he belongs to. At the end come
 * the formations that help certain types of ships. Everything is added to what the BattleSide
 * already holds.
 */
#include "common/AttributeId.h"
#include "common/OfficerSkill.h"
#include "kit/str_kit.h"
#include "server/officers/OfficersState.h"
#include "server/sea/Battle.h"

#include <cmath>

namespace practice {

namespace {

using enum AttributeId::OfShips;

// The attributes of battles that officers raise, in the order of the tables in the officers' data
constexpr int attributes[] { Attack, Defence, Life, Accuracy, Evasion, Critical, Steadiness, Cargo };

// The result has eight values whatever the text holds: "3,5" gives 3, 5 and six zeros, and surplus
// values are ignored. Thus the tables can be added up by index.
std::vector<double> fractions(const Template& data, const char* name)
{
    std::vector<double> values(std::size(attributes));
    std::size_t i = 0;
    for (const std::string& value : str_kit::split(data.text(name), ","))
        if (i < values.size())
            values[i++] = std::atof(value.c_str());
    return values;
}

std::vector<double> attributesOf(const OfficerState& officer)
{
    const Template& data = officer.data();
    std::vector<double> values = fractions(data, "basicOfBasic");
    const std::vector<double> growth = fractions(data, "addOfBasic");
    const std::vector<double> others = fractions(data, "basicOfAdds");
    const std::vector<double> othersGrowth = fractions(data, "addOfAdds");
    const int ranks = officer.rank - 1;
    // Growth counts once for each level after the first, plus 1 for the second rank, 2 for the
    // third and so on. At level 10 and rank 3 that makes 9 + 2 * 3 / 2 = 12 times. The growth of
    // the second table depends on rank and rarity only.
    for (std::size_t i = 0; i < values.size(); ++i)
        values[i] += growth[i] * (officer.level - 1 + ranks * officer.rank / 2.0) + others[i]
            + othersGrowth[i] * ranks * data.fraction("coefficientRarity");
    // The values of a chip follow the same order of attributes. A sid that the catalogue doesn't
    // know adds nothing.
    for (int sid : officer.superChips)
        if (const Template* chip = Catalog::shipped().find("generalEquipmentFactory", sid))
            for (std::size_t i = 0; double more : fractions(*chip, "valueAdd"))
                values[i++] += more;
    return values;
}

// Adds what two officers bring who belong together: one attribute of all ships rises. The combination's sid tells which.
void addCombination(BattleSide& side, int sid, int quality)
{
    // The sids go round these four: 1 and 5 raise Attack, 2 raises Evasion. Quality 3 adds 6 at
    // every place.
    constexpr int helped[] { Attack, Evasion, Defence, Life };
    for (int slot = 0; slot < OfficersState::places; ++slot)
        side.ofPlaces[{ slot, helped[(sid - 1) % 4] }] += 2 * quality;
}

// Adds the skill that an awakened officer has, which depends on his craft.
void addAwakened(BattleSide& side, int craft)
{
    constexpr std::pair<BattleSide::Skill, int> awakened[] = { { BattleSide::Thunderclap, 10 }, { BattleSide::LastPlank, 1 },
        { BattleSide::FairWind, 10 }, { BattleSide::FullHolds, OfficerSkill::awakenedFullHolds } };
    // Crafts count from 1. The caller comes here only if the craft isn't 0, which would reach
    // before the table.
    auto [skill, amount] = awakened[craft - 1];
    side.skills[skill] += amount;
}

} // namespace

void addOfficers(const PlayerState& player, BattleSide& side)
{
    const OfficersState& officers = player.part<OfficersState>();
    // A copy from which each combination is erased once it is added, so it doesn't count again for
    // the second partner.
    std::set<int> combinations = officers.combinations();
    for (const OfficerState* officer : officers.inFleet()) {
        side.officers.push_back(*officer);
        std::vector<double> values = attributesOf(*officer);
        // Rounds only the finished sum, so that small fractions of growth aren't lost on the way.
        // Locations count from 1, places in battle from 0.
        for (std::size_t i = 0; i < values.size(); ++i)
            side.ofPlaces[{ officer->location - 1, attributes[i] }] += static_cast<int>(std::lround(values[i]));
        // sid of the officer's kind before his awakening; 0 if he isn't awake
        const int before = officer->data().number("sidBefore");
        if (OfficerSkill skill = OfficerSkill::of(officer->data().text("skill")); skill.craft) {
            side.skills[static_cast<std::size_t>(skill.craft - 1)] += skill.percent;
            if (before)
                addAwakened(side, skill.craft);
        }
        // A combination is as strong as the officer's rarity before his awakening, so awakening
        // him doesn't change it.
        const Template& plain = before ? *Catalog::shipped().find("GeneralsFactory", before) : officer->data();
        for (int sid : officer->data().list("yokeSkillId"))
            if (combinations.erase(sid))
                addCombination(side, sid, plain.number("rarity"));
    }
    // Type 0 is left out, because bonus() in OfficersArea.cpp already counts those formations. For
    // the others the type is the attribute that rises, and the list names the ship types.
    for (const auto& [sid, formation] : officers.formations)
        if (const Template* data = Catalog::shipped().find("generalsAtlasFactory", sid); int attribute = data->number("type"))
            for (int shipType : data->list("skillBaseType"))
                side.bonuses[{ shipType, attribute }] += data->at("effectSize", formation.level - 1);
}

} // namespace practice
