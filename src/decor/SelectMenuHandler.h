#pragma once

#include "engine/widget/MenuItem.h"

#include <vector>

// Lets one of several menu items be the chosen one, as tabs do. An item's user object, where it is a
// node, is the page that shows while the item is chosen.
class SelectMenuHandler {
public:
    virtual ~SelectMenuHandler() = default;

    void addMenuItem(engine::MenuItem* item);
    virtual void choiceMenuItem(engine::MenuItem* chosen);
    // Null as long as none is chosen.
    engine::MenuItem* getSelectedMenuItem() const;

private:
    std::vector<engine::Ref<engine::MenuItem>> m_items;
};
