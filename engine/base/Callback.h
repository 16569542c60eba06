#pragma once

#include "engine/base/Object.h"

#include <array>
#include <cstdint>
#include <cstring>
#include <functional>

namespace engine {

// Tells member functions apart, so that a callback can be found again by the function it calls.
class MethodKey {
public:
    MethodKey() = default;
    template <class M>
    requires std::is_member_function_pointer_v<M> MethodKey(M member)
    {
        static_assert(sizeof(member) <= sizeof(m_words));
        std::memcpy(m_words.data(), &member, sizeof(member));
    }
    friend bool operator==(const MethodKey&, const MethodKey&) = default;

private:
    std::array<std::uintptr_t, 2> m_words {};
};

// A member function of an object, or any function. The object isn't owned: once it is gone, the call
// does nothing. While the call runs, the object is held.
//
// The member function may take fewer arguments than the caller gives.
template <class... Args> class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) { }

    template <class T, class C, class R, class... Taken>
    Callback(T* target, R (C::*member)(Taken...))
        : m_target(target)
        , m_key(member)
        , m_hasTarget(true)
    {
        if (!target || !member)
            return;
        m_function = [target, member](Args... arguments) { callWith<Taken...>(target, member, arguments...); };
    }

    template <class F>
    requires std::invocable<F, Args...> &&(!std::is_same_v<std::remove_cvref_t<F>, Callback>)Callback(F function)
        : m_function(std::move(function))
    {
    }

    // Takes any function that uses the target, such as a lambda that holds the target's `this`. Nothing is called once
    // the target is gone.
    template <class T, class F>
    requires(std::invocable<F, Args...> && !std::is_member_function_pointer_v<F>) Callback(T* target, F function)
        : m_target(target)
        , m_function(std::move(function))
        , m_hasTarget(true)
    {
    }

    void operator()(Args... arguments) const
    {
        if (!*this)
            return;
        Ref<Object> held = m_target.lock();
        auto function = m_function; // the call may replace or destroy this callback
        function(arguments...);
    }

    explicit operator bool() const { return m_function && (!m_hasTarget || m_target); }
    Object* target() const { return m_target.get(); }
    const MethodKey& key() const { return m_key; }
    friend bool operator==(const Callback& a, const Callback& b) { return a.target() == b.target() && a.key() == b.key(); }

private:
    template <class... Taken, class T, class M, class... Given> static void callWith(T* target, M member, Given... given)
    {
        if constexpr (sizeof...(Taken) == sizeof...(Given))
            (target->*member)(static_cast<Taken>(given)...);
        else
            (target->*member)();
    }

    Weak<Object> m_target;
    MethodKey m_key;
    std::function<void(Args...)> m_function;
    bool m_hasTarget = false;
};

} // namespace engine
