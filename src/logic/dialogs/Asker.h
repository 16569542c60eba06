#pragma once

#include "engine/base/Object.h"

namespace engine {
class Node;
}

// Remembers the screen from which the player asks for something. Once he leaves that screen, the answer opens nothing any more:
//
//   ask(name, [asker = Asker()](const Card& card) {
//       if (asker.isThere())
//           show(card);
//   });
class Asker {
public:
    // Takes the topmost screen. Panes, tips and dialogs over that screen don't count, since they close by themselves.
    Asker();
    bool isThere() const;

private:
    engine::Weak<engine::Node> m_screen;
};

// Whether the player has left a screen, or is about to. The node is the screen itself or a page of it, which needs no Asker for its
// own questions.
bool isLeft(const engine::Node& page);
