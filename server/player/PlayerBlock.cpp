// How the game is told of a player: whole, and in parts.

#include "client/IoBuffer.h"
#include "kit/str_kit.h"
#include "server/Area.h"
#include "server/LocalTime.h"
#include "server/PlayerState.h"
#include "server/activities/Week.h"
#include "server/mail/Bulletins.h"
#include "server/sea/Sea.h"
#include "server/sea/Voyages.h"
#include "server/shop/ShopOffers.h"

#include <algorithm>

namespace practice {

using client::IoBuffer;

namespace {

constexpr int playerSid = 1;
constexpr int islandSid = 1;
constexpr int pushPlayer = 6, pushTask = 1, pushNewTask = 2, pushResources = 3, pushEnergy = 4, pushServices = 5, pushBag = 8,
              pushTroops = 13, pushLevel = 14, pushVoyage = 15, pushDamagedShips = 16, pushReputation = 17, pushDefence = 18,
              pushBuilding = 21, pushOffers = 26, pushChapterBuff = 33, pushAchievement = 34, pushMonthCard = 39, pushFirstPurchase = 40,
              pushOpenings = 42, pushName = 57, pushRoutes = 62, pushAlarm = 20, pushEquipment = 45;

constexpr int pushGems = 38, pushPower = 61, pushProsperity = 73, pushGiftPack = 114, pushGiftPackSold = 115;
using State = const PlayerState&;

void writeZeros(IoBuffer& buffer, int count)
{
    while (count-- > 0)
        buffer.writeByte(0);
}
template <int count> void empty(State, IoBuffer& buffer, int) { writeZeros(buffer, count); }

int left(int end, int now) { return end ? std::max(end - now, 1) : 0; }

void writeOrders(IoBuffer& buffer, const std::vector<Order>& orders, int now)
{
    writeList(buffer, &IoBuffer::writeByte, orders, [&](const Order& order) {
        buffer.writeShort(order.sid);
        buffer.writeShort(order.count);
        buffer.writeInt(order.seconds);
        buffer.writeInt(std::max(order.endsAt - now, 0));
    });
}

void writeVoyage(IoBuffer& buffer, const VoyageState& voyage, int now)
{
    buffer.writeByte(voyage.stays ? 2 : voyage.returns ? 3 : 1);
    buffer.writeInt(voyage.id);
    if (!voyage.stays) {
        buffer.writeInt(std::max(voyage.endsAt - now, 0));
        buffer.writeInt(voyage.endsAt - voyage.startsAt);
        buffer.writeInt(voyage.target);
        buffer.writeInt(voyage.source);
        buffer.writeShort(voyage.islandSid);
        buffer.writeByte(voyage.mission);
        buffer.writeUtf(voyage.owner);
        buffer.writeUtf(voyage.targetName);
        return writeFleets(buffer, voyage.fleets);
    }
    buffer.writeInt(now - voyage.startsAt);
    buffer.writeInt(voyage.gathered);
    buffer.writeInt(voyage.target);
    buffer.writeShort(voyage.islandSid);
    if (voyage.islandSid == 0) {
        buffer.writeUtf(voyage.owner);
        buffer.writeUtf(voyage.targetName);
    }
    buffer.writeInt(voyage.limit);
    buffer.writeInt(endOfGems(voyage));
    buffer.writeInt(voyage.startsAt);
    buffer.writeByte(0);
    writeFleets(buffer, voyage.fleets);
    buffer.writeShort(0);
    buffer.writeShort(0);
    buffer.writeBoolean(voyage.returnsAt > 0);
    if (voyage.returnsAt > 0)
        buffer.writeByte(voyage.returnsAt);
}

// The usual ships, then the new ones
void writeAllDamagedShips(State state, IoBuffer& buffer)
{
    std::set<int> usual;
    std::set<int> stealth;
    for (const auto* ships : { &state.damagedShips, &state.torpedoedShips })
        for (const auto& [sid, count] : *ships)
            (PlayerState::isStealthShip(sid) ? stealth : usual).insert(sid);
    state.writeDamagedShips(buffer, usual);
    state.writeDamagedShips(buffer, stealth);
}

void writeIsland(State state, IoBuffer& buffer, int now)
{
    buffer.writeShort(islandSid);
    buffer.writeByte(state.buildQueues);
    buffer.writeByte(0);
    buffer.writeByte(state.commandLevel());
    buffer.writeByte(0);
    buffer.writeInt(state.options);
    writeList(buffer, &IoBuffer::writeByte, state.buildings, [&](const auto& entry) { state.writeBuilding(buffer, entry.first, now); });
    state.writeTroops(buffer);
    writeFleets(buffer, state.defence);
    writeAllDamagedShips(state, buffer);
    writeList(buffer, &IoBuffer::writeShort, state.voyages, [&](const VoyageState& voyage) { writeVoyage(buffer, voyage, now); });
}

void writeEnergy(State state, IoBuffer& buffer, int now)
{
    buffer.writeByte(3);
    buffer.writeInt(state.energy);
    buffer.writeInt(left(state.energyAt, now));
    buffer.writeInt(state.energyBought);
}

void writeResources(State state, IoBuffer& buffer, int)
{
    writeList(buffer, &IoBuffer::writeByte, state.resources, [&](std::int64_t amount) { buffer.writeLongLong(amount); });
}

int stackSize(const Template& prop) { return prop.number("maxCount", 1); }

// Stacks where the data says that the prop has some, else one record each.
void writeBag(State state, IoBuffer& buffer, int)
{
    IoBuffer records;
    int count = 0;
    for (auto [sid, number] : state.props) {
        const Template* prop = Catalog::shipped().find("propFactory", sid);
        if (!prop)
            continue;
        bool isStacked = prop->kind == "normalProp" || prop->kind == "limiteProp";
        int most = !isStacked ? 1 : stackSize(*prop) ? stackSize(*prop) : number;
        constexpr int mostRecords = 0x7FFF;
        for (int rest = number; rest > 0 && count < mostRecords; rest -= most) {
            records.writeShort(sid);
            if (isStacked)
                records.writeShort(std::min(rest, most));
            ++count;
        }
    }
    buffer.writeShort(count);
    buffer.write(records.unread().data(), records.length());
}

// Seconds that they last, or battles
void writeServices(State state, IoBuffer& buffer, int now)
{
    std::map<int, int> left = state.spies.doubledBattles;
    for (auto [sid, end] : state.services)
        left[sid] = std::max(end - now, 0);
    writeList(buffer, &IoBuffer::writeByte, left, [&](const auto& service) {
        buffer.writeShort(service.first);
        buffer.writeShort(0);
        buffer.writeInt(service.second);
    });
}

void writeLevels(IoBuffer& buffer, const std::map<int, int>& levels)
{
    writeList(buffer, &IoBuffer::writeByte, levels, [&](const auto& entry) {
        buffer.writeShort(entry.first);
        buffer.writeByte(entry.second);
    });
}

// The stars of some chapters, up to the last one that has any
void writeMarks(IoBuffer& buffer, const std::map<int, int>& stars, int first, int end)
{
    auto behind = stars.lower_bound(end);
    int count = behind == stars.begin() ? 0 : std::max(std::prev(behind)->first - first + 1, 0);
    buffer.writeByte(count);
    for (int chapter = first; chapter < first + count; ++chapter)
        buffer.writeInt(stars.contains(chapter) ? stars.at(chapter) : 0);
}

// The first one without stars, else the last one
int nextPoint(State state, std::string_view kind)
{
    int next = 0;
    for (const auto& [sid, data] : Catalog::shipped().all("checkPointFactory")) {
        if (data.kind != kind)
            continue;
        next = sid;
        auto mark = state.stars.find(data.number("chapter"));
        if (mark == state.stars.end() || (mark->second >> 2 * data.number("index") & 3) == 0)
            break;
    }
    return next;
}

void writeRift(State state, IoBuffer& buffer, int)
{
    constexpr int rift = 21;
    buffer.writeByte(1);
    buffer.writeShort(nextPoint(state, "tearPoint"));
    buffer.writeInt(state.stars.contains(rift) ? state.stars.at(rift) : 0);
    buffer.writeByte(1);
    buffer.writeShort(state.riftResets);
}

void writeRuins(State state, IoBuffer& buffer, int now)
{
    constexpr int first = 101;
    constexpr int groups = 3;
    buffer.writeInt(left(state.ruinsEndAt, now));
    buffer.writeShort(nextPoint(state, "ruinsPoint"));
    writeMarks(buffer, state.stars, first, first + 100);
    auto beaten = state.beatenPoints.lower_bound(first);
    buffer.writeByte(static_cast<int>(std::distance(beaten, state.beatenPoints.end())));
    for (; beaten != state.beatenPoints.end(); ++beaten) {
        buffer.writeByte(beaten->first - first);
        buffer.writeInt(beaten->second);
    }
    writeList(buffer, &IoBuffer::writeByte, state.ruinsChests, [&](const auto& chest) {
        buffer.writeByte(chest.first - first);
        buffer.writeByte(chest.second);
    });
    buffer.writeByte(state.ruinsFleets.empty() ? 0 : groups);
    for (const auto& [group, fleet] : state.ruinsFleets)
        writeList(buffer, &IoBuffer::writeByte, fleet, [&](const FleetState& stack) {
            buffer.writeByte(stack.slot);
            buffer.writeShort(stack.sid);
            buffer.writeShort(stack.count);
        });
}

int boughtOf(const std::map<int, int>& bought, int sid)
{
    auto found = bought.find(sid);
    return found == bought.end() ? 0 : found->second;
}

void writeOffer(IoBuffer& buffer, int sid)
{
    buffer.writeShort(sid);
    buffer.writeShort(0);
}

void writeLimitedOffers(State state, IoBuffer& buffer, int)
{
    writeList(buffer, &IoBuffer::writeByte, limitedOffers, [&](const auto& offer) {
        writeOffer(buffer, offer.first);
        buffer.writeByte(boughtOf(state.limitedBought, offer.first));
        buffer.writeByte(offer.second);
    });
}

void writeSale(State state, IoBuffer& buffer, int)
{
    writeList(buffer, &IoBuffer::writeByte, state.salesItems(), [&](int sid) {
        writeOffer(buffer, sid);
        buffer.writeInt(priceOf(Good { sid }.content(), saleShare));
    });
}

constexpr int pushDiscounts = 49;
constexpr int pushPackages = 90;
constexpr int activityPort = 2009, pushSpecialPackage = 91;
constexpr int pushHelpedOrder = 81, pushHelpedJob = 83;

void writeDiscounts(State state, IoBuffer& buffer, int now)
{
    buffer.writeInt(secondsToMidnight(now));
    writeList(buffer, &IoBuffer::writeByte, state.discounts(), [&](const auto& entry) {
        buffer.writeShort(entry.first);
        buffer.writeByte(boughtOf(state.discountsBought, entry.first));
        buffer.writeByte(entry.second);
        buffer.writeInt(priceOf(Good { entry.first }.content(), offerShare));
    });
}

void writePackages(State state, IoBuffer& buffer, bool isWeekly)
{
    std::vector<int> sids;
    for (const auto& [sid, content] : packageContents)
        if ((sid >= firstWeekly) == isWeekly)
            sids.push_back(sid);
    writeList(buffer, &IoBuffer::writeByte, sids, [&](int sid) {
        const Template& package = *Catalog::shipped().find("vipDailyAndWeeklyPackageFactory", sid);
        buffer.writeShort(sid);
        writeRewards(buffer, rewardsIn(packageContents.at(sid)));
        buffer.writeByte(1);
        buffer.writeInt(package.number("nowPrice"));
        buffer.writeInt(package.number("originalPrice"));
        buffer.writeByte(boughtOf(state.packagesBought, sid));
        buffer.writeByte(isWeekly ? 2 : 1);
    });
}

void writeSpecialPackage(State state, IoBuffer& buffer, int now)
{
    constexpr int ofTheWeek = 1;
    buffer.writeByte(state.vipLevel() ? ofTheWeek : 0);
    if (!state.vipLevel())
        return;
    buffer.writeInt(secondsToNextWeek(now));
    buffer.writeByte(1);
    const std::vector<RewardState> content = rewardsIn(specialPackageContent);
    writeRewards(buffer, content);
    buffer.writeInt(static_cast<int>(worthOf(content)));
    buffer.writeInt(priceOf(content, vipShare));
    buffer.writeInt(boughtOf(state.packagesBought, specialPackage));
    buffer.writeInt(1);
}

void writeVipPackages(State state, IoBuffer& buffer, int now)
{
    constexpr int highestVipLevel = 10;
    writePackages(state, buffer, false);
    writePackages(state, buffer, true);
    buffer.writeBoolean(state.hasFreePackage && state.vipLevel() >= highestVipLevel);
    writeSpecialPackage(state, buffer, now);
}

void writeVipOffers(State state, IoBuffer& buffer, int)
{
    constexpr int levels = 10;
    buffer.writeByte(levels);
    for (int level = 1; level <= levels; ++level) {
        const std::vector<RewardState> content = rewardsIn(vipOfferContent(level));
        writeRewards(buffer, content);
        buffer.writeInt(priceOf(content, vipShare));
        buffer.writeInt(static_cast<int>(worthOf(content)));
        buffer.writeBoolean(state.vipOffersBought.contains(level));
    }
}

// The game shows the last one first.
void writeMarket(State, IoBuffer& buffer, int)
{
    std::vector<std::pair<int, int>> sold;
    for (const auto& [sid, prop] : Catalog::shipped().all("propFactory"))
        if (prop.kind == "normalProp" && prop.number("gemCost") > 0)
            sold.emplace_back(prop.number("sortId"), sid);
    std::ranges::sort(sold, std::greater());
    writeList(buffer, &IoBuffer::writeByte, sold, [&](const auto& entry) { buffer.writeShort(entry.second); });
}

// The same steps in the same order as the game's own reader has them. An area writes those with only a name, and can take others.
const BlockPiece ownSteps[] = {
    { "id", [](State state, IoBuffer& buffer, int) { buffer.writeInt(state.id); } },
    { "level", [](State state, IoBuffer& buffer, int) { buffer.writeByte(state.level); } },
    { "experience", [](State state, IoBuffer& buffer, int) { buffer.writeLongLong(state.exp); } },
    { "rank", [](State state, IoBuffer& buffer, int) { buffer.writeByte(state.rank); } },
    { "commander", [](State state, IoBuffer& buffer, int) { buffer.writeByte(state.commanderLevel); } },
    { "VIP level", empty<1> }, // the game works it out from the gems bought
    { "daily rewards" },
    { "date of the daily reward" },
    { "old free draws", empty<1> },
    { "unused", empty<1> },
    { "low draw" },
    { "high draw" },
    { "draw mark" },
    { "task resets", [](State state, IoBuffer& buffer, int) { buffer.writeByte(state.daily.resets); } },
    { "name", [](State state, IoBuffer& buffer, int) { buffer.writeUtf(state.name); } },
    { "unused", empty<4> },
    { "task mark", [](State state, IoBuffer& buffer, int) { buffer.writeShort(state.taskMark); } },
    { "unused", empty<4> },
    { "unused", empty<8> },
    { "fight score", [](State state, IoBuffer& buffer, int) { buffer.writeInt(state.fightScore); } },
    { "game master" },
    { "unused", [](State, IoBuffer& buffer, int) { buffer.writeUtf(""); } },
    { "help with buildings",
        [](State state, IoBuffer& buffer, int) {
            writeList(buffer, &IoBuffer::writeInt, state.jobHelp, [&](const auto& asked) { buffer.writeByte(asked.first); });
        } },
    { "help with production",
        [](State state, IoBuffer& buffer, int) {
            writeList(buffer, &IoBuffer::writeInt, state.orderHelp, [&](const auto& asked) { buffer.writeByte(asked.first); });
        } },
    { "friends who want help" },
    { "island", writeIsland },
    { "energy", writeEnergy },
    { "resources", writeResources },
    { "tasks", [](State state, IoBuffer& buffer, int) { state.writeTasks(buffer); } },
    { "counts of combined tasks",
        [](State state, IoBuffer& buffer, int) {
            constexpr int reputation = 2000;
            writeLevels(buffer, { { PlayerState::dailySet, state.daily.done }, { reputation, state.daily.reputationClaims } });
        } },
    { "daily activity" },
    { "bag", writeBag },
    { "services", writeServices },
    { "reputation",
        [](State state, IoBuffer& buffer, int) {
            buffer.writeInt(state.reputation);
            buffer.writeByte(state.reputationLevel);
        } },
    { "campaign",
        [](State state, IoBuffer& buffer, int) {
            buffer.writeShort(state.currentPoint);
            writeMarks(buffer, state.stars, 1, 21);
            writeLevels(buffer, state.chests);
        } },
    { "tear chapters", writeRift },
    { "ruins", writeRuins },
    { "inviters", empty<1> },
    { "skills", [](State state, IoBuffer& buffer, int) { writeLevels(buffer, state.skills); } },
    { "laboratory skills", [](State state, IoBuffer& buffer, int) { writeLevels(buffer, state.labSkills); } },
    { "shop", writeMarket },
    { "limited props", writeLimitedOffers },
    { "discounts", writeSale },
    { "daily discounts", writeDiscounts },
    { "bookmarks",
        [](State state, IoBuffer& buffer, int) {
            writeList(buffer, &IoBuffer::writeByte, state.bookmarks, [&](const BookmarkState& bookmark) {
                buffer.writeInt(bookmark.cell);
                buffer.writeUtf(bookmark.name);
                buffer.writeByte(bookmark.type);
            });
        } },
    { "honour", [](State state, IoBuffer& buffer, int) { buffer.writeInt(state.honour); } },
    { "cover fleets", [](State state, IoBuffer& buffer, int) { buffer.writeInt(state.coverFleet); } },
    { "alliance" },
    { "notice of the arena", [](State, IoBuffer& buffer, int) { buffer.writeUtf(""); } },
    { "arena started", empty<1> },
    { "arena rank" },
    { "arena reward" },
    { "arena time" },
    { "arena fights" },
    { "arena fleets" },
    { "first recharge", [](State state, IoBuffer& buffer, int) { buffer.writeBoolean(state.hasFirstRewards); } },
    { "first recharges taken", [](State state, IoBuffer& buffer, int) { buffer.writeByte(state.firstRewardsTaken); } },
    { "luck draws" },
    { "lucky lottos" },
    { "alliance invitation" },
    { "limited rewards" },
    { "chapter buffs", [](State state, IoBuffer& buffer, int) { writeLevels(buffer, state.chapterBuffs); } },
    { "achievements", [](State state, IoBuffer& buffer, int) { state.writeAchievements(buffer); } },
    { "new tasks", [](State state, IoBuffer& buffer, int now) { buffer.writeShort(std::max(state.daily.freeAt - now, 0)); } },
    { "automatic building", [](State state, IoBuffer& buffer, int) { buffer.writeBoolean(state.buildsByItself); } },
    { "need process", empty<1> },
    { "month card",
        [](State state, IoBuffer& buffer, int now) {
            buffer.writeInt(state.monthCardDays(now));
            if (state.monthCardDays(now) == 0)
                return;
            buffer.writeInt(left(state.monthCardEndsAt, now));
            buffer.writeByte(0);
        } },
    { "materials, equipment and its stores", [](State state, IoBuffer& buffer, int) { state.writeEquipment(buffer); } },
    { "online reward", [](State state, IoBuffer& buffer, int now) { buffer.writeInt(std::max(state.onlineRewardAt - now, 0)); } },
    { "VIP offers", writeVipOffers },
    { "recharge totals" },
    { "consumption totals" },
    { "recharge rebates", empty<1> },
    { "equipment chapters",
        [](State state, IoBuffer& buffer, int) {
            writeList(buffer, &IoBuffer::writeByte, state.convoys, [&](const auto& convoy) {
                buffer.writeShort(convoy.first);
                buffer.writeByte(convoy.second.stars);
                buffer.writeByte(convoy.second.fights);
                buffer.writeByte(convoy.second.resets);
            });
        } },
    { "role created", [](State state, IoBuffer& buffer, int) { buffer.writeBoolean(state.isCreated); } },
    { "energy gift" },
    { "energy gift waits" },
    { "reinforcements", [](State state, IoBuffer& buffer, int now) { state.writeReinforcements(buffer, now); } },
    { "lucky rate", [](State state, IoBuffer& buffer, int) { buffer.writeInt(state.luckyRate); } },
    { "prosperity", [](State state, IoBuffer& buffer, int) { buffer.writeInt(state.prosperity); } },
    { "most prosperity", [](State state, IoBuffer& buffer, int) { buffer.writeInt(state.mostProsperity); } },
    { "portraits" },
    { "frames" },
    { "escort" },
    { "VIP packages", writeVipPackages },
    { "bulletin", [](State state, IoBuffer& buffer, int) { buffer.writeBoolean(hasNewBulletin(state)); } },
    { "activity ids", empty<1> },
    { "personal boss" },
    { "gift packs",
        [](State state, IoBuffer& buffer, int now) {
            buffer.writeBoolean(state.giftPack != 0);
            buffer.writeInt(state.giftPack);
            buffer.writeByte(state.giftPackLevel);
            buffer.writeInt(std::max(state.giftPackEndsAt - now, 0));
        } },
    { "great channel" },
    { "tournament" },
    { "server war" },
    { "verification", empty<0> },
    { "officers" },
    { "titles" },
    { "king of the server" },
    { "planes", [](State state, IoBuffer& buffer, int) { buffer.writeByte(state.planes); } },
    { "free draws" },
    { "most free draws" },
    { "next free draw" },
    { "unused",
        [](State, IoBuffer& buffer, int) {
            buffer.writeUtf("");
            buffer.writeUtf("");
        } },
    { "activities" },
    { "recruits" },
    { "lucky lottery" },
    { "alliance war" },
    { "comrades" },
    { "growth plan" },
    { "weather", [](State state, IoBuffer& buffer, int) { buffer.writeByte(state.weather); } },
    { "spies" },
    { "quartermaster" },
};

std::vector<BlockPiece> allSteps()
{
    std::vector<BlockPiece> steps(std::begin(ownSteps), std::end(ownSteps));
    for (const Area* area : areas)
        for (const BlockPiece& piece : area->block) {
            auto step = std::ranges::find(steps, std::string_view(piece.name), &BlockPiece::name);
            if (step == steps.end())
                throw std::logic_error(std::string("a player's block has no ") + piece.name);
            *step = piece;
        }
    for (const BlockPiece& step : steps)
        if (!step.write)
            throw std::logic_error(std::string("no area writes ") + step.name);
    return steps;
}

} // namespace

std::vector<RewardState> rewardsIn(const std::string& text)
{
    std::vector<RewardState> rewards;
    for (const std::string& entry : str_kit::split(text, ":")) {
        std::vector<int> numbers;
        str_kit::setIntArrayContent(numbers, entry, ",");
        if (numbers.size() == 2)
            rewards.push_back({ numbers[0], numbers[1], 0 });
        else if (numbers.size() == 3)
            rewards.push_back({ numbers[0], numbers[2], numbers[1] });
    }
    return rewards;
}

void writeFleets(IoBuffer& buffer, const std::vector<FleetState>& fleets)
{
    writeList(buffer, &IoBuffer::writeByte, fleets, [&](const FleetState& fleet) {
        buffer.writeShort(fleet.sid);
        buffer.writeShort(fleet.count);
        buffer.writeByte(fleet.slot);
    });
}

void writeRewards(IoBuffer& buffer, const std::vector<RewardState>& rewards)
{
    writeList(buffer, &IoBuffer::writeByte, rewards, [&](const RewardState& reward) {
        buffer.writeByte(reward.type);
        if (reward.type == RewardType::Experience)
            buffer.writeBoolean(reward.isRaised);
        buffer.writeLongLong(reward.amount);
        if (reward.amount != 0 && RewardType::hasSid(reward.type))
            buffer.writeShort(reward.sid);
    });
}

const std::vector<BlockPiece>& playerBlock()
{
    static const std::vector<BlockPiece> steps = allSteps();
    return steps;
}

void PlayerState::write(IoBuffer& buffer, int now) const
{
    buffer.writeShort(playerSid);
    for (const BlockPiece& step : playerBlock())
        step.write(*this, buffer, now);
}

void PlayerState::writeReinforcements(IoBuffer& buffer, int now) const
{
    buffer.writeInt(reinforcementsAt < 0 ? -1 : std::max(reinforcementsAt - now, 0));
    if (reinforcementsAt >= 0)
        writeRewards(buffer, reinforcements);
}

void PlayerState::writeBuilding(IoBuffer& buffer, int site, int now) const
{
    const BuildingState& building = buildings.at(site);
    buffer.writeShort(building.sid);
    buffer.writeByte(building.level);
    buffer.writeInt(left(building.endsAt, now));
    buffer.writeInt(building.seconds);
    buffer.writeByte(site);
    if (building.isA("commandCenter") || building.isA("resourceBuilding"))
        buffer.writeInt(0);
    if (building.isA("commandCenter")) {
        buffer.writeByte(building.pretendType);
        buffer.writeBoolean(building.fights);
    }
    bool isWorkshop = building.isA("propBuilding") || building.isA("shipBuilding") || building.isA("defenceBuilding");
    if (isWorkshop || building.isA("technologyBuilding"))
        writeOrders(buffer, building.orders, now);
    if (building.isA("technologyBuilding"))
        writeLevels(buffer, building.researched);
}

void PlayerState::writeTroops(IoBuffer& buffer) const
{
    writeList(buffer, &IoBuffer::writeByte, ships, [&](const auto& ship) {
        buffer.writeInt(ship.second);
        buffer.writeShort(ship.first);
    });
}

void PlayerState::writeDamagedShips(IoBuffer& buffer, const std::set<int>& sids) const
{
    auto count = [](const std::map<int, int>& damaged, int sid) { return damaged.contains(sid) ? damaged.at(sid) : 0; };
    writeList(buffer, &IoBuffer::writeShort, sids, [&](int sid) {
        buffer.writeInt(count(damagedShips, sid));
        buffer.writeShort(sid);
        writeZeros(buffer, 8);
        buffer.writeInt(count(torpedoedShips, sid));
    });
}

std::vector<Push> PlayerState::takeNews(int now)
{
    std::vector<Push> pushes;
    auto tell = [&](int type, auto write) { pushes.push_back(pushOf(newsPort, type, write)); };
    News told = std::exchange(news, {});
    if (told.resources)
        tell(pushResources, [&](IoBuffer& push) { writeResources(*this, push, now); });
    if (told.gems)
        tell(pushGems, [&](IoBuffer& push) {
            push.writeBoolean(told.gems > 0);
            push.writeInt(static_cast<int>(std::abs(told.gems)));
        });
    if (told.level)
        tell(pushLevel, [&](IoBuffer& push) {
            push.writeLongLong(exp);
            push.writeByte(level);
        });
    if (told.day) // behind the level, whose rise the game would miss
        tell(pushPlayer, [&](IoBuffer& push) { write(push, now); });
    if (told.openings)
        tell(pushOpenings, [&](IoBuffer& push) { push.writeByte(told.openings); });
    for (int site : told.sites)
        if (buildings.contains(site))
            tell(pushBuilding, [&](IoBuffer& push) {
                push.writeByte(site);
                writeBuilding(push, site, now);
            });
    for (const auto& [site, helper] : told.helpedJobs)
        if (buildings.contains(site))
            tell(pushHelpedJob, [&, site = site, helper = helper](IoBuffer& push) {
                push.writeUtf(helper);
                push.writeByte(1);
                writeBuilding(push, site, now);
            });
    for (const auto& [site, helper] : told.helpedOrders)
        if (buildings.contains(site) && !buildings.at(site).orders.empty())
            tell(pushHelpedOrder, [&, site = site, helper = helper](IoBuffer& push) {
                push.writeUtf(helper);
                push.writeByte(1);
                push.writeByte(site);
                push.writeInt(buildings.at(site).orders.front().seconds);
            });
    if (told.defence)
        tell(pushDefence, [&](IoBuffer& push) { writeFleets(push, defence); });
    if (told.troops || told.defence) // the game counts both as it hears of these
        tell(pushTroops, [&](IoBuffer& push) { writeTroops(push); });
    if (told.damagedShips)
        tell(pushDamagedShips, [&](IoBuffer& push) { writeAllDamagedShips(*this, push); });
    for (int id : told.endedVoyages)
        tell(pushVoyage, [&](IoBuffer& push) {
            push.writeByte(1);
            push.writeInt(id);
        });
    for (const std::string& alarm : told.alarms)
        tell(pushAlarm, [&](IoBuffer& push) { push.writeUtf(alarm); });
    auto tellRoute = [&](const VoyageState& voyage) {
        tell(pushRoutes, [&](IoBuffer& push) {
            push.writeInt(1);
            Sea::writeRoute(push, voyage, cell, now);
        });
    };
    for (int id : told.endedVoyages)
        tellRoute({ .id = id });
    for (const auto& [id, voyage] : told.routes)
        tellRoute(voyage);
    for (const VoyageState& voyage : voyages)
        if (told.voyages.contains(voyage.id)) {
            tell(pushVoyage, [&](IoBuffer& push) {
                push.writeByte(0);
                writeVoyage(push, voyage, now);
            });
            tellRoute(voyage);
        }
    if (told.bag)
        tell(pushBag, [&](IoBuffer& push) { writeBag(*this, push, now); });
    if (told.equipment)
        tell(pushEquipment, [&](IoBuffer& push) { writeEquipment(push); });
    if (told.offers)
        tell(pushOffers, [&](IoBuffer& push) { writeLimitedOffers(*this, push, now); });
    for (int sid : told.chapterBuffs)
        tell(pushChapterBuff, [&](IoBuffer& push) {
            push.writeShort(sid);
            push.writeByte(chapterBuffs.at(sid));
        });
    if (told.monthCard)
        tell(pushMonthCard, [&](IoBuffer& push) {
            push.writeInt(monthCardDays(now));
            push.writeInt(left(monthCardEndsAt, now));
            push.writeByte(0);
        });
    if (told.firstPurchase)
        tell(pushFirstPurchase, [&](IoBuffer& push) { push.writeByte(hasFirstRewards); });
    if (told.giftPack)
        tell(pushGiftPack, [&](IoBuffer& push) {
            push.writeInt(giftPack);
            push.writeByte(giftPackLevel);
            push.writeInt(left(giftPackEndsAt, now));
        });
    if (told.soldGiftPack)
        tell(pushGiftPackSold, [&](IoBuffer& push) { push.writeInt(told.soldGiftPack); });
    if (told.discounts)
        tell(pushDiscounts, [&](IoBuffer& push) { writeDiscounts(*this, push, now); });
    if (told.packages)
        for (bool isWeekly : { false, true })
            tell(pushPackages, [&](IoBuffer& push) {
                push.writeByte(isWeekly ? 2 : 1);
                writePackages(*this, push, isWeekly);
            });
    if (told.packages)
        pushes.push_back(pushOf(activityPort, pushSpecialPackage, [&](IoBuffer& push) { writeSpecialPackage(*this, push, now); }));
    if (told.name)
        tell(pushName, [&](IoBuffer& push) { push.writeUtf(name); });
    if (told.services)
        tell(pushServices, [&](IoBuffer& push) { writeServices(*this, push, now); });
    if (told.energy)
        tell(pushEnergy, [&](IoBuffer& push) { writeEnergy(*this, push, now); });
    if (told.prosperity)
        tell(pushProsperity, [&](IoBuffer& push) {
            push.writeInt(prosperity);
            push.writeInt(mostProsperity);
        });
    for (const TaskState& task : tasks)
        if (told.newTasks.contains(task.sid) || told.tasks.contains(task.sid))
            tell(told.newTasks.contains(task.sid) ? pushNewTask : pushTask, [&](IoBuffer& push) { writeTask(push, task); });
    if (told.tasks.contains(dailySet))
        tell(pushTask, [&](IoBuffer& push) { writeDailySet(push); });
    for (int sid : told.achievements)
        tell(pushAchievement, [&](IoBuffer& push) {
            writeAchievement(push, sid);
            writeAchievementPoints(push);
        });
    if (told.reputation)
        tell(pushReputation, [&](IoBuffer& push) {
            push.writeInt(reputation);
            push.writeByte(reputationLevel);
        });
    if (int power = strength(); std::exchange(fightScore, power) != power)
        tell(pushPower, [&](IoBuffer& push) {
            push.writeInt(power);
            push.writeByte(0);
        });
    for (const Area* area : areas)
        if (area->tell)
            area->tell(*this, pushes, now);
    return pushes;
}

} // namespace practice
