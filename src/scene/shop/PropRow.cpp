/*
 * Builds and refreshes the rows of prop lists, and carries out what their buttons ask for. A row's
 * entry holds a kind and a sid; termsOf() finds the current price and limit for them in the
 * player's lists. Buying goes from buy(), which checks and asks, to pay(), which checks again and
 * sends the order that fits the kind. Using goes through use(), from a row or from the batch
 * popup. showRewards() then shows what the used props have brought.
 */
#include "scene/shop/PropRow.h"

#include "common/ItemSid.h"
#include "decor/GraySprite.h"
#include "dialogs/AwardPane.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/shop/Cashier.h"
#include "game/shop/PropHandler.h"
#include "kit/FindIn.h"
#include "sample/Factories.h"
#include "sample/prop/LimiteProp.h"
#include "sample/prop/NormalProp.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "scene/ClosesWithDay.h"
#include "scene/building/SpeedUp.h"
#include "scene/shop/BatchUseProp.h"
#include "scene/shop/Batch_use_officer.h"
#include "ui/SetLabel.h"
#include "ui/StrikeOut.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of PropNode.ccbi
constexpr int icon = 100;
constexpr int name = 101;
constexpr int description = 102;
constexpr int price = 103;
constexpr int owned = 105;
constexpr int buyArea = 107;
constexpr int useArea = 108;
constexpr int priceIcon = 110;
constexpr int saleMark = 111;
// The line through the usual price, the label of the lower price, and a node that is shown and
// hidden with them.
constexpr int saleNodes[] = { 201, 202, 203 };
constexpr int buyCaption = 104;
constexpr int useCaption = 109;
// The same tag as priceIcon, but this one is looked up inside useArea, so the two don't clash.
constexpr int batchCaption = 110;
constexpr int buttons = 1;
constexpr int useButton = 1, batchButton = 2;

constexpr float iconWidth = 92;
constexpr float besideButton = 294, wholeRow = 450; // widths of the description, beside a button and without one

// The sid must have a sample, since the pointer is used without a check; createInfoNode() makes no
// row for a sid that has none.
const Prop& sampleOf(int sid) { return *PropFactory::instance()->getSample<Prop>(sid); }

std::string nameOf(int sid) { return Global::translate(sampleOf(sid).getName()); }

struct Terms {
    int price = 0;
    int bought = 0;
    int most = 0; // how many the player can buy; 0 for any number
    bool isSoldOut() const { return most > 0 && bought >= most; }
};

// Limited and daily entries take price and limit from their offer. If the offer has left the
// player's list, the code falls through to the general price without a limit, so callers that sell
// must ask isOver() first.
Terms termsOf(const PropEntry& entry)
{
    Player& player = *Global::player;
    int usual = sampleOf(entry.sid).getGemCost();
    if (entry.kind == PropEntry::Limited)
        if (const LimiteProp* offer = findIn(player.getLimitePropList(), entry.sid, &Prop::getSid))
            return { usual, offer->getCurrrntCount(), offer->getMaxCount() };
    if (entry.kind == PropEntry::Daily)
        if (const Prop* offer = findIn(player.getDailyDiscountPropList(), entry.sid, &Prop::getSid))
            return { offer->getDiscountPrice(), offer->getDiscountCurrrntCount(), offer->getDiscountMaxCount() };
    // A limited prop keeps its usual price even if the same prop is on sale elsewhere.
    const NormalProp* onSale = entry.kind == PropEntry::Limited ? nullptr : findIn(player.getDiscountPropList(), entry.sid, &Prop::getSid);
    // The other fields stay 0, which means that any number can be bought.
    return { onSale ? onSale->getGemCost() : usual };
}

bool isOver(const PropEntry& entry)
{
    Player& player = *Global::player;
    return (entry.kind == PropEntry::Limited && !findIn(player.getLimitePropList(), entry.sid, &Prop::getSid))
        || (entry.kind == PropEntry::Daily && !findIn(player.getDailyDiscountPropList(), entry.sid, &Prop::getSid));
}

// Shows the price, and beside it the usual one if the prop is cheaper now.
void showPrice(Node& row, int sid, int gems)
{
    int usual = sampleOf(sid).getGemCost();
    row.getChildByTag(price)->setVisible(true);
    row.getChildByTag(priceIcon)->setVisible(true);
    // The label for the price keeps the usual one. If that is 100 and the prop now costs 80, the
    // 100 is struck out and 80 stands in saleNodes[1]; if both are 100, the line and the second
    // price are hidden.
    setLabel(row, price, std::to_string(usual));
    strikeOut(*row.getChildByTag(saleNodes[0]), *row.getChildByTag<Label>(price));
    for (int tag : { saleMark, saleNodes[0], saleNodes[1], saleNodes[2] })
        row.getChildByTag(tag)->setVisible(gems != usual);
    setLabel(row, saleNodes[1], std::to_string(gems));
}

} // namespace

Ref<Node> PropRow::createInfoNode(Object* item)
{
    Ref<PropEntry> entry(as<PropEntry>(item));
    if (!entry || !PropFactory::instance()->getSample<Prop>(entry->sid))
        return nullptr;
    Ref<Node> row = LayoutReader::read("PropNode.ccbi").root;
    const Prop& prop = sampleOf(entry->sid);
    setLabel(*row, name, nameOf(entry->sid));
    setLabel(*row, description, Global::translate(prop.getDescription()));
    setLabel(*row, { buyArea, buyCaption }, Global::translate(entry->kind == PropEntry::Supply ? "buyAndUse" : "prop_buy"));
    setLabel(*row, { useArea, useCaption }, Global::translate(entry->sid == ItemSid::chipBlank ? "officer_compound" : "use"));
    setLabel(*row, { useArea, batchCaption }, Global::translate("batch_use"));
    auto* picture = row->getChildByTag<Sprite>(icon);
    picture->setSpriteFrame(prop.getIcon());
    picture->setScale(iconWidth / std::max(picture->getContentSize().width, 1.f));
    auto* buyButton = row->getChildByPath<MenuItemSprite>({ buyArea, buttons, 1 });
    // Seen when flashNode() disables the button of an offer that is sold out.
    buyButton->setDisabledImage(GraySprite::createWithSpriteFrameName("menu_golden.png"));
    // The handlers hold the entry or its sid and not the screen, so they need nothing from the
    // object that made the row.
    buyButton->setHandler([entry](Object*) { buy(entry); });
    row->getChildByPath<MenuItem>({ useArea, buttons, useButton })->setHandler([sid = entry->sid](Object*) { use(sid, 1); });
    row->getChildByPath<MenuItem>({ useArea, buttons, batchButton })->setHandler([sid = entry->sid](Object*) { BatchUseProp::open(sid); });
    // All that depends on the player's state is set there, so a new row and a refreshed one look
    // the same.
    flashNode(entry.get(), row.get());
    return row;
}

// Finds the cell that already shows this entry. Kind and sid are compared instead of pointers,
// because a screen may make new entry objects each time it fills its list. The kind matters too:
// the same prop can be on offer both as limited and as daily, with different terms.
int PropRow::hasNode(Object* item, const Cells& cells)
{
    const auto* entry = as<PropEntry>(item);
    auto found = std::ranges::find_if(cells, [entry](const auto& cell) {
        const auto* other = as<PropEntry>(cell.second);
        return entry && other && other->kind == entry->kind && other->sid == entry->sid;
    });
    return found == cells.end() ? newCell : found->first;
}

void PropRow::flashNode(Object* item, Node* row)
{
    const auto& entry = *as<PropEntry>(item);
    int count = Global::player->getPropNum(entry.sid);
    const Prop& prop = sampleOf(entry.sid);
    Terms terms = termsOf(entry);
    // A supply is bought when the player has none and used when he has some, so its row changes
    // from one button to the other as the count leaves 0.
    bool isToUse = entry.kind == PropEntry::Owned || (entry.kind == PropEntry::Supply && count > 0);
    row->getChildByTag(buyArea)->setVisible(!isToUse);
    row->getChildByTag(useArea)->setVisible(isToUse && prop.isUseable());
    const bool hasButton = !isToUse || prop.isUseable();
    row->getChildByTag<Label>(description)->setDimensions({ hasButton ? besideButton : wholeRow, 0 });
    // A batch makes sense from two props on; with a single one the batch button and its caption
    // are hidden.
    bool isBatch = prop.getIsBatchUsel() && count > 1;
    row->getChildByPath({ useArea, buttons, batchButton })->setVisible(isBatch);
    row->getChildByPath({ useArea, batchCaption })->setVisible(isBatch);
    float middle = row->getContentSize().height / 2;
    // With two buttons the upper one moves 31 above the middle to make room; alone it stands in
    // the middle.
    float first = isBatch ? middle + 31 : middle;
    row->getChildByPath({ useArea, buttons, useButton })->setPositionY(first);
    row->getChildByPath({ useArea, useCaption })->setPositionY(first + 2);

    // A refreshed row may still show an earlier price, so all of these are hidden first, and
    // showPrice() brings back what applies.
    for (int tag : { price, priceIcon, saleMark, saleNodes[0], saleNodes[1], saleNodes[2] })
        row->getChildByTag(tag)->setVisible(false);
    if (!isToUse)
        showPrice(*row, entry.sid, terms.price);
    auto* counter = row->getChildByTag<Label>(owned);
    // With a limit of 5 and 2 bought the label shows these two numbers, in green until the limit
    // is reached and then in red. Without a limit it shows in white how many the player has.
    counter->setString(
        terms.most ? Global::translate("prop_limit", terms.bought, terms.most) : Global::translate("propHave") + std::to_string(count));
    counter->setColor(!terms.most ? Color3 { 255, 255, 255 } : terms.isSoldOut() ? Global::globalRed : Global::globalGreen);
    row->getChildByPath<MenuItem>({ buyArea, buttons, 1 })->setEnabled(!terms.isSoldOut());
}

void PropRow::buy(const Ref<PropEntry>& entry)
{
    if (MenuItem::isSecondTap && PromptDialogLayer::isOff(SpeedUp::Purchases)) // the first tap may have spent the gems
        return;
    if (isOver(*entry))
        return showDialog("offer_gone");
    bool usesIt = entry->kind == PropEntry::Supply;
    // An objection to using the prop stops only a supply, which is used at once; other props can
    // be bought now and used later.
    if (std::string objection = make<PropHandler>(entry->sid)->getObjection(); usesIt && !objection.empty())
        return PromptDialogLayer::tell(objection);
    // The price is fixed here, shown in the question and handed to pay(), which compares it with
    // the price at the time of the answer.
    int gems = termsOf(*entry).price;
    if (!Cashier::hasGems(gems))
        return;
    auto question = PromptDialogLayer::askUnlessOff(SpeedUp::Purchases,
        Global::translate(usesIt ? "island_sureBuyAndUse" : "prop_buy_tip", gems, nameOf(entry->sid)), usesIt ? "confirm" : "buy",
        [entry, gems](Object*) { pay(entry, gems); });
    // No question comes back if none was opened. One about a daily offer must not outlast the day
    // on which its price holds.
    if (question && entry->kind == PropEntry::Daily)
        closeWithDay(*question);
}

// Asks again if the price has changed while the question was open: nobody pays another price than the one that he has
// read.
void PropRow::pay(const Ref<PropEntry>& entry, int price)
{
    // If the player agreed to 80 and the price is now 100, buy() asks again with 100. If the offer
    // is gone, buy() tells him so and nothing is ordered.
    if (isOver(*entry) || termsOf(*entry).price != price)
        return buy(entry);
    auto order = make<PropHandler>(entry->sid);
    // The one in stock is used, so no gems are spent on another.
    if (entry->kind == PropEntry::Supply && Global::player->getPropNum(entry->sid) > 0) // one has come while the player was asked
        order->useProp(1);
    else if (entry->kind == PropEntry::Supply)
        order->buyAndUseProp();
    else if (entry->kind == PropEntry::Daily)
        order->buyDisountProp();
    else
        order->buyProp();
}

void PropRow::use(int sid, int count)
{
    if (Global::player->getPropNum(sid) == 0) // a quick tap before this one has used the last prop
        return;
    // The level is checked before the question, so the player isn't asked to confirm a use that
    // his level forbids.
    int level = sampleOf(sid).getLimitLevel();
    if (Global::player->getLevel() < level)
        return showDialog("prop_limitLevel", level);
    PromptDialogLayer::askIfAstray( // the next item takes the place of one that is used up
        Global::translate("use_sure", count, nameOf(sid)), "use", [sid, count](Object*) { make<PropHandler>(sid)->useProp(count); });
}

void PropRow::showRewards(int code, Object* object)
{
    // Shared by all screens, and weak so that it doesn't keep old rewards alive. The same object
    // passed in by a second screen is recognised here and ignored.
    static Weak<Object> shown;
    auto* rewards = as<AwardList>(object);
    if (!rewards || rewards->value.empty() || shown == object)
        return;
    shown = Weak<Object>(object); // several screens that call this function may be open, but the rewards show only once
    // Results of a batch go to the sorted list, those of a single use to the pane with pictures.
    if (code == PropHandler::eventBatchResult)
        return Batch_use_officer::open(rewards->value);
    if (code == PropHandler::eventResult)
        AwardPane::showPictures(rewards->value);
}
