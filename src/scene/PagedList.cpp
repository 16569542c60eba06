/*
 * Shows one page of items at a time out of m_pages, and asks through m_ask for pages that aren't
 * there. load() and turnTo() try the stored pages first; an answer comes in through takePage(),
 * which stores it and normally shows it. setItems() instead cuts a complete list into pages. All
 * these paths end in show(), the only place that changes m_page, which brings the list, the
 * number, the empty sign and the buttons in line with it.
 */
#include "scene/PagedList.h"

#include "decor/BalancedLines.h"
#include "decor/GraySprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/Menu.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/Questions.h"
#include "scene/EmptySign.h"
#include "ui/ListScroll.h"

#include <algorithm>

using namespace engine;

bool PagedList::init(Size size, ScrollViewContentProducer* producer, const std::string& emptyText, Ask ask)
{
    setContentSize(size);
    m_producer = producer;
    m_ask = std::move(ask);
    // addList() reads the content size and m_producer, so both must be set before.
    addList(footHeight);
    m_emptySign = addEmptySign(*this, emptyText, { size.width / 2, footHeight + (size.height - footHeight) * 0.6f });
    m_emptySign->setVisible(false);
    m_foot = LayoutReader::read("page_turner.ccbi").root;
    m_foot->setPosition(size.width / 2, footHeight / 2);
    addChild(m_foot);
    m_number = m_foot->getChildByTag<Label>(TurnerText);
    m_back = bindButton(*m_foot, Back, "left_page_1.png", -1);
    m_next = bindButton(*m_foot, Next, "right_page_1.png", 1);
    return true;
}

void PagedList::addList(float bottom)
{
    Size size = getContentSize();
    m_list = BuildScrollView::create({ size.width, size.height - bottom }, {}, m_producer.get(), 6, {}, 3);
    m_list->setPosition(0, bottom);
    addChild(m_list);
}

void PagedList::setSinglePage(float foot)
{
    // Without a parent, the foot also tells setItems() to make a single page. The members still
    // hold its label and buttons, so show() can go on setting them. The new list is empty until
    // the next show().
    m_foot->removeFromParent();
    m_list->removeFromParent();
    addList(foot);
}

Ref<MenuItem> PagedList::bindButton(Node& foot, int tag, const char* picture, int step)
{
    auto* button = foot.getChildByPath<MenuItemSprite>({ TurnerMenu, tag });
    button->setDisabledImage(GraySprite::createWithSpriteFrameName(picture));
    // The target is worked out at the tap, from the page that shows then. The button stays
    // disabled until show() knows whether there is a page to turn to.
    button->setHandler([this, step](Object*) { turnTo(m_page + step); });
    button->setEnabled(false);
    return button;
}

void PagedList::setItems(const ListItems& items)
{
    m_pages.clear();
    // 45 items give (45 + 19) / 20 = 3 pages. No items give 0, which is raised to 1, so that there
    // is an empty page to show.
    m_count = m_foot->getParent() ? std::max((static_cast<int>(items.size()) + pageLength - 1) / pageLength, 1) : 1;
    for (int page = 1; page <= m_count; ++page) {
        auto begin = items.begin() + (page - 1) * pageLength;
        // The last page takes what is left, here items 40 to 44. A single page takes everything,
        // however long.
        auto end = page == m_count ? items.end() : begin + pageLength;
        m_pages[page].assign(begin, end);
    }
    // If page 4 was showing and only 3 pages remain, the list falls back to page 3.
    show(std::min(m_page, m_count));
}

void PagedList::takePage(int page, int pages, const ListItems& items)
{
    const int refreshed = std::exchange(m_refreshed, 0);
    // Say refresh() asked for page 2 and the player then turned to page 3, which was stored. The
    // answer for page 2 is dropped, and page 3 is asked for instead.
    if (refreshed == page && page != m_page) // the player has turned to another page meanwhile
        return quietly([this] { refresh(); });
    m_count = std::max(pages, 1);
    // After a refresh the other stored pages are out of date too, so they go before the new one is
    // stored.
    if (refreshed || !m_keepsPages)
        m_pages.clear();
    m_pages[page] = items;
    // The last page has become empty, and the server doesn't count it any more.
    if (page > m_count)
        turnTo(m_count);
    else
        show(page);
}

void PagedList::reload()
{
    m_pages.clear();
    load();
}

void PagedList::refresh()
{
    if (!m_ask)
        return;
    // The page is noted before the question goes out, so that takePage() can tell the answer to a
    // refresh from that to a turned page.
    m_refreshed = m_page;
    m_ask(m_page);
}

// Whether the list can show a page without asking the server. An empty page doesn't count, since it may have items by now.
bool PagedList::isHere(int page) const
{
    auto found = m_pages.find(page);
    return found != m_pages.end() && (!m_ask || !found->second.empty());
}

void PagedList::load()
{
    if (isHere(m_page))
        show(m_page);
    else if (m_ask)
        m_ask(m_page);
}

void PagedList::turnTo(int page)
{
    // Pages outside 1 to m_count are ignored, so callers may pass the neighbour of the first or
    // last page.
    if (page < 1 || page > m_count)
        return;
    if (isHere(page)) {
        show(page);
        showTop();
    } else if (m_ask)
        m_ask(page);
}

void PagedList::updateItems(const std::function<void(Object& item)>& change)
{
    // The items are changed in place, so others who hold the same objects see the change as well.
    for (const auto& [page, items] : m_pages)
        for (const Ref<Object>& item : items)
            change(*item);
    // show() would add an empty page if the current one weren't stored, and isHere() might then
    // take it for a real one.
    if (m_pages.contains(m_page))
        show(m_page);
}

void PagedList::show(int page)
{
    // The old number is compared as it is replaced. Only a different page scrolls to the top; the
    // same page keeps its position.
    bool isOther = std::exchange(m_page, page) != page;
    const ListItems& items = m_pages[page];
    // The producer is held weakly. Once it is gone, the rows stay as they are, and only the sign,
    // number and buttons are updated.
    if (ScrollViewContentProducer* producer = m_producer.get())
        m_list->reset(items, producer);
    if (isOther)
        showTop();
    m_emptySign->setVisible(items.empty());
    m_number->setString(std::to_string(m_page) + " / " + std::to_string(m_count));
    m_back->setEnabled(m_page > 1);
    m_next->setEnabled(m_page < m_count);
}

void PagedList::showTop() { scrollToTop(*m_list); }

void PagedList::setFootButton(const char* picture, const char* pressed, const std::string& caption, std::function<void()> tapped)
{
    constexpr float scale = 0.85f, margin = 20;
    removeFootButton();
    auto button = MenuItemSprite::create(Sprite::createWithSpriteFrameName(picture), Sprite::createWithSpriteFrameName(pressed), nullptr,
        [tapped = std::move(tapped)](Object*) { tapped(); });
    Size size = button->getContentSize();
    auto label = Label::create(caption, Global::globalDefaultFontBold, 23);
    // The label lies inside the button, so it is measured in the button's size before scaling.
    fit(*label, size.width - margin);
    label->setPosition(size.width / 2, size.height / 2 + 2);
    button->addChild(label, 1);
    button->setScale(scale);
    // The scaled half width puts the button's right edge on that of the list: a picture 200 wide
    // has its centre 85 points from the edge.
    button->setPosition(getContentSize().width - scale * size.width / 2, footHeight / 2);
    m_footMenu = Menu::createWithItem(button);
    addChild(m_footMenu);
}

void PagedList::removeFootButton()
{
    if (Ref<Node> menu = std::exchange(m_footMenu, nullptr))
        menu->removeFromParent();
}
