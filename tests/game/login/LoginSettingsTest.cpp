/*
 * Checks what the login keeps in the settings: the servers each account has used, the list of
 * accounts, and the last login. The tests write raw text or go through the record classes, then
 * read the result back. `serversOf` loads the records from the settings again first, so it shows
 * what was really stored and not what was still in memory.
 */
#include "engine/file/Settings.h"
#include "game/login/AccountRecords.h"
#include "game/login/LastLogin.h"
#include "game/login/LoginHandle.h"
#include "game/login/ServerLoginRecord.h"
#include "stage/TemporaryFolder.h"

#include <gmock/gmock.h>

using engine::Settings;
using testing::ElementsAre;

namespace {

class LoginSettingsTest : public testing::Test {
protected:
    // Members are built before this body runs, so the temporary folder is there when the settings
    // are read.
    LoginSettingsTest() { Settings::instance().reload(); }

    // The servers that the game knows after a new start
    std::vector<std::string> serversOf(const std::string& account)
    {
        ServerLoginRecord::instance().init();
        std::vector<std::string> names;
        for (const ServerEntry& server : ServerLoginRecord::instance().getUserData(account))
            names.push_back(server.name + " " + server.area + " " + server.serverId);
        return names;
    }

    TemporaryFolder folder;
    Settings& settings = Settings::instance();
    ServerLoginRecord& record = ServerLoginRecord::instance();
};

} // namespace

TEST_F(LoginSettingsTest, ReadsRecordsOfEveryVersion)
{
    settings.setText("loginRecord", "a,old,tcp://h:1||b,gone,tcp://h:1,cut||");
    // Accounts end with "||", and in this newer text each server takes four fields. The server s2
    // has two and is left out, while c stays without servers. For b this text wins over the older
    // one, so "gone" disappears.
    settings.setText("newloginRecord", "b,s1,tcp://h:1,x,7,s2,tcp://h:2||c||");
    EXPECT_THAT(serversOf("a"), ElementsAre("old nullArea nullServerId"));
    EXPECT_THAT(serversOf("b"), ElementsAre("s1 x 7"));
    EXPECT_EQ(settings.getText("loginRecord"), "");
    EXPECT_EQ(settings.getText("newloginRecord"), "a,old,tcp://h:1,nullArea,nullServerId||b,s1,tcp://h:1,x,7||c||");
}

TEST_F(LoginSettingsTest, KeepsEachServerOnceTheLatestFirst)
{
    record.init();
    // Account and names contain the separators and something that looks like an escape, and all
    // must come back unchanged.
    std::string account = "a,b||50%2C";
    for (const ServerEntry& server : { ServerEntry { "one, two", "tcp://h:1", "x", "1" }, ServerEntry { "no id", "tcp://h:2", "x" },
             ServerEntry { "none either", "tcp://h:3" }, ServerEntry { "one|", "tcp://h:1", "x", "1", ServerEntry::Best } })
        record.putUserData(account, server);
    // The entry was put in as Best, but that state is not kept.
    EXPECT_EQ(record.getUserData(account).front().state, ServerEntry::Normal);
    EXPECT_THAT(serversOf(account), ElementsAre("one| x 1", "none either nullArea nullServerId", "no id x nullServerId"));
    // A server without an area goes whichever area is named here, but "no id" has the area x and
    // so survives the call with y.
    record.removeServerByName("none either", "x");
    record.removeServerByName("no id", "y");
    EXPECT_THAT(serversOf(account), ElementsAre("one| x 1", "no id x nullServerId"));
}

TEST_F(LoginSettingsTest, KeepsTheLatestAccounts)
{
    settings.setText("AccountRecord", "alice|bob|");
    AccountRecords::put("a|b");
    // Putting a known account moves it to the front: a|b, alice, bob becomes bob, a|b, alice.
    AccountRecords::put("bob");
    EXPECT_THAT(AccountRecords::get(), ElementsAre("bob", "a|b", "alice"));
    AccountRecords::remove("a|b");
    EXPECT_THAT(AccountRecords::get(), ElementsAre("bob", "alice"));
    for (int i = 0; i < 30; ++i)
        AccountRecords::put(std::to_string(i));
    // Two accounts and thirty new ones would make 32, but the list stops at 25.
    EXPECT_EQ(AccountRecords::get().size(), 25u);
}

TEST_F(LoginSettingsTest, StoresNoPasswordThatAnybodyCouldRead)
{
    LastLogin::set({ { "s", "tcp://h:1", "x", "1" }, "ann", "secret" });
    EXPECT_EQ(LastLogin::get().password, "secret"); // known until the game ends, since there is no keychain here
    EXPECT_EQ(settings.getText(LoginHandle::LAST_PASSWORD), "");
    settings.setText(LoginHandle::LAST_ID, "mark@uid@|device");
    // The guest's mark counts even where other text stands before it.
    EXPECT_TRUE(LastLogin::get().isGuest());
}
