/*
 * Computes one colour for the moment t and paints the target's tree with it.
 */
#include "decor/CCActionColor.h"

#include "decor/ColoredTree.h"

using namespace engine;

void CCActionColor::updateChildren(float t, Node* node)
{
    // The difference is signed, so channels can fall too: 200 to 100 gives 150 at t = 0.5.
    auto between
        = [t](int start, int end) { return static_cast<std::uint8_t>(static_cast<float>(start) + static_cast<float>(end - start) * t); };
    const Color3 color { between(m_start.red, m_end.red), between(m_start.green, m_end.green), between(m_start.blue, m_end.blue) };
    auto paint = [color](Node& colored) { colored.setColor(color); };
    forEachColored(node, paint, SKIP, SKIP_CHILD);
}
