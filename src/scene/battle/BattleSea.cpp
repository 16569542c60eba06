/*
 * Builds the sea as two clipped halves, each with a layer for water and coasts under the ships and
 * layers for effects, weather and light over them. These layers are children of the stage and not
 * of the sea node, so other nodes of the stage, such as the ships, can lie between them. init()
 * works out the slanting line first, since the clip shapes, the bar on the line and the frames of
 * light are all derived from its two heights. After that a timer adds coasts, which float past in
 * the same direction as the water and remove themselves.
 */
#include "scene/battle/BattleSea.h"

#include "decor/CCActionLight.h"
#include "decor/TransMaker.h"
#include "engine/action/Actions.h"
#include "engine/draw/ClipNode.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/PolygonNode.h"
#include "engine/scene/Director.h"
#include "kit/random_kit.h"
#include "scene/port/MyAnimManager.h"
#include "support/AnimatedBg.h"
#include "support/CloudLayer.h"

using namespace engine;

namespace {

// The water lies this deep because a wreck's z-order drops by 2000 and the wreck must still be
// drawn above it.
constexpr int underShips = -9998;
constexpr int overShips = 2;
constexpr int weatherZOrder = 1002;
constexpr const char* shores[] = { "island_in_battle_1.png", "island_in_battle_2.png" };
constexpr const char* lineFrame = "fight_scene_dividing_bar.png";

ActionRef pulse() { return repeatForever(sequence(CCActionLight::create(0.5f, 100, 40), CCActionLight::create(0.5f, 40, 100))); }

} // namespace

bool BattleSea::init(Node* stage, Weather weather)
{
    m_visible = Director::instance().getVisibleSize();
    bool isTall = m_visible == Size { 640, 1136 };
    m_left = m_visible.height * 0.75f;
    // The larger share on the tall screen keeps the slope nearly the same: 640 x 1136 gives 852
    // and 340.8, a fall of 511, while 640 x 960 gives 720 and 192, a fall of 528.
    m_right = m_visible.height * (isTall ? 0.3f : 0.2f);
    // Needs m_visible, m_left and m_right, which are set above.
    for (int team : { 0, 1 })
        fill(m_halves[team], team, *stage, weather);
    stage->addChild(makeBar(lineFrame), 101);
    // A coast floats for 20 seconds and one is added every 10, so two can be under way at once.
    schedule(&BattleSea::addOneShore, 10);
    return Node::init();
}

// Makes a node that hides what lies outside one half of the sea. It is a little wider than the screen, since the screen
// shakes when ships sink.
Ref<Node> BattleSea::myCreateOneClippingNode(int team) const
{
    constexpr float margin = 30;
    // The clip reaches past the screen, so its corners must continue the slope. With heights 852
    // and 340.8 and a width of 640, fall is about 24: the line runs from (-30, 876) to (670, 317)
    // and still meets the screen's edges at the right heights.
    float fall = (m_left - m_right) * margin / m_visible.width;
    Point left { -margin, m_left + fall };
    Point right { m_visible.width + margin, m_right - fall };
    float edge = team == 0 ? -margin : m_visible.height + margin;
    std::vector<Point> corners { left, right, { right.x, edge }, { left.x, edge } };
    return ClipNode::create(PolygonNode::create(std::move(corners)));
}

Ref<Sprite> BattleSea::makeBar(const std::string& picture) const
{
    auto bar = Sprite::createWithSpriteFrameName(picture);
    float fall = m_left - m_right;
    // The bar is as long as the slanting line plus 2 percent: a width of 640 and a fall of 511
    // give a line of 819 and a bar of 835.
    bar->setScaleX(std::hypot(m_visible.width, fall) * 1.02f / bar->getContentSize().width);
    bar->setPosition(m_visible.width / 2, (m_left + m_right) / 2);
    // atan2 returns radians, while setRotation() takes degrees. The example above comes to about
    // 38.6 degrees.
    bar->setRotation(std::atan2(fall, m_visible.width) * 180 / std::numbers::pi_v<float>);
    return bar;
}

void BattleSea::fill(Half& half, int team, Node& stage, Weather weather)
{
    // Picked once for each half, so the coasts of one half look alike during the whole battle.
    half.shore = shores[randomBelow(2)];
    for (Ref<Node>* layer : { &half.sea, &half.effects, &half.weather })
        *layer = Node::create();
    Ref<Node> below = myCreateOneClippingNode(team);
    below->addChild(half.sea);
    stage.addChild(below, underShips);
    // A second clip of the same shape is needed, since a single node can't lie both under and over
    // the ships.
    Ref<Node> above = myCreateOneClippingNode(team);
    above->addChild(half.effects);
    above->addChild(half.weather);
    stage.addChild(above, overShips);

    bool isTall = m_visible.height > 960;
    auto water = AnimatedBg::createWithFileName_CoveredSize("animatedSeaBg.plist", isTall ? Size { 1128, 1440 } : Size { 940, 1200 });
    water->setPosition(TransMaker::transPoint(320, team == 0 ? 480 : 580, 2));
    water->mySetTheMoveSpeedVec(flow);
    half.sea->addChild(water, -100);

    half.light = makeLight();
    half.weather->addChild(half.light, weatherZOrder + 1);
    if (weather == Clear) {
        auto clouds = CloudLayer::create();
        // The clouds drift with the water, but at twice the flow: (80, -40).
        clouds->windVelocity = flow * 2;
        clouds->cloudCount = 8;
        clouds->bigCloudPercentage = 0;
        clouds->withShadows = true;
        clouds->setTouchEnabled(false);
        clouds->resetAndAddInitClouds();
        half.weather->addChild(clouds);
        return;
    }
    auto mist = Sprite::createWithSpriteFrameName("rainy_air.png");
    mist->setPosition(m_visible.width / 2, m_visible.height / 2);
    // At 1.1 times the screen the mist reaches 32 beyond each side of a screen 640 wide, which
    // covers the clip's margin of 30.
    mist->setScale(m_visible.width * 1.1f / mist->getContentSize().width, m_visible.height * 1.1f / mist->getContentSize().height);
    mist->setOpacity(90);
    half.weather->addChild(mist, weatherZOrder);
    WeatherOptions options;
    // Both halves get their own rain, but only the upper one has lightning.
    options.hasLightning = team == 1;
    MyAnimManager::sharedAnimManager()->addWeatherEffect(weather, half.weather.get(), weatherZOrder, options);
}

// Makes a frame of light around one half of the sea and along the line between the halves.
Ref<Node> BattleSea::makeLight() const
{
    auto light = Node::create();
    light->setVisible(false);
    auto frame = NineSlice::createWithSpriteFrameName("light_white.png", { 100, 100, 100, 100 });
    frame->setContentSize(m_visible);
    frame->setPosition(m_visible.width / 2, m_visible.height / 2);
    frame->runAction(repeatForever(sequence(scaleTo(0.5f, 1.05f), scaleTo(0.5f, 1))));
    for (const Ref<Node>& part : { Ref<Node>(frame), Ref<Node>(makeBar("bar_white.png")) }) {
        part->runAction(pulse());
        light->addChild(part);
    }
    return light;
}

void BattleSea::showColorLayer(int team, Color3 color)
{
    Node& light = *m_halves[team == 1].light;
    for (const Ref<Node>& part : light.getChildren())
        part->setColor(color);
    // The light shows from 0.2 to 1.2 seconds after the call. The pulse of its parts runs all the
    // time, even while the light is hidden.
    light.runAction(sequence(delay(0.2f), engine::show(), delay(1), hide()));
}

// Lets a coast drift past. It comes in at the left edge of the lower half, or at the top edge of the upper half.
void BattleSea::addOneShore()
{
    constexpr float time = 20;
    int team = randomBelow(2);
    auto shore = Sprite::createWithSpriteFrameName(m_halves[team].shore);
    // Negative for the upper half, so that one formula style places the coast just outside the
    // screen. A size of 200 starts it at (-100, 50) below, and at (width - 200, height + 100)
    // above. Following the flow, its middle then passes through the lower left or the upper right
    // corner of the screen.
    float half = team == 0 ? shore->getContentSize().width / 2 : -shore->getContentSize().height / 2;
    Point start = team == 0 ? Point { -half, -half * flow.y / flow.x }
                            : Point { m_visible.width - half * flow.x / flow.y, m_visible.height - half };
    shore->setPosition(start);
    // Moves by (1032, -516) in 20 seconds, then the coast leaves the sea.
    shore->runAction(sequence(moveBy(time, flow * (speed * time)), removeSelf()));
    m_halves[team].sea->addChild(shore, -99);
}
