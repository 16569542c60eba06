#pragma once

#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "ui/BuildScrollView.h"

#include <functional>
#include <map>

// A list that shows one page at a time, with buttons below it that turn the pages. They count from 1.
//
// Where all items are here, setItems shows them. Pages of the server come when they are first looked at:
//
//   m_list = PagedList::create(size, this, "no_person", [](int page) { make<RankHandler>()->getRank(page); });
//   m_list->load();
//   ...
//   m_list->takePage(page, pages, players); // as the answer comes
class PagedList : public engine::Node {
public:
    using Ask = std::function<void(int page)>;

    static engine::Ref<PagedList> create(engine::Size size, ScrollViewContentProducer* producer, const std::string& emptyText, Ask ask = {})
    {
        return engine::createNode<PagedList>(size, producer, emptyText, std::move(ask));
    }
    using Node::init;
    bool init(engine::Size size, ScrollViewContentProducer* producer, const std::string& emptyText, Ask ask);

    // The page and the place in it stay, as far as they still are there.
    void setItems(const ListItems& items);
    // Asks for the page that shows, unless it is here.
    void load() { turnTo(m_page); }
    // No pages at all: nothing to show.
    void takePage(int page, int pages, const ListItems& items);
    // What the server has told so far counts no more. The same page is asked for.
    void reload();
    // The same, but what is here shows until the answer comes.
    void refresh();
    // For what changes all the time: each page is asked for whenever it is turned to.
    void setKeepsPages(bool keepsPages) { m_keepsPages = keepsPages; }
    void turnTo(int page);
    // For what never has more than one page: no buttons, and the list has their room.
    void setSinglePage();
    // Changes what is here, and shows it so.
    void update(const std::function<void(engine::Object& item)>& change);

    int getPage() const { return m_page; }
    // Beside the buttons, there is room for more.
    static constexpr float footHeight = 64;
    // One to the right of them
    void setFootButton(const char* picture, const char* pressed, const std::string& caption, std::function<void()> tapped);
    void removeFootButton();

private:
    static constexpr int pageLength = 20;

    void addList(float bottom);
    engine::Ref<engine::MenuItem> bindButton(engine::Node& foot, int tag, const char* picture, int step);
    bool isHere(int page) const;
    void show(int page);

    engine::Weak<ScrollViewContentProducer> m_producer;
    Ask m_ask;
    bool m_keepsPages = true;
    bool m_isOld = false; // what is here
    std::map<int, ListItems> m_pages; // that are here
    int m_page = 1;
    int m_count = 1;
    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::Node> m_emptySign;
    engine::Ref<engine::Node> m_foot;
    engine::Ref<engine::Label> m_number;
    engine::Ref<engine::MenuItem> m_back;
    engine::Ref<engine::MenuItem> m_next;
    engine::Ref<engine::Node> m_footMenu;
};
