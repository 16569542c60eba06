/*
 * Shows the activity's six prizes and lets the player shuffle, refresh and turn over the cards.
 * The activity holds the state: a button or card checks it, asks the player where gems are at
 * stake, and sends a request through LuckCardHandler, whose callback then animates or redraws the
 * table. While cards move, m_isMoving blocks taps, news and closing; rest() ends that time and
 * catches up with a full flush() or the delayed close. The activity can vanish at any time, so
 * handlers look it up again through table() and don't keep a pointer.
 */
#include "scene/lottery/LuckCardScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/action/Actions.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/activity/ActivityManager.h"
#include "game/core/AudioManager.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/lottery/LuckCardActivity.h"
#include "game/lottery/LuckCardHandler.h"
#include "game/shop/Cashier.h"
#include "scene/EndScreen.h"
#include "scene/lottery/LuckCard.h"
#include "scene/lottery/LuckCardDrawRecordScene.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<LuckCardScene> luckCardScene("LuckCardScene");

// The values are node tags and have to match the layout. RecordCaption and Start are both 8, which
// does no harm because buttons are looked up below the Buttons node.
enum Part { Buttons = 1, RefreshCaption = 5, StartCaption, RefreshesLeft, RecordCaption, Cards = 10 }; // nodes of luckCardScene.ccbi
enum Button { Refresh = 7, Start };
enum CaptionPart { Words = 1, GemIcon };

LuckCardActivity* table() { return ActivityManager::find<LuckCardActivity>(); }

void confirm(const std::string& text, MenuItem::Handler yes) { PromptDialogLayer::ask(text, "confirm", std::move(yes)); }

// A card's place: two rows of three cards around the table's centre
Point placeOf(int position)
{
    // Position 1 has index 0 and lies at (-186, 121), at the top left; position 6 has index 5 and
    // lies at (186, -121), at the bottom right.
    constexpr Size apart { 186, 242 };
    const int index = position - 1;
    return { static_cast<float>(index % 3 - 1) * apart.width, (0.5f - static_cast<float>(index / 3)) * apart.height };
}

// Shows a button's text with the price behind it, both together in the middle.
void label(Node& caption, const std::string& text, int price)
{
    constexpr float gem = 34;
    auto* words = caption.getChildByTag<Label>(Words);
    words->setString(price > 0 ? text + "   " + std::to_string(price) : text);
    caption.getChildByTag(GemIcon)->setVisible(price > 0);
    // The width has to be read after setString(), as it depends on the new text. With a price the
    // words move 17 to the left to make room for the icon; without one they stand in the middle.
    const float width = words->getContentSize().width;
    words->setPositionX(price > 0 ? -gem / 2 : 0);
    caption.getChildByTag(GemIcon)->setPositionX(width / 2 + 4);
}

} // namespace

// Fails without an activity, since flush() at the end reads it unchecked. The cards have to exist
// before that flush(), which reaches for all six.
bool LuckCardScene::init()
{
    if (!table() || !ActivityPage::init("luck_card_title", "promotion_cards.png"))
        return false;
    setText(Global::translate("luck_card_desc"));
    countDown(LuckCardActivity::type);
    m_table = LayoutReader::read("luckCardScene.ccbi", this).root;
    m_table->setPosition(margin, 10 + (roomBelowText().height - m_table->getContentSize().height) / 2);
    setLabel(*m_table, RecordCaption, Global::translate("luck_card_record"));
    addChild(m_table);
    createCards();
    flush();
    return true;
}

MenuItem::Handler LuckCardScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The names on the left are those that the layout uses, so they can't be changed here alone.
    // Names that aren't in this list get the base page's handler.
    return handlerNamed(name,
        { { "flushCard", { this, &LuckCardScene::flushCard } }, { "startDrawOrRecord", { this, &LuckCardScene::startDrawOrReceive } },
            { "drawRecord", { this, &LuckCardScene::drawRecord } } },
        ActivityPage::onResolveCCBCCMenuItemSelector(name));
}

void LuckCardScene::createCards()
{
    for (int position = 1; position <= LuckCardActivity::cards; ++position) {
        // The handler captures the position by value, counted from 1 as the activity counts; in
        // m_cards the same card has the index position - 1.
        m_cards.push_back(LuckCard::create([this, position](Object*) { clickCard(position); }));
        m_cards.back()->setPosition(placeOf(position));
        m_table->getChildByTag(Cards)->addChild(m_cards.back());
    }
}

void LuckCardScene::flush()
{
    flushCards();
    flushButtons();
}

// The activity's prize decides which side is up: a card without one lies face down. Before a deal
// the prizes are on view as not yet drawn; during a deal the cards with a prize are the drawn
// ones, and the others glow.
void LuckCardScene::flushCards()
{
    for (int position = 1; position <= LuckCardActivity::cards; ++position) {
        LuckCard& card = *m_cards[static_cast<std::size_t>(position - 1)];
        const LuckCardAward* prize = table()->getCardProp(position);
        if (prize)
            card.setPrize(*prize, table()->getIsBeginDraw());
        card.setFaceUp(prize);
        card.setGlowing(!prize && table()->getIsBeginDraw());
    }
}

void LuckCardScene::flushButtons()
{
    const LuckCardActivity& state = *table();
    // Only a count of 0 rules out a refresh. A negative count stands for no limit, so it keeps the
    // button on and hides the number of refreshes left.
    const bool isDealt = state.getIsBeginDraw(), areAllDrawn = state.isRecordAllCard(), canRefresh = state.getFlushCount() != 0;
    // The start button has two uses: before a deal it shuffles and has no price, during one it
    // turns over all cards that are left. The price goes away once all are drawn.
    label(*m_table->getChildByTag(StartCaption), Global::translate(isDealt ? "all_draw_luck_card" : "shuffle_reset_luck_card"),
        isDealt && !areAllDrawn ? state.getDrawAllCardPrice() : 0);
    label(*m_table->getChildByTag(RefreshCaption),
        Global::translate(state.getFlushPrice() == 0 && canRefresh ? "free_flush_luck_card" : "gem_flush_card"), state.getFlushPrice());
    m_table->getChildByPath<MenuItem>({ Buttons, Refresh })->setEnabled(canRefresh && !m_isMoving);
    // Before a deal there must be prizes to shuffle; during one the button works until the last
    // card is drawn.
    m_table->getChildByPath<MenuItem>({ Buttons, Start })
        ->setEnabled(!areAllDrawn && !m_isMoving && (isDealt || !state.getCardPropArray().empty()));
    auto* left = m_table->getChildByTag<Label>(RefreshesLeft);
    left->setVisible(state.getFlushCount() >= 0);
    left->setString(Global::translate("flush_luck_card_count1", state.getFlushCount()));
    setText(Global::translate(!isDealt ? "luck_card_desc"
            : !areAllDrawn             ? "curr_progress_desc2"
            : canRefresh               ? "curr_progress_desc3"
                                       : "curr_progress_over"));
}

// Shuffling costs nothing here and starts without a question. During a deal the same button asks
// before it buys all the cards that are left.
void LuckCardScene::startDrawOrReceive()
{
    if (!table())
        return close();
    if (!table()->getIsBeginDraw())
        return make<LuckCardHandler>(Callback<>(this, &LuckCardScene::shuffle))->beginLuckCard();
    confirm(Global::translate("draw_all_luck_card", table()->getDrawAllCardPrice()), { this, [this](Object*) { turnOver(0); } });
}

void LuckCardScene::clickCard(int position)
{
    if (table() && table()->getIsBeginDraw() && !m_isMoving)
        confirm(Global::translate("gem_receive_luck_card", table()->getDrawCardPrice()),
            { this, [this, position](Object*) { turnOver(position); } });
}

// Turns over a card, or all that are left for position 0. Does nothing if new prizes were dealt while the player was asked.
void LuckCardScene::turnOver(int position)
{
    // The question may have been open for a while, so everything is checked again: the activity
    // may be over, the deal finished, or this very card turned over. The price is read anew as
    // well.
    if (!table() || !table()->getIsBeginDraw() || table()->isRecordAllCard() || table()->getCardProp(position))
        return;
    if (Cashier::maySpend(position ? table()->getDrawCardPrice() : table()->getDrawAllCardPrice()))
        make<LuckCardHandler>(Callback<>(this, &LuckCardScene::showDrawn))->drawOnceOrAllLuckCard(position);
}

void LuckCardScene::flushCard()
{
    if (!table())
        return close();
    // A free refresh needs no question; a paid one goes through the same sureFlushCard() after the
    // player agrees.
    if (table()->getFlushPrice() == 0)
        return sureFlushCard();
    confirm(Global::translate("gem_flush_luck_card", table()->getFlushPrice()), { this, &LuckCardScene::sureFlushCard });
}

void LuckCardScene::sureFlushCard()
{
    if (!table() || !Cashier::maySpend(table()->getFlushPrice()))
        return;
    // A negative count passes, as it means that refreshes aren't limited.
    if (table()->getFlushCount() == 0)
        return toast("not_flush_card_count");
    make<LuckCardHandler>(Callback<>(this, &LuckCardScene::flush))->flushLuckCard();
}

void LuckCardScene::drawRecord() { createNode<LuckCardDrawRecordScene>()->slideIn(); }

// Turns all cards face down, moves them to the centre and back to their places.
void LuckCardScene::shuffle()
{
    constexpr float gather = 0.7f, wait = 0.5f, spread = 0.8f;
    // The time is the sum of the steps in the sequence below, 0.7 + 0.7 + 0.5 + 0.8 = 2.7 seconds.
    // If a step is added there, it has to be added here too, or rest() would redraw the cards
    // while they still move.
    holdStill(LuckCard::flipTime + gather + wait + spread);
    // Comes after holdStill(), because the buttons are switched off by m_isMoving.
    flushButtons();
    AudioManager::instance()->playEffect("ratchet.wav");
    for (std::size_t i = 0; i < m_cards.size(); ++i) {
        LuckCard& card = *m_cards[i];
        if (card.isFaceUp())
            card.flip();
        // Fans out the cards around the middle one: the leans run from -22.5 for the first card to
        // 22.5 for the sixth, 9 degrees apart. Each card then swings to the opposite lean and back
        // upright.
        const float lean = 9 * (static_cast<float>(i) - 2.5f);
        card.runAction(sequence(delay(LuckCard::flipTime), together(easeSineOut(moveTo(gather, {})), rotateTo(gather, lean)),
            rotateTo(wait / 2, -lean), rotateTo(wait / 2, 0), easeSineOut(moveTo(spread, placeOf(static_cast<int>(i) + 1)))));
    }
}

// Serves a single card and all that are left alike: it turns over whatever has a prize by now but
// still lies face down.
void LuckCardScene::showDrawn()
{
    holdStill(LuckCard::flipTime);
    AudioManager::instance()->playEffect("luckLotto_getAward");
    for (int position = 1; position <= LuckCardActivity::cards; ++position) {
        LuckCard& card = *m_cards[static_cast<std::size_t>(position - 1)];
        const LuckCardAward* prize = table()->getCardProp(position);
        if (!prize || card.isFaceUp())
            continue;
        // The face needs its prize before the flip brings it into view.
        card.setPrize(*prize, true);
        card.setGlowing(false);
        card.flip();
        card.burst();
    }
    flushButtons();
}

void LuckCardScene::holdStill(float seconds)
{
    m_isMoving = true;
    scheduleOnce(&LuckCardScene::rest, seconds);
}

void LuckCardScene::rest()
{
    // Has to be cleared first, or close() would only put off the closing again and flush() would
    // leave the buttons disabled.
    m_isMoving = false;
    if (m_closesAfterwards || !table())
        return close();
    flush();
}

void LuckCardScene::close()
{
    // During a movement this only leaves a note for rest(), which calls close() again when the
    // cards lie still.
    m_closesAfterwards = m_isMoving;
    if (!m_isMoving)
        ActivityPage::close();
}

void LuckCardScene::change(Object*, int code)
{
    if (code == LuckCardActivity::eventOver)
        return endScreen(*this);
    // A redraw in mid-movement would turn cards over at once and spoil the animation. Nothing is
    // lost by skipping the news, since rest() reads the activity's state afresh.
    if (m_isMoving || isClosing() || (code != ActivityManager::eventRecords && code != LoginHandle::eventPlayerReplaced))
        return;
    if (!table())
        return endScreen(*this);
    flush();
}
