/*
 * Sends the player's requests about his alliance and its stages, and handles the answers. A public
 * method writes a command, keeps in the handler what the answer will need, and sends it; action
 * later finds the answer's function in one of two tables by the action id, which is the command's
 * number unless the request gave another. The first table works without an alliance, the second
 * needs the player's own. Answers end in toasts, changed alliance data or events on the global
 * listener list. The kept fields hold one value each, so a second request on the same handler can
 * overwrite what the first answer needs.
 */
#include "game/alliance/AllianceHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "dialogs/DialogBase.h"
#include "engine/base/Values.h"
#include "game/alliance/AllianceBoxes.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliance/InviteInfo.h"
#include "game/alliance/LuckyMember.h"
#include "game/alliancebattle/ChallengeAnswers.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/main/PromptHandle.h"
#include "sample/RecordReader.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

// Action ids of answers whose request's number already stands for another answer
enum { InviterInfo = 100, QuickPrice, RankAward, StageShips, StageChest, StageChests };

// Answers that open something, if the player still waits for it
constexpr int openings[] { AllianceRequest::GetInfo, InviterInfo, AllianceRequest::GetShares, QuickPrice, AllianceRequest::GetStageFights,
    AllianceRequest::GetStageWinners };

// Every event that this code sends with a source or an object of its own choice goes through this
// list; the simpler ones use fire.
client::ChangeListenerList& bus() { return *Global::globalListenerList; }

} // namespace

// Pairs an action id with a plain function pointer. The lambdas in the table therefore can't
// capture anything and get the handler's kept fields through the parameter.
struct AllianceHandler::Answer {
    int command;
    void (*take)(AllianceHandler& handler, IoBuffer& reply);
};

// The event is a template argument so that each instance fits the table's function pointer. The
// page number comes from the request, not from the reply, which is handed on unread. Listeners
// must read it during the call.
template <int event> void AllianceHandler::passPage(AllianceHandler& handler, IoBuffer& reply)
{
    bus().changeO(make<Integer>(handler.m_page).get(), event, &reply);
}
template <int event> void AllianceHandler::passOn(AllianceHandler&, IoBuffer& reply) { bus().changeO(nullptr, event, &reply); }
// Sends the name that orderAbout kept, as the reply isn't looked at.
template <int event> void AllianceHandler::tellName(AllianceHandler& handler, IoBuffer&) { fire(event, handler.m_name); }

// Answers to commands that are missing both here and in ownAnswers have nothing to tell: the change itself comes by push.
const AllianceHandler::Answer AllianceHandler::answers[] = {
    { AllianceRequest::Create,
        [](AllianceHandler&, IoBuffer& reply) {
            // This has to run before the toast, which takes the new alliance's name from
            // Alliance::own(). If the reply has failed, the name isn't asked for.
            AllianceMembership::instance().joinAlliance(&reply);
            if (!reply.hasFailed())
                toast("alliance_list_create_success", Alliance::own()->getName());
        } },
    { AllianceRequest::GetAlliances, passPage<eventAlliances> },
    { AllianceRequest::Search, passOn<eventFound> },
    { AllianceRequest::GetInfo, [](AllianceHandler&, IoBuffer& reply) { openScreen("AllianceInfoScene", &reply); } },
    { InviterInfo, passOn<eventInviter> },
    { AllianceRequest::Apply,
        [](AllianceHandler& handler, IoBuffer& reply) {
            // True means that the player is in at once. False means that his request now waits for
            // the alliance's decision, so listeners learn which alliance he has applied to.
            if (reply.readBoolean())
                toast("join_succe_tip");
            else
                fire(eventApplied, handler.m_name);
        } },
    { AllianceRequest::TakeBackRequest, tellName<eventWithdrawn> },
    { AllianceRequest::Quit,
        [](AllianceHandler&, IoBuffer&) {
            toast("alliance_scene_quit_sucess");
            AllianceMembership::instance().quitAlliance();
        } },
    { AllianceRequest::Dissolve,
        [](AllianceHandler&, IoBuffer&) {
            toast("alliance_scene_dismiss_sucess");
            AllianceMembership::instance().quitAlliance();
        } },
    { AllianceRequest::GetLog, passPage<eventLog> },
    { AllianceRequest::Expel, [](AllianceHandler& handler, IoBuffer&) { toast("alliance_member_setting_remove_sucess", handler.m_name); } },
    { AllianceRequest::GetCandidates, passPage<eventCandidates> },
    { AllianceRequest::Invite,
        [](AllianceHandler& handler, IoBuffer& reply) {
            // The kept name tells listeners which player the answer is about, since the reply is
            // read for nothing but the yes or no.
            bus().changeO(make<String>(handler.m_name).get(), eventInvited, make<Bool>(reply.readBoolean()).get());
        } },
    { AllianceRequest::GetInvitations, [](AllianceHandler&, IoBuffer& reply) { takeInvitations(reply); } },
    { AllianceRequest::AcceptInvitation,
        [](AllianceHandler&, IoBuffer& reply) { fire(eventAnswered, make<Integer>(reply.readUnsignedByte()).get()); } },
    { AllianceRequest::SetJoinRules, [](AllianceHandler&, IoBuffer&) { queueToast("auto_agree_invite_success"); } },
    { AllianceRequest::AboutBoxes,
        [](AllianceHandler&, IoBuffer& reply) {
            // takeOut reads the reply and also adds found items to the records, so those are up to
            // date when eventBoxOpened is fired.
            AwardPane::showPictures(AllianceBoxes::instance().takeOut(reply));
            fire(eventBoxOpened);
        } },
    { RankAward,
        [](AllianceHandler&, IoBuffer& reply) {
            // These awards are read directly and not through AllianceBoxes, so a reward for the
            // rank doesn't appear among the records of the boxes.
            AwardPane::showPictures(AwardObj::bytesReadAwards(&reply));
            fire(eventRankAward);
        } },
    { AllianceRequest::SetBanner, [](AllianceHandler&, IoBuffer&) { toast("buy_alliance_banner_success"); } },
    { AllianceRequest::DeclareWar,
        [](AllianceHandler&, IoBuffer&) {
            toast("alliance_declare_war_letter_send");
            fire(eventWarDeclared);
        } },
    { AllianceRequest::AnswerWar,
        [](AllianceHandler&, IoBuffer& reply) {
            // The flag is read into a variable first because C++ doesn't fix the order in which a
            // call's arguments are evaluated, and the name follows the flag in the reply.
            bool isAccepted = reply.readBoolean();
            toast(isAccepted ? "agree_alliance_declare_war" : "disagree_alliance_declare_war", reply.readUtf());
            fire(eventWarAnswered);
        } },
    { AllianceRequest::SendEnvelope,
        [](AllianceHandler&, IoBuffer&) {
            toast("distribute_paychecks_success");
            fire(eventPaychecksSent);
        } },
    { AllianceRequest::GrabEnvelope,
        [](AllianceHandler&, IoBuffer& reply) { toast("grab_paychecks_success", reply.readUnsignedShort()); } },
    { AllianceRequest::GetShares,
        [](AllianceHandler&, IoBuffer& reply) {
            // The flag stands before the members in the reply, so it must be read first although
            // it is passed last.
            Ref<Bool> isOver = make<Bool>(reply.readBoolean());
            auto members = arrayOf(readRecords<LuckyMember>(reply, reply.readUnsignedByte()));
            bus().changeOO(nullptr, eventPaychecksShares, members.get(), isOver.get());
        } },
    { QuickPrice, [](AllianceHandler& handler, IoBuffer& reply) { bus().changeI(&handler, eventQuickPrice, reply.readUnsignedShort()); } },
    { AllianceRequest::GetStageFights, [](AllianceHandler&, IoBuffer& reply) { ChallengeAnswers::takeFights(reply); } },
    { AllianceRequest::OpenDoubling, [](AllianceHandler&, IoBuffer&) { queueToast("doubleDonateSuccessForOpen"); } },
};

// What to do with an answer about the player's own alliance. Nothing happens if he has left it meanwhile.
struct AllianceHandler::OwnAnswer {
    int command;
    // The alliance comes as a reference because action has already made sure that there is one.
    void (*take)(AllianceHandler& handler, Alliance& alliance, IoBuffer& reply);
};

// GetRank's answer counts from 0, so a 0 in the reply is stored as rank 1. Accept and Refuse both
// take the applicant's name from the handler and strike his request from the list.
const AllianceHandler::OwnAnswer AllianceHandler::ownAnswers[] = {
    { AllianceRequest::GetRank,
        [](AllianceHandler&, Alliance& alliance, IoBuffer& reply) { alliance.setRank(reply.readUnsignedShort() + 1); } },
    { AllianceRequest::ChangeTexts,
        [](AllianceHandler& handler, Alliance& alliance, IoBuffer&) {
            // The reply doesn't repeat the texts, so those that editAllianceNotice kept when it
            // sent the order are used.
            alliance.setTexts(handler.m_info, handler.m_notice);
            toast("alliance_scene_edit_info_sucess");
        } },
    { AllianceRequest::Accept, [](AllianceHandler& handler, Alliance& alliance, IoBuffer&) { alliance.removeRequest(handler.m_name); } },
    { AllianceRequest::Refuse, [](AllianceHandler& handler, Alliance& alliance, IoBuffer&) { alliance.removeRequest(handler.m_name); } },
    { AllianceRequest::RefuseAll, [](AllianceHandler&, Alliance& alliance, IoBuffer&) { alliance.clearRequests(); } },
    { AllianceRequest::Donate, [](AllianceHandler& handler, Alliance& alliance, IoBuffer& reply) { handler.donated(alliance, reply); } },
    { AllianceRequest::DonateAll,
        [](AllianceHandler& handler, Alliance& alliance, IoBuffer& reply) { handler.quickDonated(alliance, reply); } },
    { AllianceRequest::UnmarkEnemy,
        [](AllianceHandler&, Alliance& alliance, IoBuffer& reply) {
            // The id comes from the reply, so cancelEnemyAlliance needs to keep nothing. The enemy
            // is removed before the event, so listeners already find the shorter list.
            alliance.removeEnemyAlliance(reply.readInt());
            bus().changeI(nullptr, Alliance::eventEnemyRemoved, Global::player->getIsLandIndex());
        } },
    { StageShips,
        [](AllianceHandler& handler, Alliance& alliance, IoBuffer& reply) {
            // The stage is the one that getChallengeInfo kept when it asked.
            ChallengeAnswers::takeShips(alliance, handler.m_iChallengeSid, reply);
        } },
    { StageChest,
        [](AllianceHandler& handler, Alliance& alliance, IoBuffer& reply) {
            ChallengeAnswers::takeChest(alliance, handler.m_iChallengeSid, reply);
        } },
    { StageChests, [](AllianceHandler&, Alliance& alliance, IoBuffer& reply) { ChallengeAnswers::takeChests(alliance, reply); } },
    { AllianceRequest::GetStageWinners,
        [](AllianceHandler&, Alliance& alliance, IoBuffer& reply) { ChallengeAnswers::takeKillers(alliance, reply); } },
};

// The banner isn't a parameter: its picture, colour and model are taken from Global at the moment
// of the call, so they must have been chosen before. The name is written ahead of the banner.
void AllianceHandler::createAlliance(const std::string& name)
{
    AllianceBanner chosen { Global::pictureSid, Global::colorSid, Global::modelSid };
    Command request = command(AllianceRequest::Create).text(name);
    chosen.write(request);
    order(ServerPort::alliance, request);
}

void AllianceHandler::getAllianceListByIndex(int page)
{
    // Kept for passPage, which gives it to listeners as the source of the event.
    m_page = page;
    access(ServerPort::alliance, command(AllianceRequest::GetAlliances).byte(page));
}

void AllianceHandler::searchAlliance(const std::string& text) { access(ServerPort::alliance, command(AllianceRequest::Search).text(text)); }
void AllianceHandler::getAllianceInfo(const std::string& name)
{
    access(ServerPort::alliance, command(AllianceRequest::GetInfo).text(name));
}
void AllianceHandler::getAllianceInviteInfo(const std::string& name)
{
    // Asks the same question as getAllianceInfo, but the other action id sends the reply to the
    // listeners of eventInviter instead of opening the alliance's screen.
    access(ServerPort::alliance, command(AllianceRequest::GetInfo).text(name), InviterInfo);
}
void AllianceHandler::getInviteInfoByIndex(int page)
{
    // The page isn't kept here, since takeInvitations tells listeners how many pages there are and
    // not which one has come.
    access(ServerPort::alliance, command(AllianceRequest::GetInvitations).number(page));
}

// Shared by the orders whose one argument is a name. The name is kept because several answers need
// it: for a toast, for an event or to remove a request.
void AllianceHandler::orderAbout(int command, const std::string& name)
{
    m_name = name;
    // The parameter hides the function of the same name, so the call needs the leading colons.
    order(ServerPort::alliance, ::command(command).text(name));
}

void AllianceHandler::applyAlliance(const std::string& name) { orderAbout(AllianceRequest::Apply, name); }
void AllianceHandler::cancelApplyAlliance(const std::string& name) { orderAbout(AllianceRequest::TakeBackRequest, name); }
void AllianceHandler::agreeInvite(const std::string& name) { orderAbout(AllianceRequest::AcceptInvitation, name); }
// RefuseInvitation is in neither table, so nothing happens here when the server agrees; a refusal
// by the server is still told.
void AllianceHandler::refuInvite(const std::string& name) { orderAbout(AllianceRequest::RefuseInvitation, name); }

void AllianceHandler::getMyAllianceRank() { access(ServerPort::alliance, command(AllianceRequest::GetRank)); }

void AllianceHandler::getAllianceEvent(int page)
{
    m_page = page;
    access(ServerPort::alliance, command(AllianceRequest::GetLog).byte(page));
}

void AllianceHandler::quitAlliance() { order(ServerPort::alliance, command(AllianceRequest::Quit)); }

void AllianceHandler::invitationRequest(int page)
{
    m_page = page;
    access(ServerPort::alliance, command(AllianceRequest::GetCandidates).byte(page));
}

void AllianceHandler::setstates(const std::string& name) { orderAbout(AllianceRequest::Invite, name); }
void AllianceHandler::acceptRequest(const std::string& name) { orderAbout(AllianceRequest::Accept, name); }
void AllianceHandler::refuseSingleRequest(const std::string& name) { orderAbout(AllianceRequest::Refuse, name); }
void AllianceHandler::cancelAllRequest() { order(ServerPort::alliance, command(AllianceRequest::RefuseAll)); }
void AllianceHandler::removeMember(const std::string& name) { orderAbout(AllianceRequest::Expel, name); }
void AllianceHandler::setMilitaryRank(const std::string& name, int rank)
{
    // Doesn't go through orderAbout because the rank must follow the name. The name isn't kept, as
    // SetOffice has no entry in the tables.
    order(ServerPort::alliance, command(AllianceRequest::SetOffice).text(name).byte(rank));
}

void AllianceHandler::editAllianceNotice(const std::string& info, const std::string& notice)
{
    // Both texts are kept until the server agrees. The alliance itself is changed by the answer,
    // so a refused edit leaves the old texts in place.
    m_info = info;
    m_notice = notice;
    order(ServerPort::alliance, command(AllianceRequest::ChangeTexts).text(info).text(notice));
}

void AllianceHandler::setAutoAgreeInvite(const JoinRules& rules)
{
    // The rules write themselves into the command, so their layout is defined in JoinRules and not
    // here.
    Command request = command(AllianceRequest::SetJoinRules);
    rules.write(request);
    order(ServerPort::alliance, request);
}

void AllianceHandler::setAllianceBanner(const AllianceBanner& banner)
{
    Command request = command(AllianceRequest::SetBanner);
    banner.write(request);
    order(ServerPort::alliance, request);
}

void AllianceHandler::dismissAlliance() { order(ServerPort::alliance, command(AllianceRequest::Dissolve)); }

void AllianceHandler::donate(int sid, const Donate& step, bool withGems)
{
    // Kept for donated, which fills in the reward bag and hands the step to the listeners.
    m_donation = step;
    order(ServerPort::alliance, command(AllianceRequest::Donate).number16(sid).byte(step.kind).byte(withGems));
}

// The first byte tells whether gems are used. With 0 the command ends there; with 1 a second byte
// follows that tells whether to donate (1) or just to ask the price (0).
void AllianceHandler::quick_donate(int sid) { order(ServerPort::alliance, command(AllianceRequest::DonateAll).number16(sid).byte(0)); }
void AllianceHandler::quick_donateByGem(int sid)
{
    order(ServerPort::alliance, command(AllianceRequest::DonateAll).number16(sid).byte(1).byte(1));
}
void AllianceHandler::quick_donategetGem(int sid)
{
    // Needs its own action id: under DonateAll the reply, which holds just a price, would be read
    // by quickDonated as a finished donation.
    access(ServerPort::alliance, command(AllianceRequest::DonateAll).number16(sid).byte(1).byte(0), QuickPrice);
}
void AllianceHandler::openDoubleDonate() { order(ServerPort::alliance, command(AllianceRequest::OpenDoubling)); }
// Both orders about the boxes have the same command and differ in the byte after it. This one
// keeps the command's number as its action id, while the reward for the rank is answered under
// RankAward.
void AllianceHandler::getBoxAward() { order(ServerPort::alliance, command(AllianceRequest::AboutBoxes).byte(AllianceRequest::OpenBox)); }
void AllianceHandler::getAllianceRankAwardDate()
{
    order(ServerPort::alliance, command(AllianceRequest::AboutBoxes).byte(AllianceRequest::ClaimRankReward), RankAward);
}

void AllianceHandler::setEnemyAlliance(const std::string& name) { orderAbout(AllianceRequest::MarkEnemy, name); }
void AllianceHandler::cancelEnemyAlliance(int id) { order(ServerPort::alliance, command(AllianceRequest::UnmarkEnemy).number(id)); }
void AllianceHandler::declareWar(const std::string& name) { orderAbout(AllianceRequest::DeclareWar, name); }
void AllianceHandler::replyDeclareWar(int mailId, bool isAccepted)
{
    // The request is named by its mail's id. The answer brings the other side's name for the
    // toast, so nothing is kept.
    order(ServerPort::alliance, command(AllianceRequest::AnswerWar).number(mailId).byte(isAccepted));
}

void AllianceHandler::getChallengeInfo(int stage)
{
    // Kept because takeShips is told the stage by the handler. The request goes to the stage port,
    // whose command numbers are separate from the alliance's, hence the action id of its own.
    m_iChallengeSid = stage;
    access(ServerPort::stage, command(StageRequest::GetShips).number16(stage), StageShips);
}

void AllianceHandler::getChallengeAward(int stage)
{
    m_iChallengeSid = stage;
    order(ServerPort::stage, command(StageRequest::OpenChest).number16(stage), StageChest);
}

void AllianceHandler::getAllChallengeAward(const std::vector<int>& stages)
{
    // The count goes first, as one byte, so a single request can't name more than 255 stages.
    // Stages 12 and 15 are sent as 2, 12, 15, with 16 bits for each stage. No stage is kept, as
    // takeChests gets nothing but the alliance and the reply.
    Command request = command(StageRequest::OpenChests).byte(static_cast<int>(stages.size()));
    for (int stage : stages)
        request.number16(stage);
    order(ServerPort::stage, request, StageChests);
}

// Despite the shared name, this overload asks the alliance port and not the stage port, and its
// answer is dropped if the asker is gone.
void AllianceHandler::getChallengeInfo() { access(ServerPort::alliance, command(AllianceRequest::GetStageWinners)); }
void AllianceHandler::getChallengeDetailedInfo(int stage)
{
    access(ServerPort::alliance, command(AllianceRequest::GetStageFights).number(stage));
}

void AllianceHandler::distributePaychecks(int propSid, int shares)
{
    // The number of shares is sent as a single byte, so it has to stay within 255.
    order(ServerPort::alliance, command(AllianceRequest::SendEnvelope).number16(propSid).byte(shares));
}

void AllianceHandler::grabPaychecks() { order(ServerPort::alliance, command(AllianceRequest::GrabEnvelope)); }
void AllianceHandler::getPaychecksRecordDetail(int recordId)
{
    access(ServerPort::alliance, command(AllianceRequest::GetShares).number(recordId));
}

void AllianceHandler::takeInvitations(IoBuffer& reply)
{
    // The reply holds the number of invitations, the number of pages and then the records. The
    // pages must therefore be read before the records, though they are sent on last.
    int count = reply.readInt();
    AllianceMembership::tellInvitations(count != 0);
    Ref<Integer> pages = make<Integer>(reply.readInt());
    auto invitations = arrayOf(readRecords<InviteInfo>(reply, count));
    // Unlike the other lists, this one is sent already read: the array is the source of the event
    // and the number of pages its object.
    bus().changeO(invitations.get(), eventInvitations, pages.get());
}

void AllianceHandler::donated(Alliance& alliance, IoBuffer& reply)
{
    // Read into a variable so that the kind is surely taken before the count, which a single call
    // with two reads wouldn't guarantee. The reads below must keep the order of the reply too.
    int kind = reply.readUnsignedByte();
    alliance.setDonateCount(kind, reply.readUnsignedByte());
    AllianceBoxes::instance().setAwardNum(reply.readUnsignedByte());
    Global::player->setDonateUpPoint(reply.readInt());
    m_donation.rewardBag = reply.readInt();
    // Fired after the counts, the boxes and the points are set, so that listeners who look them up
    // find the new values.
    fire(Alliance::eventGrowth, this);
    // Listeners get a copy of the step that donate kept, now with the reward bag from the reply.
    bus().changeO(this, PromptHandle::eventDonated, make<Shared<Donate>>(m_donation).get());
}

void AllianceHandler::quickDonated(Alliance& alliance, IoBuffer& reply)
{
    // Each entry takes two bytes, a kind and its count, hence the 2. A reply that begins with 2,
    // 1, 5, 3, 7 sets the count of kind 1 to 5 and that of kind 3 to 7.
    for (int i = reply.limitCount(reply.readUnsignedByte(), 2); i > 0; --i) {
        int kind = reply.readUnsignedByte();
        alliance.setDonateCount(kind, reply.readUnsignedByte());
    }
    AllianceBoxes::instance().setAwardNum(reply.readUnsignedByte());
    // Honour and experience are just shown by listeners' choice, not stored here, but they stand
    // before the points in the reply and so must be read at this place.
    Ref<Integer> honour = make<Integer>(reply.readInt());
    Ref<Integer> experience = make<Integer>(reply.readUnsignedByte());
    Global::player->setDonateUpPoint(reply.readInt());
    fire(Alliance::eventGrowth, this);
    fire(DialogBase::eventCloseDialogs);
    // The same event as in donated, but with two Integers instead of a Donate, so listeners must
    // tell the two forms apart. It comes after the open dialogs were told to close.
    bus().changeOO(this, PromptHandle::eventDonated, honour.get(), experience.get());
}

// Entry point for every answer. The order of the checks matters: failures have no reply to read,
// answers that would open something are dropped if nobody waits, and then the first table is tried
// before the second. An id found in neither table ends silently.
void AllianceHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return refused(event);
    if (std::ranges::count(openings, event.actionId()) > 0 && !m_asker.isThere())
        return;
    if (auto answer = std::ranges::find(answers, event.actionId(), &Answer::command); answer != std::end(answers))
        return answer->take(*this, *event.reply());
    // The Ref keeps the alliance alive while the answer is handled, even if a listener makes the
    // player leave it meanwhile.
    Ref<Alliance> alliance(Alliance::own());
    auto own = std::ranges::find(ownAnswers, event.actionId(), &OwnAnswer::command);
    if (alliance && own != std::end(ownAnswers))
        own->take(*this, *alliance, *event.reply());
}

// Tells the player about the failure and then tidies up for the few requests where a listener or
// the alliance's data would otherwise wait in vain.
void AllianceHandler::refused(const client::ActionEvent& event)
{
    tellFailure(event);
    // Null stands for a search without a result, so listeners of eventFound have to check for it
    // before they read.
    if (event.actionId() == AllianceRequest::Search)
        bus().changeO(nullptr, eventFound, nullptr);
    if (event.actionId() == AllianceRequest::GetRank)
        fire(eventRankUnknown);
    // The applicant's name was kept by acceptRequest. The request is removed as if it had been
    // accepted, but just for this exact message; after other errors it stays in the list and can
    // be answered again.
    Alliance* alliance = Alliance::own();
    // A player who has joined another alliance asks no more.
    if (alliance && event.actionId() == AllianceRequest::Accept && event.errorMessage() == "player is have alliance")
        alliance->removeRequest(m_name);
}
