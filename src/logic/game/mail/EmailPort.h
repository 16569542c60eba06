#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "game/mail/Email.h"

#include <set>

// The player's mails, and the port by which the server adds to them. Every list has the newest mail first.
class EmailPort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::mail;
    static constexpr int eventRemoved = 1052; // mails were removed, by the player or by the server
    static constexpr int eventChanged = 1054;
    static constexpr int eventContent = 1055; // changeO: the mail whose text has come
    static constexpr int eventNoContent = 10412; // changeI: the id of a mail whose text the server didn't tell

    using Emails = std::vector<engine::Ref<Email>>;
    static inline Emails receiveEmailArray; // mails from players, and declarations of war
    static inline Emails reportEmailArray;
    static inline Emails sendEmailArray;
    static inline Emails challengeEmailArray; // reports of arena fights
    static inline Emails systemEmailArray;
    // What the player had written when he closed the form without sending it. The form shows it again when he next writes to
    // the same receiver.
    static inline engine::Ref<Email> unsentLetter;

    // Returns null until the game has started.
    static EmailPort* getPort();
    // Empties the lists for a new login. If the same player comes back, his scout reports and his unsent letter stay: only
    // this device has them.
    static void clear(bool isSamePlayer = false);

    void transmit(client::Connect& connection, client::IoBuffer& body) override;

    // Reads the number of mails, and then the head of each. With notify, toasts tell of urgent mails, and eventChanged follows.
    void addEmails(client::IoBuffer* buffer, bool notify);
    void addEmail(const engine::Ref<Email>& mail, bool notify);
    // Adds a mail that the server hasn't counted yet, and counts it.
    void addNewEmail(const engine::Ref<Email>& mail);
    static void addEmailAndSort(Emails& list, const engine::Ref<Email>& mail);
    void removeEmail(Email* mail, bool notify);
    void removeEmail(const std::vector<int>& ids); // lowers the counters of the mails' lists, too
    // Kinds 0 and 8 are the received mails, 1, 4 and 9 the system's, 2 the sent ones, 10 the reports.
    void removeEmails(int kind, bool notify);
    void clearScoutEmails();

    // Finds any mail but reports of the arena and of convoys, which only getEmailById finds.
    static engine::Ref<Email> getEmail(int id);
    static engine::Ref<Email> getEmailById(int id);

    void markRead(Email& mail);

    // Adds the scout reports, which only this device has, to the count of reports. Call it once for each count from the server.
    void resetBattleReportNum();

    // Whether the server has told since the login how many mails the list holds. From then on it pushes what is new or
    // gone.
    bool isCounted(int list) const { return m_counted.contains(list); }
    void noteCounted(std::initializer_list<int> lists) { m_counted.insert(lists); }

    // How many mails each list has, and how many of them have been read
    int getNormalEmailNum() const { return m_normal.all; }
    void setNormalEmailNum(int num) { m_normal.all = num; }
    int getNormalReadEmailNum() const { return m_normal.read; }
    void setNormalReadEmailNum(int num) { m_normal.read = num; }
    int getBattleEmailNum() const { return m_battle.all; }
    void setBattleEmailNum(int num) { m_battle.all = num; }
    int getBattleReadEmailNum() const { return m_battle.read; }
    void setBattleReadEmailNum(int num) { m_battle.read = num; }
    int getSendEmailNum() const { return m_send.all; }
    void setSendEmailNum(int num) { m_send.all = num; }
    int getChallengeEmailNum() const { return m_challenge.all; } // -1 until the server has told the number
    void setChallengeEmailNum(int num) { m_challenge.all = num; }
    int getChallengeEmaiReadlNum() const { return m_challenge.read; }
    void setChallengeEmaiReadlNum(int num) { m_challenge.read = num; }
    int getSystemEmailNum() const { return m_system.all; }
    void setSystemEmailNum(int num) { m_system.all = num; }
    int getSystemReadEmailNum() const { return m_system.read; }
    void setSystemReadEmailNum(int num) { m_system.read = num; }

private:
    struct Counter {
        int all = 0;
        int read = 0;
        void count(const Email& mail, int step)
        {
            all += step;
            read += mail.getState() == 1 ? step : 0;
        }
    };
    Counter* counterOf(const Email& mail);
    void receiveContent(client::IoBuffer& body);
    void receiveRemoval(client::IoBuffer& body);

    Counter m_normal;
    Counter m_battle;
    Counter m_send;
    Counter m_challenge { -1, 0 };
    Counter m_system;
    std::set<int> m_counted; // each EmailHandler::List that the server has counted
};
