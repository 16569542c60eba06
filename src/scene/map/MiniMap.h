#pragma once

#include "engine/widget/MenuItem.h"

#include <functional>
#include <map>

namespace engine {
class Array;
}
class PreviewIsland;

// A small map of the whole sea that shows the player's home, the view and the bosses. It slides down from the upper
// edge.
class MiniMap {
public:
    // `panel` has the marker of the view as its child with the tag 2.
    MiniMap(engine::Node& panel, engine::MenuItem& button, std::function<void(int cell)> jump);

    void toggle();
    void close(); // hides the map at once, without sliding
    bool isOpen() const { return m_isOpen; }
    void showView(int cell);
    static void askForBosses(); // the answers come to `showBosses`
    // Whether the map is open, and a change of this island can mean that a boss has come or gone.
    bool isChangedBy(const PreviewIsland& island) const;
    // The list of world bosses replaces all bosses shown so far; other lists are added.
    void showBosses(const engine::Array& bosses, bool areWorldBosses);

private:
    void setOpen(bool isOpen);

    engine::Node& m_panel;
    engine::MenuItem& m_button;
    std::function<void(int cell)> m_jump;
    engine::Ref<engine::Node> m_home;
    std::map<int, engine::Ref<engine::Node>> m_bosses;
    bool m_isOpen = false;
};
