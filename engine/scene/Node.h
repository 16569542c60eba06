#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Geometry.h"
#include "engine/base/Values.h"

#include <span>
#include <vector>

namespace engine {

class Action;
class Node;
class Renderer;

// Draws a node with its subtree in another way, once it is given to the node by setEffect.
class NodeEffect : public Object {
public:
    virtual void visit(Node& node, Renderer& renderer, const Transform& parentToWorld) = 0;
};

// A place in the picture, with children that move along with it. Everything that is drawn is a node.
//
// A node may be built on any thread: its constructor uses neither OpenGL nor a cache nor a dispatcher. Angles are in
// degrees, clockwise. Positions are in points, from the parent's lower left corner.
class Node : public Object {
public:
    static constexpr int noTag = -1;

    Node() = default;
    ~Node() override;
    static Ref<Node> create();
    virtual bool init() { return true; }

    const Point& getPosition() const { return m_position; }
    virtual void setPosition(Point position);
    void setPosition(float x, float y) { setPosition(Point { x, y }); }
    float getPositionX() const { return m_position.x; }
    float getPositionY() const { return m_position.y; }
    void setPositionX(float x) { setPosition(Point { x, m_position.y }); }
    void setPositionY(float y) { setPosition(Point { m_position.x, y }); }

    // The anchor is the point of the node that lies at its position, and about which it is scaled and turned, as a
    // fraction of the content size.
    const Point& getAnchorPoint() const { return m_anchor; }
    virtual void setAnchorPoint(Point anchor);
    void setAnchorPoint(float x, float y) { setAnchorPoint(Point { x, y }); }
    Point getAnchorPointInPoints() const { return { m_anchor.x * getContentSize().width, m_anchor.y * getContentSize().height }; }
    // If set, the node's lower left corner lies at its position, not its anchor; the node still turns about the anchor.
    bool isAnchorIgnoredForPosition() const { return m_ignoresAnchor; }
    void setAnchorIgnoredForPosition(bool ignored);

    const Size& getContentSize() const
    {
        if (m_sizeUnknown)
            settleSize();
        return m_contentSize;
    }
    virtual void setContentSize(Size size);
    void setContentSize(float width, float height) { setContentSize(Size { width, height }); }

    float getScale() const { return m_scaleX; }
    float getScaleX() const { return m_scaleX; }
    float getScaleY() const { return m_scaleY; }
    void setScale(float scale) { setScale(scale, scale); }
    virtual void setScale(float x, float y);
    void setScaleX(float x) { setScale(x, m_scaleY); }
    void setScaleY(float y) { setScale(m_scaleX, y); }

    float getRotation() const { return m_rotationX; }
    float getRotationX() const { return m_rotationX; }
    float getRotationY() const { return m_rotationY; }
    void setRotation(float degrees) { setRotation(degrees, degrees); }
    virtual void setRotation(float x, float y);

    float getSkewX() const { return m_skewX; }
    float getSkewY() const { return m_skewY; }
    void setSkew(float x, float y);

    bool isVisible() const { return m_visible; }
    virtual void setVisible(bool visible);
    bool isVisibleWithAncestors() const;

    // Whether the node has a colour and an opacity, as nodes do that draw something. Its children take them over only
    // if setColorCascading and setOpacityCascading say so.
    virtual bool hasColor() const { return false; }
    Color3 getColor() const { return m_color; }
    virtual void setColor(Color3 color);
    std::uint8_t getOpacity() const { return m_opacity; }
    virtual void setOpacity(std::uint8_t opacity);
    void setColorCascading(bool on);
    void setOpacityCascading(bool on);
    Color3 getDisplayedColor() const { return m_displayedColor; }
    std::uint8_t getDisplayedOpacity() const { return m_displayedOpacity; }

    int getTag() const { return m_tag; }
    void setTag(int tag) { m_tag = tag; }
    Object* getUserObject() const { return m_userObject.get(); }
    template <class T> T* getUserObject() const { return as<T>(m_userObject); }
    void setUserObject(Ref<Object> object) { m_userObject = std::move(object); }

    Node* getParent() const { return m_parent; }
    // Among children with the same z order, the one that was added last lies on top.
    std::span<const Ref<Node>> getChildren() const { return m_children; }
    std::size_t getChildrenCount() const { return m_children.size(); }
    int getZOrder() const { return m_zOrder; }
    void setZOrder(int zOrder);
    void addChild(const Ref<Node>& child) { addChild(child, child ? child->getZOrder() : 0); }
    void addChild(const Ref<Node>& child, int zOrder) { addChild(child, zOrder, child ? child->getTag() : noTag); }
    virtual void addChild(const Ref<Node>& child, int zOrder, int tag);
    // With cleanUp, the schedules and actions of the whole subtree end; without it, they go on when the child is on
    // stage again.
    virtual Ref<Node> removeChild(Node* child, bool cleanUp = true);
    Ref<Node> removeChildByTag(int tag, bool cleanUp = true);
    void removeAllChildren(bool cleanUp = true);
    Ref<Node> removeFromParent(bool cleanUp = true);
    // Null if there is no child with this tag or it is no T.
    template <class T = Node> T* getChildByTag(int tag) const { return as<T>(findChild(tag)); }
    // Finds a descendant: the first tag names a child, the next one a child of this child, and so on.
    template <class T = Node> T* getChildByPath(std::initializer_list<int> tags) const { return as<T>(findPath(tags)); }

    // A node runs while it is on stage, that is, while it belongs to the scene that is shown or to a node that is
    // always shown.
    bool isRunning() const { return m_running; }
    virtual void onEnter();
    virtual void onEnterTransitionDidFinish();
    virtual void onExitTransitionDidStart();
    virtual void onExit();
    virtual void cleanUp();

    Ref<Action> runAction(const Ref<Action>& action);
    void stopAction(const Action* action);
    void stopActionByTag(int tag);
    void stopAllActions();
    Action* getActionByTag(int tag) const;
    std::size_t getRunningActionCount() const;

    // Calls a member function of this node every so many seconds: schedule(&Clock::tick, 1.f). Interval 0 is every
    // frame. If the function takes a float, it gets the time since its last call. If it is already scheduled, only the
    // interval changes; the time that has passed still counts.
    template <class T, class... Taken>
    void schedule(void (T::*method)(Taken...), float interval = 0, unsigned repeats = forever, float delay = 0)
    {
        scheduleCallback(Callback<float>(static_cast<T*>(this), method), interval, repeats, delay);
    }
    template <class T, class... Taken> void scheduleOnce(void (T::*method)(Taken...), float delay) { schedule(method, 0, 0, delay); }
    void unschedule(const MethodKey& method);
    bool isScheduled(const MethodKey& method) const;
    void scheduleUpdate(int priority = 0);
    void unscheduleUpdate();
    void unscheduleAll();
    void pauseSchedulerAndActions();
    void resumeSchedulerAndActions();
    virtual void update(float) { }
    static constexpr unsigned forever = ~0u;

    // Conversions between the spaces of this node, its parent and the world, which is the design area.
    const Transform& getNodeToParentTransform() const;
    Transform getNodeToWorldTransform() const;
    Point toWorld(Point own) const { return getNodeToWorldTransform().apply(own); }
    Point toNode(Point world) const { return getNodeToWorldTransform().inverted().apply(world); }
    // The smallest upright rectangle around the node, in its parent's space.
    Rect getBoundingBox() const { return getNodeToParentTransform().apply(Rect { {}, getContentSize() }); }
    // A rectangle around all that this node and its descendants draw, in the node's own space.
    const Rect& getDrawnBounds() const;

    // visit draws this node and its descendants in order; draw draws this node alone.
    virtual void visit(Renderer& renderer, const Transform& parentToWorld);
    virtual void draw(Renderer&, const Transform& /*toWorld*/) { }
    void setEffect(Ref<NodeEffect> effect) { m_effect = std::move(effect); }
    void visitWithoutEffect(Renderer& renderer, const Transform& parentToWorld);

protected:
    void sortChildren();
    void placeChanged();
    void drawnAreaChanged();
    // A rectangle around what this node itself draws, in its own space. Nodes that draw beyond their content size
    // override it, since nodes whose bounds lie outside the clip aren't drawn.
    virtual Rect ownDrawnBounds() const { return { {}, getContentSize() }; }
    // A rectangle around what the whole subtree draws. Overridden by nodes that cut off what their children draw.
    virtual Rect allDrawnBounds() const;
    virtual void displayedColorChanged() { }
    // For nodes whose size takes work to find out: findContentSize is called only once somebody asks for the size.
    void forgetContentSize();
    virtual Size findContentSize() const { return m_contentSize; }

private:
    void scheduleCallback(Callback<float> callback, float interval, unsigned repeats, float delay);
    Node* findChild(int tag) const;
    Node* findPath(std::initializer_list<int> tags) const;
    Ref<Node> detach(const Ref<Node>& child, bool cleanUp);
    const Rect& getDrawnBoundsInParent() const;
    void settleSize() const;
    void updateDisplayedColor();
    void updateDisplayedOpacity();

    Point m_position;
    Point m_anchor;
    mutable Size m_contentSize;
    mutable bool m_sizeUnknown = false;
    float m_scaleX = 1;
    float m_scaleY = 1;
    float m_rotationX = 0;
    float m_rotationY = 0;
    float m_skewX = 0;
    float m_skewY = 0;
    mutable Transform m_transform;
    mutable Rect m_drawnBounds;
    mutable Rect m_drawnBoundsInParent;
    mutable bool m_transformDirty = true;
    mutable bool m_boundsDirty = true;
    mutable bool m_boundsInParentDirty = true;

    bool m_visible = true;
    bool m_running = false;
    bool m_ignoresAnchor = false;
    bool m_childrenUnsorted = false;
    bool m_colorCascades = false;
    bool m_opacityCascades = false;
    bool m_hasSchedules = false;
    bool m_hasActions = false;
    std::uint8_t m_opacity = 255;
    std::uint8_t m_displayedOpacity = 255;
    Color3 m_color;
    Color3 m_displayedColor;

    int m_tag = noTag;
    int m_zOrder = 0;
    Node* m_parent = nullptr;
    std::vector<Ref<Node>> m_children;
    Ref<Object> m_userObject;
    Ref<NodeEffect> m_effect;
};

// The bounds of nodes that can draw anywhere, such as particles.
inline constexpr Rect unboundedRect { { -1e6f, -1e6f }, { 2e6f, 2e6f } };

// The usual body of a static create function: constructs the node and calls its init; null if init fails.
template <class T, class... Args> Ref<T> createNode(Args&&... arguments)
{
    Ref<T> node = make<T>();
    return node->init(std::forward<Args>(arguments)...) ? node : nullptr;
}

} // namespace engine
