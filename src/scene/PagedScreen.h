#pragma once

#include "scene/SlidingScreen.h"
#include "ui/BuildScrollView.h"

#include <vector>

// A full screen with a title and up to three pages. Each page is made when it is first shown.
class PagedScreen : public SlidingScreen {
public:
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

protected:
    enum Page { FirstPage, SecondPage, ThirdPage };

    // Title and captions are keys of texts. A screen without captions has one page and no tabs.
    bool init(const std::string& title, const std::vector<const char*>& captions = {});
    void setTitle(const std::string& text);
    void setCaptions(const std::vector<const char*>& captions);
    virtual engine::Ref<engine::Node> makePage(Page) { return nullptr; }
    void setPage(Page page, const engine::Ref<engine::Node>& node);
    // Adds a list that fills a screen without tabs.
    engine::Ref<BuildScrollView> addList(const ListItems& items, ScrollViewContentProducer* producer);
    virtual void choose(Page page);
    Page getPage() const { return m_page; }
    engine::Node* getTab(Page page) const;
    void showMark(Page page, bool isShown);
    // The room for a page, below the title and the tabs.
    engine::Size pageSize() const;
    engine::Size pageSizeWithMargins() const { return { getContentSize().width, getContentSize().height - headHeight }; }

    static constexpr float headHeight = 124; // height of the title and the tabs together
    static constexpr float tabsHeight = 54;

private:
    engine::Ref<engine::Node> m_pages[3];
    Page m_page = FirstPage;
};
