/*
 * Animates a map with chains of timed actions: a sprite is placed at the start of its line, gets a
 * sequence of moves and, if it is a vehicle or helicopter, removes itself at the end. Timers in
 * PortAmbience start the trips, while Sky refills its layers of clouds and birds from actions that
 * repeat for ever. Vehicles and helicopters become children of the map, not of PortAmbience, so
 * their z-orders count among the map's other children. The animation files are loaded when
 * PortAmbience enters the scene and freed when it leaves.
 */
#include "scene/port/PortAmbience.h"

#include "animatePacker/AnimatePacker.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "game/guide/GuideManager.h"
#include "kit/random_kit.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

constexpr const char* animations = "UIResource/public/portscene_dynamicelement_ani.xml";
constexpr const char* birdAnimations[] = { "UIResource/public/color_bird_on.xml", "UIResource/public/color_bird_under.xml",
    "UIResource/public/white_bird_before.xml", "UIResource/public/white_bird_after.xml" };

// Falls back to a delay of one second if there is no such animation, so that callers can put the
// result into a sequence or repeat it without a check.
ActionRef play(const char* name)
{
    ActionRef frames = Singleton<AnimatePacker>::getInstance()->getAnimate(name);
    return frames ? frames : delay(1);
}

float distance(Point a, Point b) { return std::hypot(b.x - a.x, b.y - a.y); }

// The moves from each point to the next.
std::vector<ActionRef> createLineAni(std::span<const Point> points, float speed)
{
    std::vector<ActionRef> moves;
    // The first point gets no move, so the sprite must already stand there. Each duration is
    // length over speed: from (-38, 686) to (393, 468) it is about 483 points, which takes 3.2
    // seconds at 150 points a second.
    for (std::size_t i = 1; i < points.size(); ++i)
        moves.push_back(moveTo(distance(points[i - 1], points[i]) / speed, points[i]));
    return moves;
}

// A road through the port. `pictures` has the number of the vehicle's picture for each stretch; the last picture stays
// to the end.
struct Road {
    std::vector<Point> points;
    // Entry i belongs to the stretch from point i to point i + 1. Both roads have one picture
    // fewer than stretches: the first has 19 points, 18 stretches and 17 pictures.
    std::vector<int> pictures;
};
const Road roads[] = {
    { { { -38, 686 }, { 393, 468 }, { 403, 465 }, { 411, 463 }, { 434, 461 }, { 445, 460 }, { 506, 460 }, { 526, 464 }, { 543, 469 },
          { 556, 476 }, { 1119, 753 }, { 1129, 760 }, { 1131, 768 }, { 1129, 779 }, { 1125, 784 }, { 1111, 788 }, { 1102, 793 },
          { 1094, 797 }, { 609, 1039 } },
        { 1, 11, 12, 13, 14, 2, 2, 15, 16, 3, 4, 5, 6, 7, 8, 9, 10 } },
    { { { 642, 1061 }, { 1148, 805 }, { 1158, 802 }, { 1166, 800 }, { 1175, 799 }, { 1189, 798 }, { 1200, 797 }, { 1209, 801 },
          { 1226, 806 }, { 1239, 813 }, { 1837, 1108 } },
        { 1, 11, 12, 13, 14, 2, 15, 16, 3 } },
};
constexpr float roadSpeed = 150;

// The shadow flies its own lines. The body's arrival ends with the descent and its departure
// begins with the climb, and the shadow has no stretch for either.
struct Flight {
    const char* body;
    const char* shadow;
    Point rotors[2]; // places of the rotors in the helicopter's picture
    std::vector<Point> arrival;
    std::vector<Point> departure;
    std::vector<Point> shadowArrival;
    std::vector<Point> shadowDeparture;
};
const Flight flights[] = {
    { "helicopter_forward.png", "helicopter_forward_shadow.png", { { 74, 80 }, { 20, 49 } },
        { { -149, 607 }, { 411, 882 }, { 1114, 1524 }, { 1219, 1272 } }, { { 1219, 1272 }, { 1114, 1524 }, { 1542, 1544 } },
        { { -51, 413 }, { 509, 688 }, { 1230, 1263 } }, { { -90, 14 }, { 1640, 1350 } } },
    { "helicopter_reverse.png", "helicopter_reverse_shadow.png", { { 36, 80 }, { 90, 49 } },
        { { 1893, 1235 }, { 1368, 1285 }, { 1428, 1182 } }, { { 1428, 1182 }, { 1368, 1285 }, { 941, 1010 }, { 100, -53 } },
        { { 1962, 1130 }, { 1439, 1173 } }, { { 1437, 1173 }, { 1010, 905 }, { 169, -162 } } },
};
constexpr float flightSpeed = 50;

constexpr AnimatedSpot waves[] = { { "port_wave1", { 950, 80 } }, { "port_wave1", { 1200, 110 } }, { "port_wave1", { 1250, 300 } },
    { "port_wave3", { 640, 77 } }, { "port_wave2", { 310, 120 } }, { "port_wave2", { 50, 70 } }, { "port_wave1", { 1706, 530 } },
    { "port_wave1", { 1619, 322 } }, { "port_wave1", { 1612, 98 } } };

// Calls `make` one to three times, most often twice.
template <class Make> void makeSome(Make make)
{
    // The limit is drawn anew before each round. The second call happens with a chance of 2/3 and
    // the third then with 1/3, so one, two and three calls have chances of 3/9, 4/9 and 2/9.
    for (int made = 0; made < randomBelow(3) + 1; ++made)
        make();
}

} // namespace

// The animations start one after another, 0.3 seconds apart.
void addAnimatedSpots(Node& layer, std::span<const AnimatedSpot> spots)
{
    float start = 0;
    for (auto [animation, place] : spots) {
        auto sprite = Sprite::create();
        sprite->setPosition(place);
        // The animation is looked up only when the delay has passed. The name is captured as a
        // pointer, so its text must live at least that long, as string literals do.
        sprite->runAction(
            sequence(delay(start += 0.3f), call([name = animation](Node* node) { node->runAction(repeatForever(play(name))); })));
        layer.addChild(sprite);
    }
}

// Runs at the start of each round of the cloud layer's action, so the clouds of the last round go
// before new ones come.
void Sky::makeClouds(Node& layer)
{
    layer.removeAllChildren();
    if (!GuideManager::checkGuide())
        return; // clouds would hide what the tutorial asks the player to tap
    // Takes back the drift of the last round. The clouds' positions then lie between -700 and -51
    // on the map, left of its edge, and the move by 2400 carries them to between 1700 and 2349.
    layer.setPosition(-400, 0);
    makeSome([&] {
        const char* size = randomBelow(100) < 60 ? "bigCloud" : "smallCloud";
        auto cloud = Sprite::createWithSpriteFrameName(size + std::to_string(randomBelow(3) + 1) + ".png");
        cloud->setPosition(static_cast<float>(randomBelow(650) - 300), static_cast<float>(randomBelow(400) + 400));
        layer.addChild(cloud);
    });
}

void Sky::makeBirds(Node& layer, Birds birds)
{
    layer.removeAllChildren();
    // One draw decides the animation, the height and the climb of the whole flock. With
    // FromBothSides it also decides the side: the first kind comes from the left, the second from
    // the right.
    bool isSecond = randomBelow(2) == 1;
    bool fromTheLeft = birds == FromBothSides && !isSecond;
    const char* animation
        = birds == FromTheRight ? (isSecond ? "color_bird_under" : "color_bird_on") : (isSecond ? "white_bird_after" : "white_bird_before");
    makeSome([&] {
        auto bird = Sprite::create();
        bird->setPosition(static_cast<float>(randomBelow(50) + (fromTheLeft ? -100 : 2000)),
            static_cast<float>(randomBelow(300) + (isSecond ? 500 : 200)));
        // Birds that start low, at 200 to 499, rise by 500 to 799 points; those that start high,
        // at 500 to 799, sink by 201 to 500.
        float climb = static_cast<float>(randomBelow(300) + (isSecond ? -500 : 500));
        bird->runAction(moveBy(20, { fromTheLeft ? 2000.f : -2070.f, climb }));
        bird->runAction(repeatForever(sequence(repeat(play(animation), 5), delay(3))));
        bird->setScale(birds == FromBothSides ? 0.8f : 1);
        layer.addChild(bird);
    });
}

void Sky::start(Node& map, Birds birds)
{
    auto clouds = Node::create();
    map.addChild(clouds, 2000);
    float drift = static_cast<float>(randomBelow(300) - 200);
    // The call comes first, so there are clouds from the start. The drift was drawn once and stays
    // the same in all rounds.
    clouds->runAction(repeatForever(sequence(call([](Node* layer) { makeClouds(*layer); }), moveBy(26, { 2400, drift }), delay(1))));
    m_clouds = clouds;
    auto flock = Node::create();
    map.addChild(flock, 1001);
    // A round must outlast the birds' flight of 20 seconds, since makeBirds removes the old flock
    // first.
    flock->runAction(repeatForever(sequence(call([birds](Node* layer) { makeBirds(*layer, birds); }), delay(21))));
}

void Sky::zoom(float scale)
{
    if (!m_clouds)
        return;
    // Up to scale 1 the clouds are opaque, at 1.1 the opacity is 168, and from about 1.3 it is 0.
    // The clamp must come before the conversion, because a value outside 0 to 255 doesn't fit the
    // type.
    auto opacity = static_cast<std::uint8_t>(std::clamp(255 - (scale - 1) * 255 * 3.4f, 0.f, 255.f));
    for (const Ref<Node>& cloud : m_clouds->getChildren()) {
        cloud->setOpacity(opacity);
        cloud->setScale(scale);
    }
}

bool PortAmbience::init(Node* map)
{
    // Held weakly, because this node is itself put into the map and a strong reference would form
    // a cycle.
    m_map = map;
    return Node::init();
}

void PortAmbience::onEnter()
{
    Node::onEnter();
    // Sky loads no animations itself; the files for its birds are loaded here. Each file loaded
    // here is freed once in onExit, so the two lists must stay the same.
    for (const char* file : birdAnimations)
        Singleton<AnimatePacker>::getInstance()->loadAnimations(file);
    Singleton<AnimatePacker>::getInstance()->loadAnimations(animations);
    // Without this, entering the scene again would add a second set of waves.
    removeAllChildren();
    addAnimatedSpots(*this, waves);
    schedule(&PortAmbience::createLaager, 32, forever, static_cast<float>(randomBelow(10)));
    schedule(&PortAmbience::createHelicopters, 122, forever, static_cast<float>(randomBelow(30)));
}

void PortAmbience::onExit()
{
    for (const char* file : birdAnimations)
        Singleton<AnimatePacker>::getInstance()->freeAnimations(file);
    Singleton<AnimatePacker>::getInstance()->freeAnimations(animations);
    Node::onExit();
}

void PortAmbience::createLaager() { createVehicle(randomBelow(2) ? "hamma_" : "truck_", randomBelow(2) == 1); }

void PortAmbience::createVehicle(const char* kind, bool isReverse)
{
    const Road& road = roads[isReverse];
    auto frame = [kind](int picture) { return kind + std::to_string(picture) + ".png"; };
    auto vehicle = Sprite::createWithSpriteFrameName(frame(road.pictures.front()));
    vehicle->setPosition(road.points.front());
    std::vector<ActionRef> trip;
    std::vector<ActionRef> moves = createLineAni(road.points, roadSpeed);
    for (std::size_t i = 0; i < moves.size(); ++i) {
        // The first picture is already set when the sprite is created. A change goes before the
        // move it belongs to, and stretches beyond the last picture add none: on the second road
        // the tenth stretch keeps picture 3.
        if (i > 0 && i < road.pictures.size())
            trip.push_back(call([name = frame(road.pictures[i])](Node* node) { as<Sprite>(node)->setSpriteFrame(name); }));
        trip.push_back(moves[i]);
    }
    trip.push_back(removeSelf());
    vehicle->runAction(sequence(std::move(trip)));
    // Above the map's ambience at 1 and below the covers at 3, which PortLook::createMap adds to
    // hide parts of the vehicles.
    m_map->addChild(vehicle, 2);
}

void PortAmbience::createHelicopters()
{
    bool isReverse = randomBelow(2) == 1;
    // The two always take different flights, so they don't land on the same spot.
    createHelicopter(isReverse, 0);
    createHelicopter(!isReverse, 5);
}

void PortAmbience::createHelicopter(bool isReverse, float wait)
{
    const Flight& flight = flights[isReverse];
    float pause = static_cast<float>(randomBelow(10) + 20);
    // The time of the climb, which equals that of the descent, as both follow the same line. For
    // the first flight it is 273 points at 50 a second, or 5.46 seconds.
    float lift = distance(flight.departure[0], flight.departure[1]) / flightSpeed;
    auto fly = [&](const char* picture, const std::vector<Point>& arrival, float stay, const std::vector<Point>& departure, int zOrder) {
        auto sprite = Sprite::createWithSpriteFrameName(picture);
        sprite->setPosition(arrival.front());
        std::vector<ActionRef> trip { delay(wait) };
        std::ranges::move(createLineAni(arrival, flightSpeed), std::back_inserter(trip));
        trip.push_back(delay(stay + wait)); // the helicopter that arrives later also leaves later
        std::ranges::move(createLineAni(departure, flightSpeed), std::back_inserter(trip));
        trip.push_back(removeSelf());
        sprite->runAction(sequence(std::move(trip)));
        m_map->addChild(sprite, zOrder);
        return sprite;
    };
    auto body = fly(flight.body, flight.arrival, pause, flight.departure, 20);
    // The shadow waits on the ground during the body's descent, pause and climb, hence two lifts
    // more than the body's pause.
    fly(flight.shadow, flight.shadowArrival, pause + 2 * lift, flight.shadowDeparture, 19);
    for (Point place : flight.rotors) {
        auto rotor = Sprite::create();
        rotor->setPosition(place);
        rotor->runAction(repeatForever(play("propeller")));
        // As children of the body the rotors fly along and disappear with it.
        body->addChild(rotor);
    }
}
