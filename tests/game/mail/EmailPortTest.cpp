/*
 * Tests how EmailPort sorts, counts and removes mail, and how Email reads the details of battle
 * reports. The first tests put mail into the port with add() and look at its lists, which are
 * static and therefore shared by all tests. The later ones let the practice server's battle code
 * write a buffer and have an Email read it. An empty buffer that hasn't failed then proves that
 * writer and reader agree on each field.
 */
#include "game/mail/EmailPort.h"

#include "game/core/Global.h"
#include "sample/role/Player.h"
#include "server/sea/BattleReport.h"
#include "stage/GameStage.h"
#include "stage/ScriptedServer.h"

#include <functional>

using engine::make;
using engine::Ref;

namespace {

class EmailPortTest : public GameStage {
protected:
    EmailPortTest()
    {
        Global::player = make<Player>();
        Global::player->setName("Anna");
    }
    ~EmailPortTest() override
    {
        // The port's lists are static and outlive the fixture, so mail left in them would turn up
        // in the next test.
        port->clear();
        Global::player = nullptr;
    }
    // With the default sender Boris the mail counts as received, while a mail from the player's
    // own name, Anna, goes to the sent ones. The mail is returned so that a test can still change
    // it, for example its state.
    Ref<Email> add(int id, int sendTime, int type = Email::PlayerMail, int reportType = 0, const char* sender = "Boris")
    {
        auto mail = make<Email>();
        mail->setId(id);
        mail->setSendTime(sendTime);
        mail->setType(type);
        mail->setFightReportType(reportType);
        mail->setSender(sender);
        port->addEmail(mail, false);
        return mail;
    }
    static std::vector<int> ids(const EmailPort::Emails& list)
    {
        std::vector<int> ids;
        for (const Ref<Email>& mail : list)
            ids.push_back(mail->getId());
        return ids;
    }

    Ref<EmailPort> port = make<EmailPort>();
};

} // namespace

TEST_F(EmailPortTest, MailIsKeptWithTheNewestFirst)
{
    // Id 4 comes twice, and the second one with time 900 must be dropped, or 4 would lead the
    // list. Mails 3 and 4 have the same time, and the one added later stands first.
    for (auto [id, time] : { std::pair(1, 100), std::pair(2, 300), std::pair(3, 200), std::pair(4, 200), std::pair(4, 900) })
        add(id, time);
    EXPECT_EQ(ids(EmailPort::receiveEmailArray), (std::vector { 2, 4, 3, 1 }));
}

TEST_F(EmailPortTest, SentMailCanBeRemovedAfterAChangeOfName)
{
    add(1, 100, Email::PlayerMail, 0, "Anna");
    port->setSendEmailNum(1);
    // After this the sender Anna is no longer the player's name, so the removal can't rely on the
    // name to tell that mail 1 is a sent one.
    Global::player->setName("Anne");
    port->removeEmail({ 1 });
    EXPECT_TRUE(EmailPort::sendEmailArray.empty());
    EXPECT_EQ(port->getSendEmailNum(), 0);
}

TEST_F(EmailPortTest, TheServersCountersDontKnowTheScoutReports)
{
    // One scout report is read, with state 1, and one is not. They have to be added before the
    // push, whose counters are then raised by them: 10 + 2 = 12 reports, of which 4 + 1 = 5 are
    // read.
    add(1, 100, Email::Report, Email::Scout)->setState(1);
    add(2, 200, Email::Report, Email::Scout);
    client::IoBuffer push;
    push.writeByte(3);
    push.writeShort(0);
    for (int counter : { 7, 5, 10, 4, 3, 2, 1 })
        push.writeShort(counter);
    auto connection = make<ScriptedServer>();
    port->transmit(*connection, push);
    EXPECT_EQ(port->getBattleEmailNum(), 12);
    EXPECT_EQ(port->getBattleReadEmailNum(), 5);
    // Called with true, clear() leaves the two reports in their list.
    port->clear(true);
    EXPECT_EQ(EmailPort::reportEmailArray.size(), 2u);
}

TEST_F(EmailPortTest, ABattleReportIsReadToItsLastByteAndReplaysTheSameTwice)
{
    practice::BattleSide fleet { "Boris", 8, { { { 0, 10001, 9 }, { 4, 10012, 3 } } } };
    practice::Battle battle(fleet, fleet, 5);
    practice::BattleReport report;
    report.fightType = 2;
    report.attacker = "Boris";
    report.defender = "Anna";
    report.rewards = { { 1, 500 } };
    report.resources = { { 2, 900 } };
    report.prosperity = { { { 11, 12 }, { 13, 14 } } };
    report.prosperityLost = 15;
    report.feats = 6;
    client::IoBuffer buffer;
    report.write(buffer, battle);

    auto mail = make<Email>();
    mail->setType(Email::Report);
    mail->readFightDetail(&buffer);
    // Both checks are needed: a failed buffer means that too much was read, and a rest means too
    // little.
    EXPECT_FALSE(buffer.hasFailed());
    EXPECT_EQ(buffer.length(), 0);
    EXPECT_EQ(mail->getDefenderBoomLose(), 15);
    EXPECT_EQ(mail->getResourceInfoDic().at(2), 900);
    EXPECT_EQ(mail->getFeats(), 6);
    int lost = 0;
    // Losses are negative changes, so subtracting them adds up the ships lost. A change of -3
    // makes 3, and the battle's own count of 3 brings it back to 0.
    for (const Email::ShipChange& change : mail->getAttackShipInfoArray())
        lost -= change.num;
    for (auto [sid, count] : battle.lost(practice::Battle::Attacker))
        lost -= count;
    EXPECT_EQ(lost, 0);

    // The copy keeps the old events alive after the reset, so that their number can be compared
    // with that of the new ones.
    auto first = mail->getFightEventArray();
    ASSERT_FALSE(first.empty());
    first.front()->getFighterArray().front()->setNum(0); // a replay may change the fighters' numbers like this
    // Has to build new fighters from the stored battle data. If it used the old ones again, the 0
    // set above would still be there and the check for more than 0 would fail.
    mail->resetAndReadBattlePlayData();
    ASSERT_EQ(mail->getFightEventArray().size(), first.size());
    EXPECT_GT(mail->getFightEventArray().front()->getFighterArray().front()->getNum(), 0);
    EXPECT_EQ(mail->getPlayerInfoArray()->number("fightResult", 9), 0);
}

TEST_F(EmailPortTest, EveryKindOfReportIsReadToItsLastByte)
{
    practice::BattleSide fleet { "Boris", 8, { { { 0, 10001, 9 }, { 4, 10012, 3 } } } };
    practice::Battle battle(fleet, fleet, 5);
    struct Case {
        int type;
        // The letters must follow the order in which the read method takes the fields. "tbb"
        // writes the text "Name" and two zero bytes, and the battle comes right behind them.
        const char* details; // b, s and i stand for numbers of one, two and four bytes, t for a text
        std::function<void(Email&, client::IoBuffer*)> read;
    };
    const Case cases[] = {
        { Email::ArenaReport, "iitbb", [](Email& mail, client::IoBuffer* buffer) { mail.readChallengeFightDetail(buffer, 5); } },
        { Email::PlunderReport, "tbb", [](Email& mail, client::IoBuffer* buffer) { mail.readPlunderFightDetail(buffer, 5); } },
        { Email::AllianceWarReport, "bbiitstttsb", [](Email& mail, client::IoBuffer* buffer) { mail.readAllianceWarFightDetail(buffer); } },
        { Email::NewAllianceWarReport, "iibttttibb",
            [](Email& mail, client::IoBuffer* buffer) { mail.readNewAllianceWarFightDetail(buffer); } },
        { Email::TorpedoReport, "i", [](Email& mail, client::IoBuffer* buffer) { mail.readTorpedoDetail(buffer); } },
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.type);
        client::IoBuffer buffer;
        // The string is needed because a range-based loop can't run over a const char pointer.
        for (char kind : std::string(one.details)) {
            if (kind == 't')
                buffer.writeUtf("Name");
            else if (kind == 'i')
                buffer.writeInt(1);
            else if (kind == 's')
                buffer.writeShort(1);
            else
                buffer.writeByte(0);
        }
        battle.writeReport(buffer, 3);
        auto mail = make<Email>();
        mail->setType(one.type);
        one.read(*mail, &buffer);
        EXPECT_FALSE(buffer.hasFailed());
        EXPECT_EQ(buffer.length(), 0);
    }
}

// In a report from another server, the battle has no head of its own, and the officers stand behind it.
TEST_F(EmailPortTest, AReportOfAnotherServerReplaysWithItsOwnNames)
{
    practice::BattleSide fleet { "Boris", 8, { { { 0, 10001, 9 } } } };
    client::IoBuffer events;
    // The events get a buffer of their own, because they have to be placed between the head,
    // written by hand below, and the officers.
    practice::Battle(fleet, fleet, 5).writeEvents(events);
    client::IoBuffer buffer;
    buffer.writeInt(1);
    buffer.writeInt(2);
    // Each side is a name, two more texts and a short. Anna comes first as the attacker, so Boris
    // must turn up as "defenceName".
    for (const char* name : { "Anna", "Boris" }) {
        for (const char* text : { name, "East", "de" })
            buffer.writeUtf(text);
        buffer.writeShort(30);
    }
    buffer.writeBoolean(true);
    buffer.writeFloat(0.25f);
    buffer.writeFloat(1);
    buffer.writeByte(0);
    buffer.writeByte(0);
    buffer.writeBoolean(true);
    buffer.writeData(events.getArray(), events.top());
    // Two empty lists of officers. Even so the attacker's array must exist afterwards, which the
    // last check asks for.
    buffer.writeInt(0);
    buffer.writeInt(0);
    auto mail = make<Email>();
    mail->setType(Email::CrossServerReport);
    mail->readCrossServerFightDetail(&buffer);
    EXPECT_EQ(buffer.length(), 0);
    EXPECT_TRUE(mail->getHasBattlePlayData());
    EXPECT_EQ(mail->getPlayerInfoArray()->text("defenceName"), "Boris");
    EXPECT_TRUE(mail->getAttackerOfficerInfoArray());
}
