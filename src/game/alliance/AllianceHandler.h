#pragma once

#include "game/alliance/AllianceBanner.h"
#include "game/alliance/AllianceRules.h"
#include "game/alliance/JoinRules.h"
#include "game/core/OrderSender.h"
#include "scene/Asker.h"

#include <string>
#include <vector>

class Alliance;

// Questions and orders about alliances. One object each: make<AllianceHandler>()->applyAlliance(name).
//
// What changes the player's alliance comes by push as a rule, to all its members alike: see AlliancePort. Where an event
// brings a page, its source is the page's number, and its object the reply: the number of pages, then that of the records,
// each a byte, then the records themselves (readRecords).
class AllianceHandler : public engine::Object, public OrderSender {
public:
    // Finding an alliance
    static constexpr int eventAlliances = 1139; // a page of AllianceInfo
    static constexpr int eventFound = 1140; // the reply: a byte with their number, then each AllianceInfo. Null where there is none.
    static constexpr int eventInviter = 1258; // the reply: what an invitation's popup shows
    static constexpr int eventInvitations = 1216; // an Array of InviteInfo as the source, and the number of pages
    void getAllianceListByIndex(int page);
    void searchAlliance(const std::string& text);
    void getAllianceInfo(const std::string& name); // opens its popup
    void getAllianceInviteInfo(const std::string& name);
    void getInviteInfoByIndex(int page);

    // Joining one
    static constexpr int eventApplied = 1147; // a String: the alliance
    static constexpr int eventWithdrawn = 1148; // likewise
    static constexpr int eventAnswered = 1224; // an Integer: 0 where the invitation holds
    void createAlliance(const std::string& name); // with the banner that Global remembers
    void applyAlliance(const std::string& name);
    void cancelApplyAlliance(const std::string& name);
    void agreeInvite(const std::string& name);
    void refuInvite(const std::string& name);

    // As a member
    static constexpr int eventLog = 1146; // a page of AllianceEvent
    static constexpr int eventRankUnknown = 10413; // the server didn't tell it
    void getMyAllianceRank();
    void getAllianceEvent(int page);
    void quitAlliance();

    // As an officer
    static constexpr int eventCandidates = 1213; // a page of MemberInvitation
    static constexpr int eventInvited = 1223; // a String: the player; and whether he can be invited
    void invitationRequest(int page);
    void setstates(const std::string& name); // invites the player
    void acceptRequest(const std::string& name);
    void refuseSingleRequest(const std::string& name);
    void cancelAllRequest();
    void removeMember(const std::string& name);
    void setMilitaryRank(const std::string& name, int rank);
    void editAllianceNotice(const std::string& info, const std::string& notice);
    void setAutoAgreeInvite(const JoinRules& rules);
    void setAllianceBanner(const AllianceBanner& banner);
    void dismissAlliance();

    // Donations, for a skill or, with the sid 0, for the alliance itself
    static constexpr int eventQuickPrice = 2953; // changeI: gems
    void donate(int sid, const Donate& step) { donate(sid, step, false); }
    void donateByGem(int sid, const Donate& step) { donate(sid, step, true); }
    void quick_donate(int sid); // one step of every kind
    void quick_donateByGem(int sid);
    void quick_donategetGem(int sid); // only asks for the price
    void openDoubleDonate();

    // What donations bring
    static constexpr int eventBoxOpened = 27001;
    static constexpr int eventRankAward = 27002; // is taken
    void getBoxAward();
    void getAllianceRankAwardDate();

    // Other alliances
    static constexpr int eventWarDeclared = 1327;
    static constexpr int eventWarAnswered = 2385;
    void setEnemyAlliance(const std::string& name);
    void cancelEnemyAlliance(int id);
    void declareWar(const std::string& name);
    void replyDeclareWar(int mailId, bool isAccepted);

    // What its members fight down together: see ChallengeAnswers
    void getChallengeInfo(int stage); // how many of its ships are left
    void getChallengeAward(int stage);
    void getAllChallengeAward(const std::vector<int>& stages);
    void getChallengeInfo(); // who has finished each of them
    void getChallengeDetailedInfo(int stage); // who has fought there

    // Red envelopes
    static constexpr int eventPaychecksSent = 2387;
    static constexpr int eventPaychecksShares = 2389; // changeOO: an Array of LuckyMember, and whether nothing is left
    void distributePaychecks(int propSid, int shares);
    void grabPaychecks();
    void getPaychecksRecordDetail(int recordId);

    void action(client::ActionEvent& event) override;

private:
    class Request;
    struct Answer;
    struct OwnAnswer;
    static const Answer answers[];
    static const OwnAnswer ownAnswers[];

    void orderAbout(int command, const std::string& name);
    void donate(int sid, const Donate& step, bool withGems);

    template <int event> static void passPage(AllianceHandler& handler, client::IoBuffer& reply);
    template <int event> static void passOn(AllianceHandler& handler, client::IoBuffer& reply);
    template <int event> static void tellName(AllianceHandler& handler, client::IoBuffer& reply);
    static void takeInvitations(client::IoBuffer& reply);
    void donated(Alliance& alliance, client::IoBuffer& reply);
    void quickDonated(Alliance& alliance, client::IoBuffer& reply);
    void refused(const client::ActionEvent& event);

    Asker m_asker;
    std::string m_name; // of the player or the alliance that it is about
    std::string m_info;
    std::string m_notice;
    int m_page = 0;
    int m_iChallengeSid = 0;
    Donate m_donation;
};
