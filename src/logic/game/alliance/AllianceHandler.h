#pragma once

#include "dialogs/Asker.h"
#include "game/alliance/AllianceBanner.h"
#include "game/alliance/AllianceRules.h"
#include "game/alliance/JoinRules.h"
#include "game/core/OrderSender.h"

#include <string>
#include <vector>

class Alliance;

// Sends one question or order about alliances: make<AllianceHandler>()->applyAlliance(name). What changes the player's
// alliance comes to all its members by push, see AlliancePort. An event that brings a page of a list has the page's
// number as its source, and the reply as its object: the number of pages, then that of the records, each a byte, then
// the records themselves (readRecords).
class AllianceHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventAlliances = 1139; // the reply with a page of AllianceInfo records, still to be read
    // changeO: the reply, with the number of alliances as a byte, then each AllianceInfo; null if the server gave none.
    static constexpr int eventFound = 1140;
    static constexpr int eventInviter = 1258; // changeO: the reply, for the popup that shows an invitation
    static constexpr int eventInvitations = 1216; // changeO: an Array of InviteInfo as the source, and the number of pages
    void getAllianceListByIndex(int page);
    void searchAlliance(const std::string& text);
    void getAllianceInfo(const std::string& name); // opens the alliance's popup
    void getAllianceInviteInfo(const std::string& name);
    void getInviteInfoByIndex(int page);

    static constexpr int eventApplied = 1147; // the player's request to join waits for an answer; brings the alliance's name as a String
    static constexpr int eventWithdrawn = 1148; // the player has withdrawn his request to join; brings the alliance's name as a String
    static constexpr int eventAnswered = 1224; // the server's answer to an accepted invitation, an Integer: 0 if the player has joined
    void createAlliance(const std::string& name); // founds an alliance with the banner that the player has chosen
    void applyAlliance(const std::string& name);
    void cancelApplyAlliance(const std::string& name);
    void agreeInvite(const std::string& name);
    void refuInvite(const std::string& name);

    static constexpr int eventLog = 1146; // the reply with a page of AllianceEvent records, still to be read
    static constexpr int eventRankUnknown = 10413; // fired when the request for the alliance's rank has failed
    void getMyAllianceRank();
    void getAllianceEvent(int page);
    void quitAlliance();

    static constexpr int eventCandidates = 1213; // the reply with a page of MemberInvitation records, still to be read
    static constexpr int eventInvited = 1223; // changeO: the player's name, and a Bool that says whether he was invited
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

    static constexpr int eventQuickPrice = 2953; // changeI: the price in gems of one donation of every kind
    // Donates to a skill, or to the alliance itself if the sid is 0.
    void donate(int sid, const Donate& step) { donate(sid, step, false); }
    void donateByGem(int sid, const Donate& step) { donate(sid, step, true); }
    void quick_donate(int sid); // donates one step of every kind of resource
    void quick_donateByGem(int sid);
    void quick_donategetGem(int sid); // only asks what quick_donateByGem costs
    void openDoubleDonate();

    static constexpr int eventBoxOpened = 27001;
    static constexpr int eventRankAward = 27002; // fired when the player has taken his reward for the alliance's rank
    void getBoxAward();
    void getAllianceRankAwardDate();

    static constexpr int eventWarDeclared = 1327;
    static constexpr int eventWarAnswered = 2385;
    void setEnemyAlliance(const std::string& name);
    void cancelEnemyAlliance(int id);
    void declareWar(const std::string& name);
    void replyDeclareWar(int mailId, bool isAccepted);

    // All members fight the alliance's stages together. ChallengeAnswers reads the replies about them.
    void getChallengeInfo(int stage); // asks how many of the stage's ships are left
    void getChallengeAward(int stage);
    void getAllChallengeAward(const std::vector<int>& stages);
    void getChallengeInfo(); // asks which member gave each beaten stage the last blow
    void getChallengeDetailedInfo(int stage); // asks who has fought at the stage

    static constexpr int eventPaychecksSent = 2387;
    // changeOO: an Array of LuckyMember, and a Bool that says whether nobody can take a share any more.
    static constexpr int eventPaychecksShares = 2389;
    void distributePaychecks(int propSid, int shares);
    void grabPaychecks();
    void getPaychecksRecordDetail(int recordId);

    void action(client::ActionEvent& event) override;

private:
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
    std::string m_name; // name of the player or the alliance that the request is about
    std::string m_info;
    std::string m_notice;
    int m_page = 0;
    int m_iChallengeSid = 0;
    Donate m_donation;
};
