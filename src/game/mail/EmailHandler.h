#pragma once

#include "game/core/OrderSender.h"
#include "game/mail/Email.h"

#include <functional>

// One request about mail. What comes back goes to the EmailPort, and an event tells the screens:
//   make<EmailHandler>()->getEmail(EmailHandler::Received, 0);
class EmailHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventSent = 1047;
    static constexpr int eventSentToAlliance = 1048;
    static constexpr int eventPage = 1049; // changeII: the list, and how many came; none where the server didn't answer
    static constexpr int eventCounted = 1050;
    static constexpr int eventArenaCounted = 1051;
    static constexpr int eventCleared = 1053;
    static constexpr int eventReport = 1056; // change, from the report
    static constexpr int eventAwardTaken = 1947;
    static constexpr int eventBulletinText = 1273; // changeO, with the bulletin
    static constexpr int eventSystemCounted = 2608;
    static constexpr int eventBulletinAwardTaken = 1274;

    enum List { Received = 5, Reports = 6, Sent = 7, Arena = 14, Escorts = 21, System = 31 };

    void sendEmail(const engine::Ref<Email>& mail);
    void sendAllianceEmail(const engine::Ref<Email>& mail);

    // Ten of them, from page 0
    void getEmail(List list, int page);
    // How many there are, and how many have been read
    void getEmailNum(List list);
    // The text of a mail, or the details of a report
    void getEmailContent(const Email& mail);
    // A report that another player has shared; whoever asks shows it
    void getFightReport(int id, std::function<void(const engine::Ref<Email>&)> show = {});
    void getAward(const engine::Ref<Email>& mail);

    void deleteEmail(const engine::Ref<Email>& mail);
    void deleteSelectEmails(const std::vector<int>& ids, bool isArena = false);
    void deleteEmails(List list);

    // A battle's report, as its reader shares it
    void shareReport(const Email& report, bool withAlliance);
    void shareReportWithFriend(const Email& report, const std::string& friendName);
    // In the chat of the world, of the alliance or with a friend. The title tells the chat what it is.
    void shareFightReport(int id, const std::string& title, bool isAllianceReport);
    void shareAllianceFightReport(int id, const std::string& title, bool isAllianceReport);
    void shareFriendFightReport(int id, const std::string& title, const std::string& friendName, bool isAllianceReport);
    void shareNewAllianceWarFightReport(const Email& report, const std::string& title, bool withAlliance);
    void shareNewAllianceWarFriendFightReport(int id, const std::string& title, const std::string& friendName, int round, int allianceId);
    void shareSpyFightReport(int id, const std::string& title);
    void shareSpyAllianceFightReport(int id, const std::string& title);
    void shareSpyFriendFightReport(int id, const std::string& title, const std::string& friendName);

    // The bulletins, and the text of one
    void getBulletins();
    void getBulletin(int id);
    void getBulletinAward(int id); // some have one
    static bool isBulletinAwardTaken(int id); // on this device, since the server doesn't list it

    void action(client::ActionEvent& event) override;

private:
    struct Answer;
    static const Answer answers[];

    void ask(int serverPort, client::IoBuffer payload, int action) { access(serverPort, payload, action); }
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

    std::function<void(const engine::Ref<Email>&)> m_show;
    engine::Ref<Email> m_mail; // that is sent or deleted, or whose rewards are taken
    std::vector<int> m_toDelete; // of a selection
    std::vector<int> m_deleted; // those that are on their way
    int m_id = 0;
    List m_list = Received;
};
