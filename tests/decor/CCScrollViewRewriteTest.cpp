#include "decor/CCScrollViewRewrite.h"

#include "stage/GameStage.h"

using namespace engine;

namespace {

class CCScrollViewRewriteTest : public GameStage {
protected:
    CCScrollViewRewriteTest()
    {
        pages->setContentSize(2 * 640, 960); // for three pages: the container leaves out the first one
        view = CCScrollViewRewrite::create({ 640, 960 }, pages);
        view->setDirection(ScrollDirection::Horizontal);
        view->setPaged(true);
        scene->addChild(view);
    }
    // Drags by so many points, to the left if positive, and returns the page that is shown then.
    int swipe(float points, float seconds)
    {
        float start = points > 0 ? 630.f : 10.f;
        touches.began(0, { start, 400 });
        touches.moved(0, { start - (points > 0 ? 8.f : -8.f), 400 }); // moves far enough to start a drag
        pass(seconds);
        touches.moved(0, { start - points - (points > 0 ? 8.f : -8.f), 400 });
        touches.ended(0, { start - points, 400 });
        pass(0.6f);
        EXPECT_EQ(view->getContentOffset().x, -640.f * static_cast<float>(view->getCurrPage()));
        return view->getCurrPage();
    }
    Ref<Node> pages = Node::create();
    Ref<CCScrollViewRewrite> view;
};

} // namespace

TEST_F(CCScrollViewRewriteTest, TurnsAPageAfterHalfOfItOrAFlick)
{
    EXPECT_EQ(swipe(300, 1), 0);
    EXPECT_EQ(swipe(330, 1), 1);
    EXPECT_EQ(swipe(60, 0.05f), 2);
    EXPECT_EQ(swipe(400, 0.1f), 2); // there is no page after this one
    tap({ 300, 300 });
    pass(0.5f);
    EXPECT_EQ(view->getContentOffset().x, -1280);
    EXPECT_EQ(swipe(-330, 1), 1);
    EXPECT_EQ(swipe(-60, 0.05f), 0);
    EXPECT_EQ(swipe(-400, 0.1f), 0);
}

TEST_F(CCScrollViewRewriteTest, ZoomsInTimeRoundTheMiddleOfTheView)
{
    view->setPaged(false);
    auto node = Node::create();
    node->setContentSize(100, 100);
    node->setPosition(600, 0);
    pages->addChild(node);
    view->setMaxScale(2);
    EXPECT_TRUE(view->isNodeVisible(*node));
    view->setZoomScaleInDuration(2, 1);
    pass(0.5f);
    EXPECT_NEAR(view->getZoomScale(), 1.5f, 0.05f);
    pass(0.6f);
    EXPECT_EQ(view->getZoomScale(), 2);
    EXPECT_NEAR(view->getVisibleContent().left(), 160, 0.1f);
    EXPECT_NEAR(view->getVisibleContent().bottom(), 240, 0.1f);
    EXPECT_FALSE(view->isNodeVisible(*node));
}
