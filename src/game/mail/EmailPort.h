#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "game/mail/Email.h"

#include <set>

// The player's mail, and the port by which the server adds to it. Every list has the newest first.
class EmailPort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::mail;
    static constexpr int eventRemoved = 1052; // by the server
    static constexpr int eventChanged = 1054;
    static constexpr int eventContent = 1055; // changeO, with the mail
    static constexpr int eventNoContent = 10412; // changeI, with its id: the server didn't tell what it says

    using Emails = std::vector<engine::Ref<Email>>;
    static inline Emails receiveEmailArray; // from players, and declarations of war
    static inline Emails reportEmailArray;
    static inline Emails sendEmailArray;
    static inline Emails challengeEmailArray; // of the arena
    static inline Emails systemEmailArray;

    // Null until the game has started
    static EmailPort* getPort();
    // For another player. After a new login of the same one the scout reports stay: only this device has them.
    static void clear(bool keepsScoutReports = false);

    void transmit(client::Connect& connection, client::IoBuffer& body) override;

    // A counted list of heads. With notify, eventChanged follows.
    void addEmails(client::IoBuffer* buffer, bool notify);
    void addEmail(const engine::Ref<Email>& mail, bool notify);
    // One that the server's counts don't have yet
    void addNewEmail(const engine::Ref<Email>& mail);
    static void addEmailAndSort(Emails& list, const engine::Ref<Email>& mail);
    void removeEmail(Email* mail, bool notify);
    void removeEmail(const std::vector<int>& ids); // lowers the counters, too
    void removeEmails(int kind, bool notify); // 0 and 8 received, 1, 4 and 9 the system's, 2 sent, 10 reports
    void clearScoutEmails();

    // Reports of the arena and of convoys are found by the second alone.
    static engine::Ref<Email> getEmail(int id);
    static engine::Ref<Email> getEmailById(int id);

    void markRead(Email& mail);

    // The server doesn't know the scout reports that are kept here.
    void resetBattleReportNum();

    // Whether the server has told how many the list holds, since the login. From then on it pushes what is new or gone.
    bool isCounted(int list) const { return m_counted.contains(list); }
    void noteCounted(std::initializer_list<int> lists) { m_counted.insert(lists); }

    // How many there are, and how many of them have been read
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
    int getChallengeEmailNum() const { return m_challenge.all; } // -1: not loaded yet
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
    std::set<int> m_counted; // lists
};
