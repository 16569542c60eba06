/*
 * Tests the common base of activity pages through a small page, Regatta. Its init() starts the
 * countdown and sends a request; the answer arrives in read(), which calls showList(), and the
 * page then supplies its row in createInfoNode(). Two ends matter here: that of the activity,
 * which each test chooses, and that of the promotion, which the fixture sets 20 seconds ahead.
 */
#include "scene/activity/ActivityPage.h"
#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "dialogs/TipPanel.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "scene/activity/ActivityRow.h"
#include "scene/activity/AwardIcons.h"
#include "stage/PlayerStage.h"

using engine::make;
using engine::Ref;
using testing::Contains;
using testing::Not;

namespace {

constexpr int regatta = 24;

class Regatta : public ActivityPage, public ScrollViewContentProducer {
public:
    explicit Regatta(int activityEnd)
        : m_activityEnd(activityEnd)
    {
    }
    bool init() override
    {
        if (!ActivityPage::init("The autumn regatta", "float_support.png"))
            return false;
        countDown(regatta, m_activityEnd);
        client::IoBuffer request;
        request.writeByte(1); // asks for the list of what is on
        ask(request);
        return true;
    }
    // The content of the answer doesn't matter; that one came is enough to show a list with a
    // single entry, and so a single row.
    void read(client::IoBuffer&, int) override { showList(std::vector { make<engine::Integer>(1) }, this); }
    Ref<engine::Node> createInfoNode(engine::Object*) override
    {
        auto row = ActivityRow::create("First prize", { { AwardObj::Gems, 4'000'000'000 } });
        // Only counts the taps, so that a test can see whether the button was there and worked.
        row->offerClaim([this](engine::Object*) { ++claims; });
        return row;
    }
    int claims = 0;

private:
    const int m_activityEnd;
};

class ActivityPageTest : public PlayerStage {
protected:
    // Sets the device's clock an hour ahead of the server's.
    ActivityPageTest()
    {
        client::setTimeGap(-3600);
        auto promotion = make<EfficientPromotion>();
        promotion->setId(regatta);
        // By the device's clock this end would already be almost an hour past, so a page that used
        // the wrong clock would close too early.
        promotion->setTime(now() + 20);
        EfficientPromotionsHandler::m_promotionArray = { promotion };
    }
    static int now() { return client::currentRectifiedTimeSeconds(); }
    Ref<Regatta> openPage(int activityEnd)
    {
        auto page = make<Regatta>(activityEnd);
        page->open(nullptr);
        pass(0.5f);
        return page;
    }
};

} // namespace

TEST_F(ActivityPageTest, ItClosesAtItsEndByTheServersClock)
{
    // The reference keeps the page alive after it has left the scene, so its parent can still be
    // asked for. After 6.5 seconds the page is open; after 12.5 the end at 10 has passed.
    Ref<Regatta> page = openPage(now() + 10);
    ASSERT_TRUE(waitFor("First prize"));
    pass(6);
    EXPECT_TRUE(page->getParent());
    pass(6);
    EXPECT_FALSE(page->getParent());

    // The activity is over, but rewards can be claimed until the promotion ends.
    page = openPage(now() - 2);
    ASSERT_TRUE(waitFor("First prize"));
    tapOn("Claim");
    EXPECT_EQ(page->claims, 1);
    // Together with the first page, about 25 seconds have now gone by, which is beyond the
    // promotion's 20.
    pass(12);
    EXPECT_FALSE(page->getParent());
}

TEST_F(ActivityPageTest, WithoutAnAnswerItGoesAgain)
{
    // Refuses one request at the activity port, so read() is not called and the page has nothing
    // to show.
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::activity);
    Ref<Regatta> page = openPage(now() + 10);
    EXPECT_TRUE(runUntil([&page] { return !page->getParent(); }));
}

TEST_F(ActivityPageTest, ARowShowsFourRewardsWithTheirTips)
{
    std::vector<AwardObj> awards;
    for (int amount = 1; amount <= 6; ++amount)
        awards.emplace_back(AwardObj::Gems, amount);
    // The amounts are now 1, 4 billion, 3, 4, 5 and 6. Four fit into the row, so "x4" is the last
    // one shown and "x5" the first left out. Contains compares whole texts, so "x4G" doesn't pass
    // for "x4".
    awards[1] = { AwardObj::Officer, 4'000'000'000, 60001 };
    auto row = ActivityRow::create("Six prizes", awards);
    director.getRunningScene()->addChild(row);
    EXPECT_THAT(texts(), Contains("x4G"));
    EXPECT_THAT(texts(), Contains("x4"));
    EXPECT_THAT(texts(), Not(Contains("x5")));
    // This place is on the fourth reward, as the amount in its tip confirms.
    tap({ 400, 50 });
    pass(1);
    EXPECT_THAT(texts(), Contains("Amount: 4"));
}

TEST_F(ActivityPageTest, RulesNeedNoTitle)
{
    createDescribeInfo("Nobody fires at another sail.");
    pass(1);
    EXPECT_THAT(texts(), Contains("Nobody fires at another sail."));
}
