#pragma once

#include "engine/base/Object.h"

namespace engine {
class Node;
}

// The screen from which the player asks for something. Once he leaves it, the answer opens nothing any more:
//
//   ask(name, [asker = Asker()](const Card& card) {
//       if (asker.isThere())
//           show(card);
//   });
class Asker {
public:
    Asker(); // what he looks at now, whatever pane, tip or dialog lies over it: those go by themselves
    bool isThere() const;

private:
    engine::Weak<engine::Node> m_screen;
    float m_height = 0;
};
