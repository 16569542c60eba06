/*
 * Sends the player's orders and questions to the server and applies the answers to Global::player.
 * One table joins a command's number to the number its answer comes back under and to the function
 * that takes the answer: sending looks a row up by command, action() by answer. Whatever the
 * answer doesn't repeat, such as the guide's index or the name on a card, waits in members between
 * the two, so a second request on the same object would overwrite it.
 */
#include "game/main/PlayerHandler.h"

#include "client/ActionEvent.h"
#include "common/EnergyRules.h"
#include "common/ItemSid.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/base/Values.h"
#include "game/activity/GrowUpActivity.h"
#include "game/alliance/Alliance.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/core/Tell.h"
#include "game/guide/GuideManager.h"
#include "game/main/PlayerPushes.h"
#include "game/main/PromptHandle.h"
#include "game/reward/DailyRewardHandler.h"
#include "game/shop/ShopRules.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "sample/skill/Skill.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

// Does nothing, but is also a mark: action() compares a row's `take` with this function to keep a
// failure silent. An empty lambda in the table would lose that.
void ignore(PlayerHandler&, IoBuffer&) { }

} // namespace

struct PlayerHandler::Request {
    int command;
    int action;
    // Runs only when a reply has come, so it may read the buffer without a null check.
    void (*take)(PlayerHandler& handler, IoBuffer& reply);

    static int actionOf(const Command& request);
};

// Both lookups take the first match, so a command and an action number may each stand in one row
// only. The order of the rows is free.
const PlayerHandler::Request PlayerHandler::requests[] = {
    { PlayerRequest::PromoteRank, 1023,
        [](PlayerHandler& handler, IoBuffer&) {
            // The reply isn't read here; the new rank is counted up from the one the client holds.
            Global::player->setPlayerRank(Global::player->getPlayerRank() + 1);
            fire(PromptHandle::eventPromoted, &handler);
        } },
    { PlayerRequest::PromoteLeader, eventLeaderPromoted,
        [](PlayerHandler& handler, IoBuffer& reply) { handler.leaderPromoted(reply, true); } },
    { PlayerRequest::PromoteLeaderForGems, 1035, [](PlayerHandler& handler, IoBuffer& reply) { handler.leaderPromoted(reply, false); } },
    { PlayerRequest::BuyEnergy, 1028,
        [](PlayerHandler&, IoBuffer&) {
            Global::player->addEnergy(EnergyRules::pointsForGems);
            Global::player->setEnergyCount(Global::player->getEnergyCount() + 1);
            toast("buy_success_tip", Global::translate("energy") + " x" + std::to_string(EnergyRules::pointsForGems));
        } },
    { PlayerRequest::BuyBuildQueue, 1036,
        [](PlayerHandler&, IoBuffer&) {
            Island* island = Global::player->getIsland();
            island->setBuildingProcessNum(island->getBuildingProcessNum() + 1);
        } },
    { PlayerRequest::FinishGuide, 1078, ignore },
    { PlayerRequest::SkipGuide, eventGuideSkipped,
        [](PlayerHandler& handler, IoBuffer&) {
            // The index is the one that skipGuide kept when it sent the request.
            Global::player->setTaskMark(handler.m_guideIndex);
            Global::globalListenerList->changeI(&handler, eventGuideSkipped, handler.m_guideIndex);
        } },
    { PlayerRequest::GetCard, 1165,
        [](PlayerHandler& handler, IoBuffer& reply) {
            // The name comes from the request, since read() is handed it beside the reply. The
            // card must be read first, because hasFailed() tells of this reading only afterwards.
            const PlayerCard card = PlayerCard::read(handler.m_name, reply);
            // The alliance's strength changes only if the player has an alliance and the card was
            // read without failure. The card goes to `m_show` in either case.
            if (Alliance* alliance = Alliance::own(); alliance && !reply.hasFailed())
                alliance->setStrength(card.name, card.level, card.power);
            handler.m_show(card);
        } },
    { PlayerRequest::ForgetSkills, eventSkillsCleared,
        [](PlayerHandler& handler, IoBuffer& reply) {
            // The reply holds the number of skill books that are added to the bag. The levels drop
            // to 0 before the adjustment is reset, and the event comes last, so that listeners
            // find all of it done.
            Global::player->addProp(ItemSid::skillBook, reply.readUnsignedShort());
            for (const Ref<Skill>& skill : Global::player->getSkillArray())
                skill->setLevel(0);
            Global::player->resetAdjustment();
            fire(eventSkillsCleared, &handler);
        } },
    { PlayerRequest::SaveLuck, 58, ignore },
    { PlayerRequest::SaveGuideStep, 59, ignore },
    { PlayerRequest::JoinGrowthPlan, 62,
        [](PlayerHandler&, IoBuffer&) {
            Global::player->getGrowUpPlan()->setIsJoin(true);
            fire(PlayerPushes::eventGrowthPlan);
            toast("growup_activity_join_success");
        } },
    { PlayerRequest::ClaimPlanForLevel, 63,
        [](PlayerHandler&, IoBuffer& reply) {
            // The server sends the flag's whole new value, which replaces the old one. Nothing is
            // added to it here, and the same holds for the award by number below.
            Global::player->getGrowUpPlan()->setLevelAwardFlag(reply.readUnsignedByte());
            fire(eventPlanLevelTaken);
            toast("growup_activity_award_get");
        } },
    { PlayerRequest::ClaimPlanForMembers, 64,
        [](PlayerHandler&, IoBuffer& reply) {
            Global::player->getGrowUpPlan()->setNumAwardFlag(reply.readInt());
            fire(eventPlanNumberTaken);
            toast("growup_activity_award_get");
        } },
    { PlayerRequest::RestoreProsperity, 68, [](PlayerHandler&, IoBuffer&) { toast("recover_boom_success"); } },
    { PlayerRequest::ActivateChapterBuff, eventBuffSent, [](PlayerHandler&, IoBuffer&) { fire(eventBuffSent); } },
};

// The result is used without a check for the end of the table, so a command must have its row
// before anything sends it.
int PlayerHandler::Request::actionOf(const Command& request) { return std::ranges::find(requests, request.id, &Request::command)->action; }

void PlayerHandler::send(const Command& request) { order(ServerPort::player, request, Request::actionOf(request)); }

// The next report makes up for a lost one, at the latest that with which the game starts. So none has to wait for a connection,
// in the place of an order.
void PlayerHandler::report(const Command& request)
{
    if (Global::isConnected())
        askQuietly(ServerPort::player, request, Request::actionOf(request));
}

void PlayerHandler::getDailyHonor()
{
    // The day's value comes from the award table at the player's current award date. Another
    // handler sends this request and gets the answer, so `requests` has no row for it.
    const int day = Global::valueAtIndex(DailySceneRules::m_pAward, Global::player->getDailyAwardDate());
    make<DailyRewardHandler>()->getLoginAward(day);
}

void PlayerHandler::finishGuide(int index, bool flag)
{
    m_guideIndex = index;
    report(command(PlayerRequest::FinishGuide).byte(flag).number16(index));
}

void PlayerHandler::skipGuide(int index, const std::string& name)
{
    // Kept before sending, because the answer's function needs the index for the task mark and for
    // the event.
    m_guideIndex = index;
    send(command(PlayerRequest::SkipGuide).text(name));
}

// Asks by `access` and not by `order`: an answer that gets lost has changed nothing.
void PlayerHandler::getPlayerInfo(const std::string& name, std::function<void(const PlayerCard& card)> show)
{
    // Both members must be set before the request goes out, as its answer is read with `m_name`
    // and handed to `m_show`.
    m_name = name;
    m_show = std::move(show);
    const Command request = command(PlayerRequest::GetCard).text(name);
    access(ServerPort::player, request, Request::actionOf(request));
}

void PlayerHandler::saveLuckyRate() { report(command(PlayerRequest::SaveLuck).number(Global::player->getLuckyRate())); }

void PlayerHandler::saveGuideIndex(const std::string& name) { report(command(PlayerRequest::SaveGuideStep).text(name)); }

void PlayerHandler::getGrowUpLevelAward(int level) { send(command(PlayerRequest::ClaimPlanForLevel).byte(level)); }

void PlayerHandler::getGrowUpNumAward(int count) { send(command(PlayerRequest::ClaimPlanForMembers).number(count)); }

void PlayerHandler::recoverBoom()
{
    // The difference and its product are reckoned in 64 bits, so that a large gap can't overflow
    // an int. The limit then brings the price back into range. If a point cost 2 gems and the
    // limit were 500, 300 missing points would give min(600, 500) = 500.
    std::int64_t missing = std::int64_t(Global::player->getBoomLimitValue()) - Global::player->getBoomValue();
    auto gems = static_cast<int>(std::min<std::int64_t>(missing * Player::boomGemCostOnePoint, Player::boomGemCostLimit));
    send(command(PlayerRequest::RestoreProsperity).number16(gems));
}

void PlayerHandler::sendActionBuff(int sid) { send(command(PlayerRequest::ActivateChapterBuff).number16(sid)); }

// Each failed try to raise the player's commander level gives the next one a better chance.
void PlayerHandler::leaderPromoted(IoBuffer& reply, bool withProp)
{
    bool success = reply.readBoolean();
    // The medal is used up whether the try succeeds or not. The way that costs gems passes false
    // and leaves the medals alone.
    if (withProp)
        Global::player->removeProp(ItemSid::leadersMedal, 1);
    if (success) {
        Global::player->setCommanderLevel(Global::player->getCommanderLevel() + 1);
        // Success ends the run of failed tries, so the bonus to the chance starts anew; the other
        // branch raises it.
        Global::player->clearLuckyRate();
        // Built after the level is set, so that the troops are asked for with the new level in
        // place.
        std::string text = Global::translate("player_info_leader_prompt_success", Global::player->getCommanderTroops());
        PromptManager::instance()->addMsgInstance(text, 1500, Global::globalOrange);
    } else {
        Global::player->addLuckyRate();
        toast("player_info_leader_prompt_fail");
    }
    Global::globalListenerList->changeI(this, eventLeaderPromoted, success);
    if (!GuideManager::checkGuide())
        fire(eventGuide, this);
}

void PlayerHandler::action(client::ActionEvent& event)
{
    // Finds the row by the number of the answer. An event that belongs to no row is left alone.
    const auto* request = std::ranges::find(requests, event.actionId(), &Request::action);
    if (request == std::end(requests))
        return;
    // An event without a reply is a failed request; everything below this line deals with that
    // case.
    if (event.reply())
        return request->take(*this, *event.reply());
    if (request->take == ignore) // a request that only tells the server something fails silently
        return;
    // The tutorial waits for the outcome of the skip, so it is told to go on before the player
    // sees the failure.
    if (event.actionId() == eventGuideSkipped)
        fire(eventGuideGoesOn, this);
    tellFailure(event);
}
