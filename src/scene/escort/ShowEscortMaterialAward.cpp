/*
 * Turns the result of a finished escort into one scrolling list and fits the panel to its length.
 * open accepts the result and init strings together headings, awards and losses as objects of
 * different types. The list then asks createInfoNode for each row, which chooses the look by the
 * object's type. A loss has a button that replays the fight, from a report at hand or from one
 * fetched first.
 */
#include "scene/escort/ShowEscortMaterialAward.h"

#include "classLoad/ClassLoader.h"
#include "decor/BalancedLines.h"
#include "decor/GraySprite.h"
#include "dialogs/Asker.h"
#include "dialogs/AwardPane.h"
#include "dialogs/OnTop.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/battle/FightManager.h"
#include "game/escort/ChargeDartDataManager.h"
#include "game/mail/EmailHandler.h"

using namespace engine;

namespace {

Delegating<ShowEscortMaterialAward> showEscortMaterialAward("ShowEscortMaterialAward");

// Nodes of escortMaterial_showAward_node.ccbi
constexpr int frame = 1;
constexpr int titleLabel = 2;
constexpr int listPlace = 3;
constexpr int closeMenu = 4;

// Nodes of escortMaterial_showAward_item.ccbi
constexpr int nameLabel = 1;
constexpr int replayMenu = 2;
constexpr Size rowSize { 500, 46 };

Ref<Node> centred(const Ref<Node>& content)
{
    auto row = Node::create();
    // The row is as wide as the list but only as high as its content, so rows of different heights
    // can follow each other.
    row->setContentSize(rowSize.width, content->getContentSize().height);
    content->setAnchorPoint(0.5f, 0);
    content->setPosition(rowSize.width / 2, 0);
    row->addChild(content);
    return row;
}

void replay(Email& report)
{
    // Prepares the battle data from which the arrays in the next line are taken, so the order
    // matters.
    report.resetAndReadBattlePlayData();
    FightManager::instance()->init(report.getPlayerInfoArray(), report.getFightEventArray(), report.getAwardInfoArray());
}

} // namespace

void ShowEscortMaterialAward::open(Object* result)
{
    auto* own = as<ChargeDartResult>(result);
    // An object of another type or a layout that fails to load leaves the popup unshown.
    if (own && init(*own))
        show(zOnTop());
}

bool ShowEscortMaterialAward::init(const ChargeDartResult& result)
{
    constexpr float spare = 120; // height of the panel above and below the list
    if (!PopupScreen::init("escortMaterial_showAward_node.ccbi"))
        return false;
    ListItems items(AwardObj::asObjects(result.awards));
    // The list reads: award heading, awards, loss heading, then either the line that nobody has
    // plundered or one entry for each loss.
    items.insert(items.begin(), make<String>(Global::translate("World_boss_award_title")));
    items.push_back(make<String>(Global::translate("escort_loss_result")));
    if (result.losses.empty())
        items.push_back(make<String>(Global::translate("escort_loss_nobody")));
    for (const Ref<ChargeDartLoss>& loss : result.losses)
        items.push_back(loss);
    Node* place = part({ listPlace });
    auto list = BuildScrollView::create(place->getContentSize(), items, this, 6, {}, 0);
    float height = std::min(list->getTotalNodeHeight(), place->getContentSize().height);
    // Lowers a list that doesn't fill its place. With a place of 300 and rows of 180 it goes to
    // -120, so that its top edge lies at 180, where the shortened panel expects it.
    list->setPosition(0, height - place->getContentSize().height);
    place->addChild(list);
    Size size { m_root->getContentSize().width, height + spare };
    // Needs the old height, so it is computed before the root is resized. Title and close button
    // move down by the same amount as the panel's upper edge.
    float removed = m_root->getContentSize().height - size.height;
    for (Node* node : { part({ titleLabel }), part({ closeMenu, 1 }) })
        node->setPositionY(node->getPositionY() - removed);
    m_root->setContentSize(size);
    part({ frame })->setContentSize(part({ frame })->getContentSize().width, size.height);
    part({ frame })->setPositionY(size.height / 2);
    return true;
}

Ref<Node> ShowEscortMaterialAward::createInfoNode(Object* item)
{
    if (auto* award = as<AwardItem>(item)) {
        Ref<Node> row = AwardPane::createRow(award->value);
        row->getChildByTag(AwardPane::Name)->setColor(Global::globalBlue);
        return centred(row);
    }
    if (auto* text = as<String>(item)) {
        auto label = Label::create(text->value, Global::globalDefaultFontBold, 21);
        label->setColor({ 255, 224, 138 });
        return centred(label);
    }
    // init puts in just awards, texts and losses, so what is left here is a loss. A new kind of
    // item would need its own branch above.
    auto* loss = as<ChargeDartLoss>(item);
    Ref<Node> row = LayoutReader::read("escortMaterial_showAward_item.ccbi").root;
    auto* name = row->getChildByTag<Label>(nameLabel);
    name->setString(loss->name);
    // Leaves 170 points of the row for the button; a longer name is fitted into the rest.
    fit(*name, row->getContentSize().width - 170);
    auto* button = row->getChildByPath<MenuItemSprite>({ replayMenu, 1 });
    button->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_101.png"));
    // An id of 0 stands for a loss without a report, so there is nothing to replay.
    button->setEnabled(loss->mailId != 0);
    button->setHandler([id = loss->mailId](Object*) { playFightReport(id); });
    return row;
}

void ShowEscortMaterialAward::playFightReport(int mailId)
{
    Ref<Email> report = ChargeDartDataManager::instance().getFightReportByEmailID(mailId);
    // A report that is known but lacks its battle data is fetched just like an unknown one.
    if (report && report->getHasBattlePlayData())
        replay(*report);
    else
        make<EmailHandler>()->getFightReport(mailId, [asker = Asker()](const Ref<Email>& shared) {
            // The answer can come late, and a replay shouldn't start once the one who asked for it
            // has gone.
            if (asker.isThere())
                replay(*shared);
        });
}
