/*
 * Fills a scrolling grid with a card for each kind of officer of the chosen quality. A tab calls
 * rarity(), which builds a new list, and the list gets its cells from createInfoNode(). flush()
 * keeps the list and hands it the kinds of m_quality again, so that a dark card can turn normal
 * once the player knows the officer.
 */
#include "scene/officer/OfficerFAQNode.h"

#include "decor/BalancedLines.h"
#include "dialogs/OnTop.h"
#include "engine/base/Values.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/officer/OfficerSystem.h"
#include "scene/officer/OfficerCard.h"
#include "scene/officer/OfficerPictrueInfoScene.h"

using namespace engine;

namespace {

// Nodes of officerHeadNode.ccbi
enum Part { Card = 1, Name, AreaMenu = 8, Plate = 12 };

constexpr float captionHeight = 36;

ListItems kindsOf(int quality)
{
    ListItems kinds;
    for (int sid : OfficerSystem::getTheOfficerRarityArray(quality))
        kinds.push_back(make<Integer>(sid));
    return kinds;
}

} // namespace

bool OfficerFAQNode::init(Size size)
{
    if (!Node::init())
        return false;
    setContentSize(size);
    // Tabs count from 0 and qualities from 1, so tab 2 shows quality 3.
    m_tabs = FourTabs::create({ "rarity_1", "rarity_2", "rarity_3", "rarity_4" }, [this](int tab) { rarity(tab + 1); });
    m_tabs->setPosition(0, size.height - m_tabs->getContentSize().height);
    addChild(m_tabs);
    auto caption = Label::create(Global::translate("check_officer_info"), "Helvetica", 20);
    caption->setPosition(size.width / 2, captionHeight / 2);
    caption->setColor({ 188, 214, 230 });
    addChild(caption);
    // Comes after the tabs are placed, because rarity() measures the list from their position.
    rarity(1);
    return true;
}

void OfficerFAQNode::rarity(int quality)
{
    constexpr int columns = 3;
    m_quality = quality;
    m_tabs->mark(quality - 1);
    if (m_list)
        m_list->removeFromParent();
    // The list fills the room between caption and tabs, less a gap of 8: with the tabs at 600 it
    // is 556 high and ends at 592.
    Size size { getContentSize().width, m_tabs->getPositionY() - captionHeight - 8 };
    m_list = BuildScrollView::create(true, columns, size, kindsOf(quality), this, 10, {}, 3);
    m_list->setPosition(0, captionHeight);
    addChild(m_list);
}

void OfficerFAQNode::flush() { m_list->reset(kindsOf(m_quality), this); }

Ref<Node> OfficerFAQNode::createInfoNode(Object* item)
{
    int sid = as<Integer>(item)->value;
    // The guide shows kinds, not the player's own officers, so each is built afresh with rank 1
    // and level 1.
    Ref<OfficerInfo> officer = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(sid, 1, 1);
    Ref<Node> cell = LayoutReader::read("officerHeadNode.ccbi").root;
    OfficerCard::setOfficerInfo(*officer, *cell->getChildByTag(Card), false);
    showKnown(*cell->getChildByTag(Card), OfficerSystem::instance().isInFieldGuide(sid));
    cell->getChildByTag<NineSlice>(Plate)->setSpriteFrame(
        SpriteFrameCache::instance().get(OfficerCard::getOfficerNameBackSpriteName(officer->getQuality())));
    auto* name = cell->getChildByTag<Label>(Name);
    name->setString(Global::translate(officer->getName()));
    fit(*name, 170);
    auto* area = cell->getChildByPath<MenuItem>({ AreaMenu, 1 });
    area->setContentSize(cell->getContentSize());
    // The handler keeps the sid, not the officer, and creates the detail screen only on a tap.
    area->setHandler([sid](Object*) { OfficerPictrueInfoScene::create(sid)->show(zOnTop()); });
    return cell;
}

void OfficerFAQNode::showKnown(const Node& card, bool isKnown)
{
    constexpr int portrait = 1, ground = 10;
    card.getChildByTag(portrait)->setColor(isKnown ? Color3 { 255, 255, 255 } : Color3 { 0, 0, 0 });
    card.getChildByTag(ground)->setColor(isKnown ? Color3 { 255, 255, 255 } : Color3 { 110, 110, 110 });
}
