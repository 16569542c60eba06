/*
 * Runs a sliding screen with up to three tabs and one page for each. A tap reaches choose()
 * through the handler named in the layout; choose() has makePage() build the page at first use,
 * keeps it in m_pages and afterwards only switches which page is visible. The layout must be
 * loaded before the other methods are called, since they find tabs, captions and marks by tag
 * under m_root.
 */
#include "scene/PagedScreen.h"

#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "scene/Tabs.h"
#include "ui/BobbingMark.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of produceScene.ccbi
constexpr int titleBar = 2;
constexpr int titleTag = 3;
constexpr int tabMenu = 10;
// The nodes of a page are found by adding its index to these three numbers. Index 2 has tab 13,
// caption 8 and mark 33.
constexpr int firstTab = 11;
constexpr int firstCaption = 6;
constexpr int firstMark = 31;

} // namespace

bool PagedScreen::init()
{
    if (!SlidingScreen::init("produceScene.ccbi"))
        return false;
    // An empty list hides all three tabs and their captions until setCaptions() is called with
    // real ones.
    setCaptions({});
    return true;
}

bool PagedScreen::init(const std::string& title, const std::vector<const char*>& captions)
{
    // The qualified call runs the init() of this class even if a subclass overrides it.
    if (!PagedScreen::init())
        return false;
    setTitle(Global::translate(title));
    setCaptions(captions);
    return true;
}

MenuItem::Handler PagedScreen::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The names must match those in the layout exactly, since they are all that ties a tab to its
    // page.
    return handlerNamed(name,
        { { "close", { this, &PagedScreen::close } }, { "choiceBuilding", [this](Object*) { choose(FirstPage); } },
            { "choiceProduce", [this](Object*) { choose(SecondPage); } }, { "choiceProcess", [this](Object*) { choose(ThirdPage); } } });
}

void PagedScreen::setTitle(const std::string& text) { setLabel(*m_root, { titleBar, titleTag }, text); }

void PagedScreen::setCaptions(const std::vector<const char*>& captions)
{
    // Three tabs share the width. Two tabs stand in the middle, with the same distance.
    const float distance = getContentSize().width / 3;
    // At a width of 600 the distance is 200. Three tabs then stand at 100, 300 and 500, two at 200
    // and 400, and a single one at 300.
    const float first = (getContentSize().width - distance * (static_cast<float>(captions.size()) - 1)) / 2;
    for (int page = 0; page < 3; ++page) {
        bool isUsed = page < static_cast<int>(captions.size());
        float x = first + static_cast<float>(page) * distance;
        auto* caption = m_root->getChildByTag<Label>(firstCaption + page);
        for (Node* node : { m_root->getChildByPath({ tabMenu, firstTab + page }), static_cast<Node*>(caption) }) {
            node->setVisible(isUsed);
            node->setPositionX(x);
        }
        // The mark moves along with its tab, 80 points right of it. Whether it is visible is left
        // to showMark().
        m_root->getChildByTag(firstMark + page)->setPositionX(x + 80);
        if (isUsed)
            caption->setString(Global::translate(captions[static_cast<std::size_t>(page)]));
    }
}

void PagedScreen::showMark(Page page, bool isShown)
{
    Node* mark = m_root->getChildByTag(firstMark + page);
    mark->setVisible(isShown);
    bobMark(mark);
}

Node* PagedScreen::getTab(Page page) const { return m_root->getChildByPath({ tabMenu, firstTab + page }); }

void PagedScreen::setPage(Page page, const Ref<Node>& node)
{
    m_pages[page] = node;
    if (node)
        addChild(node);
}

Ref<BuildScrollView> PagedScreen::addList(const ListItems& items, ScrollViewContentProducer* producer)
{
    constexpr float margin = 12;
    // The margin is taken off twice, once below the list and once between the list and the title.
    auto list = BuildScrollView::create({ listWidth, getContentSize().height - screenTitleHeight - 2 * margin }, items, producer, 6);
    list->setPosition(listLeft, margin);
    addChild(list);
    return list;
}

void PagedScreen::choose(Page page)
{
    m_page = page;
    // If makePage() returns null, the place stays empty, and the next tap on this tab calls it
    // again.
    if (!m_pages[page])
        setPage(page, makePage(page));
    for (int other = 0; other < 3; ++other) {
        // The loop goes over all three tabs, not just the old and the new one, so it needs no
        // record of which page showed before. Pages that haven't been built yet are skipped.
        markTab(*m_root->getChildByPath<MenuItem>({ tabMenu, firstTab + other }), other == page);
        if (m_pages[other])
            m_pages[other]->setVisible(other == page);
    }
}

// The height leaves out the head and 12 points more: a screen 960 high gives 948 less headHeight.
Size PagedScreen::pageSize() const { return { listWidth, getContentSize().height - headHeight - 12 }; }
