/*
 * Asks a practice server for its lists of servers and areas, and checks what the getters know
 * after good, refused and cut replies. Questions run in the background, so a test starts one,
 * pumps until the answer has been told, and then looks at the getter. Failed questions must be
 * told as well, or the waiting would not end, and they must leave earlier knowledge in place.
 */
#include "game/login/ServerListGetter.h"
#include "game/login/AreaListGetter.h"
#include "server/PracticeServer.h"
#include "stage/Pump.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct Busyness : engine::Object, client::ChangeListener {
    Busyness() { Global::globalListenerList->addListener(this); }
    void change(engine::Object*, int code) override
    {
        // A start adds one and an end takes one away, so zero means that no question is open.
        busy += code == DataAccessAtReturnHandle::eventStarted;
        busy -= code == DataAccessAtReturnHandle::eventEnded;
        heard += code == ServerListGetter::eventBestServer || code == ServerListGetter::eventServerList ? std::to_string(code) + " " : "";
    }
    // Takes every code that comes with a number, unlike `change`, so an unexpected one would spoil
    // the compared text.
    void changeI(engine::Object*, int code, int what) override { heard += std::to_string(code) + ":" + std::to_string(what) + " "; }
    std::string next()
    {
        pumpUntil([this] { return !heard.empty() && busy == 0; });
        // Handing the text over empties it, so each call returns only what was told since the
        // last. An answer told twice would show as "1099 1099 ".
        return std::exchange(heard, {});
    }
    int busy = 0;
    std::string heard;
};

} // namespace

TEST(ServerListGetterTest, KnowsTheServersOfItsAreaAndTellsEachAnswerOnce)
{
    practice::PracticeServer server;
    Global::theGameCenterAddress = server.centreAddress();
    auto told = engine::make<Busyness>();
    // a getter of its own, since the shared one remembers what earlier tests have asked for
    auto own = engine::make<ServerListGetter>("atlantic");
    ServerListGetter& getter = *own;
    getter.initBestServer();
    EXPECT_EQ(told->next(), "1099 ");
    EXPECT_EQ(getter.getBestServer()->address, server.gameAddress());

    server.misbehaveOverHttp(practice::Fault::Refuse);
    // Only the best server is known so far, hence 1.
    EXPECT_EQ(getter.getServerList().size(), 1u); // the call also asks for all servers
    EXPECT_EQ(told->next(), "1111:1 ");
    getter.initServerList();
    EXPECT_EQ(told->next(), "1100 ");
    EXPECT_EQ(getter.getServerById("3")->name, "Storm Point");

    getter.initBestServer();
    EXPECT_EQ(told->next(), "1099 ");
    EXPECT_EQ(getter.getServerList().size(), 2u);
    EXPECT_EQ(told->busy, 0); // no question is under way
    server.misbehaveOverHttp(practice::Fault::CutReply);
    getter.initBestServer();
    // The number tells which question failed: 1 was the list of all servers, 2 is the best server.
    EXPECT_EQ(told->next(), "1111:2 ");
}

TEST(AreaListGetterTest, KeepsWhatItKnowsWhereNoListComes)
{
    practice::PracticeServer server;
    Global::theGameCenterAddress = server.centreAddress();
    int answers = 0;
    auto getter = engine::make<AreaListGetter>([&answers] { ++answers; });
    auto next = [&] {
        getter->ask();
        // Each look sets the counter back to 0, so the next question starts afresh.
        pumpUntil([&] { return std::exchange(answers, 0) == 1; });
        return getter->getAreas().size();
    };
    const std::size_t areas = next();
    EXPECT_GT(areas, 0u);
    for (practice::Fault fault : { practice::Fault::Refuse, practice::Fault::CutReply }) {
        server.misbehaveOverHttp(fault);
        EXPECT_EQ(next(), areas);
    }
}
