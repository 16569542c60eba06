#pragma once

namespace engine {
class Node;
}

// The z order in which a new child of the running scene lies above all that is open there, but below dialogs and tips.
int zOnTop();

// By a page or a panel
bool isMainScreenCovered();

// The page, panel or main screen that the player looks at, without regard to panes, tips and dialogs over it
engine::Node* screenOnTop();
