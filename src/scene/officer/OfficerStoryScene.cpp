/*
 * Shows an officer's card, name and description at the top of a screen and his story in a
 * scrolling list below. Both create() and open() lead to init(), which hands the list a single
 * text as its item; the list gets the row for it from createInfoNode(). The panel behind the list
 * is made last, because its height depends on that row.
 */
#include "scene/officer/OfficerStoryScene.h"

#include "classLoad/ClassLoader.h"
#include "decor/BalancedLines.h"
#include "dialogs/OnTop.h"
#include "engine/base/Values.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "scene/officer/OfficerCard.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<OfficerStoryScene> officerStoryScene("OfficerStoryScene");

// Nodes of officerStoryDesNode.ccbi
enum Part { Card = 1, Name, Description = 4, Plate };

// The margin separates the contents from the edges of the screen, the padding separates the story
// from the edges of its row.
constexpr float margin = 17;
constexpr float padding = 18;

} // namespace

bool OfficerStoryScene::init(const OfficerInfo& officer)
{
    constexpr float gap = 12;
    if (!PagedScreen::init("officer_story"))
        return false;
    Ref<Node> top = LayoutReader::read("officerStoryDesNode.ccbi").root;
    top->setPosition(margin, getContentSize().height - screenTitleHeight - gap - top->getContentSize().height);
    addChild(top);
    OfficerCard::setOfficerInfo(officer, *top->getChildByTag(Card), false);
    auto* name = top->getChildByTag<Label>(Name);
    name->setString(Global::translate(officer.getName()));
    fit(*name, 235);
    top->getChildByTag<NineSlice>(Plate)->setSpriteFrame(
        SpriteFrameCache::instance().get(OfficerCard::getOfficerNameBackSpriteName(officer.getQuality())));
    setLabel(*top, Description, Global::translate(officer.getDes()));

    ListItems story;
    story.push_back(make<String>(officer.getStoryDes()));
    // Leaves one margin below the list and one above it: with the top part at 500, the list is 466
    // high and reaches from 17 to 483.
    float room = top->getPositionY() - 2 * margin;
    auto list = BuildScrollView::create({ top->getContentSize().width, room }, story, this, 0, {}, 0);
    list->setPosition(margin, margin);
    addChild(list, 1);
    // The panel behind the story is only as high as the text, since most stories are short.
    auto ground = NineSlice::createWithSpriteFrameName("ty_82.png");
    // Hung by its upper left corner from the upper edge of the list, so a shorter panel ends
    // higher up instead of starting lower.
    ground->setAnchorPoint(0, 1);
    ground->setPosition(margin, margin + room);
    ground->setContentSize(list->getContentSize().width, std::min(list->getTotalNodeHeight(), room));
    // The list was added with order 1, so the panel lies behind it although it comes later.
    addChild(ground);
    return true;
}

void OfficerStoryScene::open(Object* parameter)
{
    auto* officer = as<OfficerInfo>(parameter);
    // Another kind of object, or null, opens nothing.
    if (officer && init(*officer))
        slideIn(zOnTop());
}

Ref<Node> OfficerStoryScene::createInfoNode(Object* item)
{
    // The item must be a String, as init() supplies it. The label has a fixed width and height 0,
    // so its height follows from the text, and the row's height from the label.
    float width = getContentSize().width - 2 * margin;
    auto text = Label::create(str_kit::replace(Global::translate(as<String>(item)->value), "#n", "\n"), "Helvetica", 25,
        { width - 2 * padding, 0 }, HorizontalAlignment::Left);
    text->setAnchorPoint(0, 0);
    text->setPosition(padding, padding);
    auto row = Node::create();
    row->setContentSize(width, text->getContentSize().height + 2 * padding);
    row->addChild(text);
    return row;
}
