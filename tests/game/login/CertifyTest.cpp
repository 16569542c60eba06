/*
 * Plays both ends of a login attempt: a scripted server gives the replies and a witness writes
 * down what the attempt reports. The exchange has two steps, a seed on port 201 and then a
 * credential made with that seed on port 202, and `attempt` takes each test past the first. The
 * tests differ in the second reply, which is whole, refused, cut short, or too late for an attempt
 * already let go.
 */
#include "game/login/Certify.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/Credential.h"
#include "client/DataAccessHandler.h"
#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "game/core/TempPlayer.h"
#include "stage/Assets.h"
#include "stage/ScriptedServer.h"
#include "stage/Witness.h"

#include <gtest/gtest.h>

using namespace client;
using engine::make;
using engine::Ref;

namespace {

class CertifyTest : public testing::Test {
protected:
    Ref<Certify> attempt(const std::string& account, int seed)
    {
        auto certify = make<Certify>(server.get(), account, "secret", outcome.get(), "TCP://Host:1");
        certify->run();
        EXPECT_EQ(server->requests.back().serverPort, 201);
        IoBuffer reply;
        reply.writeInt(seed);
        answer(reply);
        EXPECT_EQ(server->requests.back().serverPort, 202);
        return certify;
    }
    void answer(const IoBuffer& payload, int status = 200)
    {
        // The reply goes to the latest request, so the attempt must have sent one before this is
        // called.
        server->answer(*dataAccessHandler(), server->requests.back().id, status, payload);
    }
    std::string credential(int seed) { return decodeCredential(server->requests.back().payload.readUtf(), seed); }

    Ref<ScriptedServer> server = make<ScriptedServer>();
    Ref<Witness> outcome = make<Witness>();
};

} // namespace

TEST_F(CertifyTest, ProvesThePasswordWithoutSendingIt)
{
    useGameData(); // the role's picture comes from the static data
    auto certify = attempt("ann", 99);
    EXPECT_EQ(credential(99), "ann:" + md5("secret"));
    EXPECT_EQ(certify->getAddress(), "tcp://host:1");

    IoBuffer reply;
    for (const char* text : { "a", "b", "sid" })
        reply.writeUtf(text);
    reply.writeInt(42);
    reply.writeUtf("ann");
    reply.writeUtf("c");
    reply.writeByte(2); // number of roles; the first one is an empty place
    reply.writeInt(0);
    reply.writeInt(42);
    reply.writeShort(1);
    reply.writeShort(30);
    reply.writeUtf("Admiral Ann");
    reply.writeShort(2);
    reply.writeShort(3);
    reply.writeBoolean(true);
    reply.writeInt(7);
    reply.writeShort(1);
    reply.writeShort(2);
    reply.writeUtf("d");
    answer(reply);
    // Code 303 reports success, and 300 in the tests below reports failure. The short 1 that
    // follows the 7 has become the picture's name, player_head1.png.
    EXPECT_EQ(outcome->heard, "303:42:[a,b,sid,ann,c,[7,player_head1.png,2,d]] ");
    ASSERT_EQ(Global::playersInfo.size(), 1u);
    EXPECT_EQ(Global::playersInfo[0]->name + std::to_string(Global::playersInfo[0]->level), "Admiral Ann30");
}

TEST_F(CertifyTest, AGuestsPasswordIsTheDevicesId)
{
    auto certify = attempt("@uid@|phone", -5);
    // A guest's password goes out as it is, where ann's goes out as an md5.
    EXPECT_EQ(credential(-5), "@uid@|phone:secret");
    IoBuffer reason;
    reason.writeUtf("locked");
    answer(reason, 500);
    EXPECT_EQ(outcome->heard, "300:locked ");
}

TEST_F(CertifyTest, AReplyCutShortIsAFailure)
{
    auto certify = attempt("ann", 1);
    IoBuffer reply;
    // The status is 200 and this string is whole, but the data ends before the second one.
    reply.writeUtf("a");
    answer(reply);
    EXPECT_EQ(outcome->heard, "300:connect server error ");
}

TEST_F(CertifyTest, ADroppedAttemptTellsNothing)
{
    // The returned reference is not kept, so the attempt is gone before its answer comes. The
    // other tests hold it in `certify` to prevent that.
    attempt("ann", 1);
    answer(IoBuffer());
    EXPECT_EQ(outcome->heard, "");
}
