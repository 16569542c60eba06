/*
 * Sends the player's officer orders to the server and applies the answers to OfficerSystem. A
 * public method packs its arguments into a Command; when the answer comes, action() uses the
 * command as an index into answers and calls the function there. That function reads the reply in
 * the order the server wrote it, updates OfficerSystem where needed and fires events for
 * listeners. What a later step needs but does not take from the reply waits in m_usedUp, m_officer
 * or m_guideStep, and a second order on the same handler could overwrite it.
 */
#include "game/officer/OfficerHandler.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/ItemSid.h"
#include "common/OfficerRules.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/main/MainRequests.h"
#include "game/officer/OfficerSystem.h"
#include "game/reward/RewardLook.h"
#include "kit/ClampToInt.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

void show(OfficerAward::Type type, std::vector<Ref<OfficerInfo>> officers, int sid = 0, int merits = 0)
{
    openScreen("OfficerShowAwardScene", make<OfficerAward>(type, std::move(officers), sid, merits).get());
}

void removeListed(OfficerSystem& system, IoBuffer& reply)
{
    // The 4 is the size of one record in bytes, here a single int id.
    for (int i = reply.limitCount(reply.readInt(), 4); i > 0; --i)
        system.removeTheOfficerInfoWithId(reply.readInt());
}

// Shows what a mine has brought. The server sends the new bag and materials separately.
void showHarvest(IoBuffer& reply)
{
    std::vector<AwardObj> harvest;
    // One record takes 6 bytes: 2 for the sid and 4 for the count.
    for (int i = reply.limitCount(reply.readUnsignedByte(), 6); i > 0; --i) {
        // The two reads stand in their own statements because C++ does not fix the order in which
        // a call's arguments are evaluated.
        const int sid = reply.readUnsignedShort();
        const int count = reply.readInt();
        harvest.emplace_back(OfficerEquipMaterial::isProp(sid) ? AwardObj::Item : AwardObj::OfficerMaterial, count, sid);
    }
    AwardPane::showPictures(harvest);
}

// Orders name an officer by id and sid. If the player has no officer with this id, the sid goes
// out as 0.
int sidOf(int officerId)
{
    const OfficerInfo* officer = OfficerSystem::instance().getTheOfficerInfoWithId(officerId);
    return officer ? officer->getTheSid() : 0;
}

} // namespace

// The position is the command's number, so the order must match OfficerRequest: entry 1 reads a
// low search, entry 4 the places, entry 22 a box. A new command needs its function at the matching
// index.
const OfficerHandler::Take OfficerHandler::answers[] = { nullptr, &OfficerHandler::takeLowSearch, &OfficerHandler::takeHighSearch,
    &OfficerHandler::takeSummoned, &OfficerHandler::takePlaces, &OfficerHandler::takeTraining, &OfficerHandler::takePromotion,
    &OfficerHandler::takeReading, &OfficerHandler::takeBook, &OfficerHandler::takeDismissal, &OfficerHandler::takeGuideStep,
    &OfficerHandler::takeGuideSkip, &OfficerHandler::takePurchase, &OfficerHandler::takeGoods, &OfficerHandler::takeSearchLimits,
    &OfficerHandler::takeMineStart, &OfficerHandler::takeMineEnd, &OfficerHandler::takeDeepDig, &OfficerHandler::takeSuperChip,
    &OfficerHandler::takeAwakened, &OfficerHandler::takeActivation, &OfficerHandler::takeUpgrade, &OfficerHandler::takeBox };

void OfficerHandler::action(client::ActionEvent& event)
{
    const auto command = static_cast<std::size_t>(event.actionId());
    // An event without a reply means that the order failed. OfficerSystem is not changed then, so
    // officers listed in m_usedUp stay.
    if (IoBuffer* reply = event.reply())
        return (this->*answers[command])(OfficerSystem::instance(), *reply);
    tellFailure(event);
    if (command == OfficerRequest::SetPlaces)
        fire(OfficerSystem::eventPlacesRefused);
    if (command == OfficerRequest::SkipGuide)
        fire(OfficerSystem::eventGuideNotSkipped);
}

void OfficerHandler::sendGetOfficerChipRequestToServer(bool isHigh, int count)
{
    if (isHigh)
        order(ServerPort::officer, command(OfficerRequest::HighSearch).byte(count));
    else
        order(ServerPort::officer, command(OfficerRequest::LowSearch));
}

// Both searches end here. The item is the warrant's sid for a low search and 0 for a high one, so
// 0 marks the high search below.
static void takeSearch(OfficerSystem& system, IoBuffer& reply, int item)
{
    OfficerSystem::Officers chips = OfficerSystem::getNewOfficerChipsArrayWithData(&reply);
    system.updateTheOfficerChipsInfoWithNewChipsArray(chips, true);
    constexpr std::size_t many = 10;
    // Ten records from a high search end the first-time state; a single record leaves it as it is.
    if (item == 0 && chips.size() == many)
        system.setIsFirstGetAdvanceSearch(false);
    fire(OfficerSystem::eventShowOver);
    if (item == 0)
        fire(OfficerSystem::eventHighSearch);
    fire(OfficerSystem::eventState);
    // The events fire even for an empty answer, but the screen needs a record. One record opens
    // the single view, more open the view for ten.
    if (!chips.empty())
        show(chips.size() == 1 ? OfficerAward::Search : OfficerAward::TenSearches, chips, item);
}

void OfficerHandler::takeLowSearch(OfficerSystem& system, IoBuffer& reply) { takeSearch(system, reply, ItemSid::recruitingWarrant); }
void OfficerHandler::takeHighSearch(OfficerSystem& system, IoBuffer& reply) { takeSearch(system, reply, 0); }

void OfficerHandler::sendSummonOfficerRequestToServer(int chipSid)
{
    order(ServerPort::officer, command(OfficerRequest::Summon).number(chipSid));
}

void OfficerHandler::takeSummoned(OfficerSystem& system, IoBuffer& reply)
{
    OfficerSystem::Officers officers = OfficerSystem::getNewOfficerArrayWithData(&reply);
    system.updateTheOfficersInfoWithNewOfficersArray(officers);
    system.updateTheOfficerChipsInfoWithSummonedOfficerArray(officers);
    fire(OfficerSystem::eventSummoned);
    if (!officers.empty())
        show(OfficerAward::Summoned, officers);
}

void OfficerHandler::sendGetOfficerBox(int boxSid) { order(ServerPort::officer, command(OfficerRequest::OpenBox).byte(boxSid)); }

void OfficerHandler::takeBox(OfficerSystem& system, IoBuffer& reply)
{
    int box = reply.readShort();
    // A count byte of 6 gives (6 + 1) / 2 = 3 records, and 5 gives 3 as well. The loop also stops
    // once a read has failed.
    OfficerSystem::Officers chips;
    // The server counts each sid and each number of chips as one, so the records are half as many.
    for (int i = (reply.readUnsignedByte() + 1) / 2; i > 0 && !reply.hasFailed(); --i) {
        // The server sends the chips' sid, which is the officer's sid plus chipSid, while
        // createChips gets the officer's own.
        int sid = reply.readUnsignedShort();
        chips.push_back(OfficerInfo::createChips(sid - OfficerInfo::chipSid, reply.readUnsignedByte()));
    }
    system.updateTheOfficerChipsInfoWithNewChipsArray(chips, true);
    // The new number of times for the box follows the chip records, so this read has to stay after
    // the loop.
    system.replaceTheOfficerBoxSidsAndTimeArray(box, reply.readUnsignedByte());
    for (int code : { OfficerSystem::eventShowOver, OfficerSystem::eventFreeChances, OfficerSystem::eventBox })
        fire(code);
    show(OfficerAward::Box, chips, box);
}

void OfficerHandler::getSearchLimitCnt() { order(ServerPort::officer, command(OfficerRequest::GetSearchLimits)); }

void OfficerHandler::takeSearchLimits(OfficerSystem& system, IoBuffer& reply)
{
    system.bytesReadSearchLimits(&reply);
    fire(OfficerSystem::eventHighSearch);
}

void OfficerHandler::buy(const OfficerShopProp& good) { order(ServerPort::officer, command(OfficerRequest::BuyOffer).byte(good.getId())); }

void OfficerHandler::takePurchase(OfficerSystem& system, IoBuffer& reply)
{
    // An id without an offer in OfficerSystem gives null, and then neither the message nor the
    // event follows.
    if (OfficerShopProp* good = system.getShopProp(reply.readUnsignedByte())) {
        const std::string name = RewardLook::ofSid(good->getPropSid()).name;
        const std::string content = good->getType() == OfficerShopProp::Chips
            ? Global::translate("officer_letters_for", good->getNum(), name)
            : name + " x" + std::to_string(good->getNum());
        toast("buyOfficerPropSuccess", content);
        good->setIsCanBuy(false);
        fire(OfficerSystem::eventBought);
    }
}

void OfficerHandler::flashShopProp() { order(ServerPort::officer, command(OfficerRequest::RenewOffers)); }

void OfficerHandler::takeGoods(OfficerSystem& system, IoBuffer& reply)
{
    system.bytesReadShopProp(&reply);
    fire(OfficerSystem::eventShop);
}

void OfficerHandler::sendSetOfficerLocationRequestToServer(const std::vector<Place>& places)
{
    Command request = command(OfficerRequest::SetPlaces).number(static_cast<int>(places.size()));
    for (const Place& place : places)
        request.number(place.id).number(sidOf(place.id)).number16(place.location);
    order(ServerPort::officer, request);
}

void OfficerHandler::takePlaces(OfficerSystem& system, IoBuffer& reply)
{
    system.bytesReadOfficersInUse(&reply);
    system.bytesReadActiveSkillEffect(&reply);
    fire(OfficerSystem::eventPlaces);
}

void OfficerHandler::sendGiveOfficerExpRequestToServerWithOffierId_expType(int id, Portion portion)
{
    order(ServerPort::officer, command(OfficerRequest::Train).number(id).number(sidOf(id)).number16(portion));
}

void OfficerHandler::takeTraining(OfficerSystem& system, IoBuffer& reply)
{
    system.setCurExpInPool(reply.readInt());
    OfficerSystem::Officers officers = OfficerSystem::getNewOfficerArrayWithData(&reply);
    // This has to run before the update below, because it compares each new level with the one
    // still stored: stored 4 and received 5 is a rise, 5 and 5 is not. An unknown officer does not
    // count.
    const bool hasRisen = std::ranges::any_of(officers, [&system](const auto& officer) {
        const OfficerInfo* before = system.getTheOfficerInfoWithId(officer->getTheId());
        return before && before->getLevel() < officer->getLevel();
    });
    system.updateTheOfficersInfoWithNewOfficersArray(officers);
    // One trained officer at superChipLevel or above is enough; lower levels leave the flag as it
    // is.
    if (std::ranges::any_of(officers, [](const auto& officer) { return officer->getLevel() >= OfficerRules::superChipLevel; }))
        system.setEquipIsOpen();
    fire(OfficerSystem::eventTrained);
    // After a training with few merits, the officer can still be at the same level.
    if (hasRisen)
        fire(MainRequests::eventLevelBanner);
    fire(OfficerSystem::eventBubbles);
}

void OfficerHandler::sendPromoteOfficerRankRequestToServerWithOffierId(int id)
{
    m_officer = id;
    order(ServerPort::officer, command(OfficerRequest::Promote).number(id).number(sidOf(id)));
}

void OfficerHandler::takePromotion(OfficerSystem& system, IoBuffer& reply)
{
    system.bytesReadOfficers(&reply);
    removeListed(system, reply);
    fire(OfficerSystem::eventPromoted);
    fire(OfficerSystem::eventBubbles);
    // Looked up only after the update and the removals, so the screen gets the officer as he
    // stands after the promotion. If he is gone, no screen opens.
    if (Ref<OfficerInfo> officer { system.getTheOfficerInfoWithId(m_officer) })
        show(OfficerAward::Promoted, { officer });
}

void OfficerHandler::officerAwakeUp(int id) { order(ServerPort::officer, command(OfficerRequest::Awaken).number(id).number(sidOf(id))); }

void OfficerHandler::takeAwakened(OfficerSystem& system, IoBuffer& reply)
{
    // The reply holds the old officer's id, the new officer, the officers in use, the skill
    // effects and more ids to remove. Each read starts where the last one ended, so their order is
    // fixed.
    system.removeTheOfficerInfoWithId(reply.readInt());
    Ref<OfficerInfo> awakened = OfficerInfo::bytesReadOfficerInfo(&reply);
    system.updateTheOfficersInfoWithNewOfficersArray({ awakened });
    system.bytesReadOfficersInUse(&reply);
    system.bytesReadActiveSkillEffect(&reply);
    removeListed(system, reply);
    for (int code : { OfficerSystem::eventPromoted, OfficerSystem::eventPlaces, OfficerSystem::eventAwakened })
        fire(code);
    show(OfficerAward::Awakened, { awakened });
}

void OfficerHandler::readBook(int shelfSid) { order(ServerPort::officer, command(OfficerRequest::Read).byte(shelfSid)); }

void OfficerHandler::takeReading(OfficerSystem& system, IoBuffer& reply)
{
    int sid = reply.readUnsignedByte();
    // An unknown shelf still has its int in the reply. It must be read and dropped, or the pool's
    // total would come from the wrong bytes.
    if (BookShelfInfo* shelf = system.getBookShelfInfo(sid))
        shelf->byteRead(&reply);
    else
        reply.readInt();
    // The reply brings the pool's new total and not the gain, so the old total is kept first: 9900
    // before and 10000 after shows 100.
    const int before = system.getCurExpInPool();
    system.setCurExpInPool(reply.readInt());
    fire(OfficerSystem::eventRead);
    // The gain can be less than the book brings, if the pool is nearly full.
    show(OfficerAward::Reading, {}, sid, clampToInt(std::int64_t(system.getCurExpInPool()) - before));
}

void OfficerHandler::writeBook(int id) { order(ServerPort::officer, command(OfficerRequest::CompileBook).number(id).number(sidOf(id))); }

void OfficerHandler::takeBook(OfficerSystem& system, IoBuffer& reply)
{
    system.setCurExpInPool(reply.readInt());
    system.bytesReadOfficers(&reply);
    fire(OfficerSystem::eventCompiled);
    toast("officer_withdrawal_success");
}

void OfficerHandler::sendDisbandOfficersRequestToServerWithOffierIdArray(const std::vector<int>& ids)
{
    m_usedUp = ids;
    Command request = command(OfficerRequest::Dismiss).byte(static_cast<int>(ids.size()));
    for (int id : ids)
        request.number(id).number(sidOf(id));
    order(ServerPort::officer, request);
}

void OfficerHandler::takeDismissal(OfficerSystem& system, IoBuffer& reply)
{
    // The old totals are kept in 64 bits, so the pool's difference is taken without int overflow.
    // A pool that goes from 500 to 620 shows 120.
    const std::int64_t feats = system.getCurExpInPool();
    const std::int64_t spirit = system.getCurOfficerSpiritAmount();
    system.setCurExpInPool(reply.readInt());
    // A negative amount from the server is stored as 0.
    system.setCurOfficerSpiritAmount(std::max<std::int64_t>(reply.readLongLong(), 0));
    toast("officer_recycle_feats", clampToInt(system.getCurExpInPool() - feats), clampToInt(system.getCurOfficerSpiritAmount() - spirit));
    removeUsedUp(system);
    fire(OfficerSystem::eventDismissed);
}

void OfficerHandler::removeUsedUp(OfficerSystem& system) const
{
    for (int id : m_usedUp)
        system.removeTheOfficerInfoWithId(id);
}

void OfficerHandler::officerFormationActivate(int formationSid)
{
    order(ServerPort::officer, command(OfficerRequest::ActivateFormation).number16(formationSid));
}

// The reply is not read and OfficerSystem is not changed here; listeners only learn that the
// server accepted the activation.
void OfficerHandler::takeActivation(OfficerSystem&, IoBuffer&) { fire(OfficerSystem::eventFormationActivated); }

void OfficerHandler::officerFormationUpgrade(int formationSid, const std::vector<int>& ids)
{
    m_usedUp = ids;
    Command request = command(OfficerRequest::UpgradeFormation).number16(formationSid).byte(static_cast<int>(ids.size()));
    // This order sends the sid with number16, while a dismissal uses number, so the two loops
    // cannot simply be merged.
    for (int id : ids)
        request.number(id).number16(sidOf(id));
    order(ServerPort::officer, request);
}

void OfficerHandler::takeUpgrade(OfficerSystem& system, IoBuffer&)
{
    removeUsedUp(system);
    fire(OfficerSystem::eventFormationUpgraded);
}

void OfficerHandler::officerEquipLvUp(int id, int chipSid)
{
    order(ServerPort::officer, command(OfficerRequest::RaiseSuperChip).number16(chipSid).number(id).number(sidOf(id)));
}

void OfficerHandler::takeSuperChip(OfficerSystem& system, IoBuffer& reply)
{
    OfficerInfo* officer = system.getTheOfficerInfoWithId(reply.readInt());
    int before = reply.readUnsignedShort();
    int sid = reply.readUnsignedShort();
    Ref<OfficerEquipInfo> chip = OfficerEquipInfo::create(sid);
    // Level 1 means a newly implanted chip, a higher level a strengthened one. If create gives no
    // chip, nothing is replaced and no screen opens, but eventSuperChip still fires.
    bool isNew = chip && chip->getLv() == 1;
    if (officer && chip)
        officer->replaceEquip(before, chip);
    if (isNew)
        fire(OfficerSystem::eventBubbles);
    fire(OfficerSystem::eventSuperChip);
    if (chip)
        show(isNew ? OfficerAward::Implanted : OfficerAward::Strengthened, {}, sid);
}

void OfficerHandler::startMine(int mineSid) { order(ServerPort::officer, command(OfficerRequest::StartMine).number16(mineSid)); }

void OfficerHandler::takeMineStart(OfficerSystem& system, IoBuffer& reply)
{
    OfficerMine* mine = system.getMineBySid(reply.readUnsignedShort());
    int start = reply.readInt();
    if (mine)
        mine->startDigging(client::timeIn(OfficerSystem::officerMineDigMaxTime, start));
    fire(OfficerSystem::eventMineStarted);
}

void OfficerHandler::endMine(int mineSid) { order(ServerPort::officer, command(OfficerRequest::EndMine).number16(mineSid)); }

void OfficerHandler::takeMineEnd(OfficerSystem& system, IoBuffer& reply)
{
    // The sid is read in the condition, so the reply stands at the harvest whether or not the mine
    // is known.
    if (OfficerMine* mine = system.getMineBySid(reply.readUnsignedShort()))
        mine->stopDigging();
    fire(OfficerSystem::eventMineEnded);
    showHarvest(reply);
}

void OfficerHandler::gemMine(int mineSid) { order(ServerPort::officer, command(OfficerRequest::DigDeep).number16(mineSid)); }

void OfficerHandler::takeDeepDig(OfficerSystem& system, IoBuffer& reply)
{
    reply.readUnsignedShort(); // skips the sid of the mine in which the player digs on
    system.addMineDig();
    fire(OfficerSystem::eventDeepDig);
    showHarvest(reply);
}

void OfficerHandler::finishOfficerGuide(int step, bool isFinished)
{
    // The step waits here until the server answers; takeGuideStep then stores it, and a failed
    // order leaves the old mark.
    m_guideStep = step;
    order(ServerPort::officer, command(OfficerRequest::SaveGuideStep).byte(isFinished).number16(step));
}

void OfficerHandler::takeGuideStep(OfficerSystem& system, IoBuffer&) { system.setOfficerSystemGuideMark(m_guideStep); }

void OfficerHandler::skipOfficerGuide(int lastStep, const std::string& currentId)
{
    // The last step is not sent; the server gets only currentId. After the answer, takeGuideSkip
    // marks the guide with this step.
    m_guideStep = lastStep;
    order(ServerPort::officer, command(OfficerRequest::SkipGuide).text(currentId));
}

void OfficerHandler::takeGuideSkip(OfficerSystem& system, IoBuffer&)
{
    system.setOfficerSystemGuideMark(m_guideStep);
    fire(OfficerSystem::eventGuideSkipped);
}
