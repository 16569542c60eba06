/*
 * Keeps the static lists of promotions and bulletins and tells the screens by events when they
 * change. A request's reply goes through action to byteReadData, which rebuilds the promotions
 * from two sources: rows in the data, and rows that renewActivities makes from the activities'
 * records. Later, dropEnded takes out what is over. These paths fire eventReplaced and then let
 * flushIconStatic choose the icon's state from the list and from the ends noted in seenPromotions.
 * Bulletins have a path of their own, from byteReadBulletinData through fluseSort.
 */
#include "game/activity/EfficientPromotionsHandler.h"

#include "client/ClientHelpers.h"
#include "client/ReadMoment.h"
#include "common/PromotionKind.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/action/Actions.h"
#include "engine/scene/Node.h"
#include "game/activity/ActivityManager.h"
#include "game/alliance/Alliance.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/RoleStore.h"
#include "game/core/Tell.h"
#include "game/lottery/LuckCardActivity.h"
#include "game/lottery/LuckCardRecord.h"
#include "game/lottery/LuckyLottoRecord.h"
#include "game/main/PlayerPushes.h"
#include "kit/FindIn.h"
#include "sample/campaign/Accumulation.h"
#include "sample/prop/NormalProp.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

constexpr int luckDraw = PromotionKind::GemWheel;
constexpr int luckyLotto = PromotionKind::LuckyLotto;
constexpr int notShown = 11;
constexpr int rebate = PromotionKind::GemsComeBack;
constexpr int consumption = PromotionKind::GemsSpent;
constexpr int feast = PromotionKind::FeastInPort;
// Kinds whose data has no range value. readPromotion goes by this list to know which fields to
// read, so a kind missing here would shift each read after it.
constexpr int withoutRange[] = { PromotionKind::FightTheNian, PromotionKind::TellUsHowYouLikeIt, PromotionKind::PortGrows,
    PromotionKind::InviteFriend, feast, EfficientPromotionsHandler::doubleDonation };
constexpr int withAwardTime[] = { PromotionKind::FirstFleets, PromotionKind::FirstInStars, PromotionKind::FirstInHonour,
    PromotionKind::DaysAtSea, PromotionKind::GemDays };

constexpr int bulletinKind = 100;
constexpr int bulletinType = 32;

template <std::size_t size> bool isOneOf(const int (&kinds)[size], int id) { return std::ranges::find(kinds, id) != std::end(kinds); }

const RoleStore seenPromotions("seen_promotions");
const RoleStore readBulletins("read_bulletins");

int endOf(const EfficientPromotion& promotion) { return std::max(promotion.getTime(), promotion.getAwardTime()); }

// Reads one promotion. The fields depend on its kind, so the order of the reads must match the
// data. The two lotteries also send a limit, which goes into the handler's static counts rather
// than the row.
Ref<EfficientPromotion> readPromotion(IoBuffer& buffer)
{
    auto promotion = make<EfficientPromotion>();
    int id = buffer.readShort();
    promotion->setId(id);
    if (id == luckDraw || id == luckyLotto)
        promotion->setRange(buffer.readShort());
    else if (!isOneOf(withoutRange, id))
        promotion->setRange(buffer.readUnsignedByte());
    promotion->setTime(client::readMomentFromNow(buffer));
    if (id == luckDraw)
        EfficientPromotionsHandler::luckDrawCountLimit = buffer.readShort();
    if (id == luckyLotto)
        EfficientPromotionsHandler::luckyLottoCountLimit = buffer.readShort();
    if (isOneOf(withAwardTime, id))
        promotion->setAwardTime(client::readMomentFromNow(buffer));
    return promotion;
}

// Ends a promotion. Returns false if its row stays in the list.
bool end(const EfficientPromotion& promotion)
{
    const int id = promotion.getId();
    if (id == luckDraw)
        EfficientPromotionsHandler::luckDrawPromotion = nullptr;
    // The list is emptied along with the event, so later calls for a row that stays listed find it
    // empty and don't fire again.
    if (id == rebate && Global::player && !Global::player->getRechargeRebatePromotion().empty()) {
        Global::player->getRechargeRebatePromotion().clear();
        fire(PlayerPushes::eventRebates);
    }
    if (id == EfficientPromotionsHandler::sale && Global::player && !Global::player->getDiscountPropList().empty()) {
        Global::player->getDiscountPropList().clear(); // the sale is over, so props cost their usual prices again
        fire(PlayerPushes::eventSale);
    }
    // Kinds without a record, other than these two, keep their row. dropEnded then doesn't count
    // them as dropped, and calls this function for them again next time.
    if (id != feast && id != EfficientPromotionsHandler::doubleDonation && !ActivityRecord::isKind(id))
        return false;
    std::erase_if(EfficientPromotionsHandler::m_promotionArray, [&promotion](const auto& one) { return one.get() == &promotion; });
    if (const ActivityRecord* record = ActivityManager::find(id))
        record->tellEnd();
    if (id == EfficientPromotionsHandler::doubleDonation)
        fire(Alliance::eventGrowth);
    return true;
}

bool isDonationDoubled()
{
    const EfficientPromotion* promotion = EfficientPromotionsHandler::find(EfficientPromotionsHandler::doubleDonation);
    return promotion && promotion->getTime() > 0;
}

// Adds a row without an end when the data has none but the player still has days of spending
// listed. As its time stays 0, secondsLeft gives 0 and hasClaim takes the spending as over. Needs
// Global::player.
void addConsumptionSteps()
{
    if (EfficientPromotionsHandler::find(consumption) || Global::player->getAccumulationConsumptionArray().empty())
        return;
    auto promotion = make<EfficientPromotion>();
    promotion->setId(consumption);
    EfficientPromotionsHandler::m_promotionArray.push_back(promotion);
}

} // namespace

void EfficientPromotionsHandler::getEfficientPromotionsFromServer()
{
    if (Global::isConnected()) // else the main screen asks after the next login
        askQuietly(ServerPort::activity, command(ActivityRequest::GetPromotions), 0);
}

void EfficientPromotionsHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return;
    byteReadData(event.reply());
    fire(eventReplaced);
    flushIconStatic();
}

void EfficientPromotionsHandler::byteReadData(IoBuffer* buffer)
{
    // Asked before the list is cleared, since the answer comes from the list. The events below go
    // out only on a change from single to doubled.
    bool wasDoubled = isDonationDoubled();
    m_promotionArray.clear();
    // A promotion is read in full before it is judged, so that the next one starts at the right
    // byte. The kind notShown and a row cut short by failed data are then left out.
    for (int i = buffer->limitCount(buffer->readByte(), 6); i > 0; --i)
        if (Ref<EfficientPromotion> promotion = readPromotion(*buffer); promotion->getId() != notShown && !buffer->hasFailed())
            m_promotionArray.push_back(promotion);
    luckDrawPromotion = find(luckDraw);
    if (!wasDoubled && isDonationDoubled())
        for (int code : { Alliance::eventGrowth, Alliance::eventDonationLook, Alliance::eventDonationPrice })
            fire(code);
    if (!find(luckyLotto))
        LuckyLottoRecord::instance().clear();
    if (Global::player)
        addConsumptionSteps();
    renewActivities();
    // Comes after renewActivities, which can add or take away rows.
    if (!find(LuckCardActivity::type))
        LuckCardRecord::instance().clearAward();
}

// Replaces only the rows of kinds that have a record and leaves the others. It doesn't fire
// eventReplaced or refresh the icon here; tellNews does both.
void EfficientPromotionsHandler::renewActivities()
{
    std::erase_if(m_promotionArray, [](const auto& promotion) { return ActivityRecord::isKind(promotion->getId()); });
    // A copy, so the loop isn't upset if tellEnd changes the manager's records.
    const auto records = ActivityManager::instance().getTheActivitiesInfoDict();
    for (const auto& [type, record] : records) {
        auto promotion = make<EfficientPromotion>();
        promotion->setId(type);
        record->tellTimes(*promotion);
        // One of the two times is enough: DiceActivity sets the award time, HotSellBagActivity the
        // time.
        if (std::max(promotion->getTime(), promotion->getAwardTime()) > client::currentRectifiedTimeSeconds())
            m_promotionArray.push_back(promotion);
        else
            record->tellEnd();
    }
}

// Needs Global::player, which the overload without arguments checks first.
bool EfficientPromotionsHandler::hasClaim(const EfficientPromotion& promotion)
{
    Player& player = *Global::player;
    const int id = promotion.getId();
    // A step counts when its state is set and its target is met: 500 of 500 does, 499 of 500
    // doesn't.
    if (id == PromotionKind::GemsBought)
        return endOf(promotion) > client::currentRectifiedTimeSeconds()
            && std::ranges::any_of(player.getAccumulationRechargeArray(),
                [](const Ref<Accumulation>& step) { return step->getState() && step->getCurrentNum() >= step->getTotalNum(); });
    if (id == consumption) // the player gets gems back only once the day on which he spent them is over
        return std::ranges::any_of(player.getAccumulationConsumptionArray(),
            [](const Ref<Accumulation>& day) { return day->getCurrentNum() > 0 && (day->getState() || secondsLeft(consumption) < 1); });
    const ActivityRecord* record = ActivityManager::find(id);
    return record && record->hasClaim();
}

bool EfficientPromotionsHandler::hasClaim()
{
    return Global::player
        && std::ranges::any_of(m_promotionArray, [](const Ref<EfficientPromotion>& promotion) { return hasClaim(*promotion); });
}

void EfficientPromotionsHandler::dropEnded()
{
    const int now = client::currentRectifiedTimeSeconds();
    bool hasDropped = false;
    // Goes through a copy, since end can erase from the list; the copy's Refs also keep each
    // promotion alive meanwhile. The |= runs end for each row that is over, which || would stop
    // doing after the first success.
    for (const Ref<EfficientPromotion>& promotion : std::vector(m_promotionArray))
        if (std::max(promotion->getTime(), promotion->getAwardTime()) <= now)
            hasDropped |= end(*promotion);
    if (!hasDropped)
        return;
    fire(eventReplaced);
    flushIconStatic();
}

void EfficientPromotionsHandler::forgetEndedOffers()
{
    // Counts an offer as ended up to clockInaccuracy seconds early. Unlike end, it leaves the
    // player's sale and rebate lists alone and fires nothing.
    std::erase_if(m_promotionArray, [now = client::currentRectifiedTimeSeconds()](const auto& promotion) {
        return (promotion->getId() == sale || promotion->getId() == rebate) && endOf(*promotion) <= now + client::clockInaccuracy;
    });
}

void EfficientPromotionsHandler::byteReadBulletinData(IoBuffer* buffer)
{
    m_bulletinArray.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 15); i > 0; --i) {
        auto bulletin = make<EfficientPromotion>();
        bulletin->setId(bulletinKind);
        bulletin->setType(bulletinType);
        bulletin->setBulletinId(buffer->readInt());
        bulletin->setBulletinTitle(buffer->readUtf());
        bulletin->setIntroduction(buffer->readUtf());
        bulletin->setSendTime(buffer->readInt());
        bulletin->setEffectiveTime(buffer->readInt());
        bulletin->setIsRead(buffer->readBoolean() || readBulletins.has(bulletin->getBulletinId()));
        fluseSort(bulletin);
    }
    fire(eventBulletins);
}

void EfficientPromotionsHandler::noteRead(EfficientPromotion& bulletin)
{
    if (bulletin.getIsRead())
        return;
    bulletin.setIsRead(true);
    readBulletins.add(bulletin.getBulletinId());
}

bool EfficientPromotionsHandler::areBulletinsRead()
{
    // all_of is true for an empty list, hence the first test.
    return !m_bulletinArray.empty() && std::ranges::all_of(m_bulletinArray, &EfficientPromotion::getIsRead);
}

void EfficientPromotionsHandler::fluseSort(const Ref<EfficientPromotion>& bulletin)
{
    if (std::ranges::find(m_bulletinArray, bulletin->getBulletinId(), &EfficientPromotion::getBulletinId) != m_bulletinArray.end())
        return;
    // Keeps the newest first: with send times 50, 30 and 10, another 30 goes to index 1, ahead of
    // the equal one.
    auto older = std::ranges::find_if(
        m_bulletinArray, [&](const Ref<EfficientPromotion>& other) { return other->getSendTime() <= bulletin->getSendTime(); });
    m_bulletinArray.insert(older, bulletin);
}

// The empty list is tested first, because hasNew is false for it too and would give eventKnown.
void EfficientPromotionsHandler::flushIconStatic() { fire(m_promotionArray.empty() ? eventNothing : hasNew() ? eventNews : eventKnown); }

bool EfficientPromotionsHandler::isNew(const EfficientPromotion& promotion)
{
    // seconds by which an activity's end may seem to differ, since the server only tells how many seconds are left
    constexpr int inaccuracy = 300;
    // The award time is when an activity's main part ends; but for DaysOfPeace, it is when the activity begins.
    const int mainPart = promotion.getId() == PromotionKind::DaysOfPeace ? 0 : promotion.getAwardTime();
    if (mainPart > 0 && mainPart <= client::currentRectifiedTimeSeconds())
        return false; // only the time to claim rewards is left, so the activity is nothing new to the player
    // An end noted as 10000 still matches 10299, but 10300 counts as a new round.
    return std::ranges::none_of(seenPromotions.read(), [&promotion](const RoleStore::Entry& seen) {
        return seen.sid == promotion.getId() && std::abs(seen.count - endOf(promotion)) < inaccuracy;
    });
}

bool EfficientPromotionsHandler::hasNew()
{
    return std::ranges::any_of(m_promotionArray, [](const Ref<EfficientPromotion>& promotion) { return isNew(*promotion); });
}

void EfficientPromotionsHandler::noteSeen()
{
    if (!hasNew())
        return;
    // Each end is stored along with the id, since isNew compares both. The icon is refreshed last,
    // so that it goes by the new notes.
    std::vector<RoleStore::Entry> seen;
    for (const Ref<EfficientPromotion>& promotion : m_promotionArray)
        seen.push_back({ promotion->getId(), endOf(*promotion) });
    seenPromotions.write(seen);
    flushIconStatic();
}

void EfficientPromotionsHandler::tellNews()
{
    fire(eventReplaced);
    flushIconStatic();
}

EfficientPromotion* EfficientPromotionsHandler::find(int id) { return findIn(m_promotionArray, id, &EfficientPromotion::getId); }

int EfficientPromotionsHandler::secondsLeft(int id)
{
    const EfficientPromotion* promotion = find(id);
    // Looks at the time alone: a row with just an award time, such as DiceActivity's, gives 0.
    return promotion ? std::max(promotion->getTime() - client::currentRectifiedTimeSeconds(), 0) : 0;
}

void EfficientPromotionsHandler::enterSceneAction(Node* screen)
{
    constexpr float flash = 0.5f;
    // Tag 1002 shows from 0.5 to 1 s, 1003 from 1 to 1.5 s and 1004 from 1.5 to 2 s, each going
    // out as the next one lights. At 2 s, 1001 and 1005 come on and stay.
    constexpr struct {
        int tag;
        float wait;
        bool stays;
    } lights[] = { { 1001, 2, true }, { 1002, 0.5f, false }, { 1003, 1, false }, { 1004, 1.5f, false }, { 1005, 2, true } };
    for (const auto& light : lights) {
        Node* node = screen ? screen->getChildByTag(light.tag) : nullptr;
        if (!node)
            continue;
        node->runAction(sequence(delay(light.wait), engine::show()));
        if (!light.stays)
            node->runAction(sequence(delay(light.wait + flash), hide()));
    }
}
