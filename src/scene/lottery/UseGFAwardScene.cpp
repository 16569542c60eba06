/*
 * Shows a grid of stages that open up as the player spends gems, with a progress bar and a
 * countdown. States, prices and awards live in the manager that spending() finds, and the screen
 * itself keeps only nodes. createShelves() builds them once, and flush() repaints them from the
 * manager. A server reply goes through read() into the manager and fires an event, which change()
 * answers with another flush(). The manager can vanish while the screen is open, so the handlers
 * check for it before they repaint.
 */
#include "scene/lottery/UseGFAwardScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "common/Requests.h"
#include "decor/CCActionLight.h"
#include "dialogs/AwardPane.h"
#include "dialogs/TipPanel.h"
#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/ProgressBar.h"
#include "engine/layout/LayoutReader.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/lottery/UseGFAwardHandler.h"
#include "game/lottery/UseGFAwardManager.h"
#include "scene/EndScreen.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<UseGFAwardScene> useGFAwardScene("UseGFAwardScene");

enum Part { Wall = 1, Progress, Stages = 8, Marks }; // nodes of usegemforABorder.ccbi
enum ProgressPart { Bar = 1, Gems };
enum StagePart { Picture = 1, Price, Halo, Buttons }; // nodes of usegem_stage.ccbi
enum PricePart { PriceText = 1 };
// The stages must fill whole rows. With a remainder, the division would drop the last stages,
// while flush() still looks up a node for each tag up to stages.
constexpr int columns = 5, rows = UseGFAwardManager::stages / columns;
constexpr float columnWidth = 116, progressHeight = 56;

// Looks the manager up anew on each call, and gives null when there is none. textNow(), flush()
// and showAward() dereference the result unchecked, so check it before calling them.
UseGFAwardManager* spending() { return ActivityManager::find<UseGFAwardManager>(); }

int spendingLeft() { return spending() ? spending()->getEndTime() - client::currentRectifiedTimeSeconds() : 0; }

std::string textNow()
{
    const UseGFAwardManager& state = *spending();
    if (state.getPaygems() >= state.getCurStageGems())
        return Global::translate(state.judgeCanGetAward() ? "cangetallawards" : "getallawards");
    return Global::translate(spendingLeft() > 0 ? "nextstage" : "usegem_claims");
}

// The picture of a stage's chest. Higher stages have better chests.
std::string chestFrame(int tag, ClaimState::State state)
{
    // The state is the index, so the order here has to match the values of ClaimState::State. The
    // same holds for wheels in flushAwardsState().
    constexpr const char* states[] { "chest_lock_", "chest_activity_", "chest_unvisible_" };
    // Tags count from 1: tags 1 to 9 give picture 0, and tag 10 gives (10 - 1) / 9 = 1.
    constexpr int betterEvery = 9;
    return states[state] + std::to_string((tag - 1) / betterEvery) + ".png";
}

std::string wheelFrame(int tag, const char* state)
{
    return std::string(tag == UseGFAwardManager::stages ? "roulette2_" : "roulette1_") + state + ".png";
}

ActionRef wobble()
{
    return repeatForever(sequence(rotateTo(0.15f, -13), rotateTo(0.15f, 15), rotateTo(0.12f, -10), rotateTo(0.12f, 12), rotateTo(0.07f, -5),
        rotateTo(0.07f, 7), rotateTo(0.05f, 0), delay(1)));
}

// Lets two pictures of the wheel take turns, so that the lamps on its rim blink.
ActionRef lamps(int tag)
{
    constexpr float time = 0.33f;
    auto take = [tag](const char* state) {
        return call([frame = wheelFrame(tag, state)](Node* wheel) { static_cast<Sprite*>(wheel)->setSpriteFrame(frame); });
    };
    return repeatForever(sequence(take("light"), delay(time), take("light1"), delay(time)));
}

} // namespace

// flush() needs the nodes that createShelves() makes, so it has to follow it. The screen first
// shows the gems that the manager already holds, and the answer to askForGems() updates them.
bool UseGFAwardScene::init()
{
    if (!spending() || !ActivityPage::init("UseGFAward", "promotion_ladder.png"))
        return false;
    setText(textNow());
    countDown();
    createShelves();
    flush();
    askForGems();
    return true;
}

// Counts down to the end of spending. After that, the screen stays open for the claims.
void UseGFAwardScene::countDown()
{
    if (!spending())
        return close();
    if (spendingLeft() < 1) {
        setText(textNow());
        return ActivityPage::countDown(UseGFAwardManager::type, 0);
    }
    ActivityPage::countDown([] {
        const int left = spendingLeft();
        // When spending ends, about a second can pass before watchEnd() notices. Until then, the
        // clock already shows the time that is left for claims.
        return left > 0 ? left : EfficientPromotionsHandler::secondsLeft(UseGFAwardManager::type);
    });
    schedule(&UseGFAwardScene::watchEnd, 1); // checks the clock each second, because a timer would stop while the device sleeps
}

// Has to unschedule itself, or it would call countDown() again each second once spending is over.
void UseGFAwardScene::watchEnd()
{
    if (spendingLeft() > 0)
        return;
    unschedule(&UseGFAwardScene::watchEnd);
    countDown();
}

void UseGFAwardScene::askForGems() { ask(command(ActivityRequest::GetSpending), ActivityRequest::GetSpending); }

// The reply holds one number, the gems spent so far. The repaint follows from the event, by way of
// change().
void UseGFAwardScene::read(client::IoBuffer& reply, int)
{
    if (!spending())
        return close();
    spending()->setPaygems(reply.readInt());
    fire(UseGFAwardManager::eventGems);
}

// Places the stages on the shelves from the bottom up. Each shelf runs in the other direction than the one below it.
void UseGFAwardScene::createShelves()
{
    constexpr float mostHeight = 156, edge = 8, shelfHeight = 40;
    m_room = LayoutReader::read("usegemforABorder.ccbi").root;
    const Size room = roomBelowText();
    // The rows share the height that the progress bar leaves, but grow no taller than mostHeight.
    // When that limit applies, the border is lower than the room, and half of the difference goes
    // below it.
    const float rowHeight = std::min((room.height - progressHeight - edge) / rows, mostHeight);
    const float height = rows * rowHeight + progressHeight + edge;
    m_room->setPosition(margin, 10 + (room.height - height) / 2);
    m_room->getChildByTag(Wall)->setContentSize(room.width, height);
    m_room->getChildByTag(Progress)->setPositionY(height - progressHeight / 2);
    addChild(m_room);
    for (int row = 0; row < rows; ++row) {
        const float bottom = edge + static_cast<float>(row) * rowHeight;
        auto shelf = NineSlice::createWithSpriteFrameName("usegem_shelf.png");
        shelf->setContentSize(room.width - 2 * edge, shelfHeight);
        shelf->setPosition(room.width / 2, bottom + 10);
        m_room->addChild(shelf);
        for (int place = 0; place < columns; ++place) {
            // Odd rows count from the right. Stage 5 is at row 0, place 4, column 4, and stage 6
            // at row 1, place 0, also column 4, so it stands right above. Column 0 lies (0 - 2) *
            // 116 = -232 from the middle.
            const int column = row % 2 ? columns - 1 - place : place;
            addStage(row * columns + place + 1, { room.width / 2 + static_cast<float>(column - columns / 2) * columnWidth, bottom });
        }
    }
}

void UseGFAwardScene::addStage(int tag, Point place)
{
    Ref<Node> stage = LayoutReader::read("usegem_stage.ccbi").root;
    stage->setPosition(place);
    stage->getChildByPath<MenuItem>({ Buttons, 1 })->setHandler([this, tag](Object*) { clickStage(tag); });
    // The arrow starts from the stage before, so the stages have to be added in ascending order.
    // The first stage gets no arrow.
    if (Node* before = stageAt(tag - 1))
        addMark(tag, before->getPosition(), place);
    m_room->getChildByTag(Stages)->addChild(stage, 0, tag);
}

// Adds the arrow that points to a stage: between two stages of a shelf, or at its end.
void UseGFAwardScene::addMark(int tag, Point from, Point to)
{
    constexpr float markHeight = 72, besidePrice = 54, shelfHeight = 14;
    auto mark = Sprite::createWithSpriteFrameName("point_to_black.png");
    // Comparing floats exactly works here, because both x values come from the same formula with
    // the same column.
    const bool isUp = from.x == to.x;
    const float side = to.x < roomBelowText().width / 2 ? -besidePrice : besidePrice;
    mark->setPosition(isUp ? to + Point { side, shelfHeight } : Point { (from.x + to.x) / 2, to.y + markHeight });
    mark->setRotation(isUp ? -90.f : to.x > from.x ? 0.f : 180.f);
    m_room->getChildByTag(Marks)->addChild(mark, 0, tag);
}

Node* UseGFAwardScene::stageAt(int tag) const { return m_room->getChildByPath({ Stages, tag }); }

void UseGFAwardScene::flush()
{
    flushUseGemsProgress();
    for (int tag = 1; tag <= UseGFAwardManager::stages; ++tag)
        flushAwardsState(tag);
}

void UseGFAwardScene::flushUseGemsProgress()
{
    const UseGFAwardManager& state = *spending();
    const int spent = state.getPaygems(), next = state.getCurStageGems();
    // Besides filling the bar, this keeps a price of 0 out of the division below. With 300 of 1200
    // gems spent, the bar stands at 25 percent.
    const bool isAtTop = spent >= next;
    Node* progress = m_room->getChildByTag(Progress);
    progress->removeChildByTag(Bar);
    auto bar = ProgressBar::createWithSpriteFrameName("progress_main.png");
    bar->setPosition(progress->getChildByTag(Gems)->getPositionX(), 0);
    bar->setPercentage(isAtTop ? 100 : 100 * static_cast<float>(spent) / static_cast<float>(next));
    progress->addChild(bar, 1, Bar);
    setLabel(*progress, Gems, isAtTop ? "Max" : Global::translate("scheduleChapter", spent, next));
    setText(textNow());
}

void UseGFAwardScene::flushAwardsState(int tag)
{
    const UseGFAwardManager& state = *spending();
    const ClaimState::State stageState = state.getState(tag);
    const bool isWheel = UseGFAwardManager::isWheel(tag);
    const bool isNext = stageState == UseGFAwardManager::NotClaimable && tag == state.getCurStage() + 1;
    constexpr const char* wheels[] { "normol", "light", "open" };
    Node* stage = stageAt(tag);
    auto* picture = stage->getChildByTag<Sprite>(Picture);
    // An earlier flush may have left an action running and the picture tilted or dimmed. Without
    // this reset, the old lamps would go on replacing the frame that is set below.
    picture->stopAllActions();
    picture->setRotation(0);
    CCActionLight::updateChildren(100, picture);
    picture->setSpriteFrame(isWheel ? wheelFrame(tag, wheels[stageState]) : chestFrame(tag, stageState));
    if (stageState == UseGFAwardManager::Claimable)
        picture->runAction(isWheel ? lamps(tag) : wobble());
    if (isNext)
        picture->runAction(repeatForever(sequence(CCActionLight::create(1, 100, 30), CCActionLight::create(1, 30, 100))));
    stage->getChildByTag(Halo)->setVisible(isNext);
    stage->getChildByTag(Price)->setVisible(stageState != UseGFAwardManager::Claimed); // the server may not tell a claimed stage's price
    setLabel(*stage, { Price, PriceText }, std::to_string(state.getTagStageGem(tag)));
    stage->getChildByPath<MenuItem>({ Buttons, 1 })->setEnabled(stageState != UseGFAwardManager::Claimed);
    if (auto* mark = m_room->getChildByPath<Sprite>({ Marks, tag }))
        mark->setSpriteFrame(stageState == UseGFAwardManager::NotClaimable ? "point_to_black.png" : "point_to_light.png");
}

// A wheel opens its own screen, whatever its state. A chest shows its contents while it is locked,
// and is claimed otherwise, by the stage's price and not by its tag. The button of a claimed stage
// is disabled in flushAwardsState().
void UseGFAwardScene::clickStage(int tag)
{
    if (!spending())
        return close();
    if (UseGFAwardManager::isWheel(tag)) {
        auto number = make<Integer>(tag);
        openScreen("DailyLuckLotto_S", number.get());
    } else if (spending()->getState(tag) == UseGFAwardManager::NotClaimable)
        showAward(tag);
    else
        make<UseGFAwardHandler>(Callback<const UseGFAwardHandler::Awards&>(this, &UseGFAwardScene::claimed))
            ->getUseGFAwardActivityAward(spending()->getTagStageGem(tag));
}

void UseGFAwardScene::showAward(int tag)
{
    TipPanel panel(Global::translate("usegemcanget", spending()->getTagStageGem(tag)));
    for (const AwardObj& award : spending()->getAwards(tag))
        panel.add(AwardPane::createRow(award), 8);
    panel.open();
}

void UseGFAwardScene::claimed(const std::vector<AwardObj>& awards)
{
    AwardPane::showPictures(awards);
    if (spending())
        flush();
}

void UseGFAwardScene::change(Object*, int code)
{
    if (code == UseGFAwardManager::eventOver)
        return endScreen(*this);
    const bool isNews = code == UseGFAwardManager::eventGems || code == UseGFAwardManager::eventSpun
        || code == ActivityManager::eventRecords || code == LoginHandle::eventPlayerReplaced;
    if (!isNews || isClosing())
        return;
    if (!spending())
        return close();
    // After a new login, the screen repaints from the present record at once, and again when the
    // gems arrive.
    if (code == LoginHandle::eventPlayerReplaced)
        askForGems();
    flush();
}
