#pragma once

#include "parser/XmlElement.h"

#include <boost/container/small_vector.hpp>

#include <cstdint>
#include <string_view>

// The name of an attribute to look for. The compiler calculates its key, by which most other names can be ruled out
// quickly.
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

// The attributes of an element. Quick if many names are looked up, and if the element lacks most of them or has them in
// the same order.
class XmlAttributes {
public:
    explicit XmlAttributes(const XmlElement& element);
    // Returns null if the element lacks the attribute.
    const char* find(const AttributeName& name) { return m_mayHold & AttributeName::bitOf(name.key) ? search(name) : nullptr; }

private:
    struct Entry {
        std::uint32_t key;
        const char* name;
        const char* value;
    };
    const char* search(const AttributeName& name);

    boost::container::small_vector<Entry, 32> m_entries;
    std::size_t m_next = 0; // index after the attribute that was found last
    std::uint64_t m_mayHold = 0; // one bit for each attribute's key; several keys can share a bit
};
