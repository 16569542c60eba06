/*
 * Marks one of a list of buttons as chosen without storing the choice: getSelectedMenuItem reads
 * it back from the buttons' own selected state.
 */
#include "decor/SelectMenuHandler.h"

#include <algorithm>

using namespace engine;

void SelectMenuHandler::addMenuItem(MenuItem* item)
{
    if (item && std::find(m_items.begin(), m_items.end(), Ref<MenuItem>(item)) == m_items.end())
        m_items.emplace_back(item);
}

void SelectMenuHandler::choiceMenuItem(MenuItem* chosen)
{
    // If chosen is null or isn't in the list, no button matches: all are enabled and unselected,
    // and their pages are hidden.
    for (const Ref<MenuItem>& item : m_items) {
        bool isChosen = item.get() == chosen;
        item->setEnabled(!isChosen); // the chosen button can't be pressed again
        if (isChosen)
            item->selected();
        else
            item->unselected();
        if (auto* page = item->getUserObject<Node>())
            page->setVisible(isChosen);
    }
}

MenuItem* SelectMenuHandler::getSelectedMenuItem() const
{
    auto found = std::find_if(m_items.rbegin(), m_items.rend(), [](const Ref<MenuItem>& item) { return item->isSelected(); });
    return found == m_items.rend() ? nullptr : found->get();
}
