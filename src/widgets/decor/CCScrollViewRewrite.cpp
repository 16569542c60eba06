/*
 * Adds page turning and timed zooming to Scroller. A touch notes the offset and the time at which
 * a drag starts; the release compares them with the present ones, picks the page and glides to it.
 * When pages aren't turned, the release is left to Scroller. Offsets become more negative towards
 * later pages, so page numbers are negated wherever they become offsets. Zooming runs as a
 * scheduled step until its time is used up.
 */
#include "decor/CCScrollViewRewrite.h"

#include "client/ClientHelpers.h"

using namespace engine;

namespace {

constexpr float decelerationRate = 0.5f;
constexpr float pageTurnTime = 0.5f;
constexpr float flickSpeed = 500; // in points per second; a quicker drag turns the page
constexpr float dragThreshold = 7; // points that a finger has to move before the view follows it

} // namespace

Ref<CCScrollViewRewrite> CCScrollViewRewrite::create(Size viewSize, const Ref<Node>& container)
{
    return createNode<CCScrollViewRewrite>(viewSize, container);
}

bool CCScrollViewRewrite::init(Size viewSize, const Ref<Node>& container)
{
    setDecelerationRate(decelerationRate);
    setTouchSwallowing(false);
    return Scroller::init(viewSize, container);
}

void CCScrollViewRewrite::setPaged(bool paged)
{
    m_paged = paged;
    updateInset();
}

Point CCScrollViewRewrite::withAlong(Point point, float value) const
{
    // Replaces the coordinate in the scrolling direction and keeps the other.
    return isHorizontal() ? Point { value, point.y } : Point { point.x, value };
}

int CCScrollViewRewrite::getLastPage() const
{
    // Without a container the size is zero, which leads to page 0.
    Size content = getContainer() ? getContainer()->getContentSize() : Size {};
    return static_cast<int>((isHorizontal() ? content.width : content.height) / getPageLength());
}

Point CCScrollViewRewrite::getMinContainerOffset() const
{
    Point offset = Scroller::getMinContainerOffset();
    return isTurningPages() ? withAlong(offset, -static_cast<float>(getLastPage()) * getPageLength()) : offset;
}

float CCScrollViewRewrite::getDragThreshold() const { return dragThreshold; }

bool CCScrollViewRewrite::ccTouchBegan(Touch& touch)
{
    // Another finger that comes down during a drag must not reset its start.
    if (!isDragging()) {
        m_dragStart = along(getContentOffset());
        m_dragStartTime = client::currentTimeMillis();
    }
    return Scroller::ccTouchBegan(touch);
}

int CCScrollViewRewrite::pageAfterDrag() const
{
    float moved = m_dragStart - along(getContentOffset()); // positive if the drag leads towards later pages
    float seconds = static_cast<float>(client::currentTimeMillis() - m_dragStartTime) / 1000;
    // Half a page is enough at any speed. A shorter drag has to be quick: 60 points in 0.1 seconds
    // turn the page, since 500 * 0.1 is only 50.
    bool turns = std::abs(moved) >= getPageLength() / 2 || std::abs(moved) >= flickSpeed * seconds;
    // A drag of no length in no time would count as quick, but has no direction.
    if (!turns || moved == 0)
        return m_page;
    // One drag turns one page at most, however far it went.
    return std::clamp(m_page + (moved > 0 ? 1 : -1), 0, getLastPage());
}

void CCScrollViewRewrite::released(bool afterDrag)
{
    if (!afterDrag || !isTurningPages())
        return Scroller::released(afterDrag);
    m_page = pageAfterDrag();
    // Page 2 with a page length of 300 lies at offset -600. If the page stays the same, this moves
    // the view back to it.
    setContentOffsetInDuration(withAlong(getContentOffset(), -static_cast<float>(m_page) * getPageLength()), pageTurnTime);
}

void CCScrollViewRewrite::setZoomScaleInDuration(float scale, float seconds)
{
    // Stops a zoom that is still running, so that it can't work against the new scale.
    unschedule(&CCScrollViewRewrite::zoom);
    if (seconds <= 0)
        return setZoomScale(scale);
    m_zoomTarget = scale;
    m_zoomTimeLeft = seconds;
    schedule(&CCScrollViewRewrite::zoom);
}

void CCScrollViewRewrite::zoom(float seconds)
{
    // Takes the share of the remaining way that this frame has of the remaining time, which keeps
    // the speed even. From 1 to 2 in one second, frames of 0.25 give 1.25, then 1.5. The limit of
    // 1 makes a late last frame end exactly at the target.
    float step = std::min(seconds / m_zoomTimeLeft, 1.f);
    m_zoomTimeLeft -= seconds;
    setZoomScale(getZoomScale() + (m_zoomTarget - getZoomScale()) * step);
    if (m_zoomTimeLeft <= 0)
        unschedule(&CCScrollViewRewrite::zoom);
}
