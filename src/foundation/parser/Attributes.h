#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/base/Translation.h"
#include "kit/Pieces.h"
#include "parser/XmlAttributes.h"
#include "parser/sample/SampleParser.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

// Tells where the attributes of an element are stored, in the order in which they are read. If the element lacks an
// attribute, its target doesn't change.
//
//   constexpr Attribute<GreatPoint> attributes[] = {
//       { "levelLimit", into<&GreatPoint::setLevelLimit> },           the setter's type decides how the text is read
//       { "militaryArray", into<&GreatPoint::getMilitaryArray> },     a list that a getter returns: emptied, then filled
//       { "name", intoText<&GreatPoint::setName> },                   the text in the player's language, found by its key
//       { "odd", [](GreatPoint& point, const char* text) { ... } },   anything else
//   };
//
// The target can also be a static member: into<&SpySystemRules::spyRankNeedLevel>.
template <class T> struct Attribute {
    AttributeName name;
    void (*set)(T& object, const char* text);
};

namespace attribute {

template <class T>
requires std::is_arithmetic_v<T>
void convert(std::string_view text, T& value)
{
    value = static_cast<T>(numberIn<std::conditional_t<(sizeof(T) < sizeof(int)), int, T>>(text));
}
inline void convert(std::string_view text, std::string& value) { value = text; }
// Every text but "", "0" and "false" means true.
inline void convert(std::string_view text, bool& value) { value = !text.empty() && text != "0" && text != "false"; }

// Reads a list such as "1,2,3".
template <class T> void convert(std::string_view text, std::vector<T>& list, char separator = ',')
{
    list.clear();
    list.reserve(static_cast<std::size_t>(std::ranges::count(text, separator)) + 1);
    forEachPiece(text, { &separator, 1 }, [&list](std::string_view piece) { convert(piece, list.emplace_back()); });
}
// Reads rows such as "1:2,3:4:5", each of any length.
template <class T> void convert(std::string_view text, std::vector<std::vector<T>>& rows)
{
    rows.clear();
    forEachPiece(text, ",", [&rows](std::string_view row) { convert(row, rows.emplace_back(), ':'); });
}
// Reads a point such as "120,340". Missing numbers count as 0.
inline void convert(std::string_view text, engine::Point& point)
{
    std::vector<float> values;
    convert(text, values);
    values.resize(2);
    point = { values[0], values[1] };
}
inline void convert(std::string_view text, engine::Size& size)
{
    engine::Point corner;
    convert(text, corner);
    size = { corner.x, corner.y };
}
inline void convert(std::string_view text, engine::Color3& color)
{
    std::vector<std::uint8_t> parts;
    convert(text, parts);
    parts.resize(3);
    color = { parts[0], parts[1], parts[2] };
}
// Reads a list such as "1,2,3,4" in groups of as many numbers as the array has. An incomplete group at the end is left
// out.
template <class T, std::size_t size> void convert(std::string_view text, std::vector<std::array<T, size>>& groups)
{
    std::vector<T> values;
    convert(text, values);
    groups.clear();
    for (std::size_t i = 0; i + size <= values.size(); i += size)
        std::copy_n(values.begin() + static_cast<std::ptrdiff_t>(i), size, groups.emplace_back().begin());
}

template <class T, class Class, class Result, class Value, class Fill> void pass(T& object, Result (Class::*setter)(Value), Fill fill)
{
    std::remove_cvref_t<Value> value {};
    fill(value);
    (object.*setter)(std::move(value));
}

// Calls fill with the value that the target stands for: a member, the result of a getter, a static member, or a new
// value that is then passed to a setter.
template <class T, class Target, class Fill> void apply(T& object, Target target, Fill fill)
{
    if constexpr (std::is_member_object_pointer_v<Target>)
        fill(object.*target);
    else if constexpr (std::is_invocable_v<Target, T&>)
        fill(std::invoke(target, object));
    else if constexpr (std::is_invocable_v<Target>)
        fill(target());
    else if constexpr (std::is_member_function_pointer_v<Target>)
        pass(object, target, fill);
    else
        fill(*target);
}

template <auto target, bool translated> struct Into {
    template <class T> using Setter = void (*)(T&, const char*);
    template <class T> constexpr operator Setter<T>() const
    {
        return [](T& object, const char* text) {
            apply(object, target, [text](auto& value) {
                if constexpr (translated)
                    value = engine::translated(text);
                else
                    convert(text, value);
            });
        };
    }
};

// Only tests set this, to find attributes that no parser reads. It collects each attribute that was looked up, with the
// name of its element.
inline std::set<std::pair<std::string, std::string>>* asked = nullptr;

} // namespace attribute

template <auto target> inline constexpr attribute::Into<target, false> into;
template <auto target> inline constexpr attribute::Into<target, true> intoText;

template <class T, std::size_t count> void readAttributes(const XmlElement& element, const Attribute<T> (&attributes)[count], T& object)
{
    XmlAttributes present(element);
    for (const Attribute<T>& attribute : attributes) {
        if (attribute::asked)
            attribute::asked->emplace(element.name(), attribute.name.text);
        if (const char* text = present.find(attribute.name))
            attribute.set(object, text);
    }
}

// A parser that reads attributes by a table of Attribute, after those that its base class reads. Child elements are ignored.
//
//   struct ShipParser : TableParser<ShipParser, Ship, PropParser> {
//       static constexpr const char* CLASS_NAME = "ship";
//       static constexpr const char* wrongObject = "ShipParser ship==null";
//       static constexpr Attribute<Ship> attributes[] = { ... };
//   };
//   Delegating<ShipParser> _ShipParser(ShipParser::CLASS_NAME);
template <class Derived, class T, class Base = SampleParser> class TableParser : public Base {
public:
    engine::Ref<engine::Object> loadObj() override { return engine::make<T>(); }
    void bindChild(engine::Object*, std::string_view, engine::Object*) override { }
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override
    {
        auto* target = engine::as<T>(object);
        if (!engine::check(target != nullptr, Derived::wrongObject))
            return;
        Base::parserAttribute(element, context, object);
        readAttributes(element, Derived::attributes, *target);
    }
};
