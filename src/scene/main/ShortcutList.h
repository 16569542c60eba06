#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/main/ShortcutNode.h"

#include <map>

// A column of shortcuts that folds out from under its button, in the order of their indices.
class ShortcutList : public engine::Node, public engine::SelectorResolver {
public:
    static constexpr int eventFolded = 2841; // changeI: 1 where the list is open now

    static engine::Ref<ShortcutList> create() { return engine::createNode<ShortcutList>(); }
    bool init() override;

    // Takes the place of the one with that index. Into a folded list it comes with the next opening.
    void setShortcutNode(const engine::Ref<ShortcutNode>& node, int index);
    ShortcutNode* getNodeByName(std::string_view name) const;
    void removeShortNodeByIndex(int index);
    void removeShortNodeByNode(const ShortcutNode* node);

    void open();
    void close();
    bool getQuickListState() const; // open

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void showButton(bool isOpen);

    std::map<int, engine::Ref<ShortcutNode>> m_nodes;
    engine::Ref<engine::Node> m_root;
};
