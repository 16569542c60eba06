/*
 * Holds the actions that change a node themselves: motion, scale, turning, opacity, visibility and
 * calls. Most read what they need from the node in startWithTarget and write a new value in each
 * update, worked out from the share of time t. The two Property templates do this for whichever
 * getter and setter they are given, and other classes cover the cases that need their own
 * arithmetic. The functions at the end are the only way in from other files.
 */
#include "engine/action/Actions.h"

#include "engine/base/Log.h"
#include "engine/scene/Node.h"

#include <array>

namespace engine {

namespace {

// Reads and writes one property of a node as N numbers.
template <std::size_t N> struct Property {
    // Plain function pointers, so that a property can be a constant and each action can keep its
    // own copy.
    std::array<float, N> (*get)(const Node&);
    void (*set)(Node&, const std::array<float, N>&);
};

using Pair = std::array<float, 2>;
// Names the type for the lambdas below, which couldn't deduce a return type from a bare braced
// list.
Pair pairOf(float x, float y) { return { x, y }; }

constexpr Property<2> position { [](const Node& n) { return pairOf(n.getPositionX(), n.getPositionY()); },
    [](Node& n, const Pair& v) { n.setPosition(v[0], v[1]); } };
constexpr Property<2> scale { [](const Node& n) { return pairOf(n.getScaleX(), n.getScaleY()); },
    [](Node& n, const Pair& v) { n.setScale(v[0], v[1]); } };
constexpr Property<2> rotation { [](const Node& n) { return pairOf(n.getRotationX(), n.getRotationY()); },
    [](Node& n, const Pair& v) { n.setRotation(v[0], v[1]); } };
constexpr Property<2> skew { [](const Node& n) { return pairOf(n.getSkewX(), n.getSkewY()); },
    [](Node& n, const Pair& v) { n.setSkew(v[0], v[1]); } };

// Clamps first, because converting a float outside the byte's range is undefined. The fraction is
// cut off: 127.5 becomes 127.
std::uint8_t toByte(float value) { return static_cast<std::uint8_t>(std::clamp(value, 0.f, 255.f)); }

constexpr Property<1> opacity { [](const Node& n) { return std::array { static_cast<float>(n.getOpacity()) }; },
    [](Node& n, const std::array<float, 1>& v) { n.setOpacity(toByte(v[0])); } };

// From 10 to 30 at t = 0.25 gives 10 + 20 * 0.25 = 15.
template <std::size_t N> std::array<float, N> blend(const std::array<float, N>& a, const std::array<float, N>& b, float t)
{
    std::array<float, N> result;
    for (std::size_t i = 0; i < N; ++i)
        result[i] = a[i] + (b[i] - a[i]) * t;
    return result;
}

// Changes a property evenly until it has the end value.
template <std::size_t N> class PropertyTo : public Copying<PropertyTo<N>, IntervalAction> {
public:
    using Values = std::array<float, N>;
    // Defines no reverse, so that of Action applies and fails: the value to go back to isn't known
    // before the action starts.
    PropertyTo(float duration, Property<N> property, Values end)
        : Copying<PropertyTo, IntervalAction>(duration)
        , m_property(property)
        , m_end(end)
    {
    }
    void startWithTarget(Node* target) override
    {
        IntervalAction::startWithTarget(target);
        // Read at the start of each run, not when the action is made, since the node may have
        // changed in between.
        m_start = m_property.get(*target);
    }
    void update(float t) override { m_property.set(*this->getTarget(), blend(m_start, m_end, t)); }

protected:
    Property<N> m_property;
    Values m_start {};
    Values m_end;
};

// Adds to a property. Changes that other actions make at the same time stay, so two moves on one node add up.
template <std::size_t N> class PropertyBy : public Copying<PropertyBy<N>, IntervalAction> {
public:
    using Values = std::array<float, N>;
    PropertyBy(float duration, Property<N> property, Values change)
        : Copying<PropertyBy, IntervalAction>(duration)
        , m_property(property)
        , m_change(change)
    {
    }
    void startWithTarget(Node* target) override
    {
        IntervalAction::startWithTarget(target);
        m_start = m_last = m_property.get(*target);
    }
    // Moves m_start by whatever others have changed since the last update. With a start of 100 and
    // a change of 40, t = 0.5 writes 120. If another action then makes it 125, m_start becomes 105
    // and this action ends at 145.
    void update(float t) override
    {
        Values now = m_property.get(*this->getTarget());
        for (std::size_t i = 0; i < N; ++i) {
            m_start[i] += now[i] - m_last[i];
            now[i] = m_start[i] + m_change[i] * t;
        }
        m_property.set(*this->getTarget(), now);
        // Reads the value back instead of keeping now. If the node stores it in another form, the
        // difference would otherwise look like a change by another action.
        m_last = m_property.get(*this->getTarget());
    }
    ActionRef reverse() const override
    {
        Values back = m_change;
        for (float& value : back)
            value = -value;
        return make<PropertyBy>(this->getDuration(), m_property, back);
    }

private:
    Property<N> m_property;
    Values m_start {};
    Values m_last {};
    Values m_change;
};

// Multiplies the scale it finds at the start: from 2 with a factor of 3, it shows 4 at t = 0.5 and
// ends at 6. Each update works from the start value, so unlike PropertyBy it overwrites scale
// changes that others make meanwhile.
class ScaleBy : public Copying<ScaleBy, IntervalAction> {
public:
    ScaleBy(float duration, float x, float y)
        : Copying(duration)
        , m_x(x)
        , m_y(y)
    {
    }
    void startWithTarget(Node* target) override
    {
        IntervalAction::startWithTarget(target);
        m_startX = target->getScaleX();
        m_startY = target->getScaleY();
    }
    void update(float t) override { getTarget()->setScale(m_startX * (1 + (m_x - 1) * t), m_startY * (1 + (m_y - 1) * t)); }
    // A factor of 3 is undone by 1/3, so an action that is to be reversed needs factors other than
    // 0.
    ActionRef reverse() const override { return make<ScaleBy>(getDuration(), 1 / m_x, 1 / m_y); }

private:
    float m_x;
    float m_y;
    float m_startX = 1;
    float m_startY = 1;
};

class RotateTo : public PropertyTo<2> {
public:
    RotateTo(float duration, float degrees)
        : PropertyTo(duration, rotation, { degrees, degrees })
        , m_degrees(degrees)
    {
    }
    // Needed because PropertyTo names itself as the class to copy. The copy is built from
    // m_degrees, since m_end depends on the node of the last run.
    Ref<Object> copyWithZone(Object*) const override { return make<RotateTo>(getDuration(), m_degrees); }
    void startWithTarget(Node* target) override
    {
        // Must come first, since it reads the rotation that the loop works on.
        PropertyTo::startWithTarget(target);
        for (std::size_t i = 0; i < 2; ++i) {
            m_start[i] = std::fmod(m_start[i], 360.f);
            // The remainder lies between -180 and 180, which makes the turn the short one. From
            // 350 to 10 degrees it is 20, so the end is 370 and the node doesn't turn back through
            // 340 degrees.
            m_end[i] = m_start[i] + std::remainder(m_degrees - m_start[i], 360.f);
        }
    }

private:
    float m_degrees;
};

// Goes between two fixed values and doesn't read the node's opacity, so its first step jumps to
// m_from. Knowing both ends is what makes it reversible, unlike fadeTo.
class FadeToFrom : public Copying<FadeToFrom, IntervalAction> {
public:
    FadeToFrom(float duration, float from, float to)
        : Copying(duration)
        , m_from(from)
        , m_to(to)
    {
    }
    void update(float t) override { getTarget()->setOpacity(toByte(m_from + (m_to - m_from) * t)); }
    ActionRef reverse() const override { return make<FadeToFrom>(getDuration(), m_to, m_from); }

private:
    float m_from;
    float m_to;
};

class Blink : public Copying<Blink, IntervalAction> {
public:
    Blink(float duration, int times)
        : Copying(duration)
        , m_times(times)
    {
    }
    void startWithTarget(Node* target) override
    {
        IntervalAction::startWithTarget(target);
        m_wasVisible = target->isVisible();
    }
    void stop() override
    {
        // Puts back the visibility found at the start, also if the blinking is cut short. This has
        // to come before the base's stop, which clears the target.
        getTarget()->setVisible(m_wasVisible);
        IntervalAction::stop();
    }
    void update(float t) override
    {
        // Each blink is hidden in its first half and visible in its second. With 3 times, t = 0.1
        // gives 0.3 and hides the node, while t = 0.25 gives 0.75 and shows it. Once the time is
        // up, visibility is left to stop.
        if (!isDone())
            getTarget()->setVisible(std::fmod(t * static_cast<float>(m_times), 1.f) > 0.5f);
    }
    ActionRef reverse() const override { return make<Blink>(getDuration(), m_times); }

private:
    int m_times;
    bool m_wasVisible = true;
};

// Changes nothing; its duration alone holds back what follows it in a sequence.
class Delay : public Copying<Delay, IntervalAction> {
public:
    using Copying::Copying;
    void update(float) override { }
    ActionRef reverse() const override { return make<Delay>(getDuration()); }
};

class Call : public Copying<Call, InstantAction> {
public:
    explicit Call(Callback<Node*> callback)
        : m_callback(std::move(callback))
    {
    }
    void update(float) override { m_callback(getTarget()); }
    // Reversing makes the same call again, so that a sequence with calls in it can be reversed. A
    // reversed show still shows the node.
    ActionRef reverse() const override { return make<Call>(m_callback); }

private:
    Callback<Node*> m_callback;
};

// A callback made from a function alone has no target object that could go away. The node is
// passed in when the action runs.
ActionRef callFunction(std::function<void(Node*)> function) { return make<Call>(Callback<Node*>(std::move(function))); }

} // namespace

ActionRef moveBy(float duration, Point distance) { return make<PropertyBy<2>>(duration, position, Pair { distance.x, distance.y }); }
ActionRef moveTo(float duration, Point end) { return make<PropertyTo<2>>(duration, position, Pair { end.x, end.y }); }
ActionRef scaleBy(float duration, float x, float y) { return make<ScaleBy>(duration, x, y); }
ActionRef scaleTo(float duration, float x, float y) { return make<PropertyTo<2>>(duration, scale, Pair { x, y }); }
ActionRef rotateBy(float duration, float x, float y) { return make<PropertyBy<2>>(duration, rotation, Pair { x, y }); }
ActionRef rotateTo(float duration, float degrees) { return make<RotateTo>(duration, degrees); }
ActionRef skewBy(float duration, float x, float y) { return make<PropertyBy<2>>(duration, skew, Pair { x, y }); }
ActionRef fadeIn(float duration) { return make<FadeToFrom>(duration, 0, 255); }
ActionRef fadeOut(float duration) { return make<FadeToFrom>(duration, 255, 0); }
// Starts from the opacity the node has, where fadeIn and fadeOut start from 0 and 255.
ActionRef fadeTo(float duration, std::uint8_t end) { return make<PropertyTo<1>>(duration, opacity, std::array { float(end) }); }
ActionRef blink(float duration, int times) { return make<Blink>(duration, times); }
ActionRef delay(float duration) { return make<Delay>(duration); }

ActionRef show()
{
    return callFunction([](Node* node) { node->setVisible(true); });
}
ActionRef hide()
{
    return callFunction([](Node* node) { node->setVisible(false); });
}
ActionRef place(Point end)
{
    // Captures end by value, because the action runs after place has returned.
    return callFunction([end](Node* node) { node->setPosition(end); });
}
ActionRef removeSelf(bool cleanUp)
{
    // The node may lose its last owner here. The action manager holds it until the step is
    // through, so the actions around this one can still finish.
    return callFunction([cleanUp](Node* node) { node->removeFromParent(cleanUp); });
}
ActionRef call(Callback<Node*> callback) { return make<Call>(std::move(callback)); }

} // namespace engine
