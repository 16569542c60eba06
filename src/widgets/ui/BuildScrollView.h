#pragma once

#include "client/TimerEvent.h"
#include "decor/ScrollView.h"
#include "engine/layout/SelectorResolver.h"
#include "engine/widget/MenuItemSprite.h"
#include "ui/ScrollViewContentProducer.h"

#include <optional>

// The items that a BuildScrollView shows: objects of any class.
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
    virtual void showInfoCallFunc(BuildScrollView*) { } // called when a cell's detail part has opened
    virtual void closeInfo(BuildScrollView*) { } // called when a cell's detail part has closed
    virtual void closeInfo1(BuildScrollView*) { } // called when a closing detail part is removed, if the list was taller than its view
};

// The game's list. A producer makes its cells, which are placed in one column or in a grid.
//
// The list finds some nodes of a cell by their tags: 9 is a menu whose item 1001 gets the taps (createMenuItem makes
// it). If the screen sets no handler, a tap opens the cell's detail part. Such a cell has a node 4, whose child 5 is
// visible while the part is closed, and child 4 while it is open.
//
// A lazy list makes its cells in batches, a few at a time.
class BuildScrollView : public engine::Node,
                        public engine::SelectorResolver,
                        public engine::ScrollViewDelegate,
                        public client::TimerListener {
public:
    // Lengths are in points, times in milliseconds.
    static engine::Ref<BuildScrollView> create(engine::Size size, const ListItems& items, ScrollViewContentProducer* producer,
        int offsetY = 20, engine::MenuItem::Handler handler = {}, int initOffsetY = 10, bool isLazy = false, int currentLoadIndex = 10,
        int loadNodeCount = 10, int intervalTime = 100, int firstDelay = 500);
    // With isRows, makes a grid with perNum cells in each row.
    static engine::Ref<BuildScrollView> create(bool isRows, int perNum, engine::Size size, const ListItems& items,
        ScrollViewContentProducer* producer, int offsetY = 20, engine::MenuItem::Handler handler = {}, int initOffsetY = 10,
        bool isLazy = false, int currentLoadIndex = 10, int loadNodeCount = 10, int intervalTime = 100, int firstDelay = 500);
    ~BuildScrollView() override;

    // Shows other items, or shows the same items anew. Rows that are in view stay in place, unless the list shows its
    // top. The producer's hasNode decides which cells are kept; new cells come from the list's own producer. If a cell
    // is opening or closing, the list waits for that first.
    void reset(const ListItems& items, ScrollViewContentProducer* producer, engine::MenuItem::Handler handler = {});

    // Makes an invisible item that covers the whole cell, and adds it to the cell's menu if it has one.
    static engine::Ref<engine::MenuItemSprite> createMenuItem(engine::Node* cell);

    // These functions open and close the detail parts of cells.
    void clickBuildInfo(engine::Object* sender); // the sender is the item that was tapped
    void showInfo(engine::Object* indicator);
    void hideInfo(engine::Object* indicator);
    void showInfo(int tag);
    void hideInfo(int detailTag);
    void removeNode(engine::Object* detail);
    void resetIsMoving();
    void hideEnd() { tell(&BuildScrollViewDelegate::closeInfo); }
    void showInfoCallFunc() { tell(&BuildScrollViewDelegate::showInfoCallFunc); }

    int size() const { return static_cast<int>(m_cells.size()); }
    engine::Node* getInfoBuild(int tag) const { return m_container->getChildByTag(tag); }
    // This function and the next three ignore nodes with a negative tag.
    engine::Node* getTopNode() const;
    engine::Node* getBottomNode() const;
    engine::Node* getNodeByIndex(int index) const; // the index of the top cell is 1
    float getTotalNodeHeight() const;
    ScrollView* getScrollView() const { return m_scrollView.get(); }
    engine::Node* getContainer() const { return m_container.get(); }

    // Turn over a cell's button, or the cell itself: of its two sides, the other one becomes visible.
    void changeButtonState(int tag);
    void changeProductStat(int tag);
    void setInfoNodeEnable(int tag, bool enabled);

    // Menus and controls below the node then get their touches through the list.
    void registerMenuRecursively(engine::Node* node) { m_scrollView->registerMenuRecursively(node, true); }
    void unregisterMenuRecursively(engine::Node* node) { m_scrollView->unregisterMenuRecursively(node, true); }

    void setBuildScrollViewDelegate(BuildScrollViewDelegate* delegate) { m_delegate = delegate; }
    void setInitOffsetY(int offset) { m_initOffsetY = offset; }
    void setOffsetY(int offset) { m_offsetY = offset; }
    void setIsRows(bool isRows) { m_isRows = isRows; }
    void setPerNum(int count) { m_perNum = count; }
    void setAniTime(float seconds) { m_aniTime = seconds; } // if 0 or less, cells open and close without animation
    // Whether a detail part that is taller than the view is scrolled to its end when it opens.
    void setSubSetEnd(bool on) { m_subSetEnd = on; }
    void setCurrentLoadIndex(int index) { m_currentLoadIndex = index; }
    void setLoadNodeCount(int count) { m_loadNodeCount = count; }
    void setIntervalTime(int milliseconds) { m_intervalTime = milliseconds; }
    void setWaitLoadArray(const ListItems& items);
    ListItems getLoadArray() const;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    // If the list is taken off the stage while a cell opens or closes, keeps the actions, so that they continue when it
    // comes back.
    void cleanUp() override
    {
        if (!m_isMoving)
            Node::cleanUp();
    }
    void onTimer(client::TimerEvent& event) override;
    void scrollViewDidScroll(engine::Scroller*) override { tell(&BuildScrollViewDelegate::buildScrollViewDidScroll); }

private:
    // The position for the next cell, measured from the top of the list.
    struct Flow {
        float x = 0;
        float y = 0;
        float bottom = 0; // lower edge of all cells so far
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
    // The height of the list's upper end above the lower edge of the view.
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
    int m_nextTag = 15555; // tag for the next cell that has none

    bool m_isRows = false;
    int m_perNum = 1;
    int m_offsetY = 20;
    int m_initOffsetY = 10;
    float m_aniTime = 0.2f;
    bool m_subSetEnd = true;

    bool m_isMoving = false; // whether a cell is opening or closing
    std::optional<engine::Point> m_slidesTo; // content offset at the end of the current movement
    engine::Weak<engine::Node> m_opening;
    std::function<void()> m_waitingReset;

    bool m_isLazy = false;
    ListItems m_waitingItems;
    int m_currentLoadIndex = 10;
    int m_loadNodeCount = 10;
    int m_intervalTime = 100;
    int m_firstDelay = 500;
};
