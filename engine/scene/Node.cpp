/*
 * Keeps the tree of nodes, works out where each node lies, and draws the tree. Setters mark
 * transforms and bounds as out of date, and the getters compute them again when somebody asks.
 * Colour and opacity are passed down from parent to child, and so are entering and leaving the
 * stage. Schedules and actions are held by the Director's scheduler and action manager; a node
 * resumes them in onEnter, pauses them in onExit and ends them in cleanUp. visit hands the
 * transform to world space down the tree and draws children in z order.
 */
#include "engine/scene/Node.h"

#include "engine/action/Action.h"
#include "engine/action/ActionManager.h"
#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scheduler.h"

namespace engine {

namespace {

Scheduler& scheduler() { return Director::instance().getScheduler(); }
ActionManager& actions() { return Director::instance().getActionManager(); }

// Treats 255 as one and rounds down: 128 times 128 gives 16384 / 255 = 64. The product is computed
// as int, so it doesn't overflow.
std::uint8_t multiply(std::uint8_t a, std::uint8_t b) { return a * b / 255; }

Rect united(const Rect& a, const Rect& b)
{
    // A rectangle without size adds nothing. Otherwise an empty node would stretch the bounds to
    // the place where it lies.
    if (a.size == Size {})
        return b;
    if (b.size == Size {})
        return a;
    Point low { std::min(a.left(), b.left()), std::min(a.bottom(), b.bottom()) };
    Point high { std::max(a.right(), b.right()), std::max(a.top(), b.top()) };
    return { low, { high.x - low.x, high.y - low.y } };
}

} // namespace

// Other references may keep the children alive, so their parent pointers are cleared. The two
// flags are never reset once set; a node that never had schedules or actions doesn't touch the
// Director here.
Node::~Node()
{
    if (m_hasSchedules)
        scheduler().unscheduleAll(this);
    if (m_hasActions)
        actions().removeAll(this);
    for (const Ref<Node>& child : m_children)
        child->m_parent = nullptr;
}

Ref<Node> Node::create() { return createNode<Node>(); }

void Node::setPosition(Point position)
{
    if (m_position == position)
        return;
    m_position = position;
    placeChanged();
}

void Node::setAnchorPoint(Point anchor)
{
    if (m_anchor == anchor)
        return;
    m_anchor = anchor;
    placeChanged();
}

void Node::setAnchorIgnoredForPosition(bool ignored)
{
    m_ignoresAnchor = ignored;
    placeChanged();
}

void Node::setContentSize(Size size)
{
    // While the size is unknown, m_contentSize holds an outdated value, so being equal to it
    // proves nothing.
    if (m_contentSize == size && !m_sizeUnknown)
        return;
    m_sizeUnknown = false;
    m_contentSize = size;
    placeChanged(); // the anchor is a share of the size, so it lies elsewhere now
    drawnAreaChanged();
}

void Node::forgetContentSize()
{
    m_sizeUnknown = true;
    placeChanged();
}

void Node::settleSize() const
{
    // The flag is cleared first, so that a findContentSize that itself asks for the content size
    // gets the old value instead of calling itself without end.
    m_sizeUnknown = false;
    m_contentSize = findContentSize();
}

void Node::setScale(float x, float y)
{
    m_scaleX = x;
    m_scaleY = y;
    placeChanged();
}

void Node::setRotation(float x, float y)
{
    m_rotationX = x;
    m_rotationY = y;
    placeChanged();
}

void Node::setSkew(float x, float y)
{
    m_skewX = x;
    m_skewY = y;
    placeChanged();
}

void Node::setVisible(bool visible)
{
    if (m_visible == visible)
        return;
    m_visible = visible;
    // The node's own bounds don't depend on its visibility, but its parent leaves out invisible
    // children.
    if (m_parent)
        m_parent->drawnAreaChanged();
}

bool Node::isVisibleWithAncestors() const
{
    for (const Node* node = this; node; node = node->m_parent)
        if (!node->m_visible)
            return false;
    return true;
}

void Node::setColor(Color3 color)
{
    m_color = color;
    updateDisplayedColor();
}

void Node::setOpacity(std::uint8_t opacity)
{
    m_opacity = opacity;
    updateDisplayedOpacity();
}

void Node::setColorCascading(bool on)
{
    m_colorCascades = on;
    // The children read this flag from their parent, so they have to work out their colour again
    // whether it was switched on or off.
    for (const Ref<Node>& child : m_children)
        child->updateDisplayedColor();
}

void Node::setOpacityCascading(bool on)
{
    m_opacityCascades = on;
    for (const Ref<Node>& child : m_children)
        child->updateDisplayedOpacity();
}

// The parent's displayed colour already contains what it took over from its own ancestors, so one
// multiplication is enough, provided that parents are updated before their children. Where a node
// passes nothing on, the walk ends.
void Node::updateDisplayedColor()
{
    m_displayedColor = m_color;
    if (m_parent && m_parent->m_colorCascades) {
        Color3 outer = m_parent->m_displayedColor;
        m_displayedColor = { multiply(m_color.red, outer.red), multiply(m_color.green, outer.green), multiply(m_color.blue, outer.blue) };
    }
    displayedColorChanged();
    if (m_colorCascades)
        for (const Ref<Node>& child : m_children)
            child->updateDisplayedColor();
}

void Node::updateDisplayedOpacity()
{
    bool inherits = m_parent && m_parent->m_opacityCascades;
    // An opacity of 128 under a displayed opacity of 128 is shown as 64. m_opacity keeps the 128,
    // so the node gets it back once the parent is opaque.
    m_displayedOpacity = inherits ? multiply(m_opacity, m_parent->m_displayedOpacity) : m_opacity;
    displayedColorChanged();
    if (m_opacityCascades)
        for (const Ref<Node>& child : m_children)
            child->updateDisplayedOpacity();
}

void Node::setZOrder(int zOrder)
{
    if (m_zOrder == zOrder)
        return;
    m_zOrder = zOrder;
    if (!m_parent)
        return;
    // Among children with the same z order, the node now comes last, as if it had just been added.
    auto& siblings = m_parent->m_children;
    auto own = std::find_if(siblings.begin(), siblings.end(), [this](const Ref<Node>& child) { return child.get() == this; });
    std::rotate(own, own + 1, siblings.end());
    // The sorting itself waits for the next visit or onEnter. If the first of three children with
    // z orders 0, 0 and 1 is set to 1, it ends up last, after the one that had 1 before.
    m_parent->m_childrenUnsorted = true;
}

void Node::addChild(const Ref<Node>& child, int zOrder, int tag)
{
    if (!check(child, "a child to add is null") || !check(!child->m_parent, "a node to add already has a parent"))
        return;
    if (!check(child.get() != this, "a node can't be its own child"))
        return;
    // onEnter may remove the child again or change the variable that the parameter refers to, so a
    // reference is held until the end.
    Ref<Node> held = child;
    held->m_zOrder = zOrder;
    held->m_tag = tag;
    held->m_parent = this;
    // Appending keeps the list sorted unless the last child has a higher z order: after a 5,
    // another 5 is fine, but a 3 calls for sorting. A mark that is already set must stay.
    m_childrenUnsorted = m_childrenUnsorted || (!m_children.empty() && m_children.back()->m_zOrder > zOrder);
    m_children.push_back(held);
    // Even if this node passes on no colour: the child may still have that of a former parent.
    held->updateDisplayedColor();
    held->updateDisplayedOpacity();
    drawnAreaChanged();
    if (!m_running)
        return;
    held->onEnter();
    // onEnter may have taken the child off stage again.
    if (held->m_running)
        held->onEnterTransitionDidFinish();
}

// The child leaves the stage and is cleaned up while it is still linked to its parent, so its
// handlers can still reach the parent. The reference is held because erasing the child from the
// list may drop the last other one.
Ref<Node> Node::detach(const Ref<Node>& child, bool cleanUp)
{
    Ref<Node> held = child;
    if (held->m_running) {
        held->onExitTransitionDidStart();
        held->onExit();
    }
    if (cleanUp)
        held->cleanUp();
    // onExit and cleanUp may have removed the child already.
    auto found = std::find(m_children.begin(), m_children.end(), held);
    if (found == m_children.end())
        return held;
    held->m_parent = nullptr;
    m_children.erase(found);
    drawnAreaChanged();
    return held;
}

Ref<Node> Node::removeChild(Node* child, bool cleanUp)
{
    // This also covers a tag that wasn't found, since findChild then gives null.
    if (!child || child->m_parent != this)
        return nullptr;
    return detach(Ref<Node>(child), cleanUp);
}

Ref<Node> Node::removeChildByTag(int tag, bool cleanUp) { return removeChild(findChild(tag), cleanUp); }

void Node::removeAllChildren(bool cleanUp)
{
    // The loop asks the list anew each time, so children that are added by exit handlers are
    // removed as well. An override of removeChild must really remove the child, or the loop
    // doesn't end.
    while (!m_children.empty())
        removeChild(m_children.back().get(), cleanUp);
}

Ref<Node> Node::removeFromParent(bool cleanUp) { return m_parent ? m_parent->removeChild(this, cleanUp) : Ref<Node>(this); }

Node* Node::findChild(int tag) const
{
    // If several children share a tag, the first in the list is found, and sorting may change
    // which one that is.
    for (const Ref<Node>& child : m_children)
        if (child->m_tag == tag)
            return child.get();
    return nullptr;
}

Node* Node::findPath(std::initializer_list<int> tags) const
{
    // An empty list of tags gives this node itself.
    const Node* node = this;
    for (int tag : tags) {
        node = node->findChild(tag);
        if (!node)
            return nullptr;
    }
    return const_cast<Node*>(node);
}

void Node::sortChildren()
{
    if (!m_childrenUnsorted)
        return;
    // The sort has to be stable, since the order in the list decides which of two children with
    // equal z order lies on top.
    std::stable_sort(
        m_children.begin(), m_children.end(), [](const Ref<Node>& a, const Ref<Node>& b) { return a->m_zOrder < b->m_zOrder; });
    m_childrenUnsorted = false;
}

void Node::onEnter()
{
    if (m_running)
        return;
    Ref<Node> held(this);
    sortChildren();
    // Set before the children enter, so that a child added by one of their handlers enters at once
    // through addChild. If a handler takes this node off stage, the loop below sees it and enters
    // no more children.
    m_running = true;
    resumeSchedulerAndActions();
    // A child's onEnter may add and remove nodes, so the loop runs over a copy and checks that each child is still
    // there.
    for (const Ref<Node>& child : std::vector<Ref<Node>>(m_children))
        if (child->m_parent == this && !child->m_running && m_running)
            child->onEnter();
}

void Node::onEnterTransitionDidFinish()
{
    for (const Ref<Node>& child : std::vector<Ref<Node>>(m_children))
        if (child->m_parent == this && child->m_running)
            child->onEnterTransitionDidFinish();
}

void Node::onExitTransitionDidStart()
{
    for (const Ref<Node>& child : std::vector<Ref<Node>>(m_children))
        if (child->m_parent == this && child->m_running)
            child->onExitTransitionDidStart();
}

void Node::onExit()
{
    if (!m_running)
        return;
    Ref<Node> held(this);
    // Cleared before the children leave, so that a child added meanwhile doesn't enter a node that
    // is leaving. Schedules and actions are merely paused here, so they can go on after the next
    // onEnter.
    m_running = false;
    pauseSchedulerAndActions();
    for (const Ref<Node>& child : std::vector<Ref<Node>>(m_children))
        if (child->m_parent == this && child->m_running)
            child->onExit();
}

void Node::cleanUp()
{
    stopAllActions();
    unscheduleAll();
    for (const Ref<Node>& child : std::vector<Ref<Node>>(m_children))
        child->cleanUp();
}

Ref<Action> Node::runAction(const Ref<Action>& action)
{
    if (!check(action, "an action to run is null"))
        return nullptr;
    m_hasActions = true;
    // The last argument tells the manager that the node is off stage. onEnter calls resume later,
    // which relies on m_hasActions being set. Schedules work the same way.
    actions().add(action, this, !m_running);
    return action;
}

void Node::stopAction(const Action* action)
{
    if (m_hasActions)
        actions().remove(this, action);
}

void Node::stopActionByTag(int tag) { stopAction(getActionByTag(tag)); }

void Node::stopAllActions()
{
    if (m_hasActions)
        actions().removeAll(this);
}

Action* Node::getActionByTag(int tag) const { return m_hasActions ? actions().find(this, tag) : nullptr; }

std::size_t Node::getRunningActionCount() const { return m_hasActions ? actions().count(this) : 0; }

void Node::scheduleCallback(Callback<float> callback, float interval, unsigned repeats, float delay)
{
    m_hasSchedules = true;
    scheduler().schedule(std::move(callback), interval, repeats, delay, !m_running);
}

void Node::unschedule(const MethodKey& method)
{
    if (m_hasSchedules)
        scheduler().unschedule(this, method);
}

bool Node::isScheduled(const MethodKey& method) const { return m_hasSchedules && scheduler().isScheduled(this, method); }

void Node::scheduleUpdate(int priority)
{
    m_hasSchedules = true;
    // update is virtual, so the callback reaches the override of a derived class, while
    // unscheduleUpdate finds it under the same key, &Node::update.
    scheduler().scheduleUpdate(Callback<float>(this, &Node::update), priority, !m_running);
}

void Node::unscheduleUpdate() { unschedule(&Node::update); }

void Node::unscheduleAll()
{
    if (m_hasSchedules)
        scheduler().unscheduleAll(this);
}

void Node::pauseSchedulerAndActions()
{
    if (m_hasSchedules)
        scheduler().pause(this);
    if (m_hasActions)
        actions().pause(this);
}

void Node::resumeSchedulerAndActions()
{
    if (m_hasSchedules)
        scheduler().resume(this);
    if (m_hasActions)
        actions().resume(this);
}

// A node that moves still draws the same area in its own space, so m_boundsDirty stays as it is.
// What changes is the area in the parent's space, and with it the bounds of the ancestors.
void Node::placeChanged()
{
    m_transformDirty = true;
    m_boundsInParentDirty = true;
    if (m_parent)
        m_parent->drawnAreaChanged();
}

void Node::drawnAreaChanged()
{
    // If a node's bounds are already marked as unknown, so are those of its ancestors.
    for (Node* node = this; node && !node->m_boundsDirty; node = node->m_parent) {
        node->m_boundsDirty = true;
        node->m_boundsInParentDirty = true;
    }
}

const Transform& Node::getNodeToParentTransform() const
{
    if (!m_transformDirty)
        return m_transform;
    m_transformDirty = false;

    // The node is scaled, then skewed, then turned. The transform is built in the opposite order, so that the steps
    // that a node doesn't need can be left out.
    Transform& t = m_transform;
    t = {};
    if (m_rotationX != 0 || m_rotationY != 0) {
        float x = toRadians(m_rotationX);
        float y = toRadians(m_rotationY);
        t.d = std::cos(x);
        t.c = std::sin(x);
        // Equal angles are the usual turn and need just one sine and cosine. At 90 degrees, a is 0
        // and b is -1, so the x axis points down, which is clockwise.
        t.a = y == x ? t.d : std::cos(y);
        t.b = y == x ? -t.c : -std::sin(y);
    }
    if (m_skewX != 0 || m_skewY != 0)
        t = Transform { 1, std::tan(toRadians(m_skewY)), std::tan(toRadians(m_skewX)), 1, 0, 0 }.then(t);
    t.a *= m_scaleX;
    t.b *= m_scaleX;
    t.c *= m_scaleY;
    t.d *= m_scaleY;
    // t has no translation yet, so moved is where the anchor lands by turning and scaling alone;
    // the translation then brings it to origin. With size 100 x 50, anchor (0.5, 0.5), scale 2 and
    // position (200, 200), the pivot (50, 25) moves to (100, 50), so tx is 100 and ty is 150.
    Point pivot = getAnchorPointInPoints();
    Point moved = t.apply(pivot);
    Point origin = m_ignoresAnchor ? m_position + pivot : m_position;
    t.tx = origin.x - moved.x;
    t.ty = origin.y - moved.y;
    return t;
}

Transform Node::getNodeToWorldTransform() const
{
    Transform transform = getNodeToParentTransform();
    for (const Node* node = m_parent; node; node = node->m_parent)
        transform = transform.then(node->getNodeToParentTransform());
    return transform;
}

// The result is kept until drawnAreaChanged marks it. An override of allDrawnBounds whose result
// depends on the children must ask each of them, or a child that is still marked won't report its
// next change.
const Rect& Node::getDrawnBounds() const
{
    if (m_boundsDirty) {
        m_boundsDirty = false;
        m_drawnBounds = allDrawnBounds();
    }
    return m_drawnBounds;
}

const Rect& Node::getDrawnBoundsInParent() const
{
    const Rect& bounds = getDrawnBounds();
    // Kept apart from the node's own bounds, so that after a move only one rectangle is
    // transformed and the subtree isn't asked again.
    if (m_boundsInParentDirty) {
        m_boundsInParentDirty = false;
        m_drawnBoundsInParent = getNodeToParentTransform().apply(bounds);
    }
    return m_drawnBoundsInParent;
}

Rect Node::allDrawnBounds() const
{
    Rect bounds = ownDrawnBounds();
    for (const Ref<Node>& child : m_children) {
        // Invisible children are asked, too: only a child whose bounds are known tells its parent when they change.
        const Rect& inner = child->getDrawnBoundsInParent();
        if (child->m_visible)
            bounds = united(bounds, inner);
    }
    return bounds;
}

void Node::visitWithoutEffect(Renderer& renderer, const Transform& parentToWorld)
{
    // The effect is taken out so that visit draws the node in the plain way instead of calling the
    // effect again without end. An effect that is set during this visit is replaced by the former
    // one afterwards.
    Ref<NodeEffect> effect = std::exchange(m_effect, nullptr);
    visit(renderer, parentToWorld);
    m_effect = std::move(effect);
}

void Node::visit(Renderer& renderer, const Transform& parentToWorld)
{
    if (!m_visible)
        return;
    // The local reference keeps the effect alive even if the node is given another one during the
    // call.
    if (Ref<NodeEffect> effect = m_effect) {
        effect->visit(*this, renderer, parentToWorld);
        return;
    }
    Transform toWorld = getNodeToParentTransform().then(parentToWorld);
    if (m_children.empty()) {
        draw(renderer, toWorld);
        return;
    }
    sortChildren();
    // Children outside the clip aren't visited, so that a long list costs no more than the rows in sight.
    const bool clipped = renderer.isClipped();
    // The clip is brought into this node's space once, where it can be compared with each child's
    // bounds in its parent.
    const Rect window = clipped ? toWorld.inverted().apply(renderer.getClip()) : Rect {};
    auto visitChild = [&](Node& child) {
        if (!clipped || child.getDrawnBoundsInParent().intersects(window))
            child.visit(renderer, toWorld);
    };
    // Children with a negative z order lie behind the node's own drawing, the others in front:
    // with -1, 0 and 2, the order is -1, the node, 0, 2. This relies on sortChildren having run.
    std::size_t i = 0;
    for (; i < m_children.size() && m_children[i]->m_zOrder < 0; ++i)
        visitChild(*m_children[i]);
    draw(renderer, toWorld);
    for (; i < m_children.size(); ++i)
        visitChild(*m_children[i]);
}

} // namespace engine
