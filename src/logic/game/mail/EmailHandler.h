#pragma once

#include "common/Requests.h"
#include "dialogs/Asker.h"
#include "game/core/OrderSender.h"
#include "game/mail/Email.h"

#include <functional>

// Sends one request about mail: make<EmailHandler>()->getEmail(EmailHandler::Received, 0). Mails that the server sends
// back go to the EmailPort, and an event tells the screens.
class EmailHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventSent = 1047;
    static constexpr int eventSentToAlliance = 1048;
    static constexpr int eventPage = 1049; // changeII: the List, and how many mails came; 0 if the server didn't answer
    static constexpr int eventCounted = 1050;
    static constexpr int eventArenaCounted = 1051;
    static constexpr int eventCleared = 1053;
    static constexpr int eventReport = 1056; // fired when a shared report has come, and is the source
    static constexpr int eventAwardTaken = 1947;
    static constexpr int eventBulletinText = 1273; // the text of a bulletin has come; changeO with the bulletin
    static constexpr int eventSystemCounted = 2608;
    static constexpr int eventBulletinAwardTaken = 1274;

    enum List {
        Received = MailRequest::GetReceived,
        Reports = MailRequest::GetReports,
        Sent = MailRequest::GetSent,
        Arena = ArenaRequest::GetReports,
        Escorts = MailRequest::GetConvoyReports,
        System = MailRequest::GetSystem,
    };

    void sendEmail(const engine::Ref<Email>& mail);
    void sendAllianceEmail(const engine::Ref<Email>& mail);

    // Asks for ten mails of a list; the newest ten are page 0.
    void getEmail(List list, int page);
    // Asks how many mails a list has, and how many of them have been read.
    void getEmailNum(List list);
    // Asks for the text of a mail, or for the details of a report.
    void getEmailContent(const engine::Ref<Email>& mail);
    // Asks for a report that another player has shared. Once it has come, show is called.
    void getFightReport(int id, std::function<void(const engine::Ref<Email>&)> show = {});
    void getAward(const engine::Ref<Email>& mail);

    void deleteEmail(const engine::Ref<Email>& mail);
    void deleteSelectEmails(const std::vector<int>& ids, bool isArena = false);
    void deleteEmails(List list);

    // Shows a battle's report to the world's chat or to the alliance's.
    void shareReport(const Email& report, bool withAlliance);
    void shareReportWithFriend(const Email& report, const std::string& friendName);
    // Shares a report in the world's chat; the next two functions share it in the alliance's chat or with a friend. The
    // title tells the chat what the report is about.
    void shareFightReport(int id, const std::string& title, bool isAllianceReport);
    void shareAllianceFightReport(int id, const std::string& title, bool isAllianceReport);
    void shareFriendFightReport(int id, const std::string& title, const std::string& friendName, bool isAllianceReport);
    void shareNewAllianceWarFightReport(const Email& report, const std::string& title, bool withAlliance);
    void shareNewAllianceWarFriendFightReport(int id, const std::string& title, const std::string& friendName, int round, int allianceId);
    void shareSpyFightReport(int id, const std::string& title);
    void shareSpyAllianceFightReport(int id, const std::string& title);
    void shareSpyFriendFightReport(int id, const std::string& title, const std::string& friendName);

    // Asks for the list of bulletins, or for the text of one.
    void getBulletins();
    void getBulletin(int id);
    void getBulletinAward(int id); // takes the reward that some bulletins bring
    static bool isBulletinAwardTaken(int id); // as noted on this device, since the server doesn't tell it

    void action(client::ActionEvent& event) override;

private:
    struct Answer;
    static const Answer answers[];

    void takePage(client::IoBuffer& reply);
    void takeCounts(client::IoBuffer& reply);
    void takeContent(client::IoBuffer& reply);
    void takeReport(client::IoBuffer& reply);
    void takeSent(client::IoBuffer& reply);
    void cleared();
    void deleteNext();
    void someDeleted();
    void awardTaken();
    void takeBulletin(client::IoBuffer& reply);
    void takeBulletinAward(client::IoBuffer& reply) const;

    Asker m_asker;
    std::function<void(const engine::Ref<Email>&)> m_show;
    engine::Ref<Email> m_mail; // the mail that is sent, read or deleted, or whose rewards are taken
    std::vector<int> m_toDelete; // ids of the ticked mails that are still to be deleted
    std::vector<int> m_deleted; // ids of mails that the server has been asked to delete just now
    int m_id = 0;
    List m_list = Received;
};
