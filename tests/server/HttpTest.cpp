/*
 * Runs the practice server behind real HTTP requests and checks what a client would read in the
 * replies. Three tests start a PracticeServer, change its settings through its own methods and
 * then send forms with post(). The fourth builds a World by hand and calls answerGameMaster
 * directly, because it needs players with the same name in two realms and a session whose realm it
 * can change between two sentences.
 */
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "engine/net/HttpClient.h"
#include "server/PracticeServer.h"
#include "server/login/Accounts.h"
#include "server/masters/GameMasters.h"
#include "stage/Device.h"
#include "stage/Pump.h"
#include "stage/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <optional>

using client::IoBuffer;
using engine::HttpClient;
using engine::HttpResponse;
using practice::Fault;
using practice::PracticeServer;

namespace {

// Turns the client's callback into a return value: it pumps until the callback has filled the
// answer. If none comes before pumpUntil gives up, the test is marked as failed but goes on with
// an empty response.
HttpResponse post(const std::string& address, const std::string& form)
{
    std::optional<HttpResponse> answer;
    HttpClient::instance().post(address, form, [&answer](const HttpResponse& response) { answer = response; });
    EXPECT_TRUE(pumpUntil([&] { return answer.has_value(); }));
    return answer.value_or(HttpResponse());
}

} // namespace

TEST(PracticeHttp, TellsTheBulletinAndWhetherUpdatesMustBe)
{
    PracticeServer server;
    auto bulletin = [&] { return IoBuffer(std::string_view(post(server.centreAddress(), "port=2&type=13&ver=11").body)); };
    // The first number tells whether there is news: 0 without a bulletin, 100 with one, and then
    // the text follows.
    EXPECT_EQ(bulletin().readInt(), 0);
    server.setBulletin("http://news");
    IoBuffer answer = bulletin();
    EXPECT_EQ(answer.readInt(), 100);
    EXPECT_EQ(answer.readUtf(), "http://news");

    std::string updates = "http://127.0.0.1:" + std::to_string(server.updatePort());
    for (bool isMandatory : { false, true }) {
        server.setUpdateMandatory(isMandatory);
        // The flag is the last character of the reply, so the test needn't know what stands before
        // it.
        EXPECT_TRUE(post(updates, "port=1&version=x&res_version=1.0").body.ends_with(isMandatory ? "1" : "0"));
    }
}

TEST(PracticeHttp, OnlyTheHostAppointsAGameMasterWhoCanForgive)
{
    client::init();
    TemporaryFolder folder;
    PracticeServer server({ .players = folder.path });
    server.addAccount("vera", "vera", { "Vera" });
    server.addAccount("bob", "bob", { "Bob" });
    auto judge = [&](const std::string& sentence) {
        const std::string address = server.centreAddress();
        // Cuts the last part off the centre's address, so that the sentence goes to the same host
        // and port but to the path above.
        return post(address.substr(0, address.rfind('/')) + "/", "gmusername=vera&gmpassword=chosen&playerName=Bob&" + sentence).body;
    };
    const std::string ban = "banned=true&mutime=24";
    EXPECT_EQ(judge(ban), "fail");
    server.appointGameMaster("vera", "chosen");
    EXPECT_EQ(judge(ban), "ok");
    // A login yields -1 as long as the ban holds, and a positive number once it is lifted.
    EXPECT_EQ(Device(server).logIn("bob", "bob"), -1);
    EXPECT_EQ(judge("banned=false&mutime=24"), "ok");
    EXPECT_EQ(Device(server).logIn("bob", "bob"), -1); // muting a player in the chat doesn't lift his ban
    EXPECT_EQ(judge("banned=false&mutime=0"), "ok");
    EXPECT_GT(Device(server).logIn("bob", "bob"), 0);
    // Vera's appointment doesn't outlast a restart: the order that was obeyed before now fails,
    // until the host appoints her again.
    server.stop();
    server.start();
    EXPECT_EQ(judge(ban), "fail");
}

TEST(PracticeHttp, ABanMeetsWhomTheGameMasterMeansAndIsLiftedWhole)
{
    using namespace practice;
    World world;
    const int now = client::currentTimeSeconds();
    Account &vera = world.accounts["vera"], &here = world.accounts["here"], &there = world.accounts["there"];
    // The account keeps the MD5 hash, while the request carries the password itself.
    vera.secret = client::md5("chosen");
    addRole(world, vera, 0, "Vera", PlayerState::settled(now)).past = Past::GameMaster;
    const PlayerState& bobHere = addRole(world, here, 0, "Bob", PlayerState::settled(now));
    const PlayerState& bobThere = addRole(world, there, 1, "Bob", PlayerState::settled(now));
    addRole(world, there, 1, "Carl", PlayerState::settled(now));
    auto judge
        = [&](const std::string& sentence) { return answerGameMaster(world, "gmusername=vera&gmpassword=chosen&playerName=" + sentence); };
    // This newcomer hasn't chosen his name yet, so he doesn't count as another Bob.
    addRole(world, world.accounts["a newcomer"], 1, "Bob", PlayerState::newcomer(now));
    // Vera has no session yet, so nothing tells which of the two realms she means.
    EXPECT_EQ(judge("Bob&banned=true"), "fail") << "there are two";
    struct Line : Session {
        void push(int, const IoBuffer&) override { }
    };
    auto line = std::make_shared<Line>();
    // From here on the realm of her session decides between the two Bobs; 1 means the one there.
    line->realm = 1;
    enter(vera, line);
    EXPECT_EQ(judge("Bob&banned=true"), "ok");
    EXPECT_TRUE(bobThere.part<SentenceState>().isBanned);
    EXPECT_FALSE(bobHere.part<SentenceState>().isBanned);
    line->realm = 0;
    EXPECT_EQ(judge("Carl&banned=true"), "ok") << "he is only there";

    // This sentence would also ban the device. As none is known, it is refused as a whole and
    // leaves no entry behind.
    EXPECT_EQ(judge("Bob&banned=true&table_type=37"), "fail") << "nobody knows his device";
    EXPECT_TRUE(world.bannedDevices.empty());
    here.device = "phone";
    EXPECT_EQ(judge("Bob&banned=true&table_type=37"), "ok");
    EXPECT_TRUE(world.bannedDevices.contains("phone"));
    // Bob changes his device after the ban. Lifting it must still remove "phone", the device that
    // was banned, and not look for the one he uses now.
    here.device = "tablet";
    EXPECT_EQ(judge("Bob&banned=false&mutime=0"), "ok");
    EXPECT_TRUE(world.bannedDevices.empty());
}

TEST(PracticeHttp, MisbehavesAsItIsTold)
{
    PracticeServer server;
    auto ask = [&] { return post(server.centreAddress(), "port=2&type=4"); };
    server.misbehaveOverHttp(Fault::Refuse);
    EXPECT_EQ(ask().status, 503);
    server.misbehaveOverHttp(Fault::CutReply);
    EXPECT_FALSE(ask().succeeded);
    // The clock starts before the request, so the second of delay is measured in full. There is no
    // upper limit, as a slow machine may take longer.
    auto start = std::chrono::steady_clock::now();
    server.misbehaveOverHttp(Fault::DelayReply);
    EXPECT_TRUE(ask().succeeded);
    EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::seconds(1));
}
