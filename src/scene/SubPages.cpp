/*
 * Keeps several pages in one area and shows one of them, chosen by a row of tabs. An entry holds
 * what is known about its page, so the tabs can be thrown away and rebuilt whenever the set of
 * offered pages changes. The page nodes stay: they are made at the first choice and afterwards
 * only shown or hidden. Pages are addressed by their index in the list given to init(), whether or
 * not they have a tab.
 */
#include "scene/SubPages.h"

#include "decor/BalancedLines.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/Menu.h"
#include "game/core/Global.h"
#include "scene/Tabs.h"
#include "ui/BobbingMark.h"
#include "ui/ListPlace.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float tabHeight = 50;
constexpr float gap = 6;
constexpr int menuTag = 1;
constexpr int markTag = 2;

} // namespace

bool SubPages::init(Size size, std::vector<Page> pages)
{
    setContentSize(size);
    auto menu = Menu::create();
    addChild(menu, 1, menuTag);
    for (Page& page : pages)
        m_entries.push_back({ std::move(page), nullptr, nullptr });
    // The tabs come first, so that choose() finds them to mark. It also opens page 0 at once, so
    // the list must hold at least one page.
    arrange();
    choose(0);
    return true;
}

// Places the tabs of the offered pages side by side, all equally wide.
void SubPages::arrange()
{
    auto count = static_cast<float>(std::ranges::count(m_entries, true, &Entry::isOffered));
    // The tabs and the gaps between them fill listWidth exactly. If that were 594, three tabs
    // would each be (594 + 6) / 3 - 6 = 194 wide, and 3 * 194 + 2 * 6 = 594.
    float width = (listWidth + gap) / count - gap;
    float x = (getContentSize().width - listWidth) / 2;
    for (int page = 0; page < static_cast<int>(m_entries.size()); ++page) {
        // Emptying the entry matters for a page that is no longer offered: choose() and showMark()
        // take a null tab to mean that there is none.
        if (Ref<MenuItemSprite> old = std::exchange(entry(page).tab, nullptr))
            old->removeFromParent();
        if (entry(page).isOffered) {
            addTab(page, x, width);
            x += width + gap;
        }
    }
}

void SubPages::addTab(int page, float x, float width)
{
    auto image = [width](const char* frame) {
        auto slice = NineSlice::createWithSpriteFrameName(frame);
        slice->setContentSize(width, tabHeight);
        return slice;
    };
    auto tab = MenuItemSprite::create(
        image("page_tab_small.png"), image("page_tab_small_s.png"), nullptr, [this, page](Object*) { choose(page); });
    tab->setPosition(x + width / 2, getContentSize().height - tabHeight / 2 - gap);
    auto caption = Label::create(Global::translate(entry(page).page.caption), Global::globalDefaultFontBold, 20);
    fit(*caption, width - 2 * gap);
    caption->setPosition(width / 2, tabHeight / 2);
    tab->addChild(caption, 1);
    auto mark = Sprite::createWithSpriteFrameName("hud_mark.png");
    mark->setScale(0.7f);
    mark->setPosition(width - 10, tabHeight - 3);
    mark->setVisible(entry(page).isMarked);
    bobMark(mark.get());
    tab->addChild(mark, 2, markTag);
    // A rebuilt tab knows nothing of its predecessor, so its pressed look and its mark are
    // restored from m_page and isMarked.
    markTab(*tab, page == m_page);
    getChildByTag(menuTag)->addChild(tab);
    entry(page).tab = tab;
}

void SubPages::setVisible(bool isVisible)
{
    Node::setVisible(isVisible);
    // Only the chosen page follows, since the others have to stay hidden when the whole comes
    // back. The list is still empty before init() has filled it.
    if (!m_entries.empty() && entry(m_page).shown)
        entry(m_page).shown->setVisible(isVisible);
}

void SubPages::choose(int page)
{
    m_page = page;
    if (!entry(page).shown) {
        Size size = getContentSize();
        // The page gets what the tab row leaves: of a height of 600, 600 - 50 - 2 * 6 = 538.
        entry(page).shown = entry(page).page.make({ size.width, size.height - tabHeight - 2 * gap });
        addChild(entry(page).shown);
    }
    for (Entry& other : m_entries) {
        bool isChosen = &other == &entry(page);
        if (other.tab)
            markTab(*other.tab, isChosen);
        if (other.shown)
            other.shown->setVisible(isChosen);
    }
}

void SubPages::setOffered(int page, bool isOffered)
{
    if (std::exchange(entry(page).isOffered, isOffered) == isOffered)
        return;
    // If the page being hidden is the open one, no tab is marked after this, until choose(0) marks
    // the first.
    arrange();
    if (!isOffered && m_page == page)
        choose(0);
}

void SubPages::showMark(int page, bool isShown)
{
    entry(page).isMarked = isShown;
    if (entry(page).tab)
        entry(page).tab->getChildByTag(markTag)->setVisible(isShown);
}
