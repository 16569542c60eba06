/*
 * Runs the mailbox from end to end, with a client that taps through screens and a practice server
 * whose state the tests can edit or make misbehave. Mail reaches the client in three ways: sent by
 * the client itself, put into Anna's state on the server and announced as news, or built in memory
 * and handed straight to a screen. What comes of it is read from the texts on the screen, from the
 * static arrays of EmailPort and from the server's state. Many steps finish later than the call
 * that starts them, so a test has to wait or let time pass before it checks or taps.
 */
#include "client/ClientHelpers.h"
#include "common/FightKind.h"
#include "common/ItemSid.h"
#include "common/ServerPort.h"
#include "dialogs/AnimationLayer.h"
#include "engine/touch/TextInput.h"
#include "game/alliance/Alliance.h"
#include "game/battle/FightManager.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/mail/EmailHandler.h"
#include "game/mail/EmailPort.h"
#include "game/shop/ChangeNameHandle.h"
#include "game/shop/PropHandler.h"
#include "sample/role/Player.h"
#include "scene/battle/FightScene.h"
#include "scene/mail/EmailScene.h"
#include "scene/mail/WriteEmailBorder.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/mail/MailboxState.h"
#include "server/sea/BattleReport.h"
#include "stage/AskAndLeave.h"
#include "stage/Block.h"
#include "stage/CutLine.h"
#include "stage/PlayerStage.h"

#include <algorithm>
#include <functional>
#include <map>
#include <ranges>

using engine::make;
using engine::Ref;
using testing::AllOf;
using testing::Contains;
using testing::Not;

namespace {

// Gives the tests below a second player to write to, and the helpers with which they bring letters
// and reports to the client and read the list back.
class MailboxTest : public PlayerStage {
protected:
    // Bob's account has to exist before a test writes to him or logs in as him.
    MailboxTest() { game.server.addAccount("bob", "bob", { "Bob" }); }
    // The arrays of EmailPort are static and outlive the fixture, so without this the next test
    // would start with the mails of the last one.
    ~MailboxTest() override { EmailPort::clear(); }

    void openMailbox()
    {
        scene->addChild(EmailScene::create());
        pass(0.1f);
    }
    // Opens the mailbox when these letters have come, the last one on top.
    void openMailboxWith(const std::vector<std::string>& titles)
    {
        // The list of titles must not be empty, since the wait below looks for its last entry.
        addLetters(titles);
        openMailbox();
        ASSERT_TRUE(waitFor(titles.back()));
        settle();
    }
    // Goes the way of a real player, through EmailHandler. The letter turns up in
    // EmailPort::sendEmailArray only later, so callers wait for it there.
    void writeToBob(const std::string& title)
    {
        auto mail = make<Email>();
        mail->setSender("Anna");
        mail->setReceiver("bob"); // in small letters, as players often write names
        mail->setTitle(title);
        mail->setContent("Text of " + title);
        mail->setSendTime(client::currentTimeSeconds());
        make<EmailHandler>()->sendEmail(mail);
    }
    // Goes past the client: the letters are written into Anna's state on the server, and hearNews
    // then brings them to the client.
    void addLetters(const std::vector<std::string>& titles)
    {
        game.server.edit("anna", [&titles](practice::PlayerState& anna) {
            for (const std::string& title : titles) {
                // Each letter has another send time, so that the order is certain.
                const int sentAt = client::currentTimeSeconds() + static_cast<int>(mailsOf(anna).size());
                // The number of mails grows with each turn of the loop and so does the send time.
                // With 3 mails there already, two letters get now + 3 and now + 4. The id has to
                // go into the news as well, or the client would not be told of the letter.
                anna.news.reports.insert(addMail(anna, { .title = title, .sender = "Bob", .text = "Ahoy", .sentAt = sentAt }).id);
            }
        });
        hearNews();
    }
    // The report exists in the client only. Different numbers give different ids, so several can
    // be added side by side.
    static Ref<Email> addScoutsReport(int number)
    {
        auto report = make<Email>();
        report->setId(1'000'000 + number); // no mail on the server has this id
        report->setType(Email::Report);
        report->setFightReportType(Email::Scout);
        EmailPort::getPort()->addNewEmail(report);
        return report;
    }
    // The practice report is written to a buffer and read back by the client's own parser, so a
    // report can be tested without a question to the server.
    static Ref<Email> reportOf(const practice::Battle& battle, const practice::BattleReport& told, int type = Email::Report)
    {
        client::IoBuffer details;
        told.write(details, battle);
        auto mail = make<Email>();
        mail->setType(type);
        mail->readFightDetail(&details);
        return mail;
    }
    // Opens a report and leaves it. Returns what it tells.
    std::vector<std::string> read(const Ref<Email>& report, const char* screen = "ReadFightReportBorder")
    {
        // The texts are gathered while the report is open. Only then is it told to close, and the
        // second that passes lets it go before a caller opens the next one.
        open(screen, report.get());
        std::vector<std::string> told = texts();
        fire(FightScene::eventReportLeft);
        pass(1);
        return told;
    }
    // The subjects of the letters in the list, from top to bottom
    std::map<float, std::string, std::greater<>> letters() const
    {
        // Heights grow upwards, so sorting from the greatest down gives the order on the screen.
        // Two letters at the same height would count as one.
        std::map<float, std::string, std::greater<>> byHeight;
        // It is a std::function and not auto because the lambda calls itself for the children of a
        // node.
        std::function<void(const engine::Node&)> read = [&](const engine::Node& node) {
            // A row is known by the mail that its node carries. Nodes that aren't running are left
            // out, but their children are still searched.
            const auto* mail = node.getUserObject<Email>();
            if (mail && node.isRunning())
                byHeight[node.toWorld({}).y] = mail->getTitle();
            for (const Ref<engine::Node>& child : node.getChildren())
                read(*child);
        };
        read(*scene);
        return byHeight;
    }
    std::vector<std::string> subjects() const
    {
        std::vector<std::string> found;
        for (const auto& [height, title] : letters())
            found.push_back(title);
        return found;
    }
    // The texts below the list, such as "12 in total" and "11 unread"
    std::vector<std::string> counts() const
    {
        std::vector<std::string> found = texts();
        // Only the endings are compared, so the numbers in front may be anything.
        std::erase_if(found, [](const std::string& text) { return !text.ends_with(" in total") && !text.ends_with(" unread"); });
        return found;
    }
    // Returns the first match if several mails have the title, and null if there is none, which
    // the waiting loops use as "not yet".
    static Ref<Email> find(const EmailPort::Emails& mails, const std::string& title)
    {
        for (const Ref<Email>& mail : mails)
            if (mail->getTitle() == title)
                return mail;
        return nullptr;
    }

    // Places on the screen, with y growing upwards: the box that ticks the topmost letter, and the
    // button at the bottom that asks whether to delete.
    static constexpr engine::Point firstBox { 585, 765 }, bin { 588, 40 };
};

} // namespace

// Follows letters from sending to deletion. Twelve are more than the ten that a page holds, so the
// second page is tested too.
TEST_F(MailboxTest, MailsArriveOpenAndGo)
{
    for (int i = 1; i <= 12; ++i) {
        writeToBob("No " + std::to_string(i));
        // Waits for the letter among the sent ones before the next is written, so that none
        // overtakes another.
        ASSERT_TRUE(runUntil([i] { return EmailPort::sendEmailArray.size() == static_cast<std::size_t>(i); }));
        pass(1.1f); // each letter has another send time, so that the order is certain
    }

    // The letter was addressed to "bob", but the sent mail bears the name as the account spells
    // it.
    EXPECT_EQ(EmailPort::sendEmailArray.front()->getReceiver(), "Bob");
    logIn("bob");
    openMailbox();
    ASSERT_TRUE(waitFor("Show more"));
    // The newest ten come first, "No 12" down to "No 3", which is why "No 1" is missing until the
    // next page is asked for.
    EXPECT_EQ(EmailPort::receiveEmailArray.size(), 10u);
    EXPECT_FALSE(find(EmailPort::receiveEmailArray, "No 1"));
    // Pages are counted from 0, so 1 is the second page.
    make<EmailHandler>()->getEmail(EmailHandler::Received, 1);
    ASSERT_TRUE(runUntil([] { return find(EmailPort::receiveEmailArray, "No 1") != nullptr; }));

    // Mails can also be opened and deleted after a new login.
    logInAnew();
    ASSERT_TRUE(runUntil([] { return find(EmailPort::receiveEmailArray, "No 12") != nullptr; }));
    pass(0.5f);
    tapOn("No 12");
    // The list comes without the texts. Opening a letter asks for its text, and that takes a while
    // to arrive.
    ASSERT_TRUE(runUntil([] { return find(EmailPort::receiveEmailArray, "No 12")->getContent() == "Text of No 12"; }));
    // Kept in a variable because the mail can't be found by its title once it is deleted.
    int id = find(EmailPort::receiveEmailArray, "No 12")->getId();
    make<EmailHandler>()->deleteSelectEmails({ id });
    ASSERT_TRUE(runUntil([&] { return !EmailPort::getEmailById(id); }));
    pass(1);
    EXPECT_THAT(texts(), Not(Contains("No 12")));
    // After the deletion the client has counted for itself. The same two texts after a new login
    // show that the server counts alike.
    auto counted = counts();
    EXPECT_EQ(counted.size(), 2u);
    logInAnew();
    ASSERT_TRUE(runUntil([] { return find(EmailPort::receiveEmailArray, "No 11") != nullptr; }));
    pass(1);
    EXPECT_EQ(counts(), counted);
}

TEST_F(MailboxTest, AllThatWereTickedAreDeletedHoweverManyTheyAre)
{
    std::vector<int> ids;
    game.server.edit("anna", [&ids](practice::PlayerState& anna) {
        // Far more than the ten of a page, so the ids can't all come from one page of the list.
        while (ids.size() < 260)
            ids.push_back(addMail(anna, { .title = "Ahoy", .sender = "Bob", .sentAt = client::currentTimeSeconds() }).id);
    });
    // These ids were not put into the news, so the client gets bare mails that have just an id.
    // Without them the last check would hold even if nothing were deleted here.
    for (int id : ids) {
        auto mail = make<Email>();
        mail->setId(id);
        EmailPort::getPort()->addEmail(mail, false);
    }
    make<EmailHandler>()->deleteSelectEmails(ids);
    ASSERT_TRUE(waitFor(Global::translate("clear_select_email")));
    hearNews();
    game.server.edit("anna", [&ids](const practice::PlayerState& anna) {
        // Looks at the server's state first, then at the client's, since either could keep a mail
        // that the other has dropped.
        EXPECT_TRUE(std::ranges::none_of(mailsOf(anna), [&ids](const auto& mail) { return std::ranges::count(ids, mail.id) > 0; }));
    });
    EXPECT_TRUE(std::ranges::none_of(ids, [](int id) { return EmailPort::getEmailById(id) != nullptr; }));
}

TEST_F(MailboxTest, AnAnswerIsCalledLikeItsLetter)
{
    const char* sender = "Bob of the Reef";
    // Pairs of a title and its answer's title. Any number of "re:" in front, in capitals or not,
    // becomes a single one. The long title is cut to 12 characters with the prefix, and ü and ß
    // stay whole. An empty title leaves "re:" without a space.
    const std::pair<const char*, const char*> subjects[] { { "Supper", "re: Supper" }, { "re: Supper", "re: Supper" },
        { "Re:re: Supper", "re: Supper" }, { "Süßes Brötchen", "re: Süßes Br" }, { "", "re:" } };
    // Bob takes the long name on the server too, so that the answers go to a player who exists.
    game.server.edit("anna", [sender](practice::PlayerState& anna) { anna.realm->changeable(*anna.realm->find("Bob")).name = sender; });
    for (const auto& [subject, answer] : subjects) {
        game.server.edit("anna", [sender, subject](practice::PlayerState& anna) {
            anna.news.reports.insert(addMail(anna, { .title = subject, .sender = sender, .text = "Bring the soup." }).id);
        });
        hearNews();
        // The newest letter stands first in the array, so this is the one just added. The check of
        // its title makes sure of that.
        Ref<Email> letter = EmailPort::receiveEmailArray.front();
        ASSERT_EQ(letter->getTitle(), subject);
        open("ReadEmailBorder", letter.get());
        choose("Reply");
        choose("Send");
        ASSERT_FALSE(EmailPort::sendEmailArray.empty());
        // The exchange empties the array, so that the next turn of the loop can't mistake this
        // answer for its own.
        EXPECT_EQ(std::exchange(EmailPort::sendEmailArray, {}).front()->getTitle(), answer);
    }
}

TEST_F(MailboxTest, ALetterWhoseTextIsRefusedClosesUnreadEvenIfTheListComesAnewMeanwhile)
{
    openMailboxWith({ "Ahoy there" });
    // The fault is spent on the next question to the mail port, which is the one for the letter's
    // text.
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::mail);
    tapOn("Ahoy there");
    ASSERT_TRUE(waitFor("Confirm"));
    EmailPort::clear(); // as a new login does
    // The list is filled with new Email objects while the notice still stands over the old letter.
    make<EmailHandler>()->getEmail(EmailHandler::Received, 0);
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("Confirm"), Not(Contains(Global::translate("email_read")))));
    // The client could show the letter as unread while the server had marked it, so both are
    // checked.
    game.server.edit("anna", [](practice::PlayerState& anna) {
        for (const practice::MailState& mail : mailsOf(anna))
            EXPECT_FALSE(mail.isRead) << mail.title;
    });
}

// A letter asks again after a new login. That the first question got no answer doesn't matter then.
TEST_F(MailboxTest, ALetterThatWasOpenedWhileTheLineWasCutShowsItsTextAndNoNotice)
{
    openMailboxWith({ "Ahoy there" });
    // The function runs before the new login is through, so the letter is opened at a time when
    // its question can't be answered.
    logInAnew([this] {
        cutLine();
        game.server.misbehave(practice::Fault::LoseReply, 1, ServerPort::mail);
        tapOn("Ahoy there");
        pass(0.5f);
    });
    ASSERT_TRUE(waitFor("Ahoy"));
    // The last test of all sees the notice after the same 11 seconds, so its absence here means
    // that it was held back and is not merely late.
    pass(11);
    EXPECT_THAT(texts(), Not(Contains(Global::translate("time out"))));
}

TEST_F(MailboxTest, ALetterGetsItsTextThoughTheListHasItNoLonger)
{
    addLetters({ "Ahoy there" });
    // This Ref keeps the letter alive when the new login empties the lists.
    const Ref<Email> letter = EmailPort::receiveEmailArray.front();
    logInAnew([&] {
        cutLine();
        game.server.misbehave(practice::Fault::LoseReply, 1, ServerPort::mail);
        openScreen("ReadEmailBorder", letter.get());
    });
    EXPECT_TRUE(waitFor("Ahoy"));
}

TEST_F(MailboxTest, AListThatWasOpenedAsTheLineWasCutComesWithoutANotice)
{
    addLetters({ "Ahoy there" });
    logInAnew([this] {
        game.server.misbehave(practice::Fault::LoseReply, 1, ServerPort::mail);
        openMailbox();
        // Once no fault is left, the server has swallowed the question for the list. Cutting the
        // line sooner might keep the question from getting there.
        ASSERT_TRUE(runUntil([this] { return game.server.countFaultsLeft() == 0; }));
        cutLine();
    });
    ASSERT_TRUE(waitFor("Ahoy there"));
    pass(11);
    EXPECT_THAT(texts(), Not(Contains(Global::translate("time out"))));
}

TEST_F(MailboxTest, ANewReportSaysWhoHasFoughtWhom)
{
    enum { Report = 2, Arena = 5, Convoy = 7 };
    enum { Attacked = 3, Challenged = 12, Plundered = 22 };
    int id = 0;
    // None of these mails has a title of its own. The client makes it from the type, the kind of
    // fight and the opponent's name.
    for (auto [type, fight, title] :
        { std::tuple(Arena, Challenged, "Arena: attacked by Skipper Wren"), { Convoy, Plundered, "Skipper Wren attacked your convoy" },
            { Report, Attacked, "Battle report: attacked by Skipper Wren" } }) {
        game.server.edit("anna", [type, fight, &id](practice::PlayerState& anna) {
            id = addMail(anna, { .type = type, .sentAt = client::currentTimeSeconds(), .fightType = fight, .target = "Skipper Wren" }).id;
            anna.news.reports.insert(id);
        });
        hearNews();
        ASSERT_TRUE(EmailPort::getEmailById(id));
        EXPECT_EQ(EmailPort::getEmailById(id)->getTitle(), title);
    }
    // Of the three reports, only the battle report shows a toast.
    EXPECT_TRUE(waitFor("Battle report: attacked by Skipper Wren. Read it under Mail, Reports."));
}

TEST_F(MailboxTest, RewardsOfAMailAreTakenOnce)
{
    make<EmailHandler>()->getEmail(EmailHandler::System, 0);
    ASSERT_TRUE(runUntil([] { return !EmailPort::systemEmailArray.empty(); }));
    Ref<Email> mail;
    // Takes the last system mail that has rewards. If there is none, the assertion below ends the
    // test before a screen is opened on null.
    for (const Ref<Email>& one : EmailPort::systemEmailArray)
        if (!one->getAwardObjArray().empty())
            mail = one;
    ASSERT_TRUE(mail);
    openScreen("ReadEmailBorder", mail.get());
    ASSERT_TRUE(runUntil([&] { return !mail->getContent().empty(); }));
    pass(1);
    // Waits for the animation layer to vanish before the first tap on the letter.
    EXPECT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    // As long as the rewards aren't taken, deleting needs a confirmation. Cancelling it has to
    // leave the mail where it is.
    tapOn("Delete");
    EXPECT_TRUE(waitFor(Global::translate("email_delete_with_award")));
    pass(0.5f);
    tapOn("Cancel");
    pass(0.5f);
    EXPECT_TRUE(EmailPort::getEmailById(mail->getId()));
    std::int64_t gems = Global::player->getGemNum();
    tapOn("Claim");
    // Waits for both the mark on the mail and the gems, because one may change before the other.
    ASSERT_TRUE(runUntil([&] { return mail->getAwardState() && Global::player->getGemNum() > gems; }));
    gems = Global::player->getGemNum();
    pass(0.5f);
    // The button has a new label by now. Another tap on it must not add to the gems that were
    // counted just above.
    tapOn("Claimed");
    pass(1);
    EXPECT_EQ(Global::player->getGemNum(), gems);
}

TEST_F(MailboxTest, ALetterShowsAllItsRewards)
{
    Block block;
    // The fields stand in the order in which bytesReadEmail takes them from the buffer. One that
    // is left out or has another width shifts all that follow.
    block.b(Email::SystemMail2)
        .i(7, client::currentTimeSeconds())
        .t("Left behind")
        .t("Headquarters")
        .t("Anna")
        .b(1)
        .t("For you")
        .i(0)
        .b(0, 6);
    // The amount equals the kind, so the rewards read "x1" to "x6" and a missing one can be told
    // by its number.
    for (int kind = 1; kind <= 6; ++kind)
        kind == 6 ? block.b(kind, 0).l(kind) : block.b(kind).l(kind); // experience has another byte that says whether it was raised
    Ref<Email> mail = Email::bytesReadEmail(&block.buffer, false);
    openScreen("ReadEmailBorder", mail.get());
    pass(1);
    EXPECT_THAT(texts(), testing::IsSupersetOf({ "x1", "x2", "x3", "x4", "x5", "x6" }));
}

// The screen of a lost battle has a hint that leads to other screens.
TEST_F(MailboxTest, WhatLiesUnderABattleGoesWhenThePlayerDoes)
{
    auto report = make<Email>();
    report->setType(Email::Report);
    openMailbox();
    openScreen("ReadFightReportBorder", report.get());
    pass(1);
    // Both titles are visible at once: the mailbox is still there beneath the report.
    EXPECT_THAT(texts(), testing::IsSupersetOf({ Global::translate("email_title"), Global::translate("fight_content_fight_title") }));
    // The mailbox is told to go first, while the report still lies over it. No text of either may
    // remain.
    for (int event : { FightScene::eventMailboxLeft, FightScene::eventReportLeft })
        fire(event);
    pass(1);
    EXPECT_THAT(texts(), testing::IsEmpty());
}

TEST_F(MailboxTest, AReportTellsWhoseProsperityAndWhoseShipsWereLost)
{
    // FoughtForOther has no value of its own and so becomes 9.
    enum { DefendedHome = 3, FoughtByGuest = 8, FoughtForOther };
    const std::string advice = Global::translate("fight_content_tip_1"); // advises the player to repair his ships
    // Bob's 300 ships meet 3 of Carl's, so the defending side is sure to lose ships.
    practice::Battle battle({ "Bob", 30, { { { 0, 10004, 300 } } } }, { "Carl", 20, { { { 0, 10004, 3 } } } }, 3);
    // Holds the battle by reference, so the calls after the new assignment further down tell of
    // the second battle.
    auto tell = [&](int fightType, bool isShared) {
        practice::BattleReport report;
        report.fightType = fightType;
        report.attacker = "Bob";
        report.defender = report.target = "Anna";
        report.protector = fightType == DefendedHome ? "" : "Carl";
        // The first pair is the attacker's, the second the defender's. That is why "19/20" is
        // looked for behind Anna's name.
        report.prosperity = { { { 900, 1000 }, { 19, 20 } } };
        const Ref<Email> mail = reportOf(battle, report);
        mail->setSendTime(1'000'000'000);
        mail->setIsShared(isShared);
        return read(mail);
    };
    std::vector<std::string> guarded = tell(FoughtByGuest, false);
    auto prosperity = std::ranges::find(guarded, "19/20");
    // Keeps the next line from stepping in front of the first text or reading past the last.
    ASSERT_TRUE(prosperity != guarded.end() && prosperity != guarded.begin());
    EXPECT_EQ(*std::prev(prosperity), "Anna");
    EXPECT_THAT(guarded, Not(Contains(advice)));
    // The advice to repair is for a reader who lost ships of his own: as a protector or at home,
    // but not when a guest fought for him or when the report is another player's.
    EXPECT_THAT(tell(FoughtForOther, false), Contains(advice));
    EXPECT_THAT(tell(DefendedHome, false), Contains(advice));
    EXPECT_THAT(tell(DefendedHome, true), Not(Contains(advice)));

    // Carl's fleet protects Anna's port. Once all his ships are sunk, Anna's own have to fight.
    battle = practice::Battle({ "Bob", 30, { { { 0, 10004, 300 } } } }, { "Anna", 20, { { { 0, 10004, 3 } }, { { 0, 10004, 2 } } } }, 3);
    // The first fleet is Carl's and loses 3, the second is Anna's and loses 2. The kind of fight
    // is the same as in the first case, but now the advice appears because her own ships were hit.
    std::vector<std::string> fought = tell(FoughtByGuest, false);
    EXPECT_THAT(fought, testing::IsSupersetOf({ "Defender: Carl", "Thunderer -3", "Defender: Anna", "Thunderer -2", advice.c_str() }));
}

TEST_F(MailboxTest, ShipsThatComeHomeUnharmedArentLost)
{
    // The same side stands on both ends of the battle, so only the kind of fight differs between
    // the cases.
    const practice::BattleSide side { "Anna", 30, { { { 0, 10004, 3 } } } };
    const struct {
        int fightType;
        int type;
        const char* screen;
        bool areHome;
    } reports[] { { ReportKind::AttackIsland, Email::Report, "ReadFightReportBorder", false },
        { ReportKind::AttackBoss, Email::Report, "ReadFightReportBorder", true },
        { ReportKind::AttackNian, Email::Report, "ReadFightReportBorder", true },
        { ReportKind::NewAllianceWar, Email::NewAllianceWarReport, "NewAllianceWarFightReportBorder", true } };
    for (const auto& one : reports) {
        const auto told
            = read(reportOf(practice::Battle(side, side, 3), { .fightType = one.fightType, .attacker = "Anna" }, one.type), one.screen);
        // The flag counts as a number here: true asks for exactly one such heading, false for
        // none. The other heading has to be the reverse.
        EXPECT_EQ(std::ranges::count(told, Global::translate("fight_content_ship_out")), one.areHome) << one.fightType;
        EXPECT_EQ(std::ranges::count(told, Global::translate("fight_content_ship_lose")), !one.areHome) << one.fightType;
    }
}

TEST_F(MailboxTest, TheReplayOfAnothersReportKnowsThatItIs)
{
    const practice::BattleSide side { "Bob", 30, { { { 0, 10004, 3 } } } };
    const Ref<Email> mail = reportOf(practice::Battle(side, side, 3), {});
    mail->setIsShared(true);
    open("ReadFightReportBorder", mail.get());
    tapOn("Watch");
    // The replay gets its data from this array, so the mark has to be copied from the mail into it
    // when "Watch" is tapped.
    EXPECT_TRUE(mail->getPlayerInfoArray()->get("isShared"));
}

TEST_F(MailboxTest, WhoStillTapsOnSkipWhenTheBattleIsOverDeletesNoReport)
{
    // The button to skip the battle lies at the same place as the report's button to delete, so a
    // tap that comes late lands on the latter.
    constexpr engine::Point skip { 560, 44 };
    int id = 0;
    // The report is kept on the server with its details, so that it can be asked for and deleted
    // like a real one.
    game.server.edit("anna", [&id](practice::PlayerState& anna) {
        const practice::BattleSide side { "Bob", 30, { { { 0, 10004, 3 } } } };
        client::IoBuffer details;
        practice::BattleReport { .fightType = ReportKind::DefendHome, .isWon = true, .attacker = "Bob" }.write(
            details, practice::Battle(side, side, 3));
        practice::MailState& mail = addMail(anna, { .type = Email::Report, .fightType = ReportKind::DefendHome, .target = "Bob" });
        mail.setDetails(details);
        id = mail.id;
        anna.news.reports.insert(id);
    });
    hearNews();
    const Ref<Email> report = EmailPort::getEmailById(id);
    make<EmailHandler>()->getEmailContent(report);
    openScreen("ReadFightReportBorder", report.get());
    ASSERT_TRUE(waitFor("Watch"));
    // Tries quick taps and slow ones, as the gap between two taps decides how soon one hits the
    // report after the battle has closed.
    for (float pause : { 0.3f, 1.f }) {
        settle(2);
        tapOn("Watch");
        pass(2);
        auto tapFor = [&](int times) {
            for (int i = 0; i < times; ++i) {
                tap(skip);
                pass(pause);
            }
        };
        // Taps until the battle is gone. The limit of 100 keeps the test from hanging, and the
        // assertion after it tells if the limit was reached.
        for (int i = 0; i < 100 && FightManager::isShowing(); ++i)
            tapFor(1);
        ASSERT_FALSE(FightManager::isShowing());
        // Five more taps fall on the report that has just come back. They must not delete it.
        tapFor(5);
        ASSERT_TRUE(EmailPort::getEmailById(id)) << pause;
    }
    // After a rest the same tap does delete. This proves that the taps above really hit the button
    // and were ignored on purpose.
    settle(2);
    tap(skip);
    EXPECT_TRUE(runUntil([id] { return !EmailPort::getEmailById(id); })) << "it is the place of the button to delete";
}

TEST_F(MailboxTest, WhoAttacksAPortOfHisAllianceIsToldThatHisFleetTurnsBack)
{
    // A new account, made as a veteran, takes Anna's place. Its alliance is read further down.
    logIn("admiral", practice::PlayerState::veteran);
    client::IoBuffer details;
    // From here on the values are written in the order in which readScoutDetail reads them.
    details.writeShort(0); // the scouted place is a player's port
    // The neighbouring index, so that the scouted port isn't the player's own.
    details.writeInt(player().getIsLandIndex() + 1);
    details.writeUtf("Bob");
    for (int resource = 0; resource < 5; ++resource)
        details.writeLongLong(0);
    details.writeByte(0);
    details.writeUtf("");
    // The scouted port belongs to the player's own alliance, which is what brings up the warning.
    details.writeUtf(Alliance::own()->getName());
    details.writeByte(0);
    details.writeInt(0);
    details.writeShort(0);
    auto mail = make<Email>();
    mail->setType(Email::Report);
    mail->setFightReportType(Email::Scout);
    mail->readScoutDetail(&details);
    open("ReadScoutBorder", mail.get());
    // Declining comes first because it leaves the report open for the second attack, while
    // confirming leads on to the choice of ships.
    for (const char* answer : { "Better not", "Confirm" }) {
        choose("Attack");
        EXPECT_TRUE(isShown("Your fleet turns back from members of your alliance. Send it anyway?"));
        choose(answer);
        // One side is made a std::string so that the words are compared and not two pointers.
        EXPECT_EQ(isShown("Strongest"), answer == std::string("Confirm"));
    }
}

TEST_F(MailboxTest, AScoutsReportIsCountedNoMoreOnceItIsDeleted)
{
    // The server has no mail with this id, yet the client has to drop the report and count it no
    // more.
    make<EmailHandler>()->deleteEmail(addScoutsReport(0));
    ASSERT_TRUE(runUntil([] { return EmailPort::reportEmailArray.empty(); }));
    // News after the deletion must not bring the old count back.
    hearNews();
    EXPECT_EQ(EmailPort::getPort()->getBattleEmailNum(), 0);
}

TEST_F(MailboxTest, HoweverManyReportsHisScoutsHaveSentThePlayerSeesHisLastBattle)
{
    // The battle report exists on the server only and the scouts' reports in the client only, so
    // the list after the login has to make room for the battle.
    game.server.edit("anna", [](practice::PlayerState& anna) {
        addMail(anna, { .type = MailType::Report, .kind = MailType::Fight, .fightType = ReportKind::AttackHome, .target = "Bob" });
    });
    for (int number = 0; number < 10; ++number)
        addScoutsReport(number);
    logInAnew();
    openMailbox();
    choose("Reports");
    EXPECT_TRUE(isShown("Battle report: attack on Bob"));
}

TEST_F(MailboxTest, AReportTellsOfNoResourcesOnlyWhereNothingWasWon)
{
    constexpr int oil = 2;
    practice::BattleSide side { "Anna", 1, { { { 0, 10001, 1 } } } };
    // One battle without spoils and one with 2300 of a resource. The line "Resources: None" is
    // expected once in the first case and not at all in the second.
    for (const std::vector<practice::RewardState>& won : { std::vector<practice::RewardState> {}, { { oil, 2300 } } }) {
        practice::BattleReport report;
        report.rewards = won;
        EXPECT_EQ(std::ranges::count(read(reportOf(practice::Battle(side, side, 1), report)), "Resources: None"), won.empty());
    }
}

TEST_F(MailboxTest, TicksAreForgottenWithTheirPage)
{
    openScreen("BulletinScene");
    ASSERT_TRUE(waitFor("Welcome aboard"));
    pass(1);
    // Nothing is ticked yet, so the question is about the whole page. It has a second sentence
    // because some rewards haven't been taken.
    tap(bin);
    pass(0.5f);
    EXPECT_THAT(texts(), Contains(Global::translate("notices_clear_confirm") + " " + Global::translate("email_delete_with_awards")));
    tapOn("Cancel");
    pass(0.5f);
    // With all rewards marked as taken the second sentence falls away. The checks below compare
    // whole texts and would fail with it.
    for (const auto& mail : EmailPort::systemEmailArray)
        mail->setAwardState(true);
    // The first turn ticks a box and is asked about the selection. That tick is still set when the
    // second turn goes to the other page and back, after which the question is about everything
    // again.
    for (bool looksElsewhere : { false, true }) {
        if (looksElsewhere)
            tapOn("News"), pass(0.5f), tapOn("Notices"), pass(0.5f);
        else
            tap(firstBox);
        tap(bin);
        pass(0.5f);
        EXPECT_THAT(texts(), Contains(Global::translate(looksElsewhere ? "notices_clear_confirm" : "email_select_clear_confirm")));
        tapOn("Cancel");
        pass(0.5f);
    }
}

TEST_F(MailboxTest, WhoseTicksWereLostWithTheLineIsToldSoOnce)
{
    const std::string news = Global::translate("email_ticks_gone"), question = Global::translate("email_clear_confirm");
    auto cutAndHear = [this] { // cuts the connection and fires an event of the mailbox before the new login has told about the player
        game.server.dropConnections();
        EmailPort::clear();
        fire(EmailPort::eventChanged);
        pass(0.1f);
    };
    // Three cases: the player does nothing after the new login, the mailbox hears an event during
    // it, or he uses the boxes again before he goes on.
    for (auto [ticksAgain, hearsMeanwhile] : { std::pair(false, false), { false, true }, { true, false } }) {
        openMailbox();
        ASSERT_TRUE(waitFor("Ahoy!"));
        settle();
        tap(firstBox);
        logInAnew(hearsMeanwhile ? cutAndHear : std::function<void()>());
        settle();
        // The first tap ticks the box and the second clears it, so nothing is selected and the bin
        // asks about the whole inbox.
        if (ticksAgain)
            tap(firstBox), tap(firstBox);
        tap(bin);
        pass(0.2f);
        if (!ticksAgain)
            tap(bin); // a second tap, as many players do by habit
        pass(0.5f);
        // The message replaces the question on the first attempt. The quick second tap must
        // neither close it nor open the question.
        EXPECT_EQ(isShown(news), !ticksAgain);
        EXPECT_EQ(isShown(question), ticksAgain);
        // The message comes once, so this tap gets the question.
        if (!ticksAgain)
            tap(bin);
        pass(0.5f);
        EXPECT_TRUE(isShown(question));
        tapOn("Cancel");
        settle(5);
    }
}

TEST_F(MailboxTest, WhoClearsTheInboxIsToldOfAWarInIt)
{
    game.server.edit("anna", [](practice::PlayerState& state) {
        const int now = client::currentTimeSeconds();
        // The war lasts another 600 seconds. A declaration in the inbox adds a sentence to the
        // question, joined to it by a space.
        deliver(state, { .type = MailType::WarDeclaration, .title = "War", .sender = "Bob", .sentAt = now, .endsAt = now + 600 });
    });
    openMailbox();
    ASSERT_TRUE(waitFor("War"));
    settle(1);
    tap(bin);
    EXPECT_TRUE(waitFor(Global::translate("email_clear_confirm") + " " + Global::translate("email_delete_declarations")));
}

TEST_F(MailboxTest, ALetterThatComesWhileTheInboxIsClearedStays)
{
    openMailboxWith({ "First", "Second" });
    tap(bin);
    settle();
    // Comes while the question is open, so the player has agreed only to lose what was there when
    // he was asked.
    addLetters({ "Third" });
    choose("Confirm");
    hearNews();
    EXPECT_EQ(subjects(), std::vector<std::string> { "Third" });

    tap(bin);
    ASSERT_TRUE(waitForButton("Confirm"));
    logInAnew(); // the game doesn't know yet whether more has come
    settle();
    EXPECT_FALSE(hasButton("Confirm"));
}

TEST_F(MailboxTest, ALetterKnowsAfterANewLoginThatItsRewardsAreTaken)
{
    // Hides the fixture's function of the same name. It looks for the first system mail with
    // rewards and gives an empty Ref if there is none.
    auto find = [] {
        auto found = std::ranges::find_if(EmailPort::systemEmailArray, [](const auto& mail) { return !mail->getAwardObjArray().empty(); });
        return found == EmailPort::systemEmailArray.end() ? Ref<Email>() : *found;
    };
    make<EmailHandler>()->getEmail(EmailHandler::System, 0);
    ASSERT_TRUE(runUntil([&] { return find() != nullptr; }));
    openScreen("ReadEmailBorder", find().get());
    int id = find()->getId();
    // Marks the rewards as taken on the server without telling the client, as if they had been
    // claimed elsewhere. The |= leaves the marks of other mails alone.
    game.server.edit("anna", [id](practice::PlayerState& state) {
        for (practice::MailState& mail : mailsOf(state))
            mail.isTaken |= mail.id == id;
    });
    logInAnew();
    make<EmailHandler>()->getEmail(EmailHandler::System, 0);
    ASSERT_TRUE(runUntil([&] { return find() != nullptr; }));
    pass(1);
    // The letter on the screen was opened before the login. It has to take over the new mark from
    // the list, so that the tap has no effect and brings no message.
    tapOn("Claimed");
    pass(1);
    EXPECT_THAT(texts(), Not(Contains(Global::translate("email_award_taken"))));
}

TEST_F(MailboxTest, SentMailsStaySentUnderANewName)
{
    writeToBob("Ahoy");
    ASSERT_TRUE(runUntil([] { return EmailPort::sendEmailArray.size() == 1; }));
    auto papers = make<ChangeNameHandle>();
    PropHandler card(ItemSid::commandersPapers);
    papers->use(card, 1);
    papers->rename("Annabel");
    ASSERT_TRUE(runUntil([] { return Global::player->getName() == "Annabel"; }));
    // The mail was already in the client under the old name, so the renaming has to reach it too.
    EXPECT_EQ(EmailPort::sendEmailArray.front()->getSender(), "Annabel");
    logInAnew();
    make<EmailHandler>()->getEmail(EmailHandler::Sent, 0);
    ASSERT_TRUE(runUntil([] { return !EmailPort::sendEmailArray.empty(); }));
    // The letter has to come back among the sent mails and must not appear as a received one,
    // although it was written under another name.
    EXPECT_TRUE(EmailPort::receiveEmailArray.empty());
}

TEST_F(MailboxTest, AMailMayBeEmpty)
{
    WriteEmailBorder::write("Bob", "");
    choose("Send");
    EXPECT_EQ(EmailPort::sendEmailArray.size(), 1u);
}

TEST_F(MailboxTest, ALetterThatWasClosedWaitsUntilItIsSent)
{
    // Without words it just opens the form, which shows what is left of an earlier letter to the
    // same receiver.
    auto write = [this](const char* receiver, const char* words = nullptr) {
        constexpr engine::Point text { 300, 300 }; // in the half that a phone's keyboard covers
        auto name = make<engine::String>(receiver);
        open("WriteEmailBorder", name.get());
        if (!words)
            return;
        tap(text);
        pass(0.1f);
        tap(text); // by habit
        pass(1);
        engine::TextInput::instance().type(words);
    };
    write("Bob", "Bring\nthe soup");
    pressBack(); // closes the keyboard
    pressBack();
    // The unsent letter to Bob has to outlast a new login as well as the empty form for Carl that
    // is opened next.
    logInAnew();
    write("Carl");
    pressBack();
    write("Bob");
    choose("Send");
    ASSERT_EQ(EmailPort::sendEmailArray.size(), 1u);
    // The line break is sent as two characters, a backslash and an n.
    EXPECT_EQ(EmailPort::sendEmailArray.front()->getContent(), "Bring\\nthe soup");
    // Sending uses the letter up, so the next form for Bob starts empty.
    write("Bob");
    choose("Send");
    EXPECT_EQ(EmailPort::sendEmailArray.front()->getContent(), "");

    write("Bob", "It was good");
    // Here the form is left while the letter is on its way. It mustn't be kept as an unsent one.
    askAndLeave(game.server, [this] { tapOn("Send"); });
    settle();
    ASSERT_EQ(EmailPort::sendEmailArray.front()->getContent(), "It was good");
    write("Bob");
    choose("Send");
    EXPECT_EQ(EmailPort::sendEmailArray.front()->getContent(), "") << "the form still has the letter that was sent while it closed";

    write("Bob", "Anna's secret");
    pressBack();
    pressBack();
    game.server.addAccount("carl", "carl", { "Carl" });
    // Another player on the same device writes to the same receiver and must not find Anna's
    // words.
    logIn("carl");
    write("Bob");
    choose("Send");
    EXPECT_EQ(EmailPort::sendEmailArray.front()->getContent(), "");
}

TEST_F(MailboxTest, OnlyLettersOfTheSystemHaveLinks)
{
    const std::string text = "See http://marivo.example# now";
    // The # marks the end of a link. A system mail turns it into a link and hides the mark, a
    // player's letter shows the text as it was typed.
    for (auto [type, shown] : { std::pair(Email::PlayerMail, text), { Email::SystemMail, "See http://marivo.example now" } }) {
        auto mail = make<Email>();
        mail->setType(type);
        mail->setSender("Bob");
        mail->setContent(text);
        openScreen("ReadEmailBorder", mail.get());
        pass(1);
        EXPECT_TRUE(isShown(shown)) << type;
        pressBack();
    }
}

TEST_F(MailboxTest, WhatIsReadStaysInItsPlace)
{
    openMailboxWith({ "First", "Second", "Third" });
    choose("Second");
    pressBack();
    // Reading alone doesn't move a letter. "Ahoy!" is a letter that Anna has from the start.
    EXPECT_EQ(subjects(), (std::vector<std::string> { "Third", "Second", "First", "Ahoy!" }));
    addLetters({ "Fourth" });
    hearNews();
    settle();
    // Once a new letter rearranges the list, the read one goes below the unread ones.
    EXPECT_EQ(subjects(), (std::vector<std::string> { "Fourth", "Third", "First", "Ahoy!", "Second" }));
}

TEST_F(MailboxTest, LettersInSightStayWhereTheyAreWhenAnotherOneComesAfterReading)
{
    openMailboxWith({ "No 1", "No 2", "No 3", "No 4", "No 5", "No 6", "No 7", "No 8", "No 9", "No 10" });
    // The finger moves up by 400, which brings the older letters at the end of the list into
    // sight.
    drag({ 320, 300 }, { 320, 700 });
    settle();
    choose("No 3");
    pressBack();
    const auto before = letters();
    addLetters({ "No 11" });
    settle();
    auto now = letters();
    EXPECT_EQ(now.begin()->second, "No 11");
    // Without the new letter on top, the rest has to match in heights as well as titles, so
    // nothing has moved under the player's eyes.
    now.erase(now.begin());
    EXPECT_EQ(now, before);
}

TEST_F(MailboxTest, WhatIsAskedForComesBelowWhatIsThere)
{
    game.server.edit("anna", [](practice::PlayerState& anna) {
        // Removes the letters from the start, so that there are exactly 14.
        mailsOf(anna).clear();
        // The ten newest are read and the four oldest unread. Sorted anew, those four would jump
        // above the rest when the second page comes, and that must not happen.
        for (int i = 1; i <= 14; ++i)
            addMail(
                anna, { .title = "No " + std::to_string(i), .sender = "Bob", .sentAt = client::currentTimeSeconds() + i, .isRead = i > 4 });
    });
    openMailbox();
    ASSERT_TRUE(waitFor("Show more"));
    settle();
    const std::vector<std::string> first = subjects();
    ASSERT_EQ(first.size(), 10);
    drag({ 320, 300 }, { 320, 700 });
    settle();
    choose("Show more");
    ASSERT_EQ(subjects().size(), 14);
    EXPECT_TRUE(std::ranges::equal(first, subjects() | std::views::take(10))) << testing::PrintToString(subjects());
}

TEST_F(MailboxTest, WhoAsksForMoreWhileTheLineIsCutSeesTheNewestMailsToo)
{
    game.server.edit("anna", [](practice::PlayerState& anna) {
        mailsOf(anna).clear();
        // With pages of ten this makes three, so there is still more to ask for after the first.
        for (int i = 1; i <= 24; ++i)
            addMail(anna, { .title = "No " + std::to_string(i), .sender = "Bob", .sentAt = client::currentTimeSeconds() + i });
    });
    openMailbox();
    ASSERT_TRUE(waitFor("Show more"));
    settle();
    drag({ 320, 300 }, { 320, 700 });
    settle();
    logInAnew([this] {
        cutLine();
        tapOn("Show more");
    });
    // The new login empties the lists. If only the page that was asked for came back, the newest
    // mail would be missing.
    EXPECT_TRUE(runUntil([] { return find(EmailPort::receiveEmailArray, "No 24") != nullptr; }));
    pass(11);
    EXPECT_THAT(texts(), Not(Contains(Global::translate("time out"))));
}

TEST_F(MailboxTest, ALetterThatIsPressedStaysUnderTheFinger)
{
    openMailboxWith({ "First", "Second" });
    const engine::Point second { 300, 750 };
    // The finger stays down while the new letter arrives, so the list has to wait with its new
    // order.
    touches.began(0, second);
    addLetters({ "Third" });
    pass(0.2f);
    EXPECT_EQ(subjects().front(), "Second");
    // Lifting the finger opens the letter that was pressed. After that the list may catch up.
    touches.ended(0, second);
    EXPECT_THAT(texts(), Contains("Reply")) << "it is open";
    pass(0.2f);
    EXPECT_EQ(subjects().front(), "Third");
}

// If a question's answer is lost, a message says so, but the player isn't logged in again.
TEST_F(MailboxTest, AListWhoseAnswerIsLostComesWhenItIsLookedAtAgain)
{
    // Not announced as news, so the client can learn of this letter only by asking for the list.
    game.server.edit("anna", [](practice::PlayerState& anna) { addMail(anna, { .title = "Ahoy", .sender = "Bob" }); });
    game.server.misbehave(practice::Fault::LoseReply, 1, ServerPort::mail);
    // Used just for comparing: a new login would make another Player object.
    const Player* before = Global::player.get();
    openMailbox();
    pass(11);
    // The answer is unknown, so the list must not claim that there are 0 mails.
    EXPECT_THAT(texts(), AllOf(Contains(Global::translate("time out")), Not(Contains(Global::translate("email_total_num", 0)))));
    choose("Confirm");
    // Going to another page and back makes the client ask for the inbox again, and by now the
    // single fault is spent.
    choose("Reports");
    choose("Inbox");
    EXPECT_THAT(texts(), Contains("Ahoy"));
    EXPECT_EQ(Global::player.get(), before);
}
