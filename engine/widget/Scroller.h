#pragma once

#include "engine/scene/Layer.h"
#include "engine/widget/ScrollViewDelegate.h"

#include <chrono>

namespace engine {

enum class ScrollDirection { Horizontal, Vertical, Both };

// Shows a part of a larger node, the container, which fingers can drag, flick and pinch.
//
// The scroller's content size is that of the visible part. The content offset is the container's position: at (0, 0)
// its lower left corner shows, at the minimum offset its upper right corner.
class Scroller : public Layer {
public:
    static constexpr int defaultTouchPriority = -128;

    static Ref<Scroller> create(Size viewSize = { 200, 200 }, const Ref<Node>& container = nullptr);
    bool init() override;
    // If the container is null, the scroller makes an empty layer.
    virtual bool init(Size viewSize, const Ref<Node>& container);

    void setDelegate(ScrollViewDelegate* delegate) { m_delegate = delegate; }
    ScrollDirection getDirection() const { return m_direction; }
    virtual void setDirection(ScrollDirection direction);

    Node* getContainer() const { return m_container.get(); }
    // Removes all children and adds this container.
    virtual void setContainer(const Ref<Node>& container);
    Size getViewSize() const { return getContentSize(); }
    void setViewSize(Size size) { setContentSize(size); }
    void setContentSize(Size size) override;
    using Layer::setContentSize;
    void setContainerSize(Size size);

    // The container's position. An animated change takes a moment. If the scroller doesn't bounce, the content can't
    // leave its limits.
    Point getContentOffset() const;
    void setContentOffset(Point offset, bool animated = false);
    void setContentOffsetInDuration(Point offset, float seconds);
    // Moves the content to the offset at a constant speed, in points a second, after the delay. Returns how many
    // seconds the move takes without the delay.
    float startMove(Point offset, float speed, float delay = 0);
    void stopAnimatedScroll();
    // The offsets at which the container's upper right and lower left corner show.
    virtual Point getMinContainerOffset() const;
    Point getMaxContainerOffset() const { return {}; }

    Rect getVisibleContent() const;

    // How far a finger can drag the content past its ends, as a share of the view's size.
    float getInsetRatio() const { return m_insetRatio; }
    void setInsetRatio(float ratio);
    // Finds out again how far the content can be dragged. Has to be called if the container has changed its size by
    // itself.
    virtual void updateInset();

    void setBounceable(bool bounceable) { m_bounceable = bounceable; }
    void setClippingToBounds(bool clips);
    // The share of its speed that flicked content keeps after a sixtieth of a second.
    void setDecelerationRate(float rate) { m_decelerationRate = rate; }

    float getZoomScale() const;
    void setZoomScale(float scale);
    void setMinScale(float scale) { m_minScale = scale; }
    void setMaxScale(float scale) { m_maxScale = scale; }

    bool isDragging() const { return m_dragging; }
    void setTouchEnabled(bool enabled) override;
    void onExit() override;
    void visit(Renderer& renderer, const Transform& parentToWorld) override;

    bool ccTouchBegan(Touch& touch) override;
    void ccTouchMoved(Touch& touch) override;
    void ccTouchEnded(Touch& touch) override;
    void ccTouchCancelled(Touch& touch) override;

protected:
    // Adds the container and leaves the other children where they are.
    void addContainer(const Ref<Node>& container);
    // How many points a finger moves, on either axis, before the content follows it.
    virtual float getDragThreshold() const { return 5; }
    // Called when the content offset has changed, before the delegate is told.
    virtual void offsetChanged() { }
    // Called when the finger is lifted. After a drag the content glides on, after a tap it returns into its limits.
    virtual void released(bool afterDrag);
    // Forgets all touches, so that their later events do nothing.
    virtual void forgetTouches();
    bool hasDragStarted() const { return m_dragStarted; }
    // Whether the content still moves by itself after a drag, so fast that a tap is meant to stop it.
    bool glidesAfterDrag() const;
    Point getTouchPoint() const { return m_touchPoint; }
    // How far the drag has moved the content in its last step.
    Point getScrollDistance() const { return m_scrollDistance; }
    Point getMinInset() const { return m_minInset; }
    Point getMaxInset() const { return m_maxInset; }
    bool scrollsOn(ScrollDirection axis) const { return m_direction == axis || m_direction == ScrollDirection::Both; }

    Rect allDrawnBounds() const override;

private:
    // An animated change of the content offset.
    struct Glide {
        Point from;
        Point to;
        float duration = 0;
        float elapsed = 0;
        bool isMove = false; // started by startMove: a finger can stop it, and the delegate is told of its end
    };
    struct Limits {
        Point low;
        Point high;
        Point clamp(Point p) const;
    };

    bool isTracked(const Touch& touch) const;
    void dropTouch(const Touch& touch);
    Limits limits() const;
    void place(Point offset);
    void startGlide(Glide glide);
    void glide(float seconds);
    void drag(Touch& touch);
    void pinch();
    float fingerDistance() const;
    void decelerate(float seconds);
    void returnToLimits();
    void relocate();
    void tell(void (ScrollViewDelegate::*event)(Scroller*));

    Weak<ScrollViewDelegate> m_delegate;
    Ref<Node> m_container;
    ScrollDirection m_direction = ScrollDirection::Both;
    float m_insetRatio = 0.2f;
    Point m_minInset;
    Point m_maxInset;
    bool m_bounceable = true;
    bool m_clips = true;
    float m_minScale = 1;
    float m_maxScale = 1;
    float m_decelerationRate = 0.95f;

    std::vector<Ref<Touch>> m_touches; // the fingers on the scroller, at most two
    bool m_dragging = false; // one finger is down, and no other has joined it
    bool m_dragStarted = false; // the finger has moved further than getDragThreshold()
    Point m_touchPoint; // the finger's place in the scroller's space; of two fingers, the middle between them
    Point m_scrollDistance;
    float m_touchLength = 0; // the distance between two fingers, in the container's space
    std::chrono::steady_clock::time_point m_lastDrag;
    Glide m_glide;
    bool m_returns = false; // the glide leads back into the limits
};

} // namespace engine
