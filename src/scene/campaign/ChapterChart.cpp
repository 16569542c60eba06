/*
 * Shows the chapters as buttons on a sea chart that scrolls sideways, joined by routes. init()
 * builds sea, buttons, routes and marker once from places(), and flashScene() then refreshes only
 * what can change, such as locks, stars, chests and the marker. It runs again when an event
 * reports progress, loaded data or a changed player. A tap goes to choiceChapter(), which plays a
 * light on an open chapter before it calls openChapter(), and goes there directly for a locked
 * one.
 */
#include "scene/campaign/ChapterChart.h"

#include "decor/BalancedLines.h"
#include "decor/CCActionLight.h"
#include "decor/CCBlockMenu.h"
#include "decor/GraySprite.h"
#include "decor/TransMaker.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/Asker.h"
#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/TileFade.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/campaign/CampaignHandler.h"
#include "game/core/Global.h"
#include "game/guide/GuideDriver.h"
#include "game/guide/GuideManager.h"
#include "game/guide/GuideTarget.h"
#include "game/login/LoginHandle.h"
#include "sample/role/Player.h"
#include "scene/Picture.h"
#include "scene/port/HomeView.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int seaHolder = 1;
// The tags for rank, stars and chest belong to children of a chapter's name plate, but the lock is
// a child of the button itself.
constexpr int rankTag = 2001;
constexpr int starsTag = 2002;
constexpr int lockTag = 2003;
constexpr int chestTag = 2004;
// Shown behind the slash, so a chapter with 12 stars reads "12/48".
constexpr int mostStars = 48;
constexpr float tapTime = 0.6f;
constexpr int lastAsked = 11; // order of the item that is asked last for a tap, after the chests and buffs beside the chapters

void tellLocked() { HomeView::createTip(Global::translate("chapter_locked")); }

// The node's children keep their colours while the node lights up.
void keepLight(Node& node) { node.setUserObject(make<String>(CCActionLight::SKIP_CHILD)); }

} // namespace

bool ChapterChart::init()
{
    if (!GameScreen::init())
        return false;
    addChild(CCBlockMenu::create(), -100);
    m_root = LayoutReader::read("storyScene.ccbi", this).root;
    addChild(m_root);
    m_chart = Node::create();
    // The size has to be set before the button menu copies it below.
    m_chart->setContentSize(chartWidth(), getContentSize().height);
    drawSea();
    m_buttons = CCScrollMenu::create();
    m_buttons->setContentSize(m_chart->getContentSize());
    m_chart->addChild(m_buttons);
    const std::vector<Place> all = places();
    for (std::size_t i = 0; i < all.size(); ++i) {
        addPlace(all[i]);
        // A route needs a following place to lead to. A `routeAt` at the origin means that no
        // route starts here.
        if (i + 1 < all.size() && all[i].routeAt != Point {})
            addRoute(all[i], all[i + 1].at);
    }
    m_view = ScrollView::create(getContentSize(), m_chart);
    m_view->setDirection(ScrollDirection::Horizontal);
    m_view->registerMenuDelegate(m_buttons.get());
    m_root->getChildByTag(seaHolder)->addChild(m_view);
    createBackGroudAni();
    m_marker = Sprite::createWithSpriteFrameName("ty_76.png");
    m_marker->setRotation(180);
    m_chart->addChild(m_marker, 5);
    // Needs the buttons and the marker, so it can't run earlier.
    flashScene();
    // 0 means that no chapter has a reward waiting; the view then starts at the current chapter.
    const int reward = rewarded();
    facus(reward ? reward : current());
    return true;
}

void ChapterChart::onEnter()
{
    GameScreen::onEnter();
    constexpr float duration = 0.4f;
    AnimationLayer::instance()->increaseCountWithTime(duration);
    // The closing effect played backwards: the screen comes together from tiles. stopGrid() then
    // ends the grid that the effect draws through.
    runAction(sequence(fadeOutDownTiles(duration, 12, 16)->reverse(), stopGrid()));
}

void ChapterChart::drawSea()
{
    constexpr int tiles = 3;
    float x = 0;
    for (int i = 0; x < chartWidth(); ++i) {
        auto tile = Sprite::createWithSpriteFrameName("world_scene_background_new" + std::to_string(i % tiles + 1) + ".png");
        tile->setAnchorPoint(0, 0);
        tile->setPosition(x, 0);
        m_chart->addChild(tile, -20);
        // Neighbouring tiles overlap by one point, so that no gap shows between them. For a chart
        // 2000 wide, tiles 801 wide are placed at 0, 800 and 1600.
        const float width = tile->getContentSize().width - 1;
        // Without this, a picture of no width would leave `x` where it is and the loop would never
        // end.
        if (!check(width > 0, "the sea has no picture"))
            return;
        x += width;
    }
}

// A gleam of light rolls over the sea from time to time.
void ChapterChart::createBackGroudAni()
{
    auto gleam = Sprite::createWithSpriteFrameName("storySceneAniSprite.png");
    Size room = getContentSize();
    Size size = gleam->getContentSize();
    gleam->setScale(room.width / size.width, room.width / size.width);
    gleam->setAnchorPoint(0.5f, 0);
    Point start { room.width / 2, room.height };
    gleam->setPosition(start);
    // Anchored at its bottom, the gleam waits just above the view, then sinks until its top edge
    // reaches 0 and jumps back. The content size doesn't include the scale, hence the factor.
    gleam->runAction(repeatForever(sequence(delay(2), moveTo(3, { start.x, -size.height * gleam->getScaleY() }), place(start))));
    // Hangs beside the scroll view rather than in the chart, so it stays in place when the player
    // scrolls.
    m_root->getChildByTag(seaHolder)->addChild(gleam);
}

void ChapterChart::addPlace(const Place& place)
{
    const std::string shown = pictureOr(place.picture, "chapter_1.png");
    // The button needs three sprites of its own, for normal, pressed and disabled, and each has to
    // be scaled.
    auto picture = [&](Ref<Sprite> sprite) {
        sprite->setScale(place.scale);
        return sprite;
    };
    // The handler keeps only the sid, because `place` belongs to a list that is gone once init()
    // returns.
    auto button
        = MenuItemSprite::create(picture(Sprite::createWithSpriteFrameName(shown)), picture(Sprite::createWithSpriteFrameName(shown)),
            picture(GraySprite::createWithSpriteFrameName(shown)), [this, sid = place.sid](Object*) { choiceChapter(sid); });
    button->setAnchorPoint(0, 0);
    button->setPosition(TransMaker::transPoint(place.at, 2));
    m_buttons->addChild(button, 0, place.sid);
    GuideTarget::name("chapter_" + std::to_string(place.sid), *button);

    Point middle { button->getContentSize().width / 2, 0 };
    auto plate = NineSlice::createWithSpriteFrameName("normal_level_bg.png");
    plate->setContentSize(190, 62);
    plate->setPosition(middle + Point { 0, -22 });
    // The light that choiceChapter() runs on the button thus leaves the texts and icons on the
    // plate as they are.
    keepLight(*plate);
    button->addChild(plate);
    // The plate hangs below the button's lower edge, so it gets an item of its own that passes the
    // tap on. Whether the button is enabled is tested at the tap, since flashScene() may have
    // changed it.
    auto caption = MenuItem::create([button = button.get()](Object*) { button->isEnabled() ? button->activate(false) : tellLocked(); });
    caption->setContentSize(plate->getContentSize());
    // The plate's position counts from the button's lower left corner, which is also the button's
    // anchor, so the sum is a place in the menu.
    caption->setPosition(button->getPosition() + plate->getPosition());
    m_buttons->addChild(caption);
    auto whyLocked = MenuItem::create([](Object*) { tellLocked(); });
    whyLocked->setContentSize(button->getContentSize());
    whyLocked->setPosition(button->getPosition() + Point { button->getContentSize().width / 2, button->getContentSize().height / 2 });
    m_buttons->addChild(whyLocked, lastAsked); // gets the taps that the locked button doesn't take
    auto add = [&](const Ref<Node>& node, Point at, int tag) {
        node->setPosition(at);
        plate->addChild(node, 0, tag);
        return node;
    };
    auto name = Label::create(place.name, "Helvetica-Bold", 18);
    fit(*name, 170);
    add(name, { 95, 43 }, noTag);
    // Stays empty until flashScene() writes the count.
    add(Label::create("", "Helvetica", 18), { 90, 18 }, starsTag)->setColor({ 255, 192, 0 });
    add(Sprite::createWithSpriteFrameName("ty_62.png"), { 132, 19 }, noTag)->setScale(0.5f);
    add(Sprite::createWithSpriteFrameName("chest_activity_2.png"), { 188, 46 }, chestTag)->setScale(0.45f);
    if (!place.rank.empty())
        add(Sprite::createWithSpriteFrameName(place.rank), { -6, 31 }, rankTag)->setScale(0.6f);
    auto lock = Sprite::createWithSpriteFrameName("ty_61.png");
    lock->setPosition(button->getContentSize().width / 2, button->getContentSize().height / 2);
    // More than decoration: choiceChapter() takes the chapter for locked while this sprite is
    // visible.
    button->addChild(lock, 1, lockTag);
}

void ChapterChart::addRoute(const Place& place, Point next)
{
    auto route = Sprite::createWithSpriteFrameName("line_06.png");
    Rect dashes = route->getTextureRect();
    // Cuts the line to the distance between the two chapters instead of squeezing it, which keeps
    // the dashes' length. A distance of 200 leaves 200 of a picture 300 wide; a shorter picture
    // stays whole.
    dashes.size.width = std::min(dashes.size.width, (next - place.at).length());
    route->setTextureRect(dashes);
    // The route turns around its left end, which therefore stays at `routeAt`.
    route->setAnchorPoint(0, 0.5f);
    route->setRotation(place.routeRotation);
    route->setPosition(TransMaker::transPoint(place.routeAt, 2));
    m_chart->addChild(route, -10);
}

void ChapterChart::facus(int chapter)
{
    const Node* button = buttonOf(chapter);
    if (!button)
        return;
    // The offset that brings the button's middle to the middle of the view: with a view 960 wide
    // and a button 200 wide at 1000, it is 480 - 1000 - 100 = -620. The clamp below keeps the
    // chart from moving past its ends.
    float x = getContentSize().width / 2 - button->getPositionX() - button->getContentSize().width / 2;
    m_view->setContentOffset({ std::clamp(x, m_view->getMinContainerOffset().x, m_view->getMaxContainerOffset().x), 0 });
}

void ChapterChart::flashScene()
{
    // Only init() makes buttons, so places() must not name a chapter here that it didn't name
    // then.
    for (const Place& place : places()) {
        auto* button = as<MenuItem>(buttonOf(place.sid));
        // A locked chapter that explains itself stays enabled, so that its tap reaches
        // choiceChapter() and from there openChapter().
        button->setEnabled(place.isOpen || place.explainsItself);
        button->getChildByTag(lockTag)->setVisible(!place.isOpen);
        // The plate has no tag, so it is recognised as the child that holds a star label.
        for (const Ref<Node>& part : button->getChildren())
            if (auto* stars = part->getChildByTag<Label>(starsTag)) {
                stars->setString(std::to_string(place.stars) + "/" + std::to_string(mostStars));
                part->getChildByTag(chestTag)->setVisible(place.hasChest);
            }
    }
    const Node* goal = buttonOf(current());
    m_marker->setVisible(goal && GuideManager::checkGuide()); // the tutorial points at the chapter by itself
    // Otherwise each refresh would add another bobbing movement to those still running.
    m_marker->stopAllActions();
    if (goal) {
        // Set anew each time, because the moves are relative and may have been stopped halfway.
        m_marker->setPosition(goal->getPosition() + Point { goal->getContentSize().width / 2, goal->getContentSize().height + 30 });
        m_marker->runAction(repeatForever(sequence(moveBy(0.5f, { 0, 24 }), moveBy(0.3f, { 0, -24 }))));
    }
    flushed();
}

MenuItem::Handler ChapterChart::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &ChapterChart::close } } });
}

void ChapterChart::close()
{
    constexpr float duration = 0.3f;
    if (!beginClosing())
        return;
    AnimationLayer::instance()->increaseCountWithTime(duration);
    // The removal comes last in the sequence, so that the screen stays until the tiles have faded.
    runAction(sequence(fadeOutDownTiles(duration, 12, 16), call(Callback<Node*>([this](Node*) { removeFromParent(); }))));
}

void ChapterChart::choiceChapter(int chapter)
{
    if (buttonOf(chapter)->getChildByTag(lockTag)->isVisible())
        return openChapter(chapter); // which only tells why it is locked
    AnimationLayer::instance()->increaseCountWithTime(tapTime);
    buttonOf(chapter)->runAction(sequence(CCActionLight::create(tapTime / 2, 100, 30), CCActionLight::create(tapTime / 2, 30, 100),
        call(Callback<Node*>([this, chapter](Node*) {
            // The player may have left the screen while the light was playing.
            if (!isLeft(*this))
                openChapter(chapter);
        }))));
}

void ChapterChart::change(Object*, int code)
{
    if (code == CampaignHandler::eventProgress || code == LoginHandle::eventLoaded || code == Player::eventChanged)
        flashScene();
}

void ChapterChart::changeII(Object*, int code, int x, int)
{
    if (code == GuideDriver::eventScrollView && isVisible())
        m_view->setContentOffset(
            { std::clamp(static_cast<float>(x), m_view->getMinContainerOffset().x, m_view->getMaxContainerOffset().x), 0 });
}
