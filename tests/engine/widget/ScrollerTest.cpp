/*
 * Plays touches and frames through a Scroller on a test stage, then checks where the content ends
 * up and what the delegate hears. Each test starts with a new view, content and listener. Touches
 * go in as began, moved and ended, while step and pass let time go by, and offset() then gives the
 * vertical place. For the usual content the offsets within the limits run from -600, where the top
 * shows, to 0, where the bottom shows.
 */
#include "engine/widget/Scroller.h"
#include "engine/draw/Sprite.h"
#include "stage/Stage.h"

#include <thread>

using namespace engine;

namespace {

// Counts the scroll and zoom calls and writes down the end events as words, so that one string
// shows both which of them came and in what order.
struct Listener : Object, ScrollViewDelegate {
    void scrollViewDidScroll(Scroller*) override { ++scrolls; }
    void scrollViewDidZoom(Scroller*) override { ++zooms; }
    void scrollOver(Scroller*) override { ends += "over "; }
    void scrollViewDidStopMove(Scroller*) override { ends += "move "; }
    void scrollViewDidStopZoom(Scroller*) override { ends += "zoom "; }
    // Empties the record as it returns it, so a check sees just the events since the last call.
    std::string takeEnds() { return std::exchange(ends, {}); }
    int scrolls = 0;
    int zooms = 0;
    std::string ends;
};

// A view of 300 x 400 at (100, 100) onto content of 300 x 1000, whose top shows.
class ScrollerTest : public Stage {
protected:
    ScrollerTest()
    {
        auto content = Node::create();
        content->setContentSize(300, 1000);
        view = Scroller::create({ 300, 400 }, content);
        view->setPosition(100, 100);
        view->setDirection(ScrollDirection::Vertical);
        // The lowest offset is the view's height less the content's, 400 - 1000 = -600. The
        // delegate is set after this, so it isn't told of this first scroll.
        view->setContentOffset(view->getMinContainerOffset());
        view->setDelegate(listener.get());
        scene->addChild(view);
    }
    float offset() const { return view->getContentOffset().y; }

    Ref<Scroller> view;
    // Members are initialised before the constructor's body runs, so the listener exists by the
    // time its plain pointer is handed to the view.
    Ref<Listener> listener = make<Listener>();
};

} // namespace

TEST_F(ScrollerTest, ContentFollowsTheFingerOnceItHasPassedTheThreshold)
{
    touches.began(0, { 200, 200 });
    touches.moved(0, { 204, 204 });
    EXPECT_EQ(offset(), -600);
    // 5 points upwards from the start are enough, 4 were not. The move that starts the drag
    // doesn't shift the content itself, so the next one counts from 205: 305 - 205 = 100 points,
    // from -600 to -500.
    touches.moved(0, { 200, 205 }); // this move starts the drag
    EXPECT_EQ(offset(), -600);
    touches.moved(0, { 220, 305 });
    EXPECT_EQ(offset(), -500);
    EXPECT_EQ(view->getContentOffset().x, 0) << "a vertical view keeps its place sideways";
    touches.moved(0, { 220, 505 }); // outside the view, the finger moves nothing
    EXPECT_EQ(offset(), -500);
    touches.cancelled(0);

    touches.began(0, { 200, 200 });
    touches.moved(0, { 200, 204 });
    EXPECT_EQ(offset(), -500) << "the next drag has its own threshold";
    touches.ended(0, { 200, 204 });
    // The record covers both touches, the cancelled drag and the short one, and together they give
    // a single "over".
    EXPECT_EQ(listener->takeEnds(), "over ");
}

TEST_F(ScrollerTest, TheInsetRatioLimitsADragAndContentComesBack)
{
    for (float ratio : { 0.f, 0.2f }) {
        view->setInsetRatio(ratio);
        touches.began(0, { 200, 450 });
        // The first move to 440 only starts the drag. Those from 430 to 120 then pull by 320
        // points, which would lead to -920 and so run well into either limit: -600 for a ratio of
        // 0, and -600 - 400 * 0.2 = -680 for 0.2.
        for (float y = 440; y > 110; y -= 10)
            touches.moved(0, { 200, y });
        EXPECT_FLOAT_EQ(offset(), -600 - 400 * ratio);
        touches.ended(0, { 200, 110 });
        // Gives the content time to return from beyond its edge. The "move" event comes at the end
        // of that, after the "over".
        pass(2);
        EXPECT_EQ(offset(), -600);
        EXPECT_EQ(listener->takeEnds(), "over move ");
    }
}

TEST_F(ScrollerTest, AFlickGlidesOnAndAFingerStopsIt)
{
    touches.began(0, { 200, 200 });
    for (float y = 210; y <= 250; y += 10)
        touches.moved(0, { 200, y });
    float released = offset();
    touches.ended(0, { 200, 250 });
    pass(0.1f);
    EXPECT_GT(offset(), released + 20);
    // This finger stays down to the end of the test. The first pass after it lets the glide come
    // to rest, and the second shows that nothing moves any more.
    touches.began(0, { 200, 200 });
    pass(0.1f);
    float held = offset();
    pass(0.1f);
    EXPECT_EQ(offset(), held);
    EXPECT_EQ(listener->takeEnds(), "over ");
}

TEST_F(ScrollerTest, AFlickGoesNoFurtherBecauseItsLastFrameWasLong)
{
    // The content is made much longer, so that the glide isn't cut short by its end: the offset
    // now begins at 400 - 5000 = -4600.
    view->setContainerSize({ 300, 5000 });
    view->setContentOffset(view->getMinContainerOffset());
    touches.began(0, { 200, 200 });
    touches.moved(0, { 200, 210 });
    // Real time has to go by here, not the stage's time, because the moves carry no time of their
    // own. If the 110 points that follow counted as the way of one ordinary frame, the glide would
    // be far too fast.
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    touches.moved(0, { 200, 320 }); // 10 points in each sixtieth of a second
    touches.ended(0, { 200, 320 });
    const float released = offset();
    pass(3);
    EXPECT_GT(offset(), released);
    EXPECT_LT(offset(), released + 300);
}

TEST_F(ScrollerTest, AnimatedChangesAndMovesTellTheDelegate)
{
    listener->scrolls = 0;
    view->setContentOffset({ 0, -100 }, true);
    // The time of this first frame isn't counted, so a slow frame at the start can't swallow part
    // of the animation.
    director.step(0.1f); // a slow frame
    EXPECT_EQ(offset(), -600);
    pass(0.1f);
    EXPECT_GT(listener->scrolls, 3);
    EXPECT_GT(offset(), -600);
    pass(0.1f);
    EXPECT_EQ(offset(), -100);
    EXPECT_EQ(listener->takeEnds(), "");

    // From -100 to the limit 0 there are 100 points, which take 1 second at a speed of 100. The
    // returned time leaves out the delay of half a second.
    EXPECT_FLOAT_EQ(view->startMove({ 0, 50 }, 100, 0.5f), 1); // the offset 50 lies outside the limits, so the move ends at 0
    pass(0.45f);
    EXPECT_EQ(offset(), -100);
    // Together with the 0.45 before, one second has gone by. Half of it was the delay, so the move
    // is half done, near -50.
    pass(0.55f);
    EXPECT_NEAR(offset(), -50, 5);
    pass(0.6f);
    EXPECT_EQ(offset(), 0);
    EXPECT_EQ(listener->takeEnds(), "move ");

    view->startMove({ 0, -600 }, 100);
    pass(0.5f);
    touches.began(0, { 200, 200 });
    pass(0.5f);
    // At a speed of 100 the move had come to about -50 when the finger went down. Without the stop
    // it would be near -100 by now.
    EXPECT_GT(offset(), -60);
    EXPECT_EQ(listener->takeEnds(), "over ");
}

TEST_F(ScrollerTest, APinchZoomsAroundTheFingersWithinItsLimits)
{
    view->setDirection(ScrollDirection::Both);
    view->setInsetRatio(0);
    view->setMaxScale(2);
    view->setContentOffset({ 0, -300 });
    touches.began(0, { 200, 300 });
    touches.began(1, { 300, 300 });
    // The point of the content that lies midway between the fingers. It must still be there after
    // the zoom, although each finger moves in a step of its own.
    Point between = view->getContainer()->toNode({ 250, 300 });
    touches.moved(0, { 175, 300 });
    touches.moved(1, { 325, 300 });
    // The fingers were 100 points apart and are now 150, hence 1.5.
    EXPECT_NEAR(view->getZoomScale(), 1.5f, 1e-3);
    Point after = view->getContainer()->toNode({ 250, 300 });
    EXPECT_NEAR(between.x, after.x, 0.1f);
    EXPECT_NEAR(between.y, after.y, 0.1f);

    touches.moved(0, { 110, 300 });
    touches.moved(1, { 390, 300 });
    EXPECT_EQ(view->getZoomScale(), 2);
    // The fingers had been 280 points apart, which asks for 2.8 and is held at 2. Measured from
    // the start, 270 points would still ask for 2.7, so the scale has to follow from the last
    // distance: 2 * 270 / 280, about 1.93.
    touches.moved(1, { 380, 300 });
    EXPECT_LT(view->getZoomScale(), 2) << "the way back counts at once";
    touches.ended(1, { 380, 300 });
    EXPECT_EQ(listener->takeEnds(), "zoom ");
    touches.ended(0, { 110, 300 });
}

TEST_F(ScrollerTest, AViewHiddenOrRemovedWhileHeldTakesTheNextTouch)
{
    for (bool hidden : { true, false }) {
        touches.began(0, { 200, 200 });
        if (hidden)
            view->setVisible(false);
        else
            view->removeFromParent(false);
        // The finger lifts while the view is hidden or out of the scene. If the view went on
        // waiting for this touch, the drag below would move nothing.
        touches.ended(0, { 200, 200 });
        view->setVisible(true);
        if (!view->getParent())
            scene->addChild(view);
        view->setContentOffset({ 0, -300 });
        drag({ 200, 200 }, { 200, 300 });
        EXPECT_GT(offset(), -300) << hidden;
        // Lets the glide after the drag run out before the next round.
        pass(3);
    }
}

TEST_F(ScrollerTest, DrawsOnlyWhatIsInSightWhileTheRestGoesOn)
{
    struct Row : Sprite {
        void draw(Renderer& renderer, const Transform& toWorld) override
        {
            ++drawn;
            Sprite::draw(renderer, toWorld);
        }
        void update(float) override { ++updates; }
        int drawn = 0;
        int updates = 0;
    };
    std::vector<Ref<Row>> rows;
    for (int i = 0; i < 10; ++i) {
        auto row = make<Row>();
        row->initWithTexture(Texture::white(), { {}, { 300, 100 } });
        row->setAnchorPoint(0, 0);
        row->scheduleUpdate();
        // The cell is a plain node that is given no size, so whether the row is in sight can't be
        // told from the cell's own bounds.
        auto cell = Node::create();
        cell->setPosition(0, i * 100.f);
        cell->addChild(row);
        view->getContainer()->addChild(cell);
        rows.push_back(row);
    }
    // This must come before the first frame is drawn. At the old offset of -600 the upper rows
    // would be in sight and counted as drawn. Now the view shows the heights 250 to 650 of the
    // content.
    view->setContentOffset({ 0, -250 }); // now rows 2 to 6 are in sight
    pass(0.1f);
    EXPECT_EQ(colorAt({ 200, 300 }).red, 255);
    EXPECT_EQ(colorAt({ 200, 90 }).red, 0) << "clipped";
    EXPECT_EQ(colorAt({ 200, 510 }).red, 0) << "clipped";
    for (int i = 0; i < 10; ++i) {
        EXPECT_EQ(rows[i]->drawn > 0, i >= 2 && i <= 6) << i;
        // Rows out of sight are not drawn, but their updates must go on.
        EXPECT_GT(rows[i]->updates, 0);
    }
    // A scroller inside another one is clipped by both.
    auto inner = Scroller::create({ 200, 100 }, nullptr);
    auto fill = Sprite::createWithTexture(Texture::white(), { {}, { 900, 900 } });
    fill->setColor({ 255, 0, 0 });
    inner->getContainer()->addChild(fill);
    inner->setPosition(200, 600); // the upper half of the inner scroller lies above the outer one
    view->getContainer()->addChild(inner);
    // The inner view covers 300 to 500 across and 450 to 550 upwards on the stage, while the outer
    // one ends at 500. So the first point is red, the second is the white row 6 beside it, and the
    // third is cut off by the outer view.
    EXPECT_EQ(colorAt({ 350, 490 }).green, 0);
    EXPECT_EQ(colorAt({ 290, 490 }).green, 255);
    EXPECT_EQ(colorAt({ 350, 510 }).red, 0);

    // A row that moves into sight by itself is drawn.
    rows[9]->setPosition(0, -500);
    rows[4]->setVisible(false);
    EXPECT_EQ(colorAt({ 200, 300 }).red, 255);
    EXPECT_GT(rows[9]->drawn, 0);
}
