#pragma once

#include "parser/XmlElement.h"

#include <boost/container/small_vector.hpp>

#include <cstdint>
#include <string_view>

// A name to look for. What tells most names apart is worked out by the compiler.
struct AttributeName {
    constexpr AttributeName(const char* name)
        : text(name)
        , key(keyOf(name))
    {
    }
    static constexpr std::uint32_t keyOf(std::string_view name)
    {
        if (name.empty())
            return 0;
        auto at = [name](std::size_t i) { return static_cast<std::uint32_t>(static_cast<unsigned char>(name[i])); };
        return at(name.size() / 2) << 24 | at(name.size() - 1) << 16 | at(0) << 8 | static_cast<std::uint8_t>(name.size());
    }
    static constexpr std::uint64_t bitOf(std::uint32_t key) { return std::uint64_t { 1 } << ((key * 0x9E3779B1u) >> 26); }

    const char* text;
    std::uint32_t key;
};

// An element's attributes, for whoever asks for many names, most of which it lacks or has in that order.
class XmlAttributes {
public:
    explicit XmlAttributes(const XmlElement& element);
    // Null where there is none.
    const char* find(const AttributeName& name) { return m_mayHold & AttributeName::bitOf(name.key) ? search(name) : nullptr; }

private:
    struct Entry {
        std::uint32_t key;
        const char* name;
        const char* value;
    };
    const char* search(const AttributeName& name);

    boost::container::small_vector<Entry, 32> m_entries;
    std::size_t m_next = 0; // behind the one found last
    std::uint64_t m_mayHold = 0; // a bit for each key, which others share
};
