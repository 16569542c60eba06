#pragma once

#include "engine/widget/MenuItem.h"

#include <vector>

// Lets the player choose one of several buttons, as with tabs. If a button's user object is a node, that node is
// visible only while the button is chosen.
class SelectMenuHandler {
public:
    virtual ~SelectMenuHandler() = default;

    void addMenuItem(engine::MenuItem* item);
    virtual void choiceMenuItem(engine::MenuItem* chosen);
    // Returns null before the first choice.
    engine::MenuItem* getSelectedMenuItem() const;

private:
    std::vector<engine::Ref<engine::MenuItem>> m_items;
};
