/*
 * Lays out the choices as cells of equal width in a horizontal scroll view, each with a button, a
 * picture and a hidden mark. A tap only reports the sid through the callback; the mark moves when
 * mark is called, which also scrolls a newly marked cell into view.
 */
#include "scene/alliance/BannerPicker.h"

#include "decor/CCScrollMenu.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/MenuItemSprite.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float cellWidth = 95;
constexpr float leastStep = 108; // wide enough that the last visible choice is cut off if there are more, which tells the player to scroll

} // namespace

// If there are few choices, they share the whole width.
bool BannerPicker::init(Size size, const Looks& looks, const Chosen& chosen)
{
    setContentSize(size);
    auto container = Node::create();
    m_view = ScrollView::create(size, container);
    m_view->setDirection(ScrollDirection::Horizontal);
    addChild(m_view);
    // Three choices in a width of 600 get 200 each, and the first cell starts at 52.5. Ten would
    // get only 60, so they take 108 each and the container becomes 1080 wide. An empty map counts
    // as one choice here, which avoids a division by zero.
    float step = std::max(size.width / static_cast<float>(std::max<std::size_t>(looks.size(), 1)), leastStep);
    float x = (step - cellWidth) / 2;
    for (const auto& [sid, look] : looks) {
        Ref<Node> cell = createCell(sid, *look, chosen);
        cell->setPosition(x, (size.height - cell->getContentSize().height) / 2);
        container->addChild(cell);
        m_view->registerMenuRecursively(cell.get());
        x += step;
    }
    m_view->setContainerSize({ step * static_cast<float>(looks.size()), size.height });
    return true;
}

Ref<Node> BannerPicker::createCell(int sid, Node& look, const Chosen& chosen)
{
    constexpr float margin = 12;
    Size size { cellWidth, getContentSize().height - 4 };
    auto ground = [size](Color3 color) {
        auto slice = NineSlice::createWithSpriteFrameName("ty_di_kuang2.png");
        slice->setContentSize(size.width, size.height);
        slice->setColor(color);
        return slice;
    };
    auto cell = Node::create();
    cell->setContentSize(size);
    // The callback is copied, because the button is tapped long after the reference passed to init
    // has ended.
    auto item
        = MenuItemSprite::create(ground({ 255, 255, 255 }), ground({ 170, 170, 170 }), nullptr, [chosen, sid](Object*) { chosen(sid); });
    item->setPosition(size.width / 2, size.height / 2);
    auto menu = CCScrollMenu::createWithItem(item);
    cell->addChild(menu);

    Size picture = look.getContentSize();
    // The smaller ratio makes the picture fit both ways without distorting it. A picture 166 wide
    // may take 83 of the cell's 95, so its scale is at most 0.5. The picture needs a content size
    // other than zero.
    look.setScale(std::min((size.width - margin) / picture.width, (size.height - margin) / picture.height));
    look.setPosition(size.width / 2, size.height / 2);
    cell->addChild(Ref<Node>(&look), 1);

    auto mark = Sprite::createWithSpriteFrameName("ty_02.png");
    mark->setPosition(size.width - 18, 18);
    mark->setVisible(false);
    cell->addChild(mark, 2);
    m_marks[sid] = mark;
    return cell;
}

void BannerPicker::mark(int sid)
{
    for (const auto& [other, mark] : m_marks) {
        // Read before the visibility changes, so that marking the same choice again leaves the
        // player's scroll position alone. A sid without a cell clears the other marks and scrolls
        // nothing.
        bool wasMarked = mark->isVisible();
        mark->setVisible(other == sid);
        if (other == sid && !wasMarked)
            bringIntoView(*mark->getParent());
    }
}

void BannerPicker::bringIntoView(const Node& cell)
{
    float left = cell.getPositionX();
    // Moves the row no further than needed. With a view 300 wide and a cell at 432, the offset
    // must lie between -432 and -227: 0 becomes -227, while -300 stays. The view has to be at
    // least as wide as a cell, or the limits would be the wrong way round.
    float offset = std::clamp(m_view->getContentOffset().x, -left, getContentSize().width - left - cellWidth);
    m_view->setContentOffset({ offset, 0 });
}
