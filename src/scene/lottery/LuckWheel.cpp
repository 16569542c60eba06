/*
 * Runs a light around a ring of prizes to the one that has been won. A spin goes from Ready to
 * Asking in start(), to Turning in turn() when the answer comes, through step() once for each
 * place, and back to Ready by way of reveal() and rest(). An empty answer skips to rest(), and a
 * prize that isn't on the wheel skips to reveal(). Redraws and closing wait for Ready: change()
 * ignores news until then, and rest() makes up for it with flush() or closes the screen.
 */
#include "scene/lottery/LuckWheel.h"

#include "decor/BalancedLines.h"
#include "dialogs/AwardPane.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/AudioManager.h"
#include "game/login/LoginHandle.h"
#include "game/main/MainRequests.h"
#include "game/reward/RewardLook.h"
#include "sample/island/Island.h"
#include "scene/ShowTips.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using namespace engine;

namespace {

enum Part { Buttons = 1, Title, Text, Price, PriceIcon, Spins, Caption, Wheel }; // nodes of daily_luck_lotto_scene.ccbi
enum Button { Close = 1, Spin };
// These tags start at 20 because the cells are children of the same node and have the tags 1 to
// 14.
enum WheelPart { Light = 20, Arrow, Centre, Lamps };
enum CellPart { Icon = 1, Frame, Badge, Count }; // nodes of luck_wheel_cell.ccbi

constexpr Size cellDistance { 116, 128 };

// The prizes' places on the wheel, clockwise
constexpr struct {
    // Columns count from the left and rows from the top, on the rim of a grid of five by four. The
    // first prize is in the second column, so the top left corner is the fourteenth.
    int column;
    int row;
} places[LuckWheel::cells] { { 1, 0 }, { 2, 0 }, { 3, 0 }, { 4, 0 }, { 4, 1 }, { 4, 2 }, { 4, 3 }, { 3, 3 }, { 2, 3 }, { 1, 3 }, { 0, 3 },
    { 0, 2 }, { 0, 1 }, { 0, 0 } };

// A prize's place, seen from the middle of the wheel
Point placeOf(int cell)
{
    // Cell 1, in column 1 and row 0, lies at (-116, 192); cell 8, in column 3 and row 3, lies at
    // (116, -192).
    const auto& place = places[cell - 1];
    return { (static_cast<float>(place.column) - 2) * cellDistance.width, (1.5f - static_cast<float>(place.row)) * cellDistance.height };
}

// Whether two prizes are equal. Gems have sid 0.
bool areSame(const AwardObj& one, const AwardObj& other)
{
    return one.getPropSid() == other.getPropSid() && one.getNum() == other.getNum();
}

// Works for the cells and for the wheel's centre, as both have children with the tags of CellPart.
void showPrize(Node& cell, const AwardObj& prize, float width)
{
    RewardLook::of(prize).picture(
        { cell.getChildByTag<Sprite>(Icon), cell.getChildByTag<Sprite>(Frame), cell.getChildByTag<Sprite>(Badge) }, width, width * 0.4f);
    setLabel(cell, Count, "x" + std::to_string(prize.getNum()));
}

} // namespace

bool LuckWheel::init(const std::string& title, const std::string& text)
{
    if (!SlidingScreen::init("daily_luck_lotto_scene.ccbi"))
        return false;
    setLabel(*m_root, Title, title);
    setText(text);
    addLamps();
    return true;
}

void LuckWheel::setText(const std::string& text) { setLabel(*m_root, Text, text); }

MenuItem::Handler LuckWheel::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &LuckWheel::close } }, { "getLuckReward", { this, &LuckWheel::start } } });
}

// Places lamps along the wheel's rim that blink by turns.
void LuckWheel::addLamps()
{
    constexpr float blinkTime = 0.5f, apart = 48;
    Node* rim = m_root->getChildByPath({ Wheel, Lamps });
    const Size size = rim->getContentSize();
    const float length = 2 * (size.width + size.height);
    // Rounds down to an even number, so that neighbours also differ where the ring closes. A rim
    // of 1050 has room for 21 lamps and gets 20, each 52.5 from the next.
    const int count = static_cast<int>(length / apart) / 2 * 2;
    for (int i = 0; i < count; ++i) {
        // The way along the rim starts at the top left corner and goes clockwise: top, right,
        // bottom, left. On a rim of 600 by 400, a way of 700 is 100 down the right side, at (600,
        // 300).
        float way = length * static_cast<float>(i) / static_cast<float>(count);
        auto lamp = Sprite::createWithSpriteFrameName("luck_lamp.png");
        lamp->setPosition(way < size.width           ? Point { way, size.height }
                : way < size.width + size.height     ? Point { size.width, size.width + size.height - way }
                : way < 2 * size.width + size.height ? Point { 2 * size.width + size.height - way, 0 }
                                                     : Point { 0, way - 2 * size.width - size.height });
        ActionRef on = fadeTo(blinkTime, 255), off = fadeTo(blinkTime, 60);
        // Odd lamps start bright and fade first, even ones start dim and brighten first, so the
        // two groups stay opposed.
        lamp->setOpacity(i % 2 ? 255 : 60);
        lamp->runAction(repeatForever(i % 2 ? sequence(off, on) : sequence(on, off)));
        rim->addChild(lamp);
    }
}

Node* LuckWheel::cellOf(int cell) const { return m_root->getChildByPath({ Wheel, cell }); }

// Shows the prizes. If they have changed, the light on the last prize goes out.
void LuckWheel::setPrizes(const Awards& prizes)
{
    // Has to come before m_prizes is overwritten, as it compares the old prizes with the new ones.
    if (!std::ranges::equal(m_prizes, prizes, areSame))
        m_root->getChildByPath({ Wheel, Light })->setVisible(false);
    m_prizes = prizes;
    m_prizes.resize(std::min<std::size_t>(prizes.size(), cells));
    Node* wheel = m_root->getChildByTag(Wheel);
    for (int number = 1; number <= cells; ++number) {
        wheel->removeChildByTag(number);
        Ref<Node> cell = LayoutReader::read("luck_wheel_cell.ccbi").root;
        cell->setPosition(placeOf(number));
        wheel->addChild(cell, 0, number);
        // A place without a prize keeps its empty cell, because light() animates the cell of every
        // place it passes.
        if (number > static_cast<int>(m_prizes.size()))
            continue;
        const AwardObj& prize = m_prizes[static_cast<std::size_t>(number - 1)];
        showPrize(*cell, prize, 70);
        fit(*cell->getChildByTag<Label>(Count), 92);
        ShowTips::attach(*cell, prize);
    }
}

void LuckWheel::setPrice(const std::string& text, const std::string& icon)
{
    auto* price = m_root->getChildByTag<Label>(Price);
    auto* picture = m_root->getChildByTag<Sprite>(PriceIcon);
    price->setString(text);
    picture->setVisible(!icon.empty());
    if (icon.empty())
        return;
    constexpr float width = 32;
    picture->setSpriteFrame(icon);
    picture->setScale(width / picture->getContentSize().width);
    // Puts the icon to the left of the price with a gap of 6, so the text has to be set first. For
    // a price 40 wide at x = 100 the icon goes to 100 - 20 - 16 - 6 = 58.
    picture->setPositionX(price->getPositionX() - price->getContentSize().width / 2 - width / 2 - 6);
}

// Shows how many spins are left. The button stays off until the prizes have come.
void LuckWheel::setSpins(const std::string& text, bool isLeft)
{
    auto* spins = m_root->getChildByTag<Label>(Spins);
    spins->setString(text);
    spins->setColor(isLeft ? Global::globalGreen : Global::globalRed);
    m_root->getChildByPath<MenuItem>({ Buttons, Spin })->setEnabled(isLeft && !m_prizes.empty() && m_state == Ready);
}

std::string LuckWheel::tellSpins(int used, int allowed)
{
    return Global::translate("daily_scene_lucky_draw") + formatText("%d/%d", used, allowed);
}

void LuckWheel::start()
{
    // The answer must not come before spin() returns: the state is still Ready then, and turn()
    // would ignore it.
    if (m_state != Ready || !spin())
        return;
    m_state = Asking;
    for (int button : { Close, Spin })
        m_root->getChildByPath<MenuItem>({ Buttons, button })->setEnabled(false);
    Node* centre = m_root->getChildByPath({ Wheel, Centre });
    // Covers the prize in the centre with a neutral picture until the light starts to move.
    RewardLook { {}, {}, "ty2_mark.png", {} }.picture(
        { centre->getChildByTag<Sprite>(Icon), centre->getChildByTag<Sprite>(Frame), centre->getChildByTag<Sprite>(Badge) }, 90);
    setLabel(*centre, Count, "");
}

void LuckWheel::turn(const Awards& won)
{
    constexpr int rounds = 3;
    if (m_state != Asking)
        return;
    if (won.empty())
        return rest();
    // Only the last prize of the answer is shown and passed on.
    m_won = won.back();
    // Searches from the end, so that the later of two equal prizes is found.
    auto last = std::find_if(m_prizes.rbegin(), m_prizes.rend(), [this](const AwardObj& prize) { return areSame(prize, m_won); });
    if (last == m_prizes.rend())
        return reveal();
    m_state = Turning;
    m_step = 0;
    // Three full rounds plus the way from the present cell to the prize; rend() - last is the
    // prize's number counted from 1. From cell 5 to prize 3 that is 42 + 3 - 5 = 40 steps, and 5 +
    // 40 = 45 is cell 3 after three rounds of 14.
    m_steps = rounds * cells + static_cast<int>(m_prizes.rend() - last) - m_cell;
    scheduleOnce(&LuckWheel::step, 0.5f);
}

// The light speeds up at the beginning and slows down at the end.
float LuckWheel::pauseAfter(int step, int steps)
{
    constexpr int change = 8; // number of steps in which the light speeds up, and number in which it slows down
    // The fastest pause comes to 0.4 - 0.005 * 64 = 0.08 seconds. Of 47 steps, the first is
    // followed by 0.395 seconds, steps 8 to 39 by 0.08, and step 46 by 0.325.
    constexpr float slowest = 0.4f, perStep = 0.005f, fastest = slowest - perStep * change * change;
    auto square = [](int number) { return static_cast<float>(number * number); };
    if (step <= change)
        return slowest - perStep * square(step);
    const int ending = step - (steps - change);
    return ending > 0 ? fastest + perStep * square(ending) : fastest;
}

void LuckWheel::step()
{
    ++m_step;
    // Wraps around from 14 to 1, and goes from 0 to 1 on the very first step.
    m_cell = m_cell % cells + 1;
    const bool isLast = m_step == m_steps;
    light(m_cell, !isLast);
    AudioManager::instance()->playEffect("luckLotto_rotate");
    if (!isLast)
        return scheduleOnce(&LuckWheel::step, pauseAfter(m_step, m_steps));
    m_cell %= cells;
    scheduleOnce(&LuckWheel::reveal, 0.5f);
}

// Moves the light to a prize, and the arrow at the centre's edge so that it points there.
void LuckWheel::light(int cell, bool isMoving)
{
    const Point place = placeOf(cell);
    // The arrow stays within 156 to either side of the centre and 110 above or below it. What is
    // left of the way to the prize gives its direction: 0 degrees for cell 2 straight above, 90
    // for cell 6 on the right.
    const Point edge { 1.5f * cellDistance.width - 18, cellDistance.height - 18 };
    const Point inside { std::clamp(place.x, -edge.x, edge.x), std::clamp(place.y, -edge.y, edge.y) };
    Node* mark = m_root->getChildByPath({ Wheel, Light });
    mark->setPosition(place);
    mark->setVisible(true);
    Node* arrow = m_root->getChildByPath({ Wheel, Arrow });
    arrow->setPosition(inside);
    arrow->setRotation(std::atan2(place.x - inside.x, place.y - inside.y) * 180 / std::numbers::pi_v<float>);
    arrow->setVisible(isMoving);
    if (cell <= static_cast<int>(m_prizes.size()))
        showInCentre(m_prizes[static_cast<std::size_t>(cell - 1)]);
    // On a second visit the cell may still be shrinking; that action has to stop before the new
    // one starts.
    cellOf(cell)->stopAllActions();
    cellOf(cell)->setScale(1.08f);
    cellOf(cell)->runAction(scaleTo(0.25f, 1));
}

void LuckWheel::showInCentre(const AwardObj& prize) { showPrize(*m_root->getChildByPath({ Wheel, Centre }), prize, 110); }

void LuckWheel::reveal()
{
    showInCentre(m_won);
    AudioManager::instance()->playEffect("luckLotto_getAward");
    AwardPane::showPictures({ m_won });
    MainRequests::tellPower(25);
    // Comes before rest(), so the state isn't Ready yet and the screen is still open when a kind
    // of wheel reacts to the prize.
    revealed(m_won);
    rest();
}

void LuckWheel::rest()
{
    // Must be set before flush(), since setSpins() enables the spin button only in this state. The
    // close button is switched on here, as flush() doesn't have to care for it.
    m_state = Ready;
    m_root->getChildByPath<MenuItem>({ Buttons, Close })->setEnabled(true);
    if (m_closesAfterwards)
        return SlidingScreen::close();
    flush();
}

void LuckWheel::change(Object*, int code)
{
    const bool isNews = code == LoginHandle::eventPlayerReplaced || code == EfficientPromotionsHandler::eventReplaced
        || code == ActivityManager::eventRecords || code == Island::eventResources; // the player may now have enough for a spin
    if (isNews && m_state == Ready && !isClosing())
        flush();
}

void LuckWheel::close()
{
    // During a spin the wish is only noted; rest() then closes the screen directly.
    m_closesAfterwards = m_state != Ready;
    if (!m_closesAfterwards)
        SlidingScreen::close();
}

void LuckWheel::keyBackSingleClicked()
{
    // Unlike close(), the back key leaves no wish behind during a spin: it does nothing.
    if (m_state == Ready)
        close();
}
