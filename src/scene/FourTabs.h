#pragma once

#include "engine/scene/Node.h"

#include <array>
#include <functional>

// Four tabs in a row, 606 points wide. The screen that shows them calls mark() for the chosen tab.
class FourTabs : public engine::Node {
public:
    // The captions are keys of texts.
    static engine::Ref<FourTabs> create(const std::array<const char*, 4>& captions, std::function<void(int tab)> chosen)
    {
        return engine::createNode<FourTabs>(captions, std::move(chosen));
    }
    using Node::init;
    bool init(const std::array<const char*, 4>& captions, std::function<void(int tab)> chosen);
    void mark(int tab);
    void showBadge(int tab, bool isShown);

private:
    engine::Ref<engine::Node> m_root;
};
