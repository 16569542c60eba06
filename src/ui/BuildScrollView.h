#pragma once

#include "client/TimerEvent.h"
#include "decor/ScrollView.h"
#include "engine/layout/SelectorResolver.h"
#include "engine/widget/MenuItemSprite.h"
#include "ui/ScrollViewContentProducer.h"

#include <optional>

// What a list shows: a vector of objects of any class.
class ListItems : public std::vector<engine::Ref<engine::Object>> {
public:
    ListItems() = default;
    template <class T>
    ListItems(const std::vector<engine::Ref<T>>& items)
        : vector(items.begin(), items.end())
    {
    }
};

class BuildScrollViewDelegate {
public:
    virtual ~BuildScrollViewDelegate() = default;
    virtual void buildScrollViewDidScroll(BuildScrollView*) { }
    virtual void showInfoCallFunc(BuildScrollView*) { } // a cell has opened
    virtual void closeInfo(BuildScrollView*) { } // a cell has closed
    virtual void closeInfo1(BuildScrollView*) { } // a cell begins to close, in a list that is taller than its view
};

// The game's list: cells, made by a producer, one below the other or in a grid.
//
// What it relies on in a cell, by tags: 9 is a menu, and its item 1001 what a tap hits (createMenuItem makes
// it). Without a handler of the screen's own a tap opens the cell's detail part. For that the cell has an
// indicator, 4, with 5 for the closed and 4 for the open state.
//
// A lazy list makes its cells a batch at a time.
class BuildScrollView : public engine::Node,
                        public engine::SelectorResolver,
                        public engine::ScrollViewDelegate,
                        public client::TimerListener {
public:
    // Lengths are design points, times milliseconds.
    static engine::Ref<BuildScrollView> create(engine::Size size, const ListItems& items, ScrollViewContentProducer* producer,
        int offsetY = 20, engine::MenuItem::Handler handler = {}, int initOffsetY = 10, bool isLazy = false, int currentLoadIndex = 10,
        int loadNodeCount = 10, int intervalTime = 100, int firstDelay = 500);
    // A grid.
    static engine::Ref<BuildScrollView> create(bool isRows, int perNum, engine::Size size, const ListItems& items,
        ScrollViewContentProducer* producer, int offsetY = 20, engine::MenuItem::Handler handler = {}, int initOffsetY = 10,
        bool isLazy = false, int currentLoadIndex = 10, int loadNodeCount = 10, int intervalTime = 100, int firstDelay = 500);
    ~BuildScrollView() override;

    // Shows other items, or the same anew. Rows in sight keep their places, unless the list shows its top. The producer says which
    // cells can be used again; new ones come from the list's own. While a cell opens or closes, the rebuild waits.
    void reset(const ListItems& items, ScrollViewContentProducer* producer, engine::MenuItem::Handler handler = {});

    // An invisible item that covers the cell. It goes into the cell's menu, where there is one.
    static engine::Ref<engine::MenuItemSprite> createMenuItem(engine::Node* cell);

    // Opening and closing cells
    void clickBuildInfo(engine::Object* sender); // the tap item
    void showInfo(engine::Object* indicator);
    void hideInfo(engine::Object* indicator);
    void showInfo(int tag);
    void hideInfo(int detailTag);
    void removeNode(engine::Object* detail);
    void resetIsMoving();
    void hideEnd() { tell(&BuildScrollViewDelegate::closeInfo); }
    void showInfoCallFunc() { tell(&BuildScrollViewDelegate::showInfoCallFunc); }

    // The list is its cells; what has a negative tag isn't counted.
    int size() const { return static_cast<int>(m_cells.size()); }
    engine::Node* getInfoBuild(int tag) const { return m_container->getChildByTag(tag); }
    engine::Node* getTopNode() const;
    engine::Node* getBottomNode() const;
    engine::Node* getNodeByIndex(int index) const; // 1 is the top one
    float getTotalNodeHeight() const;
    ScrollView* getScrollView() const { return m_scrollView.get(); }
    engine::Node* getContainer() const { return m_container.get(); }

    // Cells of buildings that produce something
    void changeButtonState(int tag);
    void changeProductStat(int tag);
    void setInfoNodeEnable(int tag, bool enabled);

    // Menus and controls below the node hear touches through the list.
    void registerMenuRecursively(engine::Node* node) { m_scrollView->registerMenuRecursively(node, true); }
    void unregisterMenuRecursively(engine::Node* node) { m_scrollView->unregisterMenuRecursively(node, true); }

    void setBuildScrollViewDelegate(BuildScrollViewDelegate* delegate) { m_delegate = delegate; }
    void setInitOffsetY(int offset) { m_initOffsetY = offset; }
    void setOffsetY(int offset) { m_offsetY = offset; }
    void setIsRows(bool isRows) { m_isRows = isRows; }
    void setPerNum(int count) { m_perNum = count; }
    void setAniTime(float seconds) { m_aniTime = seconds; } // below 0, cells open and close at once
    // Whether a part that is taller than the view opens at its end.
    void setSubSetEnd(bool on) { m_subSetEnd = on; }
    void setCurrentLoadIndex(int index) { m_currentLoadIndex = index; }
    void setLoadNodeCount(int count) { m_loadNodeCount = count; }
    void setIntervalTime(int milliseconds) { m_intervalTime = milliseconds; }
    void setWaitLoadArray(const ListItems& items);
    ListItems getLoadArray() const;

    // For the owning screen's use.
    int getMainPage() const { return m_mainPage; }
    void setMainPage(int page) { m_mainPage = page; }
    int getSubPage() const { return m_subPage; }
    void setSubPage(int page) { m_subPage = page; }

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    // A list that is taken away while a cell opens or closes goes on with it when it comes back.
    void cleanUp() override
    {
        if (!m_isMoving)
            Node::cleanUp();
    }
    void onTimer(client::TimerEvent& event) override;
    void scrollViewDidScroll(engine::Scroller*) override { tell(&BuildScrollViewDelegate::buildScrollViewDidScroll); }

private:
    // Where the next cell goes, counted from the top of the list.
    struct Flow {
        float x = 0;
        float y = 0;
        float bottom = 0; // of all cells so far
        int column = 0;
    };

    void build(engine::Size size, const ListItems& items, ScrollViewContentProducer* producer, engine::MenuItem::Handler handler);
    void tell(void (BuildScrollViewDelegate::*event)(BuildScrollView*));
    float spacing() const;
    float viewHeight() const { return m_scrollView->getViewSize().height; }

    void addCells(const ListItems& items, std::size_t first, std::size_t last);
    void addCell(engine::Object* item);
    void bindTapItem(engine::Node& cell);
    void place(engine::Node& cell);
    void placeDetail(engine::Node& detail);
    void resize(float height);
    // The distance of the list's top from the bottom of the view.
    float topInView() const { return m_scrollView->getContentOffset().y + m_container->getContentSize().height; }
    void setTopInView(float top);
    void rebuild(const ListItems& items, ScrollViewContentProducer& producer);
    void reuse(engine::Object* item, engine::Node& cell, engine::Node* detail, ScrollViewContentProducer& producer);

    template <class Further> engine::Node* outermostNode(Further isFurther) const;
    engine::Node* detailOf(const engine::Node& cell) const;
    void lock();
    void slide(float fromY, float above, float below);
    void endSliding();
    void scrollTo(float offsetY);
    void afterSliding(void (BuildScrollView::*next)());
    void openingDone();
    void closingDone();

    engine::Ref<ScrollView> m_scrollView;
    engine::Ref<engine::Node> m_container;
    engine::Weak<ScrollViewContentProducer> m_producer;
    engine::Weak<BuildScrollViewDelegate> m_delegate;
    engine::MenuItem::Handler m_handler;
    ScrollViewContentProducer::Cells m_cells;
    Flow m_flow;
    int m_nextTag = 15555; // for cells without a tag

    bool m_isRows = false;
    int m_perNum = 1;
    int m_offsetY = 20;
    int m_initOffsetY = 10;
    float m_aniTime = 0.2f;
    bool m_subSetEnd = true;
    int m_mainPage = -1;
    int m_subPage = -1;

    bool m_isMoving = false; // a cell opens or closes
    std::optional<engine::Point> m_slidesTo; // the list's offset
    engine::Weak<engine::Node> m_opening;
    std::function<void()> m_waitingReset;

    bool m_isLazy = false;
    ListItems m_waitingItems;
    int m_currentLoadIndex = 10;
    int m_loadNodeCount = 10;
    int m_intervalTime = 100;
    int m_firstDelay = 500;
};
