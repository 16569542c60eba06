#pragma once

#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "ui/BuildScrollView.h"

#include <functional>
#include <map>

// A list that shows one page at a time, with buttons below it that turn the pages. Pages count from 1.
//
// Where the game has all items already, setItems shows them. Where the server sends single pages, the list asks for a page when
// the player first turns to it:
//
//   m_list = PagedList::create(size, this, "no_person", [](int page) { make<RankHandler>()->getRank(page); });
//   m_list->load();
//   ...
//   m_list->takePage(page, pages, players); // as the answer comes
class PagedList : public engine::Node {
public:
    // Nodes of page_turner.ccbi
    enum TurnerPart { TurnerMenu = 1, TurnerText };
    enum TurnerButton { Back = 1, Next };

    using Ask = std::function<void(int page)>;

    static engine::Ref<PagedList> create(engine::Size size, ScrollViewContentProducer* producer, const std::string& emptyText, Ask ask = {})
    {
        return engine::createNode<PagedList>(size, producer, emptyText, std::move(ask));
    }
    using Node::init;
    bool init(engine::Size size, ScrollViewContentProducer* producer, const std::string& emptyText, Ask ask);

    // Replaces all items. The list stays on its page and at its scroll position, as far as both still exist.
    void setItems(const ListItems& items);
    // Asks the server for the page that shows, unless the list has that page already.
    void load();
    // Shows a page that the server has sent. If the number of pages is 0, the list is empty.
    void takePage(int page, int pages, const ListItems& items);
    // Forgets all pages that the server has sent, and asks for the current page again.
    void reload();
    // Asks for the current page again. Until the answer comes, the list shows the old pages.
    void refresh();
    // False for content that changes all the time: the list then asks the server whenever the player turns to a page.
    void setKeepsPages(bool keepsPages) { m_keepsPages = keepsPages; }
    void turnTo(int page); // shows the page from its top on
    // Shows all items on one page, without the buttons that turn pages. The list gets their room, except for a foot of this height.
    void setSinglePage(float foot = 0);
    // Changes each item that the list has, and shows the current page anew.
    void updateItems(const std::function<void(engine::Object& item)>& change);

    int getPage() const { return m_page; }
    // height of the row with the buttons that turn the pages
    static constexpr float footHeight = 64;
    // Puts a button to the right of those that turn the pages, in place of an earlier one.
    void setFootButton(const char* picture, const char* pressed, const std::string& caption, std::function<void()> tapped);
    void removeFootButton();

private:
    static constexpr int pageLength = 20;

    void addList(float bottom);
    engine::Ref<engine::MenuItem> bindButton(engine::Node& foot, int tag, const char* picture, int step);
    bool isHere(int page) const;
    void show(int page);
    void showTop();

    engine::Weak<ScrollViewContentProducer> m_producer;
    Ask m_ask;
    bool m_keepsPages = true;
    int m_refreshed = 0; // the page that refresh() has asked for; m_pages is shown only until the answer comes
    std::map<int, ListItems> m_pages; // pages that the list has already, by number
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
