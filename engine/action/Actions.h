#pragma once

#include "engine/action/Action.h"
#include "engine/base/Callback.h"
#include "engine/base/Geometry.h"

#include <vector>

// The actions that screens put together:
//   node->runAction(sequence(moveBy(0.3f, { 0, 40 }), delay(1), call(this, &Screen::close)));
namespace engine {

using ActionRef = Ref<Action>;

// Actions that take a time. "By" adds to the node's value, "to" ends at the given value.
ActionRef moveBy(float duration, Point distance);
ActionRef moveTo(float duration, Point position);
ActionRef scaleBy(float duration, float x, float y);
ActionRef scaleTo(float duration, float x, float y);
inline ActionRef scaleBy(float duration, float scale) { return scaleBy(duration, scale, scale); }
inline ActionRef scaleTo(float duration, float scale) { return scaleTo(duration, scale, scale); }
ActionRef rotateBy(float duration, float x, float y);
ActionRef rotateTo(float duration, float degrees); // turns the short way round
inline ActionRef rotateBy(float duration, float degrees) { return rotateBy(duration, degrees, degrees); }
ActionRef skewBy(float duration, float x, float y);
ActionRef fadeIn(float duration);
ActionRef fadeOut(float duration);
ActionRef fadeTo(float duration, std::uint8_t opacity);
ActionRef blink(float duration, int times);
ActionRef delay(float duration);

// Actions that happen at once
ActionRef show();
ActionRef hide();
ActionRef place(Point position);
ActionRef removeSelf(bool cleanUp = true);
ActionRef call(Callback<Node*> callback);
template <class T, class C, class... Taken> ActionRef call(T* target, void (C::*member)(Taken...))
{
    return call(Callback<Node*>(target, member));
}

ActionRef sequence(std::vector<ActionRef> actions); // null entries are left out
ActionRef together(std::vector<ActionRef> actions);
template <class... More> ActionRef sequence(ActionRef first, ActionRef second, More... more)
{
    return sequence(std::vector<ActionRef> { std::move(first), std::move(second), std::move(more)... });
}
template <class... More> ActionRef together(ActionRef first, ActionRef second, More... more)
{
    return together(std::vector<ActionRef> { std::move(first), std::move(second), std::move(more)... });
}
ActionRef repeat(ActionRef action, unsigned times);
ActionRef repeatForever(ActionRef action);

// Actions that run at a changing speed: if t is the share of the time that has passed, easeIn shows the action at
// t^rate, easeOut at t^(1/rate).
ActionRef easeIn(ActionRef action, float rate);
ActionRef easeOut(ActionRef action, float rate);
ActionRef easeSineIn(ActionRef action);
ActionRef easeSineOut(ActionRef action);

} // namespace engine
