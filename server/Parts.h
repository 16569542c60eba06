#pragma once

#include <any>
#include <concepts>
#include <map>
#include <typeindex>

namespace practice {

template <class T, class Owner>
concept PartOf = std::same_as<typename T::Owner, Owner>;

// What areas keep of one player or of one game server. Each area has a type of its own for it, which names its owner. Only the
// area's own files and those that ask the area include that type:
//   player.part<QuartermasterState>().bought
template <class Self> class Parts {
public:
    // The part is made at its first use.
    template <PartOf<Self> T> T& part() { return find<T>(); }
    template <PartOf<Self> T> const T& part() const { return find<T>(); }

private:
    template <class T> T& find() const
    {
        std::any& part = m_parts[typeid(T)];
        if (!part.has_value())
            part.emplace<T>();
        return *std::any_cast<T>(&part);
    }

    mutable std::map<std::type_index, std::any> m_parts;
};

} // namespace practice
