/*
 * Checks that the prices in the shipped catalogue and in the activities' tables keep to one scale
 * of worth in gems. The fixture loads a player from the practice state, and offers() and goods()
 * bring the differing records of the shops into the common form of Offer, whose prices are then
 * held against worthOf the content. The tests of draws, cards, boxes and spending go to the prize
 * tables directly and compare an expected worth with the price. A test that changes the state has
 * to call load() again before it looks at the player.
 */
#include "common/Prices.h"
#include "common/GemsAMinute.h"
#include "sample/LoadedPlayer.h"

#include "client/ClientHelpers.h"
#include "game/shop/QuartermasterSystem.h"
#include "game/shop/VIPDailyAndWeeklyPackageDataManager.h"
#include "sample/prop/LimiteProp.h"
#include "sample/prop/NormalProp.h"
#include "sample/role/VipRestrictedToBuy.h"
#include "server/activities/Bags.h"
#include "server/activities/Recruits.h"
#include "server/activities/SeaDays.h"
#include "server/activities/TreasureIsland.h"
#include "server/activities/Week.h"
#include "server/escort/EscortState.h"
#include "server/lottery/LotteryState.h"
#include "server/officers/OfficersState.h"
#include "server/shop/ShopOffers.h"
#include "server/shop/ShopState.h"
#include "server/welfare/WelfareState.h"

#include <cmath>

using namespace practice;

// A gem should buy about as much wherever a player spends it. The measure is the price for skipping time.

namespace {

const Catalog& catalog() { return Catalog::shipped(); }
// The result of find is used unchecked, so the sid must be one that the propFactory has.
int marketPrice(int sid) { return catalog().find("propFactory", sid)->number("gemCost"); }

// One form for the goods of different shops. Where there is no separate former price, struckPrice
// repeats price, and the comparison of the two holds by itself.
struct Offer {
    std::string name;
    int price = 0;
    int struckPrice = 0;
    std::vector<RewardState> content;
    int share = 0; // the price in percent of the content's worth; 0 where the data has the price
};

class PricesTest : public LoadedPlayer {
protected:
    PricesTest() { load(); }

    // All offers that are cheaper than the market. A new shop adds its goods here.
    std::vector<Offer> offers()
    {
        std::vector<Offer> all;
        Player& player = *Global::player;
        // A share of 70 means that a content worth 100 gems is sold for 70.
        for (const auto& prop : player.getDiscountPropList())
            all.push_back({ "sale", prop->getGemCost(), marketPrice(prop->getSid()), Good { prop->getSid() }.content(), 70 });
        // Here getGemCost() is the former price, whereas in the sale above it is what the player
        // pays.
        for (const auto& prop : player.getDailyDiscountPropList())
            all.push_back({ "today", prop->getDiscountPrice(), prop->getGemCost(), Good { prop->getSid() }.content(), 50 });
        for (const auto& prop : player.getLimitePropList())
            all.push_back({ "limited", prop->getGemCost(), prop->getGemCost(), Good { prop->getSid() }.content(), 50 });
        for (const auto& offer : player.getVipRestrictedToBuy())
            all.push_back({ "VIP level", offer->getNewPrice(), offer->getOldPrice(), contentOf(offer->getAward()), 40 });
        for (int sid : practice::halfPriceProps)
            all.push_back({ "newcomers", practice::halfPriceOf(sid), marketPrice(sid), Good { sid }.content(), 50 });
        for (const Bag& bag : bagsOnSale)
            all.push_back({ bag.name, practice::priceOf(bag), practice::priceOf(bag), practice::rewardsIn(bag.content), 50 });
        for (const auto& goods : islandGoods)
            for (const Good& good : goods) {
                // The price is worked out with offerShare, but the expected share is written out
                // as 50, so the comparison also ties offerShare to that number.
                const int price = priceOf(good.content(), offerShare);
                all.push_back({ "island's market", price, price, good.content(), 50 });
            }
        // The player has missed all days. The best of their rewards, that of the last day, decides the price.
        const int missedDay = practice::priceOfMissedDay(state);
        all.push_back({ "missed day", missedDay, missedDay, practice::rewardsIn(practice::seaDayAwards[practice::Week::days - 1]), 60 });
        const auto& packages = VIPDailyAndWeeklyPackageDataManager::instance();
        // Special packages are held to 40 percent. The 0 spares the others the check of the share,
        // but not the check that they hold what they cost.
        for (const auto& list : { packages.getVIPDailyShowArray(), packages.getVIPWeeklyPackageArray() })
            for (const auto& package : list)
                all.push_back({ package->getTittle(), package->getNowPrice(), package->getOriginalPrice(), contentOf(package->getRewards()),
                    package->getIsSpecial() ? 40 : 0 });
        for (const Offer& good : goods(&QuartermasterSystem::getQuartermaster, 60))
            all.push_back(good);
        // The counter is the shop's own field, from which goodsOf() tells what is on offer. Goods
        // without a price in gems are left out, since they have nothing to compare here.
        for (OfficersState shop; shop.goods < 12; ++shop.goods)
            for (const OfficerGood& good : goodsOf(shop))
                if (good.gems > 0)
                    all.push_back({ "officers' shop", good.gems, good.gems, { good.content }, 60 });
        return all;
    }

    // All goods that one of the two changing shops offers in the course of time
    std::vector<Offer> goods(const QuartermasterSystem::Shop& (QuartermasterSystem::*shop)() const, int share)
    {
        // Six turns look 0 to 40 hours ahead in steps of eight hours. Each writes the state as of
        // that time and lets the client's role read it, so that the shop chosen by the member
        // pointer holds that turn's goods. This leaves the loaded role at the last turn.
        constexpr int turns = 6, period = 8 * 3600;
        std::vector<Offer> all;
        for (int turn = 0; turn < turns; ++turn) {
            client::IoBuffer block;
            state.write(block, client::currentTimeSeconds() + turn * period);
            Role::bytesReadRole(&block);
            for (const auto& good : (QuartermasterSystem::instance().*shop)().goods)
                all.push_back(
                    { "quartermaster", good->propPrice, good->propPrice, Good { good->propSid, good->propNum }.content(), share });
        }
        return all;
    }

private:
    // Turns the client's awards into the server's rewards, so that worthOf can value both alike.
    // The order in the braces is type, amount, sid.
    static std::vector<RewardState> contentOf(const std::vector<AwardObj>& awards)
    {
        std::vector<RewardState> content;
        for (const AwardObj& award : awards)
            content.push_back({ award.getType(), award.getNum(), award.getPropSid() });
        return content;
    }
};

// Names the offer in failure messages. The first sid tells offers of the same shop apart, so the
// content needs at least one entry.
std::string nameOf(const Offer& offer) { return offer.name + " " + std::to_string(offer.content.front().sid); }

} // namespace

TEST_F(PricesTest, TimeCostsLessThanSkippingItButNotNearlyNothing)
{
    constexpr int timeItems[] { 2018, 2019, 2041, 2042, 2043, 2044, 2045, 2046 };
    constexpr int toWhatItTakesOff = 10000;
    for (int sid : timeItems) {
        // The item's effect is a service whose sid is higher by 10000: item 2018 leads to service
        // 12018. A remainTime of 3600 counts as 60 minutes, and the item may then cost between
        // half and all of what 60 minutes cost to skip.
        const double skipping = catalog().find("serviceFactory", sid + toWhatItTakesOff)->number("remainTime") / 60.0 * gemsAMinute;
        EXPECT_GE(marketPrice(sid), skipping / 2) << sid;
        EXPECT_LE(marketPrice(sid), skipping) << sid;
    }
}

// Without this order, a sweep costs a gem.
TEST_F(PricesTest, ASweepOrderCostsNoMoreThanItSaves) { EXPECT_LE(marketPrice(902), 1); }

TEST_F(PricesTest, ALevelAtOnceIsNeverDearerThanItsTimeAndItsResources)
{
    // These rates turn resources into gems: 3000 of money count as 3 gems, 1000 of uranium as 2.
    // The factor lets a price lie up to 5 percent above the sum.
    constexpr double resourcesForAGem = 1000, uraniumForAGem = 500, rounding = 1.05;
    for (const auto& [sid, building] : catalog().all("buildingFactory"))
        for (int level = 0; level < building.number("maxLevel"); ++level) {
            // Time counts in started minutes, and as one at least: 61 seconds are two minutes, and
            // 0 seconds are one.
            double gems = std::max(1.0, std::ceil(building.at("timeConsumeArray", level) / 60.0)) * gemsAMinute;
            for (const char* resource : { "money", "metal", "oil", "silicon" })
                gems += building.at(std::string(resource) + "ConsumeArray", level) / resourcesForAGem;
            gems += building.at("uraniumConsumeArray", level) / uraniumForAGem;
            EXPECT_LE(building.at("gemConsumeArray", level), gems * rounding) << "building " << sid << ", level " << level;
        }
}

TEST_F(PricesTest, NoOfferCostsMoreThanItHoldsOrClaimsToHaveCostMore)
{
    for (const Offer& offer : offers()) {
        EXPECT_LE(offer.price, offer.struckPrice) << nameOf(offer);
        EXPECT_LE(offer.struckPrice, worthOf(offer.content)) << nameOf(offer);
        // The tolerance is what rounding to whole gems can cost: a content worth 101 at 50 percent
        // gives 50.5, so both 50 and 51 pass.
        if (offer.share) {
            EXPECT_NEAR(offer.price, worthOf(offer.content) * offer.share / 100, 0.5) << nameOf(offer);
        }
    }
}

TEST_F(PricesTest, TheMarketTakesWhatItShows)
{
    constexpr int saleTime = 3 * 24 * 3600;
    for (std::size_t turn = 0; turn < std::size(practice::offerSales); ++turn) {
        std::map<int, int> shown;
        for (const auto& [sid, prop] : catalog().all("propFactory"))
            if (int price = prop.number("gemCost"); price > 0)
                shown[sid] = price;
        // The sale's prices overwrite those of the catalogue, so shown ends up with the price a
        // player sees for each sid.
        for (const auto& prop : Global::player->getDiscountPropList())
            shown[prop->getSid()] = prop->getGemCost();
        for (auto [sid, price] : shown)
            EXPECT_EQ(state.part<ShopState>().priceOf(sid), price) << sid;
        // A later end of the offers leads the next pass to another sale. Without load(), the
        // player would still hold the list of the pass before.
        state.part<ShopState>().offersEndAt += saleTime;
        load();
    }
}

TEST_F(PricesTest, ADrawBringsMoreThanItCostsButNotTwiceAsMuch)
{
    // The first pair is spelled out because the list takes its type from it; the braces that
    // follow are converted to that type.
    for (const auto& [prizes, price] : { std::pair(lowPrizes, Prices::lowDraw), { highPrizes, Prices::highDraw }, { luckPrizes, luckPrice },
             { luckyPrizes, luckyPrice } }) {
        double worth = 0, weights = 0;
        for (const Prize& prize : prizes) {
            // The expected worth is the weighted mean: worths of 40 and 20 with weights 1 and 3
            // give (40 + 60) / 4 = 25, which would suit a price of 20 but not one of 12 or 25.
            worth += prize.weight * worthOf(rewardsIn(prize.reward));
            weights += prize.weight;
        }
        EXPECT_GT(worth / weights, price);
        EXPECT_LT(worth / weights, 2 * price);
    }
}

TEST_F(PricesTest, ACardBringsMoreThanItCostsButNotTwiceAsMuch)
{
    double worth = 0;
    for (const char* prize : cardPrizes)
        worth += worthOf(rewardsIn(prize));
    // The cards have no weights, so the plain mean is the expected worth.
    EXPECT_GT(worth / static_cast<double>(cardPrizes.size()), cardPrice);
    EXPECT_LT(worth / static_cast<double>(cardPrizes.size()), 2 * cardPrice);
}

TEST_F(PricesTest, ABoxOfLettersCostsAsMuchAsOtherOffers)
{
    constexpr int letters = 17;
    for (const auto& [sid, box] : catalog().all("generalsBoxFactory")) {
        double worth = 0;
        // A chance is in percent, so a prize worth 40 with a chance of 50 adds 20. The middle of
        // the fewest and the most stands for the amount, and the first of the chips for whichever
        // is drawn.
        for (const BoxPrize& prize : prizesOf(box))
            worth += prize.chance / 100.0 * worthOf({ { letters, (prize.fewest + prize.most) / 2, prize.chips.front() } });
        // A box with a price of 0 is passed over. The others may be off by a tenth: a price of 200
        // allows 180 to 220.
        if (const int price = box.number("price")) {
            EXPECT_NEAR(worth * offerShare / 100, price, price / 10.0) << sid;
        }
    }
}

TEST_F(PricesTest, SpendingGivesBackAPartOfWhatIsSpent)
{
    auto average = [](const std::vector<Prize>& prizes) {
        double worth = 0, weights = 0;
        for (const Prize& prize : prizes) {
            worth += prize.weight * worthOf(rewardsIn(prize.reward));
            weights += prize.weight;
        }
        return worth / weights;
    };
    double worth = 0;
    for (const SpendingStage& stage : spendingStages) {
        // A stage without a reward of its own gives a turn of the wheel, and the last stage has a
        // wheel of its own. The last one is recognised by its address, so stage must stay a
        // reference; a copy would never be equal.
        worth += stage.reward ? worthOf(rewardsIn(stage.reward)) : average(&stage == &spendingStages.back() ? lastWheelPrizes : luckPrizes);
        // The worth adds up over the stages, so the limit is on everything received so far: at a
        // stage of 1000 gems, no more than 700.
        EXPECT_LE(worth, stage.gems * 0.7) << stage.gems;
    }
    EXPECT_GE(worth, spendingStages.back().gems * 0.15);
}

TEST_F(PricesTest, AWholeChartBringsNoMoreThanItsPiecesCost)
{
    const double worth = worthOf(rewardsIn(pictureReward));
    EXPECT_LE(worth, pieces * piecePrice);
    // The reward must be worth more than 70 percent of the pieces, so at a cost of 1000 gems it
    // lies above 700 and at most at 1000.
    EXPECT_GT(worth, pieces * piecePrice * 0.7);
    EXPECT_LT(tenPiecesPrice, 10 * onePiecePrice);
}

TEST_F(PricesTest, HonourCoinsBuyMoreAsSuchThanAsGems)
{
    const int gemsForACoin = catalog().rules("roleFactory").number("honorConversionGem");
    // The prices of this shop are in honour coins. A share of 8 means 8 coins for a content worth
    // 100 gems, and the first check changes the coins into gems to show that this way round brings
    // no less.
    for (const Offer& good : goods(&QuartermasterSystem::getHonour, 8)) {
        EXPECT_LE(good.price * gemsForACoin, worthOf(good.content)) << nameOf(good);
        EXPECT_NEAR(good.price, worthOf(good.content) * good.share / 100, 1) << nameOf(good);
    }
}

TEST_F(PricesTest, OrdersOfTheDayPayMoreForEachStar)
{
    std::map<int, std::set<double>> worths; // what the rewards for the orders of the day are worth, by the orders' stars
    for (const auto& [sid, task] : catalog().all("taskFactory")) {
        constexpr std::string_view prop = "sample_prop_name_";
        const std::string& award = task.text("award");
        // atoi reads the digits right behind the prefix and stops at the first other character.
        // Tasks without stars or without such a prop don't count, and of several props in one
        // award the first is taken.
        if (task.number("star") && award.find(prop) != std::string::npos)
            worths[task.number("star")].insert(worthOf(Good { std::atoi(award.c_str() + award.find(prop) + prop.size()) }.content()));
    }
    // A number of stars that is missing altogether would slip through the comparison below.
    ASSERT_EQ(worths.size(), 5);
    double least = 0;
    for (const auto& [stars, gems] : worths) {
        // The sets are sorted, so this compares the poorest reward with the best one for fewer
        // stars: the ranges may not even touch.
        EXPECT_GT(*gems.begin(), least) << stars;
        least = *gems.rbegin();
    }
}

TEST_F(PricesTest, AHighEscortCostsLessThanItBringsAndBetterShipsBringMore)
{
    double before = 0;
    for (int type = 1; type <= shipTypes; ++type) {
        double worth = worthOf(escortRewards(type));
        // Types count from 1, the array from 0.
        EXPECT_LE(catalog().rules("roleFactory").at("CDhighTypeGemCostArray", type - 1), worth) << type;
        EXPECT_GT(worth, before) << type;
        before = worth;
    }
}

// Players buy chips for spirit, make an officer of the chips, and get spirit for the officer. That must not bring them
// a gain.
TEST_F(PricesTest, AnOfficerBringsLessSpiritThanHisChipsCost)
{
    constexpr int chips = 17;
    for (OfficersState shop; shop.goods < 12; ++shop.goods)
        for (const OfficerGood& good : goodsOf(shop)) {
            if (good.content.type != chips || good.spirit == 0)
                continue;
            // The sid of a chip is that of its officer plus chipSid.
            const Template& officer = *catalog().find("GeneralsFactory", good.content.sid - OfficersState::chipSid);
            // Both sides are multiplied by the amount to avoid a division. If 10 chips cost 50
            // spirit and an officer takes 30 chips, he costs 150, and 50 * 30 > disbandSpirit * 10
            // holds as long as he brings less than 150.
            EXPECT_GT(good.spirit * officer.number("summon"), officer.at("disbandSpirit", 0) * good.content.amount) << good.content.sid;
        }
}
