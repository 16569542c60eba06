/*
 * Sells lottery draws for gems and lists the prizes won so far. init() lays out the page once for
 * the room below the text, and flush() refills the list and the count of draws from the player's
 * records. A draw runs from luckyLotto() through the request to drawn(), which shows the prizes,
 * refreshes the page and scrolls to the end of the list. News about the promotion or the player
 * leads to the same flush().
 */
#include "scene/lottery/LuckyLottoScene.h"

#include "classLoad/ClassLoader.h"
#include "common/PromotionKind.h"
#include "dialogs/AwardPane.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/login/LoginHandle.h"
#include "game/lottery/LotteryHandler.h"
#include "game/lottery/LuckyLottoRecord.h"
#include "game/shop/Cashier.h"
#include "sample/role/Player.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<LuckyLottoScene> luckyLottoScene("LuckyLottoScene");

constexpr int promotion = PromotionKind::LuckyLotto;
enum Part { Buttons = 1, Price = 3, Heading, Left, Empty, Panel = 10 }; // nodes of luckLottoContent.ccbi

} // namespace

void LuckyLottoScene::open(Object* price)
{
    // The price comes in with the call that opens the page; any other object leaves m_price as it
    // is. init() writes it on the page, and flush() doesn't renew it, so it has to be set before
    // then.
    if (const auto* gems = as<Integer>(price))
        m_price = gems->value;
    ActivityPage::open(nullptr);
}

bool LuckyLottoScene::init()
{
    constexpr float footHeight = 150, headHeight = 50, edge = 8, rowWidth = 432;
    if (!ActivityPage::init("efficient_promotions_name_10", "promotion_lotto.png"))
        return false;
    setText(Global::translate("efficient_promotions_des_10"));
    countDown(promotion);
    m_content = LayoutReader::read("luckLottoContent.ccbi", this).root;
    m_content->setPosition(margin, 10);
    addChild(m_content);
    const Size room = roomBelowText();
    Node* panel = m_content->getChildByTag(Panel);
    // The foot of 150 stays free for the button and its texts, and the panel takes the rest. In a
    // room 600 high the panel gets 450, and the list below the heading gets 600 - 150 - 50 - 8 =
    // 392, from 158 up to 550.
    panel->setContentSize(room.width, room.height - footHeight);
    m_content->getChildByTag(Empty)->setPositionY(footHeight + (room.height - footHeight) / 2);
    m_content->getChildByTag(Heading)->setPositionY(room.height - headHeight / 2);
    setLabel(*m_content, Price, std::to_string(m_price));
    m_records = BuildScrollView::create({ rowWidth, room.height - footHeight - headHeight - edge }, {}, this, 6);
    m_records->setPosition((room.width - rowWidth) / 2, footHeight + edge);
    m_content->addChild(m_records);
    // Fills the list, which was created empty; only then is there an end for showLastPrize() to
    // scroll to.
    flush();
    showLastPrize(false);
    return true;
}

MenuItem::Handler LuckyLottoScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "luckLotto", { this, &LuckyLottoScene::luckyLotto } } }, ActivityPage::onResolveCCBCCMenuItemSelector(name));
}

void LuckyLottoScene::flush()
{
    const auto& records = LuckyLottoRecord::instance().getRecords();
    m_records->reset(records, this);
    m_content->getChildByTag(Empty)->setVisible(records.empty());
    // A limit below 1 means that draws aren't limited: the count is hidden and the button stays
    // on. Otherwise the count shows what is left, so 3 draws of 10 give 7/10, and more draws than
    // allowed give 0 instead of a negative number.
    const int limit = EfficientPromotionsHandler::luckyLottoCountLimit, drawn = Global::player->getLuckyLottoCount();
    auto* left = m_content->getChildByTag<Label>(Left);
    left->setVisible(limit > 0);
    left->setString(Global::translate("daily_scene_lucky_draw1") + formatText("%d/%d", std::max(limit - drawn, 0), limit));
    m_content->getChildByPath<MenuItem>({ Buttons, 1 })->setEnabled(limit < 1 || drawn < limit);
}

Ref<Node> LuckyLottoScene::createInfoNode(Object* item)
{
    const auto* record = as<Record>(item);
    return AwardPane::createRow({ AwardObj::Item, record->num, record->itemSid });
}

void LuckyLottoScene::luckyLotto()
{
    // Nothing is requested unless the player may spend the price; the list changes only when the
    // answer reaches drawn().
    if (Cashier::maySpend(m_price))
        make<LotteryHandler>(Callback<const LotteryHandler::Awards&>(this, &LuckyLottoScene::drawn))->drawLuckyLotto();
}

void LuckyLottoScene::drawn(const std::vector<AwardObj>& won)
{
    AwardPane::showPictures(won);
    // Has to come before the scrolling, because the end of the list moves when the new records are
    // filled in.
    flush();
    showLastPrize(true);
}

void LuckyLottoScene::showLastPrize(bool animated)
{
    ScrollView* view = m_records->getScrollView();
    // The greatest offset is the end of the list. The page opens there at once, and glides there
    // after a draw.
    view->setContentOffset(view->getMaxContainerOffset(), animated);
}

void LuckyLottoScene::change(Object*, int code)
{
    if (code == EfficientPromotionsHandler::eventReplaced || code == LoginHandle::eventPlayerReplaced)
        flush();
}
