#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/main/ShortcutNode.h"

#include <map>

// A column of shortcuts that folds out from under its button, in the order of the shortcuts' indices.
class ShortcutList : public engine::Node, public engine::SelectorResolver {
public:
    static constexpr int eventFolded = 2841; // changeI with 1 if the list is open now

    static engine::Ref<ShortcutList> create() { return engine::createNode<ShortcutList>(); }
    bool init() override;

    // Adds a shortcut, in place of the one with this index. If there was one, a folded list opens.
    void setShortcutNode(const engine::Ref<ShortcutNode>& node, int index);
    ShortcutNode* getNodeByName(std::string_view name) const;
    void removeShortNodeByIndex(int index);
    void removeShortNodeByNode(const ShortcutNode* node);

    void open();
    void close();
    bool getQuickListState() const; // true while the list is open

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void showButton(bool isOpen);

    std::map<int, engine::Ref<ShortcutNode>> m_nodes;
    engine::Ref<engine::Node> m_root;
};
