// This file has the part of OfficerSystem that answers screens' questions: it sorts officers, and picks those who can
// be trained, awakened or dismissed.

#include "common/OfficerRules.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/guide/OfficerSystemGuideManager.h"
#include "game/login/LoginHandle.h"
#include "game/officer/OfficerSystem.h"
#include "kit/ClampToInt.h"
#include "sample/Factories.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <functional>
#include <numeric>
#include <tuple>

using namespace engine;

using Officers = OfficerSystem::Officers;

namespace {

constexpr int slotsForDismissal = 6;

// Whether the tutorial is about this officer. While it runs, he stands first in every list, so that the player finds him.
bool isGuideAbout(const OfficerInfo& officer)
{
    // Chips carry the officer's sid plus chipSid, so the two kinds compare with different values.
    // The guide counts as running while checkGuide is false.
    return officer.getTheSid() == (officer.getIsChip() ? OfficerRules::ada + OfficerInfo::chipSid : OfficerRules::ada)
        && !OfficerSystemGuideManager::checkGuide();
}

// Sorts officers by the given values, the highest ones first, but behind the one whom a tutorial is about.
template <class Values> Officers sorted(Officers officers, Values values)
{
    // The guide flag comes first in each tuple, so true with quality 1 still stands before false
    // with quality 5. Equal tuples keep the order in which they came.
    std::ranges::stable_sort(officers, std::greater(),
        [values](const Ref<OfficerInfo>& officer) { return std::tuple_cat(std::tuple(isGuideAbout(*officer)), values(*officer)); });
    return officers;
}

// Tuples compare from left to right, so quality decides first: quality 4 at level 1 stands before
// quality 3 at level 50.
auto ability(const OfficerInfo& officer)
{
    return std::tuple(officer.getQuality(), officer.getLevel(), officer.getRank(), officer.getTheSid());
}

Officers inOfficerOrder(Officers officers)
{
    return sorted(
        std::move(officers), [](const OfficerInfo& officer) { return std::tuple_cat(std::tuple(officer.getIsInUse()), ability(officer)); });
}

bool takesSuperChips(const OfficerInfo& officer) { return officer.getLevel() >= OfficerRules::superChipLevel; }

// Adds one value per id from a table of the officer's sample, not of the officer himself. Rank 1
// reads index 0 and rank 3 index 2. Ids without an officer or sample add nothing.
int sumOfTables(const OfficerSystem& system, const std::vector<int>& ids, std::vector<int>& (OfficerInfo::*table)())
{
    return std::accumulate(ids.begin(), ids.end(), 0, [&](int sum, int id) {
        const OfficerInfo* officer = system.getTheOfficerInfoWithId(id);
        auto* kind = officer ? OfficerFactory::instance()->getSample<OfficerInfo>(officer->getTheSid()) : nullptr;
        return kind ? sum + Global::costAtIndex((kind->*table)(), officer->getRank() - 1) : sum;
    });
}

} // namespace

void OfficerSystem::setLabelColor(Label* label, int quality)
{
    constexpr Color3 colors[] = { { 30, 163, 121 }, { 6, 227, 241 }, { 161, 6, 241 }, { 202, 151, 8 }, { 213, 13, 13 } };
    if (quality >= 1 && quality <= static_cast<int>(std::size(colors)))
        label->setColor(colors[quality - 1]);
}

// An event that is not listed counts as no change, so a new event that alters officers has to be
// added here.
bool OfficerSystem::changesOfficers(int code)
{
    constexpr int codes[] = { eventState, eventSummoned, eventPlaces, eventTrained, eventPromoted, eventCompiled, eventInUse,
        eventDismissed, eventAwakened, eventSuperChip, eventBox, eventFormationUpgraded, LoginHandle::eventPlayerReplaced };
    return std::ranges::find(codes, code) != std::end(codes);
}

int OfficerSystem::theExpLimit() { return Global::player ? Global::costAtIndex(expLimitArray, Global::player->getLevel() - 1) : 0; }

int OfficerSystem::getOfficerTotalFeat(const OfficerInfo& officer)
{
    auto* kind = OfficerFactory::instance()->getSample<OfficerInfo>(officer.getTheSid());
    int feats = officer.getCurExp();
    // Adds the costs of the levels already passed to the merits within the present one. At level 3
    // with 40 merits and costs of 100 and 200, the result is 340. Without a sample only the 40
    // remain.
    for (int level = 1; kind && level < officer.getLevel(); ++level)
        feats += Global::costAtIndex(kind->getExpRequiredForLevelUpArray(), level - 1);
    return feats;
}

template <class Keep> Officers OfficerSystem::officersThat(Keep keep) const
{
    Officers officers;
    for (const auto& [id, officer] : m_theOfficersDict)
        if (keep(*officer))
            officers.push_back(officer);
    return officers;
}

Officers OfficerSystem::getTheOfficersArray() const
{
    return inOfficerOrder(officersThat([](const OfficerInfo&) { return true; }));
}

Officers OfficerSystem::getTheOfficerChipsArray() const
{
    Officers chips;
    for (const auto& [sid, record] : m_theOfficerChipsDict)
        chips.push_back(record);
    return sorted(std::move(chips), [](const OfficerInfo& officer) {
        // Chips that suffice come before those that do not, whatever the quality: 30 of 30 needed
        // stand before 50 of 80.
        bool isEnough = officer.getChipsNumber() >= officer.getChipsNumberNeededToGetOfficer();
        return std::tuple(isEnough, officer.getQuality(), officer.getChipsNumber(), officer.getTheSid());
    });
}

int OfficerSystem::getTheNumberOfCardsAvailableForPromotingTheOfficerRankWithOfficerSid(int sid) const
{
    return static_cast<int>(
        officersThat([sid](const OfficerInfo& officer) { return officer.getTheSid() == sid && isRankCard(officer); }).size());
}

// An officer counts as a card only while he is untouched; a single merit or being in use rules him
// out.
bool OfficerSystem::isRankCard(const OfficerInfo& officer)
{
    return officer.getLevel() == 1 && officer.getCurExp() == 0 && officer.getRank() == 1 && !officer.getIsInUse();
}

Officers OfficerSystem::getTheOfficerArrayCanIntensifyEquip() const
{
    return sorted(officersThat(takesSuperChips), [](const OfficerInfo& officer) {
        return std::tuple_cat(std::tuple(officer.getIsInUse(), officer.isHaveEquip()), ability(officer));
    });
}

Officers OfficerSystem::getTheOfficerArrayCanAwake() const
{
    return inOfficerOrder(officersThat([](const OfficerInfo& officer) {
        // All four conditions must hold. The sample check drops officers who have no awakened
        // form. all_of is true for an empty list, so an officer without chip entries passes the
        // last one.
        return takesSuperChips(officer) && officer.getRank() >= officerAwakeNeedRank
            && OfficerFactory::instance()->getSample(officer.getOfficerAfterAwakeSid())
            && std::ranges::all_of(officer.getEquipInfoArray(), [](const auto& chip) { return chip->getIsInUse(); });
    }));
}

bool OfficerSystem::getIsHaveOfficerCanEquip() const
{
    return !officersThat([](const OfficerInfo& officer) { return takesSuperChips(officer) && officer.isEquipCanLvUp(); }).empty();
}

Officers OfficerSystem::getTheCandidateForDisbandOfficersArray() const
{
    Officers candidates = officersThat([](const OfficerInfo& officer) {
        // Rank is not tested here, unlike in isRankCard, so an officer of a higher rank at level 1
        // is a candidate too.
        return !officer.getIsInUse() && officer.getCurExp() == 0 && officer.getLevel() <= 1 && !officer.getIsAwake();
    });
    // sorted puts the highest values first, so the minus signs turn the order round: quality 1
    // becomes -1 and stands before quality 4 at -4. Apart from the guide's officer, the lowest
    // ones are thus chosen first.
    return sorted(std::move(candidates),
        [](const OfficerInfo& officer) { return std::tuple(-officer.getQuality(), -officer.getRank(), -officer.getTheSid()); });
}

Officers OfficerSystem::getTheAutoSelectedForDisbandOfficersArray() const
{
    Officers candidates = getTheCandidateForDisbandOfficersArray();
    // Nine candidates shrink to six, and four stay four. Without min, resize would fill a short
    // list up with empty references.
    candidates.resize(std::min<std::size_t>(candidates.size(), slotsForDismissal));
    return candidates;
}

int OfficerSystem::getTheExpToGetForDisbandOfficersWithOfficerIdArray(const std::vector<int>& ids) const
{
    return sumOfTables(*this, ids, &OfficerInfo::getExpForDisbandArray);
}

int OfficerSystem::getTheOfficerSpiritToGetForDisbandOfficersWithOfficerIdArray(const std::vector<int>& ids) const
{
    return sumOfTables(*this, ids, &OfficerInfo::getOfficerSpiritForDisbandArray);
}

int OfficerSystem::getTimeofTheOfficerBoxSidsAndTimeArray(int boxSid) const
{
    auto box = std::ranges::find(m_theOfficerBoxSidsAndTimeArray, boxSid, &OfficerBoxTimes::sid);
    return box == m_theOfficerBoxSidsAndTimeArray.end() ? 0 : box->times;
}

void OfficerSystem::replaceTheOfficerBoxSidsAndTimeArray(int boxSid, int times)
{
    auto box = std::ranges::find(m_theOfficerBoxSidsAndTimeArray, boxSid, &OfficerBoxTimes::sid);
    if (box != m_theOfficerBoxSidsAndTimeArray.end())
        box->times = times;
}

bool OfficerSystem::isInFieldGuide(int sid) const { return std::ranges::find(m_theOfficerFAQArray, sid) != m_theOfficerFAQArray.end(); }

const std::vector<int>& OfficerSystem::getTheOfficerRarityArray(int quality)
{
    const std::vector<int>* arrays[] = { &rarity1Array, &rarity2Array, &rarity3Array, &rarity4Array };
    // The clamp keeps the index within 0 to 3, so quality 5 also gets the fourth array and 0 the
    // first.
    return *arrays[std::clamp(quality, 1, 4) - 1];
}

std::vector<Ref<OfficerFormation>> OfficerSystem::formationsThat(OfficerFormation::State state) const
{
    std::vector<Ref<OfficerFormation>> formations;
    std::ranges::copy_if(m_theOfficerFormationArray, std::back_inserter(formations),
        [state](const auto& formation) { return formation->getIsActivate() == state; });
    return formations;
}

int OfficerSystem::getOfficerFormationState() const
{
    // The order of the states is their priority: one formation that can be activated outweighs
    // locked ones. Active is the answer only if neither kind exists, which includes an empty list.
    for (OfficerFormation::State state : { OfficerFormation::CanActivate, OfficerFormation::Locked })
        if (!formationsThat(state).empty())
            return state;
    return OfficerFormation::Active;
}

std::vector<Ref<OfficerFormation>> OfficerSystem::getOfficerFormationCanActivateArray() const
{
    return formationsThat(OfficerFormation::CanActivate);
}

std::vector<Ref<OfficerFormation>> OfficerSystem::getOfficerFormationActivateArray() const
{
    return formationsThat(OfficerFormation::Active);
}

int OfficerSystem::getOfficerArrayAddExpForFormation(const Officers& officers)
{
    // The 64-bit start value makes accumulate add in 64 bits; two values of 1,500,000,000 would
    // already overflow an int. clampToInt then fits the sum into the return type.
    return clampToInt(std::accumulate(officers.begin(), officers.end(), std::int64_t(0),
        [](std::int64_t sum, const auto& officer) { return sum + officer->getAtlasExp(); }));
}

int OfficerSystem::getTheOfficerEquipMaterialNumBySid(int sid) const
{
    // Adds up every record with this sid instead of stopping at the first one.
    return clampToInt(std::accumulate(m_theOfficerEquipMaterialArray.begin(), m_theOfficerEquipMaterialArray.end(), std::int64_t(0),
        [sid](std::int64_t sum, const auto& material) { return material->getSid() == sid ? sum + material->getCount() : sum; }));
}

int OfficerSystem::getOfficerChallengeStar(int stage) const
{
    auto stars = m_challengeStars.find(stage);
    return stars == m_challengeStars.end() ? 0 : stars->second;
}

// A worse result does not lower the mark: 3 stored and 2 new stay 3. The index operator first
// creates a missing stage with 0.
void OfficerSystem::setOfficerChallengeStar(int stars, int stage) { m_challengeStars[stage] = std::max(m_challengeStars[stage], stars); }
