#pragma once

#include "engine/widget/MenuItemSprite.h"

#include <functional>
#include <vector>

// Pages within a page of a screen, under a row of small tabs. Each page is made when it is first shown.
//
//   auto pages = SubPages::create(size, { { "members", [](Size size) { return MemberList::create(size); } }, ... });
class SubPages : public engine::Node {
public:
    struct Page {
        const char* caption; // key of the caption's text
        std::function<engine::Ref<engine::Node>(engine::Size size)> make;
    };

    static engine::Ref<SubPages> create(engine::Size size, std::vector<Page> pages)
    {
        return engine::createNode<SubPages>(size, std::move(pages));
    }
    using Node::init;
    bool init(engine::Size size, std::vector<Page> pages);

    // Also shows or hides the chosen page, which thereby learns that the player looks at it again.
    void setVisible(bool isVisible) override;
    void choose(int page);
    int getPage() const { return m_page; }
    // Shows or hides the tab of a page that isn't for every player. If the player is on a page that gets hidden, the first page opens.
    void setOffered(int page, bool isOffered);
    void showMark(int page, bool isShown);

private:
    struct Entry {
        Page page;
        engine::Ref<engine::MenuItemSprite> tab;
        engine::Ref<engine::Node> shown; // the page's node; null until the player first opens the page
        bool isOffered = true;
        bool isMarked = false;
    };

    Entry& entry(int page) { return m_entries[static_cast<std::size_t>(page)]; }
    void arrange();
    void addTab(int page, float x, float width);

    std::vector<Entry> m_entries;
    int m_page = 0;
};
