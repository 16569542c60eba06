#include "common/MessageKind.h"

#include <algorithm>
#include <iterator>

namespace {

using Kind = MessageKind;

constexpr MessageKind kinds[] = {
    { Kind::ToWorld, Kind::World, Kind::Talk, true },
    { Kind::ToAlliance, Kind::Alliance, Kind::Talk, true },
    { Kind::ToOne, Kind::Whisper, Kind::Talk },
    { Kind::OfSystem, Kind::World, Kind::System },
    { 17, Kind::World, Kind::SystemParts },
    { 25, Kind::Alliance, Kind::System },
    { 27, Kind::World, Kind::Horn, false, 1 },
    { 31, Kind::World, Kind::Horn, false, 2 },
    { 32, Kind::World, Kind::Horn, false, 3 },
    { 33, Kind::World, Kind::Horn, false, 4 },
    { 9, Kind::World, Kind::Achievement, true },
    { 10, Kind::Alliance, Kind::Achievement, true },
    { 11, Kind::Whisper, Kind::Achievement },
    { 13, Kind::World, Kind::Equipment, true },
    { 14, Kind::Alliance, Kind::Equipment, true },
    { 15, Kind::Whisper, Kind::Equipment },
    { 18, Kind::World, Kind::Ship, true },
    { 19, Kind::Alliance, Kind::Ship, true },
    { 20, Kind::Whisper, Kind::Ship },
    { 22, Kind::World, Kind::Officer },
    { 23, Kind::Alliance, Kind::Officer },
    { 24, Kind::Whisper, Kind::Officer },
    { 64, Kind::World, Kind::Report, true },
    { 128, Kind::Alliance, Kind::Report, true },
    { 129, Kind::Alliance, Kind::Report, true }, // a chat line on the alliance's own battle, which no player has written
    { 5, Kind::Whisper, Kind::Report },
    { 28, Kind::World, Kind::SpyReport },
    { 29, Kind::Alliance, Kind::SpyReport },
    { 30, Kind::Whisper, Kind::SpyReport },
    { 34, Kind::World, Kind::WarReport, true },
    { 35, Kind::Alliance, Kind::WarReport, true },
    { 36, Kind::Whisper, Kind::WarReport, true },
};

} // namespace

const MessageKind& MessageKind::of(int type)
{
    static constexpr MessageKind unknown;
    const auto* found = std::ranges::find(kinds, type, &MessageKind::type);
    return found == std::end(kinds) ? unknown : *found;
}
