#pragma once

#include <atomic>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace engine {

class Object;
template <class T> class Ref;
template <class T, class U> T* as(U* object);

namespace detail {

// Tells a Weak whether its object still exists. The object and its Weaks share the cell, and the last of them deletes it.
struct WeakCell {
    std::atomic<Object*> object;
    std::atomic<int> holders;
};

inline void dropHolder(WeakCell* cell)
{
    // Nobody else can change the count while only one holder is left, so the cheap read comes first.
    if (cell->holders.load(std::memory_order_acquire) == 1 || --cell->holders == 0)
        delete cell;
}

template <class T> Object* objectOf(T* pointer)
{
    if constexpr (std::is_base_of_v<Object, std::remove_cv_t<T>>)
        return const_cast<std::remove_cv_t<T>*>(pointer);
    else
        return dynamic_cast<Object*>(const_cast<std::remove_cv_t<T>*>(pointer));
}

} // namespace detail

// The reference-counted base of everything that several owners can hold.
//
// An object starts with one reference, which make<T>() hands to the first Ref. Nothing takes a Ref
// to an object in its constructor or destructor. Counting is safe on every thread; a Weak is read on
// the main thread only.
class Object {
public:
    Object() = default;
    Object(const Object&) { } // a copied object starts with a reference count of its own
    Object& operator=(const Object&) { return *this; }
    virtual ~Object()
    {
        if (m_weakCell.load())
            dropWeakCell();
    }

    // Returns a copy of the object's own class. A class that can be copied overrides copyWithZone: it fills the given
    // target, or a new object of its own class if there is none, and passes the target on to its base.
    inline Ref<Object> copy() const;
    virtual Ref<Object> copyWithZone(Object* target) const;

    int referenceCount() const { return m_references.load(std::memory_order_relaxed); }

private:
    template <class T> friend class Ref;
    template <class T> friend class Weak;

    void retain() { m_references.fetch_add(1, std::memory_order_relaxed); }
    void release()
    {
        // While only one owner is left, nobody else can change the count, so the cheap read comes first.
        if (m_references.load(std::memory_order_acquire) == 1 || m_references.fetch_sub(1, std::memory_order_acq_rel) == 1)
            destroy();
    }
    void destroy();
    detail::WeakCell* weakCell();
    void dropWeakCell();

    std::atomic<int> m_references { 1 };
    std::atomic<detail::WeakCell*> m_weakCell { nullptr };
};

// Owns an object. T may also be an interface mixed into an object's class (a listener, a delegate); if its implementer
// is no Object, the Ref only points to it.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) { }
    Ref(T* pointer)
        : m_pointer(pointer)
    {
        retain();
    }
    Ref(const Ref& other)
        : Ref(other.m_pointer)
    {
    }
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& other)
        : Ref(static_cast<T*>(other.get()))
    {
    }
    Ref(Ref&& other) noexcept
        : m_pointer(std::exchange(other.m_pointer, nullptr))
    {
    }
    template <class U>
    requires std::convertible_to<U*, T*> Ref(Ref<U>&& other)
    noexcept
        : m_pointer(other.leak())
    {
    }
    ~Ref() { release(); }

    Ref& operator=(Ref other) noexcept
    {
        std::swap(m_pointer, other.m_pointer);
        return *this;
    }

    // Takes over the reference that a new object starts with.
    static Ref adopt(T* pointer)
    {
        Ref ref;
        ref.m_pointer = pointer;
        return ref;
    }

    // Hands the reference on as a Ref<T>; null if the object is no T.
    template <class U> static Ref cast(Ref<U> object)
    {
        T* cast = as<T>(object.get());
        if (cast)
            object.leak();
        return adopt(cast);
    }

    T* get() const { return m_pointer; }
    T* operator->() const { return m_pointer; }
    T& operator*() const { return *m_pointer; }
    explicit operator bool() const { return m_pointer != nullptr; }
    operator T*() const& { return m_pointer; }
    operator T*() const&& = delete; // forbidden: the object of a temporary Ref may be gone after the statement

    template <class U> friend bool operator==(const Ref& a, const Ref<U>& b) { return a.get() == b.get(); }
    template <class U>
    requires std::convertible_to<U*, const T*>
    friend bool operator==(const Ref& a, U* b) { return a.m_pointer == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return a.m_pointer == nullptr; }

private:
    template <class U> friend class Ref;

    T* leak() { return std::exchange(m_pointer, nullptr); }
    void retain()
    {
        if (!m_pointer)
            return;
        if (Object* object = detail::objectOf(m_pointer))
            object->retain();
    }
    void release()
    {
        T* pointer = leak();
        if (!pointer)
            return;
        if (Object* object = detail::objectOf(pointer))
            object->release();
    }

    T* m_pointer = nullptr;
};

inline Ref<Object> Object::copy() const { return copyWithZone(nullptr); }

template <class T, class... Args> Ref<T> make(Args&&... args) { return Ref<T>::adopt(new T(std::forward<Args>(args)...)); }

// Gives a class that has a copy constructor its copyWithZone: class Blink : public Copying<Blink, IntervalAction>.
template <class Derived, class Base> class Copying : public Base {
public:
    using Base::Base;
    Ref<Object> copyWithZone(Object*) const override { return make<Derived>(static_cast<const Derived&>(*this)); }
};

// Returns the object as a T, or null if it is no T.
template <class T, class U> T* as(U* object)
{
    if constexpr (std::is_base_of_v<Object, U> && requires { static_cast<T*>(object); }) {
        // Remembers the classes that turned out to be a T: a dynamic_cast is slow, and mostly the same few classes are
        // asked about.
        static std::atomic<const std::type_info*> classes[8];
        if (!object)
            return nullptr;
        const std::type_info* kind = &typeid(*object);
        std::atomic<const std::type_info*>& known = classes[reinterpret_cast<std::uintptr_t>(kind) / alignof(std::max_align_t) % 8];
        if (kind == known.load(std::memory_order_relaxed))
            return static_cast<T*>(object);
        T* cast = dynamic_cast<T*>(object);
        if (cast)
            known.store(kind, std::memory_order_relaxed);
        return cast;
    } else
        return dynamic_cast<T*>(object);
}
template <class T, class U> T* as(const Ref<U>& object) { return as<T>(object.get()); }

// Points to an object without owning it, and becomes null when the object is gone. T may also be an interface mixed
// into the object's class.
template <class T> class Weak {
public:
    Weak() = default;
    Weak(std::nullptr_t) { }
    template <class U>
    requires std::convertible_to<U*, T*> Weak(U* pointer)
        : m_pointer(pointer)
    {
        Object* object = pointer ? detail::objectOf(pointer) : nullptr;
        if (!object)
            return;
        m_cell = object->weakCell();
        ++m_cell->holders;
    }
    template <class U>
    requires std::convertible_to<U*, T*> Weak(const Ref<U>& ref)
        : Weak(ref.get())
    {
    }
    Weak(const Weak& other)
        : m_pointer(other.m_pointer)
        , m_cell(other.m_cell)
    {
        if (m_cell)
            ++m_cell->holders;
    }
    Weak(Weak&& other) noexcept
        : m_pointer(std::exchange(other.m_pointer, nullptr))
        , m_cell(std::exchange(other.m_cell, nullptr))
    {
    }
    ~Weak()
    {
        if (m_cell)
            detail::dropHolder(m_cell);
    }
    Weak& operator=(Weak other) noexcept
    {
        std::swap(m_pointer, other.m_pointer);
        std::swap(m_cell, other.m_cell);
        return *this;
    }

    T* get() const { return !m_cell || m_cell->object.load() ? m_pointer : nullptr; }
    // Whether this Weak was made for that object, also while the object is being destroyed.
    bool isFor(const T* pointer) const { return m_pointer == pointer; }
    Ref<T> lock() const { return Ref<T>(get()); }
    // Keeps the object alive as long as the result exists. Cheaper than lock() if T is an interface.
    Ref<Object> hold() const { return m_cell ? Ref<Object>(m_cell->object.load()) : nullptr; }
    T* operator->() const { return get(); }
    explicit operator bool() const { return get() != nullptr; }
    friend bool operator==(const Weak& a, const T* b) { return a.get() == b; }

private:
    T* m_pointer = nullptr;
    detail::WeakCell* m_cell = nullptr;
};

} // namespace engine
