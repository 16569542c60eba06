/*
 * Draws a ring of squares and animates a swimmer's move along it. init() places the pictures, and
 * play() chains the whole move into one sequence on the swimmer: wait for the die, swim leg by
 * leg, dive if the move ends elsewhere, then land() and the caller's callback. Positions and
 * directions all come from the square's number through placeOf() and headingAt(). The animations
 * are loaded only while the board is entered, so play() belongs between onEnter() and onExit().
 */
#include "scene/activity/IslandBoard.h"

#include "animatePacker/AnimatePacker.h"
#include "sample/Factories.h"
#include "sample/activity/Adventures.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr const char* animations = "UIResource/public/treasureisland_ani.xml";
constexpr float size = 608;
// Eight squares of 76 fill the board's 608: the seven of a side and the next side's corner.
constexpr float squareSize = 76;
constexpr int sideLength = 7; // squares on each side of the ring, without the corner where the next side begins
constexpr int squares = 4 * sideLength;

// Drawing order: the swimmer passes over the squares, and the die rolls above both.
enum Layer { Squares, Swimmer, Die };

// The place of a square's centre. Squares count clockwise from the upper left corner.
Point placeOf(int square)
{
    // Expects a square from 0 to 27. Square 9 is on side 1, two steps past its corner: x is 570
    // and y is 570 - 152 = 418.
    const float step = squareSize * static_cast<float>(square % sideLength);
    constexpr float first = squareSize / 2, last = size - squareSize / 2;
    switch (square / sideLength) {
    case 0:
        return { first + step, last };
    case 1:
        return { last, last - step };
    case 2:
        return { last - step, first };
    default:
        return { first, first + step };
    }
}

// The swimmer's direction on a square, in degrees. The picture shows him swimming upwards.
float headingAt(int square) { return 90.f * static_cast<float>(square / sideLength + 1); }

AnimatePacker& packer() { return *Singleton<AnimatePacker>::getInstance(); }

} // namespace

bool IslandBoard::init(int square)
{
    if (!Node::init())
        return false;
    setContentSize(size, size);
    auto lagoon = Sprite::create("island_lagoon.png");
    lagoon->setPosition(size / 2, size / 2);
    addChild(lagoon);
    // The map's size may differ from the ring's: extra entries are ignored, and missing ones leave
    // squares blank.
    for (int i = 0; i < std::min(squares, static_cast<int>(TreasurIslandRules::m_mapArray.size())); ++i)
        addSquare(i);
    m_swimmer = Sprite::createWithSpriteFrameName("swm_ani_1.png");
    m_swimmer->setPosition(placeOf(square));
    m_swimmer->setRotation(headingAt(square));
    addChild(m_swimmer, Swimmer);
    return true;
}

void IslandBoard::onEnter()
{
    packer().loadAnimations(animations);
    Node::onEnter();
}

void IslandBoard::onExit()
{
    Node::onExit();
    packer().freeAnimations(animations);
}

void IslandBoard::addSquare(int square)
{
    const Ref<Adventures> adventure
        = TreasureIslandFactory::instance()->create<Adventures>(TreasurIslandRules::m_mapArray[static_cast<std::size_t>(square)]);
    // A square whose adventure can't be created stays blank.
    if (!adventure)
        return;
    const bool isAcross = square % sideLength == 0 || square / sideLength % 2 != 0; // corners, and the squares on the right and left side
    auto add = [&](const std::string& frame, float scale) {
        if (frame.empty())
            return;
        auto picture = Sprite::createWithSpriteFrameName(frame);
        picture->setScale(scale);
        picture->setPosition(placeOf(square));
        addChild(picture, Squares);
    };
    add(isAcross ? adventure->getAcross() : adventure->getStand(), 1);
    if (adventure->getHaveBg())
        add("island_light.png", 1);
    add(adventure->getIcon(), adventure->getfscale());
}

void IslandBoard::play(const TreasurIslandManager::Move& move, bool isGoldDie, const Callback<>& landed)
{
    m_isPlaying = true;
    roll(move.points, isGoldDie);
    // The swimmer waits until the die has finished. His swimming animation is started from a call
    // instead of being a step itself, because it repeats forever and the sequence would never get
    // past it.
    std::vector<ActionRef> steps { delay(rollTime),
        call([](Node* swimmer) { swimmer->runAction(repeatForever(packer().getAnimate("swm_ani"))); }) };
    std::ranges::move(way(move.from, move.points), std::back_inserter(steps));
    if (move.end != move.reached)
        std::ranges::move(dive(move.end), std::back_inserter(steps));
    // This has to be the last step, as land() stops all of the swimmer's actions.
    steps.push_back(call([this, landed](Node*) { land(landed); }));
    m_swimmer->runAction(sequence(std::move(steps)));
}

void IslandBoard::land(const Callback<>& landed)
{
    m_swimmer->stopAllActions();
    m_swimmer->setSpriteFrame("swm_ani_1.png");
    // Cleared before the callback, so that landed() finds the board idle and may start another
    // move.
    m_isPlaying = false;
    landed();
}

// Rolls a die until it shows the points. The player has chosen the points of a gold die himself.
void IslandBoard::roll(int points, bool isGoldDie)
{
    constexpr int turns = 3;
    // The die moves for all but the last second of rollTime and then lies still in the middle.
    constexpr float restTime = 1, fall = rollTime - restTime;
    auto die = Sprite::createWithSpriteFrameName("craps_roll_1.png");
    if (isGoldDie)
        die->setColor({ 255, 200, 70 });
    die->setPosition(size / 2 - 130, size / 2 - 120);
    die->setScale(0.5f);
    const Point middle { size / 2, size / 2 };
    // Two actions run side by side on the die: this one changes its picture and finally removes
    // it, the next one moves and scales it.
    die->runAction(sequence(repeat(packer().getAnimate("crapsani"), turns),
        call([points](Node* shown) { static_cast<Sprite*>(shown)->setSpriteFrame("craps_" + std::to_string(points) + ".png"); }),
        delay(restTime), removeSelf()));
    // The scaling shares 0.3 + 0.3 + 0.2 + 0.2 add up to 1, so both bounces end together with the
    // move.
    die->runAction(together(easeOut(moveTo(fall, middle), 2),
        sequence(easeOut(scaleTo(fall * 0.3f, 1.7f), 2), easeIn(scaleTo(fall * 0.3f, 1), 2), easeOut(scaleTo(fall * 0.2f, 1.35f), 2),
            easeIn(scaleTo(fall * 0.2f, 1.15f), 2))));
    addChild(die, Die);
}

// The actions that move the swimmer along the ring, with a turn at each corner
std::vector<ActionRef> IslandBoard::way(int from, int points) const
{
    constexpr float speed = 80, turnTime = 0.4f;
    std::vector<ActionRef> steps;
    for (int at = from; points > 0;) {
        // A leg ends at the next corner at the latest. From 5 with 4 points, the first leg takes 2
        // squares to corner 7, and the second takes the other 2 to square 9. From 26, two squares
        // lead to 28, which wraps to 0.
        const int leg = std::min(points, sideLength - at % sideLength);
        const Point start = placeOf(at);
        at = (at + leg) % squares;
        points -= leg;
        // The time follows from the distance, so the speed is the same on each leg: two squares
        // are 152 long and take 1.9 seconds.
        steps.push_back(moveTo((placeOf(at) - start).length() / speed, placeOf(at)));
        // The turn also comes when the move ends on a corner, which matches headingAt(): square 7
        // already belongs to the next side.
        if (at % sideLength == 0)
            steps.push_back(rotateBy(turnTime, 90));
    }
    return steps;
}

std::vector<ActionRef> IslandBoard::dive(int to) const
{
    constexpr float time = 0.3f;
    // He shrinks, changes place while he is tiny, and grows again. The direction is set outright,
    // not turned by 90 degrees, since the target can be on any side.
    return { scaleTo(time, 0.05f), place(placeOf(to)), call([to](Node* swimmer) { swimmer->setRotation(headingAt(to)); }),
        scaleTo(time, 1) };
}
