/*
 * Opens the help page and checks which questions and answers it shows. One test uses the game's
 * own texts, the other an encrypted file in a temporary folder that is searched before the usual
 * ones.
 */
#include "decor/TransMaker.h"
#include "engine/file/Files.h"
#include "engine/file/Settings.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "kit/XOREncrypt.h"
#include "scene/settings/UserProtocol.h"
#include "stage/GameStage.h"
#include "stage/TemporaryFolder.h"

using testing::Contains;
using testing::Not;

namespace {

class HelpTest : public GameStage {
protected:
    void open()
    {
        openScreen("FAQScene");
        pass(1);
    }
};

} // namespace

TEST_F(HelpTest, ShowsOneTopicAtATime)
{
    engine::Settings::instance().setText(TransMaker::languageKey, Global::DE); // nobody has translated it, so it is English
    open();
    EXPECT_THAT(texts(), Contains("What should I do next?"));
    tapOn("Battles");
    pass(1);
    EXPECT_THAT(texts(), Contains("What is energy for?"));
    EXPECT_THAT(texts(), Not(Contains("What should I do next?")));
    UserProtocol::open(UserProtocol::Terms, 0);
    pass(1);
    EXPECT_THAT(texts(), Contains(testing::HasSubstr("Welcome to Marivo")));
    // The setting outlives this test, so English is put back for whatever runs next.
    engine::Settings::instance().setText(TransMaker::languageKey, Global::EN);
}

TEST_F(HelpTest, EntriesThatLeadBackToEachOtherShowOnce)
{
    TemporaryFolder folder;
    // FAQ_1 leads to its answer and the answer back to FAQ_1, so following nextId without an end
    // would go round forever. FAQ_2 joins the same ring, and no string has its id "missing".
    std::string text = R"(<objects><FAQText id="FAQ_1" strBuf="ask" nextId="FAQ_1_des"/>
        <FAQText id="FAQ_1_des" strBuf="answer" nextId="FAQ_1"/><FAQText id="FAQ_2" strBuf="missing" nextId="FAQ_1"/>
        <string id="ask">Round?</string><string id="answer">And round.</string></objects>)";
    XOREncrypt::forDataFiles().encrypt(text);
    engine::Files& files = engine::Files::instance();
    engine::Files::write(folder.path + "config/en/FAQ.dat", text);
    std::vector<std::string> paths = files.getSearchPaths();
    std::vector<std::string> withOwn = paths;
    // The first path wins, so the page reads this FAQ.dat. The old paths return once the page is
    // open, because the folder is only temporary.
    withOwn.insert(withOwn.begin(), folder.path);
    files.setSearchPaths(withOwn);
    open();
    files.setSearchPaths(paths);
    EXPECT_EQ(std::ranges::count(texts(), "Round?"), 1);
    EXPECT_EQ(std::ranges::count(texts(), "And round."), 1);
}
