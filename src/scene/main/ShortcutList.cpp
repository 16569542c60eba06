/*
 * Keeps the shortcuts in a map sorted by index and slides them out from the list's button and
 * back. Whether the list is open is not stored: it is read from the visibility of the close
 * button, so showButton() is what changes the state. open() and close() give each row a new motion
 * and then send eventFolded, which therefore goes out as the motion starts and not when it ends.
 */
#include "scene/main/ShortcutList.h"

#include "engine/action/Actions.h"
#include "engine/action/Curves.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "game/guide/GuideManager.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of shortcutList.ccbi
constexpr int buttons = 9;
constexpr int openButton = 4;
constexpr int closeButton = 5;
constexpr int foldTag = 6; // tag of the action that moves a row
constexpr float rowDistance = 80;
constexpr float firstRow = 75; // distance from the list's button to the first row
constexpr float speed = 1500; // points a second by which the rows slide
constexpr float overshoot = 25;

void runFold(ShortcutNode& row, const ActionRef& motion)
{
    // Without this, a list opened in the middle of closing would have two motions pulling at each
    // row, and the old one would still hide it at its end.
    row.stopActionByTag(foldTag);
    motion->setTag(foldTag);
    row.runAction(motion);
}

} // namespace

bool ShortcutList::init()
{
    if (!Node::init())
        return false;
    m_root = LayoutReader::read("shortcutList.ccbi", this).root;
    addChild(m_root, 100);
    showButton(false);
    return true;
}

MenuItem::Handler ShortcutList::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "open", { this, &ShortcutList::open } }, { "close", { this, &ShortcutList::close } } });
}

void ShortcutList::showButton(bool isOpen)
{
    m_root->getChildByPath({ buttons, openButton })->setVisible(!isOpen);
    m_root->getChildByPath({ buttons, closeButton })->setVisible(isOpen);
}

bool ShortcutList::getQuickListState() const { return m_root->getChildByPath({ buttons, closeButton })->isVisible(); }

void ShortcutList::setShortcutNode(const Ref<ShortcutNode>& node, int index)
{
    // Has to be asked before the removal, which erases the entry.
    bool isReplaced = m_nodes.contains(index);
    removeShortNodeByIndex(index);
    m_nodes[index] = node;
    bool isOpen = getQuickListState();
    node->setEnable(isOpen);
    node->setVisible(isOpen);
    addChild(node);
    if (isReplaced && !isOpen)
        open();
}

ShortcutNode* ShortcutList::getNodeByName(std::string_view name) const
{
    auto found = std::ranges::find_if(m_nodes, [&](const auto& entry) { return entry.second->getName() == name; });
    return found == m_nodes.end() ? nullptr : found->second.get();
}

void ShortcutList::removeShortNodeByIndex(int index)
{
    if (auto found = m_nodes.find(index); found != m_nodes.end()) {
        found->second->removeFromParent();
        m_nodes.erase(found);
    }
}

void ShortcutList::removeShortNodeByNode(const ShortcutNode* node)
{
    auto found = std::ranges::find_if(m_nodes, [&](const auto& entry) { return entry.second == node; });
    if (found != m_nodes.end())
        removeShortNodeByIndex(found->first);
}

void ShortcutList::open()
{
    // While this check fails, the list stays folded and no event is sent, also when
    // setShortcutNode() asks for the opening.
    if (!GuideManager::checkGuide())
        return;
    showButton(true);
    int position = 0;
    int below = static_cast<int>(m_nodes.size());
    for (auto& [index, row] : m_nodes) {
        // The lowest row starts first, so the rows don't run into each other. With three rows the
        // delays are 0.08, 0.04 and 0 seconds, and the distances 75, 155 and 235.
        --below;
        float distance = firstRow + rowDistance * static_cast<float>(position++);
        row->setEnable(true);
        row->setVisible(true);
        // The moves are relative, so each row has to start from the button, wherever an
        // interrupted motion left it.
        row->setPosition(0, 0);
        runFold(*row,
            sequence(delay(0.04f * static_cast<float>(below)), moveBy(distance / speed, { 0, -distance }),
                easeSineOut(moveBy(0.1f, { 0, -overshoot })), moveBy(0.1f, { 0, overshoot })));
    }
    Global::globalListenerList->changeI(nullptr, eventFolded, 1);
}

void ShortcutList::close()
{
    showButton(false);
    int count = static_cast<int>(m_nodes.size());
    // Lower rows dip further before they return. Three rows give a step of 35 / 3 = 11 and dips of
    // 2, 13 and 24 points. An empty list must not divide by zero.
    int step = count ? 35 / count : 0;
    for (auto& [index, row] : m_nodes) {
        row->setEnable(false);
        // Open rows have a negative y, hence the minus sign: from -155 the way back takes 155 /
        // 1500, about 0.1 seconds.
        runFold(
            *row, sequence(moveBy(0.2f, { 0, static_cast<float>(count-- * step - 35) }), moveTo(-row->getPositionY() / speed, {}), hide()));
    }
    Global::globalListenerList->changeI(nullptr, eventFolded, 0);
}
