/*
 * Runs the page where pieces of a chart are drawn, bought and exchanged for an award. Data arrives
 * in read, which builds the board on the first reply. Draws, purchases and awards all report back
 * to changed, which compares the stored counts with m_shown, the counts on the screen. addNext
 * then raises m_shown one piece per step until both agree, and flush redraws the board and gives
 * the buttons back.
 */
#include "scene/lottery/JigSawActivityScene.h"

#include "classLoad/ClassLoader.h"
#include "common/PromotionKind.h"
#include "common/Requests.h"
#include "decor/CCActionLight.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/lottery/JigSawHandler.h"
#include "game/shop/Cashier.h"
#include "scene/ClosesWithDay.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<JigSawActivityScene> jigSawActivityScene("JigSawActivityScene");

constexpr int promotion = PromotionKind::TornChart;
constexpr float drawPause = 0.5f, tenPause = 0.2f;
enum Part {
    Buttons = 10,
    DrawCaption,
    TenCaption,
    Pictures = 14,
    DrawPrice = 16,
    TenPrice,
    Pips,
    Kinds,
    DrawGem,
    Pieces = 30 // each piece in this node has its number as its tag
};
enum Button { DrawOne = 1, DrawTen, Award };
enum PiecePart { Picture = 1, Count, Plate, Tap }; // nodes of jigsaw_chip.ccbi

} // namespace

bool JigSawActivityScene::init()
{
    if (!ActivityPage::init("JigSaw_Activity_scene_title", "promotion_pieces.png"))
        return false;
    setText(Global::translate("JigSaw_Activity_scene_describe"));
    countDown(promotion);
    getJigSawActivityData();
    return true;
}

// The answer comes back through read.
void JigSawActivityScene::getJigSawActivityData() { ask(command(ActivityRequest::GetTornChart), ActivityRequest::GetTornChart); }

void JigSawActivityScene::read(client::IoBuffer& reply, int)
{
    JigSaw::instance().bytesRead(reply);
    // The board is built only once, because the page asks for its data again when the player is
    // replaced.
    if (!m_board)
        createJigSawNode();
    // Takes over all counts at once, so pieces that come with a reply appear without the flash
    // that addNext gives them.
    m_shown = JigSaw::instance().getCounts();
    flush();
}

void JigSawActivityScene::createJigSawNode()
{
    constexpr float width = 150, height = 130;
    m_board = LayoutReader::read("jigsaw_node.ccbi", this).root;
    const Size room = roomBelowText();
    // Centres the board in the room below the text, 10 above the lower edge. With a room of 600
    // and a board of 500 it sits at 10 + 50 = 60.
    m_board->setPosition(margin, 10 + (room.height - m_board->getContentSize().height) / 2);
    addChild(m_board);
    setLabel(*m_board, DrawCaption, Global::translate("draw", 1));
    setLabel(*m_board, TenCaption, Global::translate("draw", 10));
    for (int piece = 1; piece <= JigSaw::pieces; ++piece) {
        Ref<Node> slot = LayoutReader::read("jigsaw_chip.ccbi").root;
        // Three columns and three rows around the middle, filled from the top left: piece 1 is at
        // (-150, 130), piece 5 at (0, 0) and piece 9 at (150, -130).
        slot->setPosition(static_cast<float>((piece - 1) % 3 - 1) * width, static_cast<float>(1 - (piece - 1) / 3) * height);
        slot->getChildByTag<Sprite>(Picture)->setSpriteFrame("JigSawChip_" + std::to_string(piece) + ".png");
        slot->getChildByPath<MenuItem>({ Tap, 1 })->setHandler([this, piece](Object*) { buyJigSawChip(piece); });
        m_board->getChildByTag(Pieces)->addChild(slot, 0, piece);
    }
}

MenuItem::Handler JigSawActivityScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The layout names its handlers as strings. Names that aren't listed here go to ActivityPage.
    return handlerNamed(name,
        { { "singleDraw", [this](Object*) { drawPieces(false); } }, { "tenDraw", [this](Object*) { drawPieces(true); } },
            { "getAward", { this, &JigSawActivityScene::getAward } } },
        ActivityPage::onResolveCCBCCMenuItemSelector(name));
}

void JigSawActivityScene::drawPieces(bool isTen)
{
    const JigSaw& picture = JigSaw::instance();
    // A free draw covers a single piece only. Ten pieces are paid for even while the free draw is
    // still open, and the Cashier isn't asked at all when the draw is free.
    if (!(picture.isFreeDraw() && !isTen) && !Cashier::maySpend(isTen ? picture.getTenPrice() : picture.getDrawPrice()))
        return;
    m_pause = isTen ? tenPause : drawPause;
    make<JigSawHandler>(Callback<>(this, &JigSawActivityScene::changed))->draw(isTen);
}

void JigSawActivityScene::buyJigSawChip(int piece)
{
    const int price = JigSaw::instance().getPiecePrice();
    const std::string name = Global::translate("jigsaw_chip") + std::to_string(piece);
    // The price is the one shown in the question, but whether the player has enough gems is
    // checked only when he agrees.
    auto buy = [this, piece, price](Object*) {
        if (!Cashier::hasGems(price))
            return;
        m_pause = drawPause;
        make<JigSawHandler>(Callback<>(this, &JigSawActivityScene::changed))->buy(piece);
    };
    auto question
        = PromptDialogLayer::create({}, Global::translate("prop_buy_tip", price, name), { Global::translate("buy"), { this, buy } });
    closeWithDay(*question); // a new week brings another chart
    question->show();
}

void JigSawActivityScene::getAward()
{
    // Needs at least one whole picture on the screen, or no request is sent.
    if (JigSaw::picturesIn(m_shown) < 1)
        return toast("finish_chip_first");
    make<JigSawHandler>(Callback<>(this, &JigSawActivityScene::changed))->getAward();
}

void JigSawActivityScene::changed()
{
    // Lost pieces vanish at once, while gained ones are left for addNext. If the screen shows 2
    // and 1 of two pieces and the player now has 1 and 3, m_shown becomes 1 and 1, and two steps
    // of addNext follow for the second.
    const JigSaw::Counts& counts = JigSaw::instance().getCounts();
    for (std::size_t i = 0; i < counts.size(); ++i)
        m_shown[i] = std::min(m_shown[i], counts[i]);
    // The buttons stay off until the flush at the end of addNext, so no new draw starts while
    // pieces are still being added.
    setMenuEnabel(false);
    addNext();
}

// Adds the new pieces one after the other, each with a flash.
void JigSawActivityScene::addNext()
{
    const JigSaw::Counts& counts = JigSaw::instance().getCounts();
    // Since changed has lowered m_shown to at most the stored counts, the first difference is a
    // piece that still has to grow.
    const auto grown = std::ranges::mismatch(m_shown, counts).in1;
    if (grown == m_shown.end())
        return flush();
    // Adds one only. A piece that has grown by three is found again in the next two steps, before
    // any later piece gets its turn.
    ++*grown;
    const int piece = static_cast<int>(grown - m_shown.begin()) + 1;
    showPiece(piece);
    Node* slot = slotOf(piece);
    // The flash is timed by the pause, so that it speeds up with a ten draw: two parts of 0.125
    // seconds for a pause of 0.5, and of 0.05 for a pause of 0.2.
    slot->getChildByTag(Picture)->runAction(
        sequence(CCActionLight::create(m_pause / 4, 100, 40), CCActionLight::create(m_pause / 4, 40, 100)));
    auto plus = Label::create("+1", Global::globalDefaultFontBold, 34);
    plus->setColor({ 255, 224, 138 });
    // The label rises for 0.7 seconds and fades during the last 0.3. This is longer than either
    // pause, so labels of successive pieces overlap, and each one removes itself.
    plus->runAction(sequence(together(easeSineOut(moveBy(0.7f, { 0, 70 })), sequence(delay(0.4f), fadeOut(0.3f))), removeSelf()));
    slot->addChild(plus, 5);
    scheduleOnce(&JigSawActivityScene::addNext, m_pause);
}

Node* JigSawActivityScene::slotOf(int piece) const { return m_board->getChildByPath({ Pieces, piece }); }

// Shows how many the player has of a piece. A missing piece is dark.
void JigSawActivityScene::showPiece(int piece)
{
    // Pieces count from 1, the array from 0.
    const int count = m_shown[static_cast<std::size_t>(piece - 1)];
    Node* slot = slotOf(piece);
    slot->getChildByTag(Picture)->setOpacity(count ? 255 : 34);
    slot->getChildByTag(Plate)->setVisible(count > 0);
    auto* number = slot->getChildByTag<Label>(Count);
    number->setVisible(count > 0);
    number->setString("x" + std::to_string(count));
    // The pips count different pieces, not copies, and fill up from the first. With four kinds,
    // pips 1 to 4 are visible and the label starts with 4, whichever pieces they are.
    const int kinds = JigSaw::kindsIn(m_shown);
    for (int pip = 1; pip <= JigSaw::pieces; ++pip)
        m_board->getChildByPath({ Pips, pip })->setVisible(pip <= kinds);
    setLabel(*m_board, Kinds, std::to_string(kinds) + "/" + std::to_string(JigSaw::pieces));
}

void JigSawActivityScene::flush()
{
    constexpr int shake = 100;
    const JigSaw& picture = JigSaw::instance();
    for (int piece = 1; piece <= JigSaw::pieces; ++piece)
        showPiece(piece);
    const int whole = JigSaw::picturesIn(m_shown);
    setLabel(*m_board, Pictures, Global::translate("JigSawTotalGetAward_1", whole));
    m_board->getChildByTag(DrawGem)->setVisible(!picture.isFreeDraw());
    setLabel(*m_board, DrawPrice, picture.isFreeDraw() ? Global::translate("daily_lotto_tip_2") : std::to_string(picture.getDrawPrice()));
    setLabel(*m_board, TenPrice, std::to_string(picture.getTenPrice()));
    // Must come before the wobble starts, because setMenuEnabel stops all actions of the award
    // button. That also keeps repeated calls of flush from piling up wobbles.
    setMenuEnabel(true);
    if (whole < 1)
        return;
    ActionRef wobble = repeatForever(
        sequence(rotateTo(0.12f, -3), rotateTo(0.12f, 3), rotateTo(0.1f, -2), rotateTo(0.1f, 2), rotateTo(0.06f, 0), delay(1)));
    wobble->setTag(shake);
    m_board->getChildByPath({ Buttons, Award })->runAction(wobble);
}

void JigSawActivityScene::setMenuEnabel(bool isOn)
{
    for (int button : { DrawOne, DrawTen, Award })
        m_board->getChildByPath<MenuItem>({ Buttons, button })->setEnabled(isOn);
    for (int piece = 1; piece <= JigSaw::pieces; ++piece)
        slotOf(piece)->getChildByPath<MenuItem>({ Tap, 1 })->setEnabled(isOn);
    Node* award = m_board->getChildByPath({ Buttons, Award });
    award->stopAllActions();
    // The wobble may have been stopped in mid-swing, which would leave the button tilted.
    award->setRotation(0);
}

void JigSawActivityScene::change(Object*, int code)
{
    // The counts on the screen may be out of date once the player's data is replaced, so they are
    // fetched anew.
    if (code == LoginHandle::eventPlayerReplaced)
        getJigSawActivityData();
}
