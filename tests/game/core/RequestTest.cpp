/*
 * Checks how requests get their results, mostly with a scripted server that answers when a test
 * tells it to. The busy signs (1041 when a request starts, 1042 when it ends) and the results for
 * the screen are all written to one string. Comparing that string checks what came, how often and
 * in which order.
 */
#include "client/ClientHelpers.h"
#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/DataAccessCallBack_.h"
#include "game/core/Global.h"
#include "game/guide/GuideAccessHandle.h"
#include "stage/OnlineGame.h"
#include "stage/Pump.h"
#include "stage/ScriptedServer.h"

#include <gtest/gtest.h>

using namespace client;
using engine::make;
using engine::Ref;

namespace {

// Writes each result as action=code, followed by the text of the answer or, without one, by the
// error message.
struct Screen : engine::Object, DataAccessCallBack_ {
    explicit Screen(std::string& heard)
        : heard(heard)
    {
    }
    void action(ActionEvent& event) override
    {
        heard += std::to_string(event.actionId()) + "=" + std::to_string(event.code);
        heard += (event.reply() ? event.reply()->readUtf() : event.errorMessage()) + " ";
        // This comes last because it may drop the screen or send another request.
        if (onAction)
            onAction();
    }
    using DataAccessCallBack_::access;
    std::string& heard;
    std::function<void()> onAction;
};

class RequestTest : public testing::Test, public ChangeListener {
protected:
    RequestTest() { Global::globalListenerList->addListener(this); }
    ~RequestTest() override
    {
        // The listener is still registered here, so it hears these ends while its string exists.
        timeOut(); // ends all requests: otherwise the busy ring would turn in later tests
        Global::globalListenerList->removeListener(this);
    }
    void change(engine::Object*, int code) override { heard += std::to_string(code) + " "; }

    void ask(int action, IoBuffer* payload = nullptr)
    {
        handler->access(server.get(), 1010, payload, screen.get(), make<engine::Integer>(action), &timer);
    }
    int idOf(std::size_t request) const { return server->requests.at(request).id; }
    void answer(int id, int status, std::string_view text)
    {
        IoBuffer payload;
        payload.writeUtf(text);
        server->answer(*handler, id, status, payload);
    }
    // Pretends that the longest wait is over, so whatever is still pending times out without any
    // real waiting.
    void timeOut() { timer.fire(currentTimeMillis() + DataAccessHandler::replyTimeout); }

    // The screen keeps a reference to this string, so it has to be declared before the screen.
    std::string heard;
    Ref<ScriptedServer> server = make<ScriptedServer>();
    Timer timer;
    Ref<DataAccessAtReturnHandle> handler = make<DataAccessAtReturnHandle>();
    Ref<Screen> screen = make<Screen>(heard);
};

} // namespace

TEST_F(RequestTest, EachGetsItsResultOnce)
{
    IoBuffer payload;
    payload.writeByte(7);
    for (int action : { 1, 2, 3 })
        ask(action, &payload);
    const ScriptedServer::Request& first = server->requests[0];
    EXPECT_EQ(first.serverPort, 1010);
    EXPECT_EQ(first.clientPort, 2001);
    // The numbers of the requests go downwards.
    EXPECT_EQ(first.id - 1, idOf(1));
    EXPECT_EQ(first.payload.unread(), "\7");

    // The answers come in another order than the questions, and the number alone tells whose they
    // are. A status of 500 arrives as code 0 with the text as its error. The repeated, the unknown
    // and the late answer leave no trace, nor does the second timeout.
    answer(idOf(1), 200, "fine");
    answer(idOf(0), 500, "no_energy");
    answer(idOf(1), 200, "again");
    answer(5, 200, "never asked");
    timeOut();
    timeOut();
    answer(idOf(2), 200, "late");
    EXPECT_EQ(heard, "1041 1041 1041 2=200fine 1042 1=0no_energy 1042 3=0time out 1042 ");
}

TEST_F(RequestTest, AClearedRequestOnlyEndsTheBusySign)
{
    ask(1);
    ask(2);
    handler->clearCallBack(screen.get());
    // One request ends by an answer and the other by a timeout. Both still give their 1042, or the
    // busy ring would go on turning.
    answer(idOf(0), 200, "late");
    timeOut();
    EXPECT_EQ(heard, "1041 1041 1042 1042 ");
}

TEST_F(RequestTest, APendingRequestKeepsItsCallbackAlive)
{
    engine::Weak<Screen> gone = screen;
    // The fixture lets go of the screen in the middle of its own callback, so the request alone
    // keeps it alive. The new request starts before the old one has ended, hence 1041 comes before
    // 1042.
    screen->onAction = [this] {
        screen = nullptr;
        handler->access(server.get(), 1, nullptr, nullptr, make<engine::Integer>(0), &timer);
    };
    ask(1);
    answer(idOf(0), 200, "");
    EXPECT_EQ(heard, "1041 1=200 1041 1042 ");
    // Once the request has ended, nothing may hold the screen any longer.
    EXPECT_FALSE(gone);
}

TEST_F(RequestTest, ATutorialCanAnswerInPlaceOfTheServer)
{
    auto tutorial = make<GuideAccessHandle>();
    // From here on ask() goes through the tutorial, so the scripted server gets no request and no
    // busy sign is heard.
    handler = tutorial;
    IoBuffer madeUp;
    madeUp.writeUtf("made up");
    ask(1);
    tutorial->returnData(madeUp);
    ask(2);
    handler->clearCallBack(screen.get()); // the screen closes
    // The request was cleared, so this answer has nobody to go to.
    tutorial->returnData(madeUp);
    EXPECT_EQ(heard, "1=200made up ");
    EXPECT_TRUE(server->requests.empty());
}

TEST_F(RequestTest, GoesToTheGameServerAndComesBack)
{
    OnlineGame game;
    IoBuffer question;
    question.writeUtf("Ship ahoy!");
    // Port 9 sends the text back, so the same words must return by way of a real connection.
    screen->access(9, question, 1);
    EXPECT_TRUE(pumpUntil([this] { return heard.ends_with("1042 "); }));
    EXPECT_EQ(heard, "1041 1=200Ship ahoy! 1042 ");
}
