/*
 * Lists the goods of the officers' shop above a foot with the player's spirit and the renewals
 * left, and sends his orders to buy or renew. The goods and amounts are read from OfficerSystem at
 * each drawing, so the page keeps only a text copy of the goods it last showed. Events reach
 * change(), which redraws everything through flushOfficerShopNode(). The list asks
 * createInfoNode() for its rows, whose buttons lead to buyOfficerShopProp(). Gem payments pass
 * through ask(), and one weak reference tracks the open question so that it can be closed from
 * here.
 */
#include "scene/officer/OfficerShopPage.h"

#include "common/Prices.h"
#include "decor/GraySprite.h"
#include "engine/base/Format.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/PortClock.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/officer/OfficerHandler.h"
#include "game/officer/OfficerSystem.h"
#include "game/reward/RewardLook.h"
#include "game/shop/Cashier.h"
#include "sample/Factories.h"
#include "scene/officer/OfficerHead.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

OfficerSystem& officers() { return OfficerSystem::instance(); }

// How many of an officer's chips the player has, and how many he needs to get the officer
std::string progressOf(int chipSid)
{
    // A player without chips of this officer has no entry here, which counts as 0. The number
    // needed comes from the officer's sample, so it is known either way.
    const OfficerInfo* held = officers().getTheOfficersArray(chipSid);
    auto* chips = OfficerFactory::instance()->getSample<OfficerInfo>(chipSid);
    return Global::translate("officer_chips_num", held ? held->getChipsNumber() : 0, chips->getChipsNumberNeededToGetOfficer());
}

} // namespace

bool OfficerShopPage::init(Size size)
{
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    m_foot = LayoutReader::read("officer_shop_info_node.ccbi", this).root;
    addChild(m_foot);
    const float footHeight = m_foot->getContentSize().height;
    // The list starts empty and takes the height that the foot leaves. Both must exist before
    // flushOfficerShopNode(), which fills the list and writes into the foot.
    m_list = BuildScrollView::create({ listWidth, size.height - footHeight }, {}, this, 6);
    m_list->setPosition(listLeft, footHeight);
    addChild(m_list);
    flushOfficerShopNode();
    return true;
}

void OfficerShopPage::onExit()
{
    // An open question goes away with the page, so its order can't be confirmed after the player
    // has left.
    closeQuestion();
    GameScreen::onExit();
}

MenuItem::Handler OfficerShopPage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "requestFlushOfficerShop", [this](Object*) { requestFlushOfficerShop(); } } });
}

void OfficerShopPage::change(Object*, int code)
{
    if (code == OfficerSystem::eventBought || code == OfficerSystem::eventShop || code == OfficerSystem::eventState
        || code == LoginHandle::eventPlayerReplaced)
        flushOfficerShopNode();
}

void OfficerShopPage::flushOfficerShopNode()
{
    std::vector<std::string> goods;
    for (const auto& good : officers().getTheOfficerShopPropArray())
        goods.push_back(contentOf(*good));
    // std::exchange stores the new texts and returns the old ones, so this compares what was shown
    // with what comes now. A redraw with the same goods, such as after a change of spirit, leaves
    // the question open.
    if (std::exchange(m_shown, goods) != goods)
        closeQuestion();
    m_list->reset(officers().getTheOfficerShopPropArray(), this);
    showFoot();
}

std::string OfficerShopPage::contentOf(const OfficerShopProp& good)
{
    // Whether the good can still be bought is left out on purpose of the comparison: buying one
    // good doesn't count as new goods. Five chips of sid 1200 for 40 spirit under id 3 give
    // "3:1200:5:40:0".
    return formatText("%d:%d:%d:%d:%d", good.getId(), good.getPropSid(), good.getNum(), good.getCostOfficerShipMoney(), good.getCostGem());
}

void OfficerShopPage::showFoot() const
{
    enum Part { NextGoods = 1, Spirit, Buttons, Caption, RenewalsLeft }; // nodes of officer_shop_info_node.ccbi
    const std::tm next = portTime(officers().getOfficerSystemShopPropFlushTime());
    const int left = officers().getOfficerShopFlushCnt();
    setLabel(*m_foot, NextGoods, Global::translate("officer_shop_next_flush_time") + formatText("%02d:%02d", next.tm_hour, next.tm_min));
    setLabel(*m_foot, Spirit, std::to_string(officers().getCurOfficerSpiritAmount()));
    // With no renewals left, the caption stays and speaks of tomorrow, while the loop below hides
    // the button and the count.
    setLabel(*m_foot, Caption, Global::translate(left > 0 ? "dailyTaskFlushNow" : "dailyTaskFlushTomorrow"));
    setLabel(*m_foot, RenewalsLeft, Global::translate("flush_luck_card_count1", left));
    for (Part part : { Buttons, RenewalsLeft })
        m_foot->getChildByTag(part)->setVisible(left > 0);
}

Ref<Node> OfficerShopPage::createInfoNode(Object* item)
{
    // The values are tags in the layout and count on from Buttons, so Caption is 7 and ChipCount
    // 11. Inserting a name in the middle would shift all later ones to wrong nodes.
    enum Part { Picture = 2, Buttons = 6, Caption, Name, ChipSign, Description, ChipCount }; // nodes of officer_shop_prop_node.ccbi
    constexpr float pictureWidth = 92;
    Ref<OfficerShopProp> good(as<OfficerShopProp>(item));
    const bool isChips = good->getType() == OfficerShopProp::Chips;
    const RewardLook look = RewardLook::ofSid(good->getPropSid());
    Ref<Node> row = LayoutReader::read("officer_shop_prop_node.ccbi").root;
    setLabel(*row, Name, look.name + " x" + std::to_string(good->getNum()));
    if (!isChips)
        row->getChildByTag(Name)->setColor(Global::globalBlue);
    // The layout holds the nodes for both kinds of goods. Chips show a head and the progress
    // towards the officer, other goods a picture and a description.
    for (Part part : { Picture, Description })
        row->getChildByTag(part)->setVisible(!isChips);
    for (Part part : { ChipSign, ChipCount })
        row->getChildByTag(part)->setVisible(isChips);
    if (isChips) {
        Ref<Node> head = OfficerHead::create(good->getPropSid(), false);
        head->setPosition(7, -26);
        row->addChild(head);
        setLabel(*row, ChipCount, progressOf(good->getPropSid()));
    } else {
        look.picture({ row->getChildByTag<Sprite>(Picture) }, pictureWidth);
        setLabel(*row, Description, look.description);
    }
    showPrice(*row, *good);
    setLabel(*row, Caption, Global::translate(good->getIsCanBuy() ? "prop_buy" : "activity_recruit_have_buy"));
    auto* button = row->getChildByPath<MenuItemSprite>({ Buttons, 1 });
    button->setDisabledImage(GraySprite::createWithSpriteFrameName("menu_golden.png"));
    // Goods for gems stay enabled even when the player has too few, because ask() checks the gems
    // after the tap. Goods for spirit need the full amount: with 49 spirit, a price of 50 disables
    // the button.
    button->setEnabled(
        good->getIsCanBuy() && (good->getCostGem() > 0 || officers().getCurOfficerSpiritAmount() >= good->getCostOfficerShipMoney()));
    // The handler holds its own reference to the good, which therefore outlives a replacement of
    // the shop's array.
    button->setHandler([this, good](Object*) { buyOfficerShopProp(good); });
    return row;
}

void OfficerShopPage::showPrice(Node& row, const OfficerShopProp& good)
{
    enum Part { Spirit = 3, Gem, Price };
    const bool isForGems = good.getCostGem() > 0;
    // Only a price in spirit can turn red, and only while the good can still be bought. A sold
    // good keeps its white price however little spirit is left.
    const bool isTooDear = !isForGems && officers().getCurOfficerSpiritAmount() < good.getCostOfficerShipMoney();
    row.getChildByTag(Spirit)->setVisible(!isForGems);
    row.getChildByTag(Gem)->setVisible(isForGems);
    auto* price = row.getChildByTag<Label>(Price);
    price->setString(std::to_string(isForGems ? good.getCostGem() : good.getCostOfficerShipMoney()));
    price->setColor(isTooDear && good.getIsCanBuy() ? Global::globalRed : Color3 { 255, 255, 255 });
}

void OfficerShopPage::requestFlushOfficerShop()
{
    ask(Prices::otherOfficerGoods, "officer_shop_request_flush_tip", "buyQueueOK", [] { make<OfficerHandler>()->flashShopProp(); });
}

void OfficerShopPage::buyOfficerShopProp(const Ref<OfficerShopProp>& good)
{
    // The order copies the reference to the good, since it runs only when the player confirms,
    // long after this method has returned.
    auto order = [good] { make<OfficerHandler>()->buy(*good); };
    if (good->getCostGem() > 0)
        ask(good->getCostGem(), "officer_shop_request_buy_tip", "confirm", order);
    else if (officers().getCurOfficerSpiritAmount() >= good->getCostOfficerShipMoney())
        m_question
            = PromptDialogLayer::askIfAstray(Global::translate("officer_shop_sure"), "prop_buy", [order](Object*) { order(); }).get();
    else
        showDialog("coin is not enough");
}

// Asks before the player pays gems. The question closes when the goods change, since the answer is only meant for
// the goods that he sees.
void OfficerShopPage::ask(int price, const char* text, const char* button, std::function<void()> pay)
{
    // Without enough gems no question opens, and `pay` never runs.
    if (!Cashier::hasGems(price))
        return;
    auto question
        = PromptDialogLayer::create({}, Global::translate(text, price), { Global::translate(button), [pay](Object*) { pay(); }, nullptr });
    m_question = question.get();
    question->show();
}

void OfficerShopPage::closeQuestion()
{
    // The reference is weak, so a question that is already gone gives null here and nothing is
    // closed twice.
    if (Ref<PromptDialogLayer> question = m_question.lock())
        question->close();
    m_question = nullptr;
}
