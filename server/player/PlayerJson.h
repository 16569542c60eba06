/*
 * Moves the server's states into JSON and back. A fields() function passes each name and value to
 * an archive: JsonWriter stores the value under the name, JsonReader fetches it, and put() and
 * get() pick an overload by type, going down through lists, maps and nested records. kept and
 * keptBesideOwner wrap this into a pair of functions for an area. The reader changes only what the
 * JSON names, so a state needs its defaults before it is read.
 */
#pragma once

// How the server writes players into a file, and reads them again

#include "server/Area.h"
#include "server/PlayerState.h"

#include <json/json.h>

#include <type_traits>

namespace practice {

// JsonWriter and JsonReader are called in the same way, so each kept type needs only one function for both:
//   template <class Archive> void fields(MyState& state, Archive field) { field("name", state.name); }
struct JsonWriter {
    template <class T> void operator()(const char* name, T& value) const { target[name] = put(value); }

    // The overloads for int, bool and 64-bit numbers win over the templates below. Another number
    // type, such as short, would land in the record template and fail to compile for want of
    // fields().
    static Json::Value put(int value) { return value; }
    static Json::Value put(bool value) { return value; }
    static Json::Value put(std::int64_t value) { return static_cast<Json::Int64>(value); }
    static Json::Value put(std::string& value) { return value; }
    // Constrained, so that enums come here rather than to the record template. The file holds the
    // enumerators' numbers, so reordering them changes the meaning of saved data.
    template <class T>
    requires std::is_enum_v<T>
    static Json::Value put(T& value) { return static_cast<int>(value); }
    template <class T> static Json::Value put(T& record)
    {
        Json::Value value(Json::objectValue);
        fields(record, JsonWriter { value });
        return value;
    }
    template <class T> static Json::Value putAll(T& list)
    {
        Json::Value value(Json::arrayValue);
        for (auto& item : list)
            value.append(put(item));
        return value;
    }
    template <class T> static Json::Value put(std::vector<T>& list) { return putAll(list); }
    template <class T, std::size_t size> static Json::Value put(std::array<T, size>& list) { return putAll(list); }
    static Json::Value put(std::set<int>& list) { return putAll(list); }
    // JSON names are strings, so key 7 becomes "7"; the reader's std::stoi turns it back, and
    // throws on a name that doesn't start with a number.
    template <class T> static Json::Value put(std::map<int, T>& entries)
    {
        Json::Value value(Json::objectValue);
        for (auto& [key, entry] : entries)
            value[std::to_string(key)] = put(entry);
        return value;
    }

    // A reference, so that copies of the writer passed to fields() fill the same object.
    Json::Value& target;
};

struct JsonReader {
    template <class T> void operator()(const char* name, T& value) const
    {
        if (source.isMember(name))
            get(source[name], value);
    }

    static void get(const Json::Value& from, int& value) { value = from.asInt(); }
    static void get(const Json::Value& from, bool& value) { value = from.asBool(); }
    static void get(const Json::Value& from, std::int64_t& value) { value = from.asInt64(); }
    static void get(const Json::Value& from, std::string& value) { value = from.asString(); }
    template <class T>
    requires std::is_enum_v<T>
    static void get(const Json::Value& from, T& value) { value = static_cast<T>(from.asInt()); }
    template <class T> static void get(const Json::Value& from, T& record) { fields(record, JsonReader { from }); }
    template <class T> static void get(const Json::Value& from, std::vector<T>& list)
    {
        list.clear();
        for (const Json::Value& item : from)
            get(item, list.emplace_back());
    }
    // Reads no more than both sides hold: 3 saved items for an array of 5 fill the first three and
    // leave the last two as they were.
    template <class T, std::size_t size> static void get(const Json::Value& from, std::array<T, size>& list)
    {
        for (Json::ArrayIndex i = 0; i < std::min<Json::ArrayIndex>(from.size(), size); ++i)
            get(from[i], list[i]);
    }
    // Adds to what the set holds, where the vector and map overloads clear first, so only an empty
    // set ends up equal to the saved one.
    static void get(const Json::Value& from, std::set<int>& list)
    {
        for (const Json::Value& item : from)
            list.insert(item.asInt());
    }
    template <class T> static void get(const Json::Value& from, std::map<int, T>& entries)
    {
        entries.clear();
        for (const std::string& key : from.getMemberNames())
            get(from[key], entries[std::stoi(key)]);
    }

    const Json::Value& source;
};

// Defined in the header, as are the three below, so that an area's state can hold such records and
// be kept from its own source file.
template <class Archive> void fields(FleetState& fleet, Archive field)
{
    field("sid", fleet.sid);
    field("count", fleet.count);
    field("slot", fleet.slot);
}

template <class Archive> void fields(TaskState& task, Archive field)
{
    field("sid", task.sid);
    field("isFinished", task.isFinished);
    field("have", task.have);
    field("want", task.want);
}

template <class Archive> void fields(BookmarkState& bookmark, Archive field)
{
    field("cell", bookmark.cell);
    field("name", bookmark.name);
    field("type", bookmark.type);
}

template <class Archive> void fields(RewardState& reward, Archive field)
{
    field("type", reward.type);
    field("amount", reward.amount);
    field("sid", reward.sid);
}

// Saves and loads what an area keeps, for Area::player.kept and Area::realm.kept: kept<QuartermasterState>
template <class T>
inline constexpr Kept<typename T::Owner> kept {
    [](const typename T::Owner& owner) {
        T copy = owner.template part<T>(); // fields() takes the value as changeable, since it also serves to read it
        return JsonWriter::put(copy);
    },
    [](typename T::Owner& owner, const Json::Value& value) { JsonReader::get(value, owner.template part<T>()); }
};

// The same for areas whose fields the players' file had before there was a place for each area
template <PartOf<PlayerState> T> inline constexpr Kept<PlayerState> keptBesideOwner { kept<T>.write, kept<T>.read, true };

Json::Value written(const PlayerState& player);
PlayerState readPlayer(const Json::Value& value);
Json::Value written(const RealmState& realm);
void readRealm(RealmState& realm, const Json::Value& value);

} // namespace practice
