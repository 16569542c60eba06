/*
 * Keeps a player's officers and turns them into the bytes that the game reads. The fleet,
 * combinations, leadership and the shop's goods are not stored but worked out at each call from
 * hired and goods, so they follow a change at once. Some methods also set flags in news to mark
 * what has changed. openHouse has to run before the daily counts or the shop are used, because it
 * compares them with the clock and resets them. The write functions put numbers in a fixed order,
 * with the length before each list, and writeState joins several of them into one long message.
 */
#include "server/officers/OfficersState.h"

#include "common/ItemSid.h"
#include "common/OfficerRules.h"
#include "common/ShopTerms.h"
#include "server/Catalog.h"
#include "server/Command.h"
#include "server/LocalTime.h"
#include "server/shop/ShopOffers.h"

#include <algorithm>
#include <numeric>

namespace practice {

namespace {

using client::IoBuffer;

// Periods are counted from clock time 0: at 100000, 100000 / 28800 gives period 3, which ends at 4
// * 28800 = 115200.
constexpr int shopPeriod = 8 * 3600;

constexpr int awakened = 100; // difference between the sids of an awakened officer and of the same officer before
constexpr const char* kindsFactory = "GeneralsFactory";

} // namespace

// An officer may only be stored with a sid that the catalogue has, because the pointer from find
// is dereferenced at once.
const Template& OfficerState::data() const { return *Catalog::shipped().find(kindsFactory, sid); }

void OfficerState::write(IoBuffer& buffer) const
{
    for (int number : { id, sid, rank, level, exp })
        buffer.writeInt(number);
    buffer.writeByte(static_cast<int>(superChips.size()));
    for (int chip : superChips)
        buffer.writeShort(chip);
}

void OfficerState::takeSuperChips()
{
    constexpr int slots = 6, chipsOfASlot = 1000;
    // An officer who already has chips is passed over, so a second call neither adds six more nor
    // resets raised ones.
    if (level < OfficerRules::superChipLevel || !superChips.empty())
        return;
    // The slots get 1000, 2000 and so on up to 6000, so each starts with a sid of its own.
    for (int slot = 1; slot <= slots; ++slot)
        superChips.push_back(chipsOfASlot * slot);
}

OfficerState& OfficersState::add(int sid, int rank, int level)
{
    // Ids start at 1, and removing an officer does not free his id. The reference holds only until
    // hired grows or shrinks.
    OfficerState& officer = hired.emplace_back(OfficerState { .id = ++lastId, .sid = sid, .rank = rank, .level = level });
    officer.takeSuperChips();
    // insert reports true only for a sid that was not yet known, so a second officer of a kind
    // leaves the field guide unmarked.
    news.fieldGuide |= known.insert(sid).second;
    news.formations = true; // the new officer may complete a formation
    return officer;
}

std::vector<int> OfficersState::spareCopies(const OfficerState& officer, int count) const
{
    // An awakened officer uses up copies of the kind he was before; otherwise his own sid is the
    // kind.
    const int kind = officer.data().number("sidBefore", officer.sid);
    std::vector<int> copies;
    for (const OfficerState& other : hired) {
        const bool isFresh = other.level == 1 && other.exp == 0 && other.rank == 1 && other.location == 0;
        if (other.sid == kind && other.id != officer.id && isFresh && static_cast<int>(copies.size()) < count)
            copies.push_back(other.id);
    }
    // The search stops adding at count, so a shorter list means too few copies. Nothing has
    // changed yet when this throws; the caller removes the copies itself.
    if (static_cast<int>(copies.size()) < count)
        throw Refusal("officer_copiesLack");
    return copies;
}

void OfficersState::remove(const std::vector<int>& ids)
{
    // Erasing moves the officers behind the gap, so pointers into hired must not be used after
    // this call.
    std::erase_if(hired, [&ids](const OfficerState& officer) { return std::ranges::count(ids, officer.id) > 0; });
    news.formations = true;
}

OfficerState* OfficersState::find(int id)
{
    auto officer = std::ranges::find(hired, id, &OfficerState::id);
    return officer == hired.end() ? nullptr : &*officer;
}

bool OfficersState::has(int sid) const
{
    // With awakened at 100, a question about sid 12 is answered by officer 12 or 112.
    return std::ranges::any_of(hired, [sid](const OfficerState& officer) { return officer.sid == sid || officer.sid == sid + awakened; });
}

std::vector<const OfficerState*> OfficersState::inFleet() const
{
    std::vector<const OfficerState*> officers;
    for (const OfficerState& officer : hired)
        if (officer.location > 0)
            officers.push_back(&officer);
    return officers;
}

std::set<int> OfficersState::combinations() const
{
    constexpr std::size_t members = 2;
    // For each combination, which of its officers are in the fleet. Awakened or not, an officer counts as the same one.
    std::map<int, std::set<int>> present;
    // The remainder by 100 turns 12 and 112 both into 12, so those two alone give a set of one and
    // complete nothing, while 12 and 15 complete a combination that they share.
    for (const OfficerState* officer : inFleet())
        for (int sid : officer->data().list("yokeSkillId"))
            present[sid].insert(officer->sid % awakened);
    std::set<int> complete;
    for (const auto& [sid, officers] : present)
        if (officers.size() >= members)
            complete.insert(sid);
    return complete;
}

int OfficersState::leadership() const
{
    constexpr int levelsForAShip = 5;
    std::vector<const OfficerState*> officers = inFleet();
    // Only full steps of five levels count, for each officer by himself: rarity 3 at level 14 adds
    // 3 + 14 / 5 = 5 ships.
    return std::accumulate(officers.begin(), officers.end(), 0,
        [](int sum, const OfficerState* officer) { return sum + officer->data().number("rarity") + officer->level / levelsForAShip; });
}

// The list starts at index 0, so level 1 reads entry 0.
int OfficersState::expLimit(int playerLevel) { return Catalog::shipped().rules(kindsFactory).at("expLimit", playerLevel - 1); }

// The outer max keeps a pool that is already above the limit: with a limit of 100, 95 + 10 becomes
// 100, but 120 + 10 stays 120.
void OfficersState::addExp(int feats, int playerLevel) { expPool = std::max(expPool, std::min(expPool + feats, expLimit(playerLevel))); }

void OfficersState::openHouse(int now)
{
    // exchange stores the new day and hands back the old one, so the counts are reset once, at the
    // first call of a new day.
    if (std::exchange(day, dayOf(now)) != dayOf(now)) {
        boxes.clear();
        duels = 0;
        news.mines |= std::exchange(deepDigs, 0) > 0;
        renewals = 0;
        news.state = true;
    }
    // The period has its own test, since its bounds need not fall on local midnight. After several
    // missed periods the goods still move on by only one step.
    if (std::exchange(period, now / shopPeriod) != now / shopPeriod)
        renewGoods();
}

void OfficersState::renewGoods()
{
    // goodsOf picks by this counter. bought has to be emptied along with it, because it holds
    // places in the old list.
    ++goods;
    bought.clear();
    news.goods = true;
}

// openHouse acts both at the end of a period and at midnight, so the earlier one counts. period
// must be up to date here.
int OfficersState::nextOpening(int now) const { return std::min((period + 1) * shopPeriod, now + secondsToMidnight(now)); }

std::vector<OfficerGood> goodsOf(const OfficersState& state)
{
    constexpr int chipsInAGood = 5;
    // A good costs this percentage of its worth in gems, as spirit. That makes an officer's chips dearer than what his dismissal
    // brings.
    constexpr int spiritShare = 12;
    std::vector<OfficerGood> goods;
    auto add = [&goods](RewardState content, bool isForGems) {
        // The max keeps a good from costing nothing when its share of the worth comes to 0.
        int price = std::max(priceOf({ content }, isForGems ? quartermasterShare : spiritShare), 1);
        goods.push_back({ content, isForGems ? 0 : price, isForGems ? price : 0 });
    };
    for (const auto& [quality, kinds] : kindsByQuality()) {
        // Each quality goes round its own list: with goods at 7 and five kinds, 7 % 5 picks index
        // 2. A list must not be empty, as a remainder by 0 is undefined.
        int kind = kinds[static_cast<std::size_t>(state.goods) % kinds.size()];
        add({ RewardType::Officer, chipsInAGood, kind + OfficersState::chipSid }, quality == 4);
    }
    // The chips take places 0 to 3, and these two items 4 and 5. bought refers to these places, so
    // the order has to stay the same while goods does.
    add({ RewardType::Item, 3, ItemSid::recruitingWarrant }, true);
    add({ RewardType::Item, 2, ItemSid::chipBlank }, false);
    return goods;
}

const std::map<int, std::vector<int>>& kindsByQuality()
{
    // The lists are read from the catalogue at the first call and then kept, so the returned
    // reference stays valid.
    static const std::map<int, std::vector<int>> kinds = [] {
        std::map<int, std::vector<int>> byQuality;
        for (int quality = 1; quality <= 4; ++quality)
            byQuality[quality] = Catalog::shipped().rules(kindsFactory).list("rarity_" + std::to_string(quality));
        return byQuality;
    }();
    return kinds;
}

void writeOfficers(IoBuffer& buffer, const std::vector<const OfficerState*>& officers)
{
    buffer.writeInt(static_cast<int>(officers.size()));
    for (const OfficerState* officer : officers)
        officer->write(buffer);
}

void writePlaces(IoBuffer& buffer, const OfficersState& state)
{
    std::vector<const OfficerState*> officers = state.inFleet();
    buffer.writeShort(static_cast<int>(officers.size()));
    for (const OfficerState* officer : officers) {
        buffer.writeInt(officer->id);
        buffer.writeShort(officer->location);
    }
}

void writeCombinations(IoBuffer& buffer, const OfficersState& state)
{
    std::set<int> combinations = state.combinations();
    buffer.writeInt(state.leadership());
    buffer.writeInt(static_cast<int>(combinations.size()));
    for (int sid : combinations)
        buffer.writeShort(sid);
}

void writeShop(IoBuffer& buffer, const OfficersState& state)
{
    std::vector<OfficerGood> goods = goodsOf(state);
    // This is the end of the period without regard to midnight, unlike nextOpening, since a new
    // day alone does not change the goods.
    buffer.writeInt((state.period + 1) * shopPeriod);
    buffer.writeShort(static_cast<int>(goods.size()));
    for (int id = 0; const OfficerGood& good : goods) {
        buffer.writeByte(good.content.type == RewardType::Officer ? OfficerGoodType::Chips : OfficerGoodType::Item);
        buffer.writeShort(good.content.sid);
        buffer.writeByte(static_cast<int>(good.content.amount));
        buffer.writeShort(good.spirit);
        buffer.writeShort(good.gems);
        buffer.writeBoolean(!state.bought.contains(id++));
    }
    buffer.writeByte(OfficersState::renewalsADay - state.renewals);
}

void writeFieldGuide(IoBuffer& buffer, const OfficersState& state)
{
    buffer.writeShort(static_cast<int>(state.known.size()));
    for (int sid : state.known)
        buffer.writeShort(sid);
}

void writeFormations(IoBuffer& buffer, const OfficersState& state)
{
    using enum FormationStage::Stage;
    const auto& all = Catalog::shipped().all("generalsAtlasFactory");
    buffer.writeByte(static_cast<int>(all.size()));
    for (const auto& [sid, data] : all) {
        auto active = state.formations.find(sid);
        const bool isActive = active != state.formations.end();
        // A FormationState starts at level 1 by default, so level 0 is given here to mark one that
        // is not active.
        const FormationState formation = isActive ? active->second : FormationState { 0 };
        buffer.writeShort(sid);
        buffer.writeByte(formation.level);
        buffer.writeInt(formation.exp);
        buffer.writeByte(isActive ? Active : isComplete(state, data) ? CanActivate : Locked);
        std::vector<int> members = data.list("generalSids");
        buffer.writeByte(static_cast<int>(members.size()));
        for (int member : members) {
            buffer.writeShort(member);
            // An active formation shows all its members as present, even if the player no longer
            // has one of them.
            buffer.writeByte(isActive || state.has(member));
        }
    }
}

bool isComplete(const OfficersState& state, const Template& formation)
{
    return std::ranges::all_of(formation.list("generalSids"), [&state](int member) { return state.has(member); });
}

void writeState(IoBuffer& buffer, const OfficersState& state, int now)
{
    buffer.writeInt(state.expPool);
    buffer.writeLongLong(state.spirit);
    const auto& boxes = Catalog::shipped().all("generalsBoxFactory");
    buffer.writeByte(static_cast<int>(boxes.size()));
    for (const auto& [sid, box] : boxes) {
        buffer.writeShort(sid);
        buffer.writeByte(entryOf(state.boxes, sid));
    }
    // These zeros carry nothing from the state, but without them all later fields would move
    // forward.
    for (int unused = 3; unused > 0; --unused)
        buffer.writeInt(0);
    std::vector<const OfficerState*> officers;
    for (const OfficerState& officer : state.hired)
        officers.push_back(&officer);
    writeOfficers(buffer, officers);
    writePlaces(buffer, state);
    std::vector<RewardState> chips;
    for (auto [sid, count] : state.chips)
        chips.push_back({ RewardType::Officer, count, sid });
    writeChips(buffer, chips);
    buffer.writeByte(static_cast<int>(state.readings.size()));
    for (auto [shelf, end] : state.readings) {
        buffer.writeShort(shelf);
        // The state keeps the time when a book will be finished, while the game gets the seconds
        // left, or 0 once it is done.
        buffer.writeInt(std::max(end - now, 0));
    }
    writeCombinations(buffer, state);
    buffer.writeShort(state.guideMark);
    buffer.writeBoolean(state.hasSkippedGuide);
    buffer.writeBoolean(!state.hasSearchedTen);
    writeShop(buffer, state);
    buffer.writeByte(state.duels);
    buffer.writeByte(static_cast<int>(state.duelStars.size()));
    for (auto [duel, stars] : state.duelStars) {
        buffer.writeShort(duel);
        buffer.writeByte(stars);
    }
    writeFieldGuide(buffer, state);
    // takeSuperChips does not set hasSuperChips, so the officers themselves have to be searched
    // too.
    buffer.writeBoolean(
        state.hasSuperChips || std::ranges::any_of(state.hired, [](const OfficerState& officer) { return !officer.superChips.empty(); }));
}

void writeMines(IoBuffer& buffer, const OfficersState& state)
{
    buffer.writeInt(state.deepDigs);
    buffer.writeBoolean(state.mine != 0);
    if (state.mine != 0) {
        buffer.writeShort(state.mine);
        buffer.writeInt(state.mineStart);
    }
    // stockOf can leave entries of 0 in the map. They are skipped below, so they must not be
    // counted here either, or the reader would expect too many entries.
    const auto held = std::ranges::count_if(state.materials, [](const auto& entry) { return entry.second > 0; });
    buffer.writeByte(static_cast<int>(held));
    for (auto [sid, count] : state.materials) {
        if (count == 0)
            continue;
        buffer.writeShort(sid);
        buffer.writeInt(count);
    }
}

void writeChips(IoBuffer& buffer, const std::vector<RewardState>& chips)
{
    buffer.writeShort(static_cast<int>(chips.size()));
    for (const RewardState& entry : chips) {
        buffer.writeInt(entry.sid);
        buffer.writeInt(static_cast<int>(entry.amount));
    }
}

} // namespace practice
