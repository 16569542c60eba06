#pragma once

#include "engine/widget/Scroller.h"

#include <cstdint>

using CCScrollViewRewriteDelegate = engine::ScrollViewDelegate;

// A scroll view that can turn pages: a drag turns the page if it is quick or longer than half a page.
//
// A page is as wide or high as the view. The container's length is that of all pages but the first.
class CCScrollViewRewrite : public engine::Scroller {
public:
    static engine::Ref<CCScrollViewRewrite> create(
        engine::Size viewSize = { 200, 200 }, const engine::Ref<engine::Node>& container = nullptr);
    using Scroller::init;
    bool init(engine::Size viewSize, const engine::Ref<engine::Node>& container) override;

    // Turning pages works only if the view scrolls in one direction.
    void setPaged(bool paged);
    int getCurrPage() const { return m_page; }
    // Sets the page from which the next drag turns, without moving the content.
    void setCurrPage(int page) { m_page = page; }

    void setZoomScaleInDuration(float scale, float seconds);
    // Whether any part of the node, which must be a child of the container, is in view.
    bool isNodeVisible(const engine::Node& node) const { return getVisibleContent().intersects(node.getBoundingBox()); }

    engine::Point getMinContainerOffset() const override;
    bool ccTouchBegan(engine::Touch& touch) override;

protected:
    float getDragThreshold() const override;
    void released(bool afterDrag) override;

private:
    bool isTurningPages() const { return m_paged && getDirection() != engine::ScrollDirection::Both && getPageLength() > 0; }
    bool isHorizontal() const { return getDirection() == engine::ScrollDirection::Horizontal; }
    float along(engine::Point point) const { return isHorizontal() ? point.x : point.y; }
    engine::Point withAlong(engine::Point point, float value) const;
    float getPageLength() const { return isHorizontal() ? getViewSize().width : getViewSize().height; }
    int getLastPage() const;
    int pageAfterDrag() const;
    void zoom(float seconds);

    bool m_paged = false;
    int m_page = 0;
    float m_dragStart = 0; // content offset at which the drag began
    std::int64_t m_dragStartTime = 0;
    float m_zoomTarget = 1;
    float m_zoomTimeLeft = 0;
};
