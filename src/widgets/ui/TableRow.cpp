/*
 * Builds table rows from a shared layout document. init puts the labels into the document's root,
 * and addButton, onTap and addPicture hang further nodes below that same root, so init has to come
 * first. The two menus are found by their tags and the texts by consecutive tags, so getTexts and
 * setTextColor need no list of labels. createHead places captions by the same columns as the rows,
 * and addTable sets such a head above a list that takes the remaining height.
 */
#include "ui/TableRow.h"

#include "decor/BalancedLines.h"
#include "engine/base/Translation.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "ui/BuildScrollView.h"
#include "ui/ListPlace.h"
#include "ui/PressedPicture.h"

#include <algorithm>

using namespace engine;

namespace {

// RowMenu and ButtonMenu must be the tags of two children of the root in table_row.ccbi. Texts
// count up from FirstText, so columns[2] has tag 12.
enum Tag { RowMenu = 1, ButtonMenu, FirstText = 10 };
constexpr float gap = 8;

void addText(Node& parent, const TableRow::Column& column, const std::string& text, float size, Color3 color, int tag)
{
    auto label = Label::create(text, defaultFont, size);
    label->setColor(color);
    label->setAnchorPoint(column.isCentered ? 0.5f : 0, 0.5f);
    label->setPosition(column.x, parent.getContentSize().height / 2);
    fit(*label, column.width);
    parent.addChild(label, 1, tag);
}

} // namespace

bool TableRow::init(const Columns& columns, const std::vector<std::string>& texts)
{
    constexpr float size = 22;
    constexpr Color3 white { 255, 255, 255 };
    m_root = LayoutReader::read("table_row.ccbi").root;
    setContentSize(m_root->getContentSize());
    addChild(m_root);
    // The shorter list decides: three columns with two texts give two labels, which leaves the
    // last column free for addPicture.
    for (std::size_t i = 0; i < std::min(columns.size(), texts.size()); ++i)
        addText(*m_root, columns[i], texts[i], size, white, FirstText + static_cast<int>(i));
    return true;
}

Ref<Node> TableRow::createHead(const Columns& columns)
{
    constexpr Size headSize { listWidth, 30 };
    constexpr float size = 19;
    constexpr Color3 blue { 147, 205, 221 };
    auto head = Node::create();
    head->setContentSize(headSize);
    for (const Column& column : columns)
        if (column.caption)
            addText(*head, column, translated(column.caption), size, blue, noTag);
    return head;
}

Ref<BuildScrollView> TableRow::addTable(Node& place, const Columns& columns, const ListItems& items, ScrollViewContentProducer* producer)
{
    Size size = place.getContentSize();
    Ref<Node> head = createHead(columns);
    // The head is 30 high, so in a place of height 400 the list gets 370 and the head starts at y
    // = 370.
    size.height -= head->getContentSize().height;
    head->setPosition(0, size.height);
    place.addChild(head);
    auto list = BuildScrollView::create(size, items, producer, 6, {}, 3);
    place.addChild(list);
    return list;
}

void TableRow::addButton(const std::string& picture, const std::string& caption, std::function<void()> tapped)
{
    auto button = MenuItemSprite::create(Sprite::createWithSpriteFrameName(picture), pressedPicture(picture, 150), nullptr,
        [tapped = std::move(tapped)](Object*) { tapped(); });
    Size size = button->getContentSize();
    // With m_right at 594, a button 100 wide has its centre at 544, and the next button ends at
    // 594 - 100 - 8 = 486.
    button->setPosition(m_right - size.width / 2, getContentSize().height / 2);
    m_root->getChildByTag(ButtonMenu)->addChild(button);
    m_right -= size.width + gap;
    if (caption.empty())
        return;
    auto label = Label::create(caption, defaultFontBold, 19);
    fit(*label, size.width - 2 * gap);
    label->setPosition(size.width / 2, size.height / 2 + 2);
    button->addChild(label, 1);
}

void TableRow::onTap(std::function<void()> tapped)
{
    auto area = BuildScrollView::createMenuItem(this);
    area->setHandler([tapped = std::move(tapped)](Object*) { tapped(); });
    m_root->getChildByTag(RowMenu)->addChild(area);
}

void TableRow::addPicture(const Column& column, const std::string& frame)
{
    auto picture = Sprite::createWithSpriteFrameName(frame);
    picture->setPosition(column.x, getContentSize().height / 2);
    m_root->addChild(picture, 1);
}

void TableRow::setTextColor(Color3 color)
{
    for (Label* text : getTexts())
        text->setColor(color);
}

std::vector<Label*> TableRow::getTexts() const
{
    std::vector<Label*> texts;
    // Ends at the first tag that has no label, so the tags must stay without gaps. Pictures get no
    // tag and don't turn up here.
    for (int tag = FirstText; auto* text = m_root->getChildByTag<Label>(tag); ++tag)
        texts.push_back(text);
    return texts;
}
