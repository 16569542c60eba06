/*
 * Reads a player's bytes from an IoBuffer into plain structs. Player::read() passes its groups to
 * readAll(), and from there the type of each field picks the read() that fits: numbers and strings
 * come straight from the buffer, a Record goes through its tuple, and the other structs decide by
 * what they have read which fields follow. The bytes don't say what they hold, so one field of a
 * wrong width shifts everything behind it. Buildings, props and tasks also need Kinds::all(),
 * whose first call does the slow lookup.
 */
#pragma once

#include "client/IoBuffer.h"
#include "parser/Factories.h"
#include "sample/building/CommandCenter.h"
#include "sample/building/PropBuilding.h"
#include "sample/building/TechnologyBuilding.h"
#include "sample/prop/LimiteProp.h"
#include "sample/task/CombinationTask.h"

#include <array>
#include <cstdint>
#include <string>
#include <tuple>
#include <vector>

// The data that the server sends of a player, as plain structs: any reader has to do at least this work. Each struct
// lists its fields once, in the order of the bytes, and their types tell how many bytes they take.
namespace plain {

using client::IoBuffer;

// The static data tells which fields follow the sid of a building, prop or task. They are looked up here before the
// measurement begins.
struct Kinds {
    // Bare and Single are 0, the value with which the lists below start. So sid 0, which the
    // constructor leaves out, counts as these.
    enum Building : std::uint8_t { Bare, Resource, Command, Workshop, Research };
    enum Prop : std::uint8_t { Single, Stack, Limited };

    Kinds()
    {
        // Together with sid 0 this covers each value of a 16-bit sid, so the structs can use a sid
        // as an index without checking it.
        for (int sid = 1; sid < 65536; ++sid) {
            auto at = static_cast<std::size_t>(sid);
            Sample* building = BuildingFactory::instance()->getSample(sid);
            // The first match wins. If one of these classes derives from another, the derived one
            // has to be tested first, or its buildings would count as the base's. The same holds
            // for the props below.
            buildings[at] = engine::as<CommandCenter>(building) ? Command
                : engine::as<ResourceBuilding>(building)        ? Resource
                : engine::as<PropBuilding>(building)            ? Workshop
                : engine::as<TechnologyBuilding>(building)      ? Research
                                                                : Bare;
            Sample* prop = PropFactory::instance()->getSample(sid);
            props[at] = engine::as<LimiteProp>(prop) ? Limited : engine::as<NormalProp>(prop) ? Stack : Single;
            if (auto* task = TaskFactory::instance()->getSample<Task>(sid)) {
                // These are codes and not numbers of bytes: Task::read() takes 1 byte for 0, 2
                // bytes for 1 and 4 bytes for other codes.
                widths[at].assign(task->getSerializable().begin(), task->getSerializable().end());
                chains[at] = engine::as<CombinationTask>(task) != nullptr;
            }
        }
    }
    static const Kinds& all()
    {
        // Built by the first call, which looks up 65,535 sids in three factories. Call all() once
        // before a measurement, or its first round includes this.
        static const Kinds kinds;
        return kinds;
    }

    std::vector<Building> buildings = std::vector<Building>(65536);
    std::vector<Prop> props = std::vector<Prop>(65536);
    std::vector<std::vector<std::uint8_t>> widths = std::vector<std::vector<std::uint8_t>>(65536);
    std::vector<std::uint8_t> chains = std::vector<std::uint8_t>(65536);
};

// The declared type of a field decides how many bytes it takes: a field declared as i32 instead of
// u16 would swallow 2 bytes of the next one.
inline void read(IoBuffer& in, bool& value) { value = in.readBoolean(); }
inline void read(IoBuffer& in, std::int8_t& value) { value = static_cast<std::int8_t>(in.readByte()); }
inline void read(IoBuffer& in, std::uint8_t& value) { value = static_cast<std::uint8_t>(in.readUnsignedByte()); }
inline void read(IoBuffer& in, std::int16_t& value) { value = static_cast<std::int16_t>(in.readShort()); }
inline void read(IoBuffer& in, std::uint16_t& value) { value = static_cast<std::uint16_t>(in.readUnsignedShort()); }
inline void read(IoBuffer& in, std::int32_t& value) { value = in.readInt(); }
inline void read(IoBuffer& in, std::int64_t& value) { value = in.readLongLong(); }
inline void read(IoBuffer& in, std::string& value) { value = in.readUtf(); }
// Has to be declared before readAll(). The call there finds later functions just through the
// namespaces of its arguments, and an array of plain numbers doesn't belong to this one.
template <class T, std::size_t size> void read(IoBuffer& in, std::array<T, size>& values);
template <class T>
requires requires(T& record) { record.fields(); }
void read(IoBuffer& in, T& record);
template <class T>
requires requires(T& record, IoBuffer& in) { record.read(in); }
// A type has either fields() or a read() of its own. With both, two overloads would fit and the
// call would be ambiguous.
void read(IoBuffer& in, T& record) { record.read(in); }
// Folding over the comma runs the calls from left to right, which keeps the order of the bytes.
template <class... Fields> void readAll(IoBuffer& in, Fields&... fields) { (read(in, fields), ...); }

template <class T>
requires requires(T& record) { record.fields(); }
void read(IoBuffer& in, T& record)
{
    // Unpacks the tuple into separate arguments: a Record<u16, u8> leads to readAll(in, first,
    // second), which takes 3 bytes.
    std::apply([&in](auto&... fields) { readAll(in, fields...); }, record.fields());
}
template <class T, std::size_t size> void read(IoBuffer& in, std::array<T, size>& values)
{
    for (T& value : values)
        read(in, value);
}

// Count is the type of the number in front of the items. A List<u8, u16> of two items takes 1 + 2
// * 2 = 5 bytes, an empty one takes 1. The number mustn't be negative where Count is signed.
template <class Count, class T> struct List {
    std::vector<T> items;
    void read(IoBuffer& in)
    {
        Count count {};
        // Within a struct that has a read() of its own, that member hides the free functions, so
        // they need plain:: in front.
        plain::read(in, count);
        items.resize(static_cast<std::size_t>(count));
        for (T& item : items)
            plain::read(in, item);
    }
};

using i8 = std::int8_t;
using u8 = std::uint8_t;
using i16 = std::int16_t;
using u16 = std::uint16_t;
using i32 = std::int32_t;
using i64 = std::int64_t;
// A sequence of fields that always come. Where a field depends on another one, a struct with its
// own read() is needed.
template <class... Fields> struct Record {
    std::tuple<Fields...> values;
    std::tuple<Fields...>& fields() { return values; }
};
using Levels = List<u8, Record<u16, u8>>;
using Fleets = List<u8, Record<i16, u16, u8>>;

// The type 6 has an additional flag before the amount. The types listed below have a sid after it,
// but not if the amount is 0: type 8 takes 1 + 8 + 2 = 11 bytes with amount 5, and 9 bytes with
// amount 0.
struct Award {
    u8 type;
    bool isRaised;
    i64 amount;
    u16 sid;
    void read(IoBuffer& in)
    {
        plain::read(in, type);
        if (type == 6)
            plain::read(in, isRaised);
        plain::read(in, amount);
        if (amount != 0 && (type == 8 || type == 9 || type == 12 || type == 16 || type == 17 || type == 23))
            plain::read(in, sid);
    }
};
using Awards = List<u8, Award>;

// In this and the other structs with their own read(), that function gives the order of the bytes.
// The declaration just groups fields by type: kind stands last here, but is read before the fields
// that depend on it.
struct HelpRequest {
    i32 player, head, frame, boss, bossLevel, bossTime, building, site, time;
    std::string name;
    i8 kind;
    void read(IoBuffer& in)
    {
        readAll(in, player, name, head, frame, kind);
        if (kind == 3)
            readAll(in, boss, bossLevel, bossTime, time);
        else
            readAll(in, building, site, time);
    }
};

struct Building {
    u16 sid;
    u8 level, site, disguise;
    i32 left, seconds, unused;
    bool fights;
    List<u8, Record<u16, u16, i32, i32>> orders;
    Levels researched;
    void read(IoBuffer& in)
    {
        readAll(in, sid, level, left, seconds, site);
        // The sid alone tells what follows the first 12 bytes, so an entry in Kinds that doesn't
        // fit the server's data would shift the rest of the player.
        Kinds::Building kind = Kinds::all().buildings[sid];
        if (kind == Kinds::Resource || kind == Kinds::Command)
            plain::read(in, unused);
        if (kind == Kinds::Command)
            readAll(in, disguise, fights);
        if (kind == Kinds::Workshop || kind == Kinds::Research)
            plain::read(in, orders);
        // A research building has both lists, first the orders and then the levels.
        if (kind == Kinds::Research)
            plain::read(in, researched);
    }
};

struct Voyage {
    u8 type, returnsAt;
    i8 mission;
    i32 id, time, total, target, source, gathered, limit, end, start;
    u16 island;
    std::array<u16, 2> bonuses;
    std::string owner, targetName;
    List<u8, u16> buffs;
    Fleets fleets;
    bool returns;
    void read(IoBuffer& in)
    {
        readAll(in, type, id, time);
        // Type 2 has a layout of its own from here on; the other types end with this line.
        if (type != 2)
            return readAll(in, total, target, source, island, mission, owner, targetName, fleets);
        readAll(in, gathered, target, island);
        // The names come just for island 0. For other islands limit follows at once.
        if (island == 0)
            readAll(in, owner, targetName);
        readAll(in, limit, end, start, buffs, fleets, bonuses, returns);
        if (returns)
            plain::read(in, returnsAt);
    }
};

struct Task {
    u16 sid, current;
    bool isFinished;
    std::array<i32, 4> values;
    std::vector<Task> parts;
    void read(IoBuffer& in)
    {
        readAll(in, sid, isFinished);
        std::size_t next = 0;
        // Each code takes its bytes from the buffer, but just four values are kept: a fifth
        // overwrites the first. The codes 0, 1 and 2 take 1 + 2 + 4 = 7 bytes.
        for (u8 width : Kinds::all().widths[sid])
            values[next++ % values.size()] = width == 0 ? in.readUnsignedByte() : width == 1 ? in.readUnsignedShort() : in.readInt();
        if (!Kinds::all().chains[sid])
            return;
        plain::read(in, current);
        // The parts have the same format as the task itself, so a part can be a chain with parts
        // of its own.
        parts.resize(static_cast<std::size_t>(in.readUnsignedByte()));
        for (Task& part : parts)
            part.read(in);
    }
};

// A single prop takes the 2 bytes of its sid, and a stack 4 with its count. A limited one also
// takes 4, or 6 if its count is 0, since bought and most follow then.
struct Prop {
    u16 sid, count;
    u8 bought, most;
    void read(IoBuffer& in)
    {
        plain::read(in, sid);
        Kinds::Prop kind = Kinds::all().props[sid];
        if (kind != Kinds::Single)
            plain::read(in, count);
        if (kind == Kinds::Limited && count == 0)
            readAll(in, bought, most);
    }
};

// Without days the card ends after 4 bytes; otherwise it takes 9.
struct MonthCard {
    i32 days, left;
    i8 state;
    void read(IoBuffer& in)
    {
        plain::read(in, days);
        if (days != 0)
            readAll(in, left, state);
    }
};

// Can't be a List, since the amount lies between the number of steps and the steps. If the number
// is 0, the amount is missing too.
struct RechargeTotals {
    u8 count;
    i32 amount;
    std::vector<Record<i32, bool, Awards, i32>> steps;
    void read(IoBuffer& in)
    {
        plain::read(in, count);
        steps.resize(count);
        if (count != 0)
            plain::read(in, amount);
        for (auto& step : steps)
            plain::read(in, step);
    }
};

struct Reinforcements {
    i32 left;
    Awards awards;
    void read(IoBuffer& in)
    {
        plain::read(in, left);
        // Unlike in Optional, 0 still has awards behind it; a negative number means that none
        // follow.
        if (left >= 0)
            plain::read(in, awards);
    }
};

// Fields that follow only if the first one isn't 0
template <class First, class... Rest> struct Optional {
    First first;
    Record<Rest...> rest;
    void read(IoBuffer& in)
    {
        plain::read(in, first);
        // Any value but 0 counts, negative ones too. An Optional<bool, u16, i32> ends after the
        // bool if that is false, and has 6 more bytes if it is true.
        if (first)
            plain::read(in, rest);
    }
};

// Stands for records of which the benchmark's player has none
struct Nothing {
    // A List<u8, Nothing> with count 0 and an Optional with first 0 don't get here, so such fields
    // can be read as long as they are empty.
    void read(IoBuffer& in) { in.fail("the plain structs don't know this record"); }
};

using Package = Record<u16, Awards, i8, i32, i32, i8, i8>;
using VipPackages = Record<List<u8, Package>, List<i8, Package>, bool, Optional<u8, i32, List<u8, Record<Awards, i32, i32, i32, i32>>>>;
using Island = Record<u16, u8, u8, u8, u8, i32, List<u8, Building>, List<u8, Record<i32, i16>>, Fleets,
    List<i16, Record<i32, i16, i32, i32, i32>>, List<i16, Record<i32, i16, i32, i32, i32>>, List<u16, Voyage>>;
using Campaign = Record<u16, List<u8, i32>, Levels>;
using Rift = Record<List<u8, Record<u16, i32>>, List<u8, u16>>;
using Ruins
    = Record<i32, u16, List<u8, i32>, List<u8, Record<u8, i32>>, List<u8, Record<u8, u8>>, List<u8, List<u8, Record<u8, i16, u16>>>>;
using Achievements = std::array<Record<i8, std::array<List<i16, Record<u16, i8, i64>>, 3>>, 3>;
using Shops = Record<Optional<bool, i32, List<u8, Record<u8, u16, i32, i32, i32, i32, bool>>>,
    Optional<bool, i32, u8, List<u8, Record<i32, i32, i32, bool>>>>;
using Escort = Optional<bool, u8, u8, u8, u16, u8, i32, bool, List<u8, Record<std::string, i32, u8, bool>>>;
using Channel = Record<List<u8, Nothing>, i32, i32, u8, bool, u16, u8>;
using Ladder = Optional<bool,
    Optional<bool, i32, i32, i32, u16, u16, u16, bool, List<u8, Nothing>, Fleets, List<u8, Record<u16, i32, u16, u16>>, i32>>;
using Officers = Record<i32, i64, Levels, std::array<i32, 3>, List<i32, Record<std::array<i32, 5>, List<u8, u16>>>,
    List<u16, Record<i32, u16>>, List<u16, Record<i32, i32>>, List<u8, Record<u16, i32>>, i32, List<i32, u16>, u16, bool, bool>;
using OfficerShop = Record<i32, List<u16, Record<u8, u16, u8, u16, u16, bool>>, u8>;
using OfficerDuels = Record<u8, Levels, List<u16, u16>, bool>;
using Mines = Record<i32, Optional<bool, u16, i32>, List<u8, Record<u16, i32>>>;
using Formations = List<u8, Record<u16, u8, i32, u8, List<u8, Record<u16, bool>>>>;
using Titles = Record<u16, List<u8, Record<u16, i32, i32, bool>>>;
using Comrades = Record<List<u16, Record<i32, u16, std::string, i32, i32, u8, u8, i32, i32, std::string>>,
    List<u16, Record<u8, List<u8, Record<i32, u16, u16, u8, std::string, Awards>>>>>;
using GrowthPlan = Record<bool, List<u16, Record<i8, bool>>, i32, List<u16, Record<i32, bool>>>;
using Spies = Record<u8, u16, i32, u8, u8, std::array<i32, 3>, List<u8, Nothing>>;

// The fields lie in groups, since std::tuple can't hold all of them at once.
struct Player {
    // A new field belongs at its place in the bytes, which can be in the middle of a group. The
    // borders between groups have no meaning in the bytes.
    Record<u16, i32, u8, i64, u8, u8, u8, u8, u8, i8, i8, bool, bool, u16, u8, std::string, i32, u16, i32, i64, i32, u8, std::string> head;
    Record<List<i32, i8>, List<i32, i8>, List<i8, List<i32, HelpRequest>>, Island, List<u8, i32>, List<u8, i64>> home;
    Record<List<u8, Task>, List<i8, Record<u16, u8>>, List<u8, Record<u16, u8, bool>>, i32, i32, i8> tasks;
    Record<List<u16, Prop>, List<u8, Record<u16, u16, i32>>, i32, u8, Campaign, Rift, Ruins, List<u8, i32>, Levels, Levels> progress;
    Record<List<u8, u16>, List<u8, Prop>, List<u8, Record<Prop, i32>>, i32, List<u8, Record<u16, u8, u8, i32>>> offers;
    Record<List<u8, Record<i32, std::string, u8>>, i32, i32, i8, std::string, bool, i32, bool, u16, u8, Fleets> arena;
    Record<bool, i8, i16, i16, bool, List<u8, Record<i32, u16, i32>>, Levels, Achievements, i32, i32, i32, i16, bool, bool, MonthCard>
        rewards;
    Record<u8, List<u8, Record<u16, i32>>, List<i8, u16>, List<i16, Record<i32, i32, bool, u16>>, List<i16, Record<i32, u16>>> equipment;
    Record<i32, List<u8, Record<Awards, i32, i32, bool>>, RechargeTotals, List<u8, Record<i32, i32, u8, bool>>, List<u8, u16>> purchases;
    Record<List<u8, Record<i16, i8, i8, i8>>, bool, i8, bool, Reinforcements, i32, i32, i32, i32, i32, List<i16, Record<i32, bool>>,
        List<i32, i32>>
        looks;
    Record<Escort, VipPackages, bool, List<i8, i16>, std::array<i32, 4>, bool, i32, i8, i32, Channel, Optional<bool, Nothing>, Ladder>
        features;
    Record<Officers, OfficerShop, OfficerDuels, Mines, Formations, Titles> crew;
    Record<i32, Optional<bool, Nothing>, i32, bool, u8, u8, u8, u8, u8, i32, std::string, std::string> king;
    Record<List<u8, Nothing>, Optional<i32, Nothing>, Optional<i32, Nothing>, Optional<bool, Nothing>> activities;
    Record<Comrades, GrowthPlan, i8, Spies, Shops> last;

    void read(IoBuffer& in)
    {
        // This list gives the order of the groups, so a new group has to be added here too, or its
        // bytes would go to the group behind it.
        readAll(
            in, head, home, tasks, progress, offers, arena, rewards, equipment, purchases, looks, features, crew, king, activities, last);
    }
};

} // namespace plain
