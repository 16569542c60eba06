/*
 * Sends requests about the player to server port 1010 and applies what comes back. Each request
 * carries an action id; action() looks it up in the table of answers, and the row found there
 * changes the player, tells listeners or shows a message. What an answer needs from its request,
 * such as the guide index, the name or the callback, waits in the handler, so another request of
 * that kind replaces it. A missing reply ends in an error dialog, apart from the requests sent by
 * report().
 */
#include "game/main/PlayerHandler.h"

#include "client/ActionEvent.h"
#include "client/Client.h"
#include "client/DataAccessHandler.h"
#include "client/TcpConnectProducer.h"
#include "engine/base/Values.h"
#include "game/activity/GrowUpActivity.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/main/PlayerPushes.h"
#include "game/main/PromptHandle.h"
#include "game/task/GuideManager.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "sample/skill/Skill.h"
#include "scene/PromptDialogLayer.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

constexpr int serverPort = 1010;
constexpr int promotionProp = 2022;
constexpr int skillPointProp = 2021;
constexpr int boughtEnergy = 5;

// Members without a number follow the one above: LeaderPromoted is 1024, BuilderBought 1036 and
// GuideSkipped 1079. A new one put in between would shift them.
enum Action {
    RankPromoted = 1023,
    LeaderPromoted,
    DailyHonor = 1026,
    EnergyBought = 1028,
    LeaderPromotedForGems = 1035,
    BuilderBought,
    GuideReported = 1078,
    GuideSkipped,
    PlayerShown = 1165
};

void fire(Object* source, int code) { Global::globalListenerList->change(source, code); }
void toast(const char* key) { PromptManager::instance()->addMsgInstance(Global::translate(key)); }

} // namespace

// One row of the table. The function is a plain pointer, so the lambdas can't capture anything;
// what they need comes through the handler and the reply.
struct PlayerHandler::Answer {
    int action;
    void (*take)(PlayerHandler& handler, IoBuffer& reply);
};

const PlayerHandler::Answer PlayerHandler::answers[] = {
    { RankPromoted,
        [](PlayerHandler& handler, IoBuffer&) {
            // The reply isn't read here; the new rank is reckoned from the old one.
            Global::player->setPlayerRank(Global::player->getPlayerRank() + 1);
            fire(&handler, PromptHandle::eventPromoted);
        } },
    { LeaderPromoted, [](PlayerHandler& handler, IoBuffer& reply) { handler.leaderPromoted(reply, true); } },
    { LeaderPromotedForGems, [](PlayerHandler& handler, IoBuffer& reply) { handler.leaderPromoted(reply, false); } },
    { DailyHonor, [](PlayerHandler&, IoBuffer&) { Global::player->addReputation(Global::player->getDailyHonor()); } },
    { EnergyBought,
        [](PlayerHandler&, IoBuffer&) {
            Global::player->addEnergy(boughtEnergy);
            Global::player->setEnergyCount(Global::player->getEnergyCount() + 1);
            PromptManager::instance()->addMsgInstance(
                Global::translate("buy_success_tip", Global::translate("energy") + " x" + std::to_string(boughtEnergy)));
        } },
    { BuilderBought,
        [](PlayerHandler&, IoBuffer&) {
            Island* island = Global::player->getIsland();
            island->setBuildingProcessNum(island->getBuildingProcessNum() + 1);
        } },
    { GuideSkipped,
        [](PlayerHandler& handler, IoBuffer&) {
            Global::player->setTaskMark(handler.m_guideIndex);
            Global::globalListenerList->changeI(&handler, GuideSkipped, handler.m_guideIndex);
        } },
    { PlayerShown,
        [](PlayerHandler& handler, IoBuffer& reply) {
            const PlayerCard card = PlayerCard::read(handler.m_name, reply);
            // Asked after the card has been read, so that it covers that reading: a broken reply
            // leaves the alliance's figures alone, though the card is still shown.
            if (Alliance* alliance = Alliance::own(); alliance && !reply.hasFailed())
                alliance->setStrength(card.name, card.level, card.power);
            handler.m_show(card);
        } },
    { 1168,
        [](PlayerHandler& handler, IoBuffer& reply) {
            // The server gives the number of props that come back, while each skill falls to level
            // 0.
            Global::player->addProp(skillPointProp, reply.readUnsignedShort());
            for (const Ref<Skill>& skill : Global::player->getSkillArray())
                skill->setLevel(0);
            Global::player->resetAdjustment();
            fire(&handler, 1168);
        } },
    { 62,
        [](PlayerHandler&, IoBuffer&) {
            Global::player->getGrowUpPlan()->setIsJoin(true);
            fire(nullptr, PlayerPushes::eventGrowthPlan);
            toast("growup_activity_join_success");
        } },
    { 63,
        [](PlayerHandler&, IoBuffer& reply) {
            Global::player->getGrowUpPlan()->setLevelAwardFlag(reply.readUnsignedByte());
            fire(nullptr, eventPlanLevelTaken);
            toast("growup_activity_award_get");
        } },
    { 64,
        [](PlayerHandler&, IoBuffer& reply) {
            Global::player->getGrowUpPlan()->setNumAwardFlag(reply.readInt());
            fire(nullptr, eventPlanNumberTaken);
            toast("growup_activity_award_get");
        } },
    { 68, [](PlayerHandler&, IoBuffer&) { toast("recover_boom_success"); } },
    { 69, [](PlayerHandler&, IoBuffer&) { fire(nullptr, 69); } },
};

// The writer adds its arguments behind the command byte, so their order there is the order in the
// payload.
template <class Write> void PlayerHandler::send(int command, int action, Write write)
{
    IoBuffer payload;
    payload.writeByte(command);
    write(payload);
    order(serverPort, payload, action);
}

// Goes straight to the data access handler instead of through order(), and names this handler as
// the one to be told of the answer.
template <class Write> void PlayerHandler::report(int command, int action, Write write)
{
    IoBuffer payload;
    payload.writeByte(command);
    write(payload);
    client::dataAccessHandler()->access(Global::connect.get(), serverPort, &payload, this, action);
}

void PlayerHandler::send(int command, int action)
{
    // With a writer that adds nothing, the command byte is the whole payload.
    send(command, action, [](IoBuffer&) {});
}

void PlayerHandler::finishGuide(int index, bool flag)
{
    m_guideIndex = index;
    report(10, GuideReported, [=](IoBuffer& payload) {
        payload.writeBoolean(flag);
        payload.writeShort(index);
    });
}

void PlayerHandler::skipGuide(int index, const std::string& name)
{
    // The payload has only the name, so the index is kept here for the answer, which sets the task
    // mark from it.
    m_guideIndex = index;
    send(16, GuideSkipped, [&](IoBuffer& payload) { payload.writeUtf(name); });
}

// A question: if its answer is lost, nothing has happened.
void PlayerHandler::getPlayerInfo(const std::string& name, std::function<void(const PlayerCard& card)> show)
{
    // Both wait for PlayerShown: the reply is read into a card under this name, and then the
    // callback gets that card.
    m_name = name;
    m_show = std::move(show);
    IoBuffer payload;
    payload.writeByte(17);
    payload.writeUtf(name);
    access(serverPort, &payload, PlayerShown);
}

void PlayerHandler::saveLuckyRate()
{
    // The table has no row for 58, so a reply changes nothing here, but a failure is still told.
    send(58, 58, [](IoBuffer& payload) { payload.writeInt(Global::player->getLuckyRate()); });
}

void PlayerHandler::saveGuideIndex(const std::string& name)
{
    report(59, 59, [&](IoBuffer& payload) { payload.writeUtf(name); });
}

void PlayerHandler::getGrowUpLevelAward(int level)
{
    send(63, 63, [=](IoBuffer& payload) { payload.writeByte(level); });
}

void PlayerHandler::getGrowUpNumAward(int count)
{
    send(64, 64, [=](IoBuffer& payload) { payload.writeInt(count); });
}

void PlayerHandler::recoverBoom()
{
    // Reckoned in 64 bits, so that the product can't overflow before the limit cuts it. If a point
    // cost 2 gems and the limit were 50, 30 missing points would send 50, not 60. The result is
    // written as a short, so the limit has to fit into one.
    std::int64_t missing = std::int64_t(Global::player->getBoomLimitValue()) - Global::player->getBoomValue();
    auto gems = static_cast<int>(std::min<std::int64_t>(missing * Player::boomGemCostOnePoint, Player::boomGemCostLimit));
    send(68, 68, [=](IoBuffer& payload) { payload.writeShort(gems); });
}

void PlayerHandler::sendActionBuff(int sid)
{
    send(69, 69, [=](IoBuffer& payload) { payload.writeShort(sid); });
}

// The chance rises with each failure.
void PlayerHandler::leaderPromoted(IoBuffer& reply, bool withProp)
{
    bool success = reply.readBoolean();
    // The prop is used up whether the promotion succeeds or not; a promotion for gems leaves it
    // alone.
    if (withProp)
        Global::player->removeProp(promotionProp, 1);
    if (success) {
        Global::player->setCommanderLevel(Global::player->getCommanderLevel() + 1);
        Global::player->clearLuckyRate();
        std::string text = Global::translate("player_info_leader_prompt_success", Global::player->getCommanderTroops());
        PromptManager::instance()->addMsgInstance(text, 1500, Global::globalOrange);
    } else {
        Global::player->addLuckyRate();
        toast("player_info_leader_prompt_fail");
    }
    // Both ways of promotion are told as LeaderPromoted, also the one for gems, with 1 for success
    // and 0 for failure.
    Global::globalListenerList->changeI(this, LeaderPromoted, success);
    if (!GuideManager::checkGuide())
        fire(this, eventGuide);
}

void PlayerHandler::action(client::ActionEvent& event)
{
    // A reply whose id has no row, such as 58 or GuideReported, is dropped without a word.
    if (event.reply()) {
        auto answer = std::ranges::find(answers, event.actionId(), &Answer::action);
        if (answer != std::end(answers))
            answer->take(*this, *event.reply());
        return;
    }
    // These are the two ids that report() is used with; their failure isn't shown to the player.
    if (event.actionId() == GuideReported || event.actionId() == 59)
        return;
    // Listeners learn by 1080 that the skip failed, and the dialog follows as for other failures.
    if (event.actionId() == GuideSkipped)
        fire(this, 1080);
    PromptDialogLayer::tell(Global::translate(event.errorMessage()));
}
