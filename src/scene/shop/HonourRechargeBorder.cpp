/*
 * Shows the honour coins that the player owns and four packs of them for sale. open() fills in the
 * texts and prepares a row for each pack, whose button pays through Cashier. The amount owned is
 * refreshed when resources change or the player's data is replaced. showInfo() lays a scrollable
 * panel of questions and answers over the scene.
 */
#include "scene/shop/HonourRechargeBorder.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/GlassPane.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/OnTop.h"
#include "dialogs/ZOrder.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/login/LoginHandle.h"
#include "game/shop/Cashier.h"
#include "kit/str_kit.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/shop/exchangeGemBorder.h"
#include "ui/ScrollArea.h"

using namespace engine;

namespace {

constexpr int tiers = 4;
// The rows of the packs have the tags 11 to 14, so tier 2 is in row 13.
constexpr int firstTier = 11;
enum Part { Title = 1, Hint = 3, Owned, ExchangeCaption }; // nodes of honour_buyHonourCoin_scene.ccbi
enum PackPart { BuyMenu = 2, Name, Amount, Price, Picture }; // nodes of honourPack.ccbi

Delegating<HonourRechargeBorder> honourRechargeBorder("HonourRechargeBorder");

} // namespace

void HonourRechargeBorder::open(Object*)
{
    if (!init("honour_buyHonourCoin_scene.ccbi"))
        return;
    setText({ Title }, Global::translate("honour_buy_honour_coin"));
    setText({ Hint }, Global::translate("honour_buy_tip"));
    setText({ ExchangeCaption }, Global::translate("honour_exchange_gem"));
    for (int tier = 0; tier < tiers; ++tier)
        initHonourInfoNode(tier);
    showCoins();
    show(zOnTop(), Motion::Zoom);
}

void HonourRechargeBorder::initHonourInfoNode(int tier)
{
    Ref<GemInfoItem> pack = GemProducts::honourPack(tier);
    int row = firstTier + tier;
    // Tiers count from 0, but the text keys and pictures count from 1: tier 0 takes
    // honorCoin_buyGearName_1 and coin_pack_1.png.
    setText({ row, Name }, Global::translate("honorCoin_buyGearName_" + std::to_string(tier + 1)));
    setText({ row, Amount }, Global::translate("honour_buy_HonourCoinNum", pack->amountText));
    setText({ row, Price }, Cashier::instance()->priceOf(*pack));
    root().getChildByPath<Sprite>({ row, Picture })->setSpriteFrame("coin_pack_" + std::to_string(tier + 1) + ".png");
    // The handler holds its own reference to the pack, which keeps it alive after this method
    // returns.
    root().getChildByPath<MenuItem>({ row, BuyMenu, 1 })->setHandler([pack](Object*) { Cashier::instance()->pay(pack); });
}

MenuItem::Handler HonourRechargeBorder::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &HonourRechargeBorder::close } }, { "showInfo", { this, &HonourRechargeBorder::showInfo } },
            { "exchangeGem", { this, &HonourRechargeBorder::exchangeGem } } });
}

void HonourRechargeBorder::showCoins() { setText({ Owned }, str_kit::getLongNumString(Global::player->getHonourCoinNum())); }

void HonourRechargeBorder::exchangeGem() { exchangeGemBorder::open(); }

void HonourRechargeBorder::change(Object*, int code)
{
    if (code == Island::eventResources || code == LoginHandle::eventPlayerReplaced)
        showCoins();
}

// Works in two passes, since the labels are placed from the top down and the total height is known
// only when all of them have been made.
void HonourRechargeBorder::showInfo()
{
    constexpr int questions = 5;
    constexpr float width = 460;
    constexpr float margin = 30;
    std::vector<std::pair<Ref<Label>, float>> paragraphs; // each label, with the room below it
    float height = 0;
    auto add = [&](const std::string& key, const char* font, float size, Color3 color, float space) {
        // Only the width is fixed; the height is read back from the finished label, as it depends
        // on the translated text.
        auto label = Label::create(Global::translate(key), font, size, { width, 0 }, HorizontalAlignment::Left);
        label->setColor(color);
        height += label->getContentSize().height + space;
        paragraphs.emplace_back(label, space);
    };
    add("honorCoin_title", "Helvetica-Bold", 28, { 255, 224, 138 }, 20);
    for (int question = 1; question <= questions; ++question) {
        add("honorCoin_subTitle_" + std::to_string(question), "Helvetica-Bold", 22, Global::globalBlue, 6);
        add("honorCoin_subBody_" + std::to_string(question), "Helvetica", 20, { 214, 228, 238 }, 18);
    }
    auto text = Node::create();
    text->setContentSize(width, height);
    // Here height turns from the total into the top edge of the next label. With labels 30 and 26
    // high and spaces of 20 and 6, the total is 82: the first label hangs from 82, the second from
    // 32, and 0 is left.
    for (const auto& [label, space] : paragraphs) {
        label->setAnchorPoint(0, 1);
        label->setPosition(0, height);
        height -= label->getContentSize().height + space;
        text->addChild(label);
    }
    // The panel adds a margin above and below the area. If the form is 960 high, the area may take
    // 840 and the panel 900, which leaves 30 free at the top and at the bottom.
    auto area = createScrollArea(text, getContentSize().height - 4 * margin);
    Size size { width + 2 * margin, area->getContentSize().height + 2 * margin };
    auto panel = Node::create();
    panel->setContentSize(size);
    panel->setAnchorPoint(0.5f, 0.5f);
    panel->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    auto ground = NineSlice::createWithSpriteFrameName("tip_border_480.png", { 40, 40, 40, 40 });
    ground->setContentSize(size);
    ground->setAnchorPoint(0, 0);
    panel->addChild(ground);
    area->setPosition(margin, margin);
    panel->addChild(area);
    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    pane->addChild(panel);
    // The pane belongs to the running scene and not to this form, so ZOrder::dialogs ranks it
    // among the scene's own children.
    Director::instance().getRunningScene()->addChild(pane, ZOrder::dialogs);
    NodeTranslator::transZoomIn(panel.get());
}
