#pragma once

#include "engine/base/Object.h"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

// Values that are passed around as objects: event arguments, action ids, user objects, property lists. Lists and tables
// that have one owner are plain standard containers instead.
namespace engine {

// A value of any kind as an object that several owners can share and change.
template <class T> class Shared : public Object {
public:
    Shared() = default;
    explicit Shared(T initial)
        : value(std::move(initial))
    {
    }
    Ref<Object> copyWithZone(Object*) const override { return make<Shared>(value); }

    T value {};
};

using Integer = Shared<int>;
using Long = Shared<std::int64_t>;
using Float = Shared<float>;
using Double = Shared<double>;
using Bool = Shared<bool>;
using String = Shared<std::string>;

class Array : public Object {
public:
    Array() = default;
    explicit Array(std::vector<Ref<Object>> initial)
        : items(std::move(initial))
    {
    }
    Ref<Object> copyWithZone(Object*) const override { return make<Array>(items); }

    void add(Ref<Object> item) { items.push_back(std::move(item)); }
    std::size_t size() const { return items.size(); }
    // Null if the index is outside or the item there is no T.
    template <class T = Object> T* at(std::size_t index) const { return index < items.size() ? as<T>(items[index]) : nullptr; }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }

    std::vector<Ref<Object>> items;
};

class Dictionary : public Object {
public:
    using Entries = std::map<std::string, Ref<Object>, std::less<>>;

    Dictionary() = default;
    explicit Dictionary(Entries initial)
        : entries(std::move(initial))
    {
    }
    Ref<Object> copyWithZone(Object*) const override { return make<Dictionary>(entries); }

    void set(std::string key, Ref<Object> value) { entries.insert_or_assign(std::move(key), std::move(value)); }
    void set(std::string key, std::string_view text) { set(std::move(key), make<String>(std::string(text))); }
    void set(std::string key, const char* text) { set(std::move(key), std::string_view(text)); }
    // Null if the key has no entry or its value is no T.
    template <class T = Object> T* get(std::string_view key) const
    {
        auto found = entries.find(key);
        return found == entries.end() ? nullptr : as<T>(found->second);
    }
    // text and number read an entry whether the property list holds it as a text or as a number.
    std::string text(std::string_view key, std::string_view fallback = {}) const;
    double number(std::string_view key, double fallback = 0) const;
    bool flag(std::string_view key, bool fallback = false) const;
    std::size_t size() const { return entries.size(); }

    Entries entries;
};

// The value of a string, number or boolean object as text; empty for any other object.
std::string textOf(const Object* value);

} // namespace engine
