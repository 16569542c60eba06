/*
 * Carries out the shop's commands: using and buying props, VIP offers and packages, gift codes and
 * new names. A handler reads its fields from the request body in the order in which the game sends
 * them, refuses by throwing Refusal, takes the payment, hands out the goods and writes the reply.
 * What a player has bought is counted in ShopState, and flags in player.news make tellOffers send
 * changed lists afterwards. The table at the end ties the handlers to ports and requests, and the
 * writers of ShopBlock.h to the login block.
 */
#include "client/ClientHelpers.h"
#include "common/ItemSid.h"
#include "common/ShopTerms.h"
#include "server/Area.h"
#include "server/Catalog.h"
#include "server/Chance.h"
#include "server/LocalTime.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliance/AllianceCommands.h"
#include "server/comrades/ComradesState.h"
#include "server/login/Accounts.h"
#include "server/player/Looks.h"
#include "server/player/PlayerJson.h"
#include "server/sea/Sea.h"
#include "server/shop/ShopBlock.h"
#include "server/shop/ShopOffers.h"
#include "server/shop/ShopState.h"

#include <algorithm>

namespace practice {

// The keys need not match the members, as shopDay shows. What is stored under a key is found again
// only by that same key, so a member can be renamed freely but a key can't.
template <class Archive> void fields(ShopState& shop, Archive field)
{
    field("giftPack", shop.giftPack);
    field("giftPackLevel", shop.giftPackLevel);
    field("giftPackEndsAt", shop.giftPackEndsAt);
    field("limitedBought", shop.limitedBought);
    field("offersEndAt", shop.offersEndAt);
    field("usedCodes", shop.usedCodes);
    field("shopDay", shop.day);
    field("discountsBought", shop.discountsBought);
    field("packagesBought", shop.packagesBought);
    field("vipOffersBought", shop.vipOffersBought);
    field("hasFreePackage", shop.hasFreePackage);
}

namespace {

// Refuses a sid that the catalogue doesn't have, so handlers can pass on what the game has sent
// without a null check.
const Template& propOf(int sid)
{
    const Template* prop = Catalog::shipped().find("propFactory", sid);
    if (!prop)
        throw Refusal("not_sold");
    return *prop;
}

// Added to the sid of a prop that takes time off, this gives the sid of its service, which tells how much time.
constexpr int cutOffset = 10000;

bool isAbout(int sid, const BuildingState& building)
{
    // Props for research fit one kind of building, all others the three yards. Props for building
    // work don't get here, because endOfJob deals with them first.
    if (ItemSid::isForResearch(sid))
        return building.isA("technologyBuilding");
    constexpr int yards[] { BuildingState::Shipyard, BuildingState::RefitYard, BuildingState::AdvancementYard };
    return std::ranges::count(yards, building.sid) > 0;
}

// The end of the work that the prop can shorten; null if there is none.
int* endOfJob(int sid, BuildingState& building)
{
    // A prop for building work acts on the building's own end; any other acts on the first order
    // in the queue, not on those behind it. The pointer leads into the building, so takeTimeOff
    // can change the time through it.
    int* end = ItemSid::isForBuilding(sid)                   ? &building.endsAt
        : isAbout(sid, building) && !building.orders.empty() ? &building.orders.front().endsAt
                                                             : nullptr;
    // An end of 0 means that no work is running, and counts as no job.
    return end && *end ? end : nullptr;
}

// Takes time off all work that the prop is for. Returns the orders that this finishes: site and sid.
std::vector<std::pair<int, int>> takeTimeOff(PlayerState& player, int sid, std::int64_t seconds)
{
    // Each matching building gets the full time off; it isn't shared out among them. With an end
    // of 5000 at time 4000, 600 seconds leave 4400, while 1800 would give 3200, which is raised to
    // 4000 and so finishes the work.
    std::vector<std::pair<int, int>> done;
    for (auto& [site, building] : player.buildings) {
        int* end = endOfJob(sid, building);
        if (!end)
            continue;
        *end = std::max(client::timeIn(-seconds, *end), now());
        // An end that would lie in the past has just been raised to now(), so equality marks a
        // finished order. Its sid is copied here, before player.advance can touch the queue.
        // Finished building work isn't reported.
        if (*end == now() && !ItemSid::isForBuilding(sid))
            done.emplace_back(site, building.orders.front().sid);
        player.news.sites.insert(site);
    }
    // Runs once after the loop, so that nothing it does to the buildings can disturb the
    // iteration.
    player.advance(now());
    return done;
}

// Gives the bag's fixed rewards and one drawn from its random list. The draw happens once and is
// then multiplied: with times at 5, the same lucky reward counts five times. Separate draws need
// separate calls, as use makes them.
std::vector<RewardState> open(const Template& bag, int times)
{
    std::vector<RewardState> rewards = rewardsIn(bag.text("awardArray"));
    std::vector<RewardState> lucky = rewardsIn(bag.text("randomAwardArray"));
    // The random list may be empty, and then there is nothing to pick from.
    if (!lucky.empty())
        rewards.push_back(pick(lucky));
    for (RewardState& reward : rewards)
        reward.amount *= times;
    return rewards;
}

// Uses up props. The reply tells what one of them has brought, and the game multiplies that. Only for props with
// UseBatchShow it tells what each one has brought.
void use(PlayerState& player, int sid, int count, client::IoBuffer& reply)
{
    const Template& prop = propOf(sid);
    if (int service = prop.number("serviceSid")) {
        // Kept in 64 bits because count can reach 65535: for a service of 86400 seconds the
        // product would be far beyond an int.
        const std::int64_t lasts = Catalog::shipped().find("serviceFactory", service)->number("remainTime");
        // New time is added to the time that is left. With an end of 1000 at time 400, two props
        // of 600 seconds give 2200; had the service ended at 100, they would give 1600. A first
        // use finds 0 and so starts from now.
        player.services[service] = client::timeIn(lasts * count, std::max(player.services[service], now()));
        player.news.services = true;
    }
    std::vector<std::pair<int, int>> done;
    if (const Template* cut = Catalog::shipped().find("serviceFactory", sid + cutOffset))
        done = takeTimeOff(player, sid, std::int64_t(cut->number("remainTime")) * count);
    // A container's content stands in a second prop, contentOffset above its own sid. For other
    // props this is null, and empty reward lists are written.
    const Template* bag = Catalog::shipped().find("propFactory", sid + contentOffset);
    bool showsEach = prop.text("UseBatchShow") == "true";
    // This boolean tells the reader whether a list of finished orders follows after the rewards.
    reply.writeBoolean(!done.empty());
    reply.writeShort(showsEach ? count : 1);
    // With UseBatchShow, five props are opened in five rounds, each with its own draw. Otherwise
    // there is one round, whose rewards are multiplied by five.
    for (int i = showsEach ? count : 1; i > 0; --i) {
        std::vector<RewardState> rewards = bag ? open(*bag, 1) : std::vector<RewardState> {};
        writeRewards(reply, rewards);
        for (RewardState& reward : rewards) {
            // Multiplied only after writeRewards, because the reply has to carry the content of
            // one prop.
            reward.amount *= showsEach ? 1 : count;
            player.give(reward);
        }
    }
    if (done.empty())
        return;
    reply.writeByte(static_cast<int>(done.size()));
    for (auto [site, made] : done) {
        reply.writeByte(site);
        reply.writeShort(made);
    }
}

// Uses up props, and shows the player's home anew on the map if he has a shield now.
void useAndShow(CommandRequest& request, int sid, int count)
{
    PlayerState& player = request.player();
    // Noted before the use, which may start a service. Lengthening a shield that is already up
    // changes nothing here, so the map isn't told.
    const bool wasProtected = Sea::isProtected(player);
    use(player, sid, count, request.reply);
    if (Sea::isProtected(player) != wasProtected)
        Sea(request.world, request.session->realm).tellIslands({ player.cell }, nullptr);
}

void useProp(CommandRequest& request)
{
    int sid = request.body.readUnsignedShort();
    int count = request.body.readUnsignedShort();
    PlayerState& player = request.player();
    // All checks come before payProp, so a refusal here doesn't cost the player his props.
    const Template& prop = propOf(sid);
    if (prop.text("isUseable") != "true" || count < 1)
        throw Refusal("not_now");
    if (player.level < prop.number("limitLevel"))
        throw Refusal("level_not_enough");
    const bool takesTimeOff = Catalog::shipped().find("serviceFactory", sid + cutOffset) != nullptr;
    // At least one building must have work that the prop can shorten; otherwise the prop would be
    // used up for nothing.
    if (takesTimeOff && std::ranges::none_of(player.buildings, [sid](auto& place) { return endOfJob(sid, place.second); }))
        throw Refusal("production_finish"); // the work was finished while the player was answering the question
    player.payProp(sid, count);
    useAndShow(request, sid, count);
}

// Takes the gems for one prop but doesn't hand it over: buyProp puts it among the player's props
// or opens it, and buyAndUse puts it to use at once.
void pay(PlayerState& player, int sid)
{
    ShopState& shop = player.part<ShopState>();
    // A price of 0 means that the prop isn't on sale.
    int price = shop.priceOf(sid);
    if (price == 0)
        throw Refusal("not_sold");
    // The shares of a red envelope bring the gems back, so they don't count as spent.
    player.payGems(price, isRedEnvelope(propOf(sid)));
    if (limitedOffers.contains(sid)) {
        // Counted after payGems, so a payment that throws leaves the count as it was.
        ++shop.limitedBought[sid];
        player.news.offers = true;
    }
}

void buyProp(CommandRequest& request)
{
    int sid = request.body.readUnsignedShort();
    PlayerState& player = request.player();
    pay(player, sid);
    const bool isOpened = sid == ItemSid::caseOfStarStones; // the player gets the pack's content, since he has no use for the pack itself
    if (isOpened)
        player.giveAll(open(propOf(sid + contentOffset), 1));
    else
        player.addProp(sid, 1);
    // Tells the game whether the prop itself was added to the player's props; the byte below
    // follows only if it wasn't.
    request.reply.writeBoolean(!isOpened);
    if (isOpened)
        request.reply.writeByte(0); // number of votes that the purchase brings
}

void buyDiscount(CommandRequest& request)
{
    PlayerState& player = request.player();
    ShopState& shop = player.part<ShopState>();
    int sid = request.body.readUnsignedShort();
    // The iterator is compared with the end from a second call, so discounts() has to give the
    // same container each time.
    auto offer = shop.discounts().find(sid);
    // The count is looked up only once the sid is known to be on offer, so other sids leave no
    // entry in discountsBought. With a limit of 2, the third purchase is refused.
    if (offer == shop.discounts().end() || shop.discountsBought[sid] >= offer->second)
        throw Refusal("not_sold");
    player.payGems(priceOf(Good { sid }.content(), offerShare));
    ++shop.discountsBought[sid];
    // Makes tellOffers send the whole list again with the new count.
    player.news.discounts = true;
    player.addProp(sid, 1);
    request.reply.writeBoolean(true);
}

void buyVipOffer(CommandRequest& request)
{
    PlayerState& player = request.player();
    ShopState& shop = player.part<ShopState>();
    // Read only to get past it to the level that follows.
    request.body.readShort();
    int level = request.body.readByte();
    // A player may buy the offer of his own VIP level and of each level below it, once each: level
    // 4 opens offers 1 to 4, and level 0 opens none.
    if (level < 1 || level > player.vipLevel() || shop.vipOffersBought.contains(level))
        throw Refusal("not_sold");
    const std::vector<RewardState> content = rewardsIn(vipOfferContent(level));
    player.payGems(priceOf(content, vipShare));
    shop.vipOffersBought.insert(level);
    player.giveAll(content);
}

void buyPackage(CommandRequest& request)
{
    PlayerState& player = request.player();
    ShopState& shop = player.part<ShopState>();
    int sid = request.body.readUnsignedShort();
    const Template* package = Catalog::shipped().find("vipDailyAndWeeklyPackageFactory", sid);
    // The order matters: packagesBought gains an entry only for a sid that both the catalogue and
    // packageContents have.
    if (!package || !packageContents.contains(sid) || shop.packagesBought[sid] > 0 || player.vipLevel() < package->number("buyMinLv"))
        throw Refusal("not_sold");
    // The price comes from the catalogue, but the content from packageContents, so a change to a
    // package may need both.
    player.payGems(package->number("nowPrice"));
    player.giveAll(rewardsIn(packageContents.at(sid)));
    request.reply.writeShort(sid);
    // Records the purchase and reports it in one step; without the increment the check above would
    // let the player buy again.
    request.reply.writeByte(++shop.packagesBought[sid]);
}

void buySpecialPackage(CommandRequest& request)
{
    PlayerState& player = request.player();
    ShopState& shop = player.part<ShopState>();
    // The game sends the sid although there is a single special package; any other sid is refused.
    if (request.body.readUnsignedShort() != specialPackage || !player.vipLevel() || shop.packagesBought[specialPackage] > 0)
        throw Refusal("not_sold");
    const std::vector<RewardState> content = rewardsIn(specialPackageContent);
    player.payGems(priceOf(content, vipShare));
    player.giveAll(content);
    request.reply.writeShort(specialPackage);
    request.reply.writeByte(++shop.packagesBought[specialPackage]);
}

void takeFreePackage(CommandRequest& request)
{
    constexpr int highestVipLevel = 10;
    PlayerState& player = request.player();
    int bag = Catalog::shipped().rules("roleFactory").number("vipDailyFreePackageAwardObjBag");
    // Checked before the flag is cleared, so a player whose level is too low keeps his package for
    // later.
    if (player.vipLevel() < highestVipLevel)
        throw Refusal("not_now");
    // Tests and clears the flag in one step, so a second request is refused.
    if (!std::exchange(player.part<ShopState>().hasFreePackage, false))
        throw Refusal("daily_reward_recevie");
    // Gives only the bag's fixed rewards; unlike open, it draws nothing from a random list.
    player.giveAll(rewardsIn(propOf(bag).text("awardArray")));
}

// Uses up the prop that stands for a real prize. The practice server sends no prizes, so the address isn't read.
void takeAddress(CommandRequest& request) { request.player().payProp(request.body.readUnsignedShort(), 1); }

void buyAndUse(CommandRequest& request)
{
    int sid = request.body.readUnsignedShort();
    // Has to come before pay, or the player would be charged for a prop that can't be used.
    if (propOf(sid).text("isUseable") != "true")
        throw Refusal("not_now");
    pay(request.player(), sid);
    // The prop never gets among the player's props, so there is no payProp here as there is in
    // useProp.
    useAndShow(request, sid, 1);
}

void rename(CommandRequest& request)
{
    PlayerState& player = request.player();
    int kind = request.body.readByte();
    std::string name = readText(request.body, lettersOfName);
    // Players and alliances share this start of the reply, so it is written before the two ways
    // part.
    request.reply.writeByte(kind);
    request.reply.writeBoolean(true);
    if (kind != RenameRequest::RenamePlayer)
        return renameAlliance(request, name);
    // Comes before payProp, so a name that is refused doesn't cost the papers.
    checkNewName(request.world, request.session->realm, name, &player);
    player.payProp(ItemSid::commandersPapers, 1);
    const std::string before = std::exchange(player.name, name);
    // A player who takes back an earlier name no longer has it among his former ones: after A, B
    // and A again, the list holds just B.
    std::erase(player.formerNames, name);
    player.formerNames.push_back(before);
    player.news.name = true;
    // The old name is handed on because player.name already holds the new one.
    followNewName(request.realm(), player, before);
    tellNewName(request.realm(), player, player.clock);
}

// Must stay in lower case, since it is compared with what client::strlwr returns.
constexpr const char* rewardCode = "set-sail";

// Notes that the player has used the code: each code works once for each player.
void useCode(PlayerState& player, const std::string& code)
{
    ShopState& shop = player.part<ShopState>();
    // Callers pass one fixed spelling instead of what was typed, so different capitals don't make
    // a code work twice.
    if (std::ranges::count(shop.usedCodes, code))
        throw Refusal("code_used");
    shop.usedCodes.push_back(code);
}

void giveGiftBag(CommandRequest& request)
{
    constexpr int welcomeChest = 4010;
    constexpr int anyCode = 0; // the player may have typed any kind of code, so the answer has to name its kind
    bool isAny = request.body.readShort() == anyCode;
    std::string code = request.body.readUtf();
    // An invitation is tried only when the kind is open. Without a recruiter, the text goes on to
    // be treated as a gift code.
    if (const PlayerState* recruiter = isAny ? followInvitation(request.player(), code) : nullptr) {
        request.reply.writeByte(CodeKind::Invitation);
        return request.reply.writeUtf(recruiter->name);
    }
    // This code belongs to redeemCode, so the player gets a refusal of its own instead of the
    // answer for a wrong code.
    if (client::strlwr(code) == rewardCode)
        throw Refusal("code_for_reward");
    // The kind is written only if the game left it open; otherwise the reply starts with the
    // chest's sid.
    if (isAny)
        request.reply.writeByte(CodeKind::Gift);
    bool isRight = client::strlwr(code) == "marivo-welcome";
    if (isRight) {
        // Throws if the code has been used, so it has to stand before addProp.
        useCode(request.player(), "MARIVO-WELCOME");
        request.player().addProp(welcomeChest, 1);
    }
    // A wrong code isn't refused: the reply carries 0 instead of a sid.
    request.reply.writeInt(isRight ? welcomeChest : 0);
}

void redeemCode(CommandRequest& request)
{
    std::string code = request.body.readUtf();
    if (client::strlwr(code) != rewardCode)
        throw Refusal("sorry codeid is wrong");
    // Notes the code before the award, so a repeated request ends here with a refusal.
    useCode(request.player(), "SET-SAIL");
    request.award(rewardsIn("7,50:5,1000:8,2044,2"));
}

} // namespace

// Without extern, a const object at namespace scope would be visible in this source file only. In
// the block, "discounts" is the sale and "daily discounts" the list with limits that buyDiscount
// serves.
extern const Area shopArea {
    .name = "shop",
    .commands = {
        { { ServerPort::shop, ShopRequest::UseProp }, useProp },
        { { ServerPort::shop, ShopRequest::BuyProp }, buyProp },
        { { ServerPort::shop, ShopRequest::BuyAndUseProp }, buyAndUse },
        { { ServerPort::shop, ShopRequest::EnterCode }, giveGiftBag },
        { { ServerPort::shop, ShopRequest::BuyDiscount }, buyDiscount },
        { { ServerPort::shop, ShopRequest::BuyVipOffer }, buyVipOffer },
        { { ServerPort::shop, ShopRequest::SendAddress }, takeAddress },
        { { ServerPort::shop, ShopRequest::BuyPackage }, buyPackage },
        { { ServerPort::player, PlayerRequest::ClaimFreePackage }, takeFreePackage },
        { { ServerPort::activity, ActivityRequest::BuySpecialPackage }, buySpecialPackage },
        { { ServerPort::redemption }, redeemCode },
        { { ServerPort::rename }, rename },
    },
    .player = { .kept = keptBesideOwner<ShopState> },
    .block = {
        { "shop", writeMarket },
        { "limited props", writeLimitedOffers },
        { "discounts", writeSale },
        { "daily discounts", writeDiscounts },
        { "VIP offers", writeVipOffers },
        { "VIP packages", writeVipPackages },
        { "gift packs", writeGiftPack },
    },
    .tell = tellOffers,
};

} // namespace practice
