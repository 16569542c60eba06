/*
 * Sets up a row of four tabs from a layout and reports taps on them by index, 0 to 3. A tap only
 * calls the given function; the selection changes when the owner calls mark(), and badges change
 * through showBadge().
 */
#include "scene/FourTabs.h"

#include "decor/BalancedLines.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "scene/Tabs.h"
#include "ui/BobbingMark.h"

using namespace engine;

namespace {

// Nodes of four_tabs.ccbi
constexpr int menu = 5;
// The first tags of three rows of nodes, to which the tab's index is added: tab 2 has button 3,
// caption 13 and badge 23.
constexpr int firstTab = 1, firstCaption = 11, firstBadge = 21;
constexpr int count = 4;

} // namespace

bool FourTabs::init(const std::array<const char*, 4>& captions, std::function<void(int tab)> chosen)
{
    if (!Node::init())
        return false;
    m_root = LayoutReader::read("four_tabs.ccbi").root;
    setContentSize(m_root->getContentSize());
    addChild(m_root);
    for (int tab = 0; tab < count; ++tab) {
        constexpr float margin = 8;
        auto* button = m_root->getChildByPath<MenuItem>({ menu, firstTab + tab });
        // Captured by value, since the handler is called long after init() has returned.
        button->setHandler([tab, chosen](Object*) { chosen(tab); });
        auto* caption = m_root->getChildByTag<Label>(firstCaption + tab);
        caption->setString(Global::translate(captions[static_cast<std::size_t>(tab)]));
        // Comes after the text is set, as it is this text that has to fit the button's width less
        // 8.
        fit(*caption, button->getContentSize().width - margin);
        bobMark(m_root->getChildByTag(firstBadge + tab));
    }
    return true;
}

void FourTabs::mark(int tab)
{
    // Goes over all tabs, so that the one marked before loses its mark.
    for (int other = 0; other < count; ++other)
        markTab(*m_root->getChildByPath<MenuItem>({ menu, firstTab + other }), other == tab);
}

void FourTabs::showBadge(int tab, bool isShown) { m_root->getChildByTag(firstBadge + tab)->setVisible(isShown); }
