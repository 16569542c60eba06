/*
 * Draws a box with the chosen text and an arrow, and hangs a list of choices under it while it is
 * open. The box is the list's own producer: open wraps each choice in an object, the list hands
 * these to createInfoNode, and a tap on a row goes through choose and then close. Whether the list
 * is open rests on m_list alone, which open sets and close clears.
 */
#include "ui/DropDown.h"

#include "decor/BalancedLines.h"
#include "decor/CCScrollMenu.h"
#include "engine/base/Values.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Fonts.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float margin = 10;
constexpr float arrowSize = 30;
constexpr float rowHeight = 50;
constexpr float highest = 300;

Ref<NineSlice> createFrame(const char* picture, Size size)
{
    auto frame = NineSlice::createWithSpriteFrameName(picture);
    frame->setAnchorPoint(0, 0);
    frame->setContentSize(size.width, size.height);
    return frame;
}

} // namespace

bool DropDown::init(Size size, const std::string& hint, std::function<Choices()> choices, const std::string& emptyText)
{
    setContentSize(size);
    m_hint = hint;
    m_choices = std::move(choices);
    m_emptyText = emptyText;
    auto item = MenuItemSprite::create(
        createFrame("ty_di_kuang2.png", size), createFrame("ty_di_kuang2.png", size), nullptr, [this](Object*) { open(); });
    item->setAnchorPoint(0, 0);
    addChild(Menu::createWithItem(item));
    m_text = Label::create("", defaultFont, 22);
    m_text->setAnchorPoint(0, 0.5f);
    m_text->setPosition(margin, size.height / 2);
    addChild(m_text, 1);
    auto arrow = Sprite::createWithSpriteFrameName("ty_76.png");
    arrow->setScale(arrowSize / arrow->getContentSize().width);
    arrow->setPosition(size.width - margin - arrowSize / 2, size.height / 2);
    m_arrow = arrow;
    addChild(arrow, 1);
    // These calls need m_text and m_arrow, so they come last: clear writes the hint, and close
    // turns the arrow, as there is no list to remove yet.
    clear();
    close();
    return true;
}

void DropDown::choose(const Choice& choice)
{
    m_value = choice.value;
    // Undoes the scale that an earlier, longer text may have got from fit. A box 200 wide leaves
    // 200 - 30 - 30 = 140 points for the text.
    m_text->setScale(1);
    m_text->setString(choice.text);
    fit(*m_text, getContentSize().width - 3 * margin - arrowSize);
}

void DropDown::open()
{
    constexpr float everywhere = 4000;
    ListItems items;
    for (const Choice& choice : m_choices())
        items.push_back(make<Shared<Choice>>(choice));
    float width = getContentSize().width;
    constexpr std::size_t fewestRows = 2;
    // No choices still get the height of two rows, 2 * 50 + 20 = 120. Four give 220; six would
    // give 320, but are held at 300 and scroll.
    float height = std::min(static_cast<float>(std::max(items.size(), fewestRows)) * rowHeight + 2 * margin, highest);

    m_list = Node::create();
    m_list->setPosition(0, -height);
    auto outside = MenuItem::create([this](Object*) { close(); });
    outside->setContentSize(everywhere, everywhere);
    m_list->addChild(Menu::createWithItem(outside), -1);
    m_list->addChild(createFrame("ty_64.png", { width, height }));
    auto rows = BuildScrollView::create({ width, height - 2 * margin }, items, this, 0, {}, 0);
    rows->setPosition(0, margin);
    m_list->addChild(rows);
    if (items.empty())
        showEmpty({ width, height });
    addChild(m_list, 2);
    m_arrow->setRotation(0);
}

void DropDown::showEmpty(Size size) const
{
    auto text = Label::create(m_emptyText, defaultFont, 20, { size.width - 2 * margin, 0 });
    text->setPosition(size.width / 2, size.height / 2);
    m_list->addChild(text);
}

void DropDown::close()
{
    m_arrow->setRotation(180);
    // m_list is null before the node goes, so a repeated call only turns the arrow. The local
    // reference keeps the node alive until it is removed.
    if (Ref<Node> list = std::exchange(m_list, nullptr))
        list->removeFromParent();
}

Ref<Node> DropDown::createInfoNode(Object* item)
{
    const Choice& choice = as<Shared<Choice>>(item)->value;
    Size size { getContentSize().width, rowHeight };
    auto row = Node::create();
    row->setContentSize(size);
    // The handler has its own copy of the choice and uses it before close drops the list that
    // holds this row.
    auto tap = MenuItem::create([this, choice](Object*) {
        choose(choice);
        close();
    });
    tap->setContentSize(size.width, size.height);
    tap->setAnchorPoint(0, 0);
    row->addChild(CCScrollMenu::createWithItem(tap));
    auto text = Label::create(choice.text, defaultFont, 22);
    text->setPosition(size.width / 2, size.height / 2);
    fit(*text, size.width - 2 * margin);
    row->addChild(text, 1);
    return row;
}
