#pragma once

#include "engine/widget/MenuItemSprite.h"

#include <functional>
#include <vector>

// Pages within a page of a screen, under a row of small tabs. Each is made when it is first shown.
//
//   auto pages = SubPages::create(size, { { "members", [](Size size) { return MemberList::create(size); } }, ... });
class SubPages : public engine::Node {
public:
    struct Page {
        const char* caption; // a text's key
        std::function<engine::Ref<engine::Node>(engine::Size size)> make;
    };

    static engine::Ref<SubPages> create(engine::Size size, std::vector<Page> pages)
    {
        return engine::createNode<SubPages>(size, std::move(pages));
    }
    using Node::init;
    bool init(engine::Size size, std::vector<Page> pages);

    void setVisible(bool isVisible) override; // of the page that is chosen, too, so that it knows that it is looked at again
    void choose(int page);
    int getPage() const { return m_page; }
    // Those that aren't for this player. One that he looks at gives way to the first.
    void setOffered(int page, bool isOffered);
    // That something waits there
    void showMark(int page, bool isShown);

private:
    struct Entry {
        Page page;
        engine::Ref<engine::MenuItemSprite> tab;
        engine::Ref<engine::Node> shown; // null until it is chosen
        bool isOffered = true;
        bool isMarked = false;
    };

    Entry& entry(int page) { return m_entries[static_cast<std::size_t>(page)]; }
    void arrange();
    void addTab(int page, float x, float width);

    std::vector<Entry> m_entries;
    int m_page = 0;
};
