#pragma once

#include "engine/widget/MenuItem.h"

#include <functional>
#include <map>

namespace engine {
class Array;
}
class PreviewIsland;

// The whole sea in small: where home and the view are, and where bosses are. It slides out from under the upper edge.
class MiniMap {
public:
    // The panel has the marker of the view as its child 2.
    MiniMap(engine::Node& panel, engine::MenuItem& button, std::function<void(int cell)> jump);

    void toggle();
    void close(); // at once
    bool isOpen() const { return m_isOpen; }
    void showView(int cell);
    static void askForBosses(); // showBosses gets them
    // Whether a boss comes to this island of which there is news, or has gone from there
    bool isChangedBy(const PreviewIsland& island) const;
    // World bosses take the place of all bosses before.
    void showBosses(const engine::Array& bosses, bool areWorldBosses);

private:
    void setOpen(bool isOpen);

    engine::Node& m_panel;
    engine::MenuItem& m_button;
    std::function<void(int cell)> m_jump;
    engine::Ref<engine::Node> m_home;
    std::map<int, engine::Ref<engine::Node>> m_bosses; // by cell
    bool m_isOpen = false;
};
