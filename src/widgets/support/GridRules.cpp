/*
 * Turns a dictionary of tile types into random rows in which neighbours fit together. The
 * constructor reads the size of the map and the types, which don't change afterwards. nextRow()
 * then goes from left to right, and for each place choose() starts with all types and strikes out
 * those that the tile below, the tile to the left or the column rules out. Each choice also
 * advances m_random, so two calls on the same object must not overlap.
 */
#include "support/GridRules.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"

#include <algorithm>

using namespace engine;

namespace {

// A missing key gives an empty list, the same as an empty array. Where the difference matters, the
// caller has to check for the key itself.
std::vector<std::string> texts(const Dictionary& rule, const char* key)
{
    std::vector<std::string> result;
    if (auto* list = rule.get<Array>(key))
        for (const Ref<Object>& item : list->items)
            result.push_back(textOf(item.get()));
    return result;
}

bool contains(const std::vector<std::string>& names, const std::string& name)
{
    return std::find(names.begin(), names.end(), name) != names.end();
}

} // namespace

// The seed comes from the process's generator, so construct this on the main thread. Without
// rules, the default sizes stay and m_types is empty.
GridRules::GridRules(const Dictionary* config)
    : m_random(static_cast<unsigned>(lrand48()))
{
    auto* rules = config ? config->get<Dictionary>("grid_rule_dict") : nullptr;
    if (!rules) {
        logError("error,MyGridMap::resetAndAddInitTheMapWithConfigFileName,theGridRuleDict==NULL");
        return;
    }
    // At least one row and one column, since MyGridMap uses the first and last row and the tiles
    // at both ends of a row.
    m_rows = std::max(static_cast<int>(config->number("map_row_number", m_rows)), 1);
    m_columns = std::max(static_cast<int>(config->number("map_column_number", m_columns)), 1);
    m_tileSize.width = static_cast<float>(config->number("map_grid_width", m_tileSize.width));
    m_tileSize.height = static_cast<float>(config->number("map_grid_height", m_tileSize.height));
    m_sheet = config->text("res_plist_file_name");
    for (const auto& [name, rule] : rules->entries)
        if (auto* dictionary = as<Dictionary>(rule))
            m_types.push_back(readType(name, *dictionary));
}

// The presence of "can_be" counts, not its content: without the key all types are allowed, but
// with an empty list none are.
GridRules::Constraint GridRules::readConstraint(const Dictionary* rule)
{
    if (!rule)
        return {};
    return { rule->get("can_be") != nullptr, texts(*rule, "can_be"), texts(*rule, "can_not_be") };
}

GridRules::Type GridRules::readType(const std::string& name, const Dictionary& rule) const
{
    Type type { name, static_cast<int>(rule.number("prob_value")), static_cast<int>(rule.number("type_num")), {},
        readConstraint(rule.get<Dictionary>("up")), readConstraint(rule.get<Dictionary>("right")) };
    // A limit may be the word "maxMapColIndex" instead of a number; in a map with 5 columns it
    // means 4. This needs m_columns, so the constructor reads the sizes before the types.
    auto column = [&](const Dictionary& range, const char* key, int fallback) {
        return range.text(key) == "maxMapColIndex" ? m_columns - 1 : static_cast<int>(range.number(key, fallback));
    };
    if (auto* ranges = rule.get<Array>("ranges"))
        for (std::size_t i = 0; i < ranges->size(); ++i)
            if (auto* range = ranges->at<Dictionary>(i))
                type.ranges.push_back({ column(*range, "min_col", 0), column(*range, "max_col", m_columns - 1) });
    return type;
}

// The result points into m_types and stays valid because the list doesn't change after
// construction. For an unknown name it is null, and choose() then takes no limits from that
// neighbour.
const GridRules::Type* GridRules::find(const std::string& name) const
{
    auto found = std::find_if(m_types.begin(), m_types.end(), [&](const Type& type) { return type.name == name; });
    return found == m_types.end() ? nullptr : &*found;
}

// A type named in both lists is removed, since canNotBe is checked regardless of canBe.
void GridRules::apply(const Constraint& constraint, std::vector<const Type*>& candidates)
{
    std::erase_if(candidates, [&](const Type* type) {
        return (constraint.limits && !contains(constraint.canBe, type->name)) || contains(constraint.canNotBe, type->name);
    });
}

GridRules::Tile GridRules::choose(const Tile* left, const Tile* below, int column)
{
    std::vector<const Type*> candidates;
    for (const Type& type : m_types)
        candidates.push_back(&type);
    if (const Type* type = below ? find(below->typeName) : nullptr)
        apply(type->up, candidates);
    if (const Type* type = left ? find(left->typeName) : nullptr)
        apply(type->right, candidates);
    // Both ends of a range belong to it, and one matching range is enough. A type without ranges
    // may be in any column.
    std::erase_if(candidates, [column](const Type* type) {
        auto holds = [column](Range range) { return range.first <= column && column <= range.last; };
        return !type->ranges.empty() && std::none_of(type->ranges.begin(), type->ranges.end(), holds);
    });

    int total = 0;
    for (const Type* type : candidates)
        total += type->weight;
    // Nothing fits here, so the place stays empty. This also keeps randomBelow() from dividing by
    // zero.
    if (total <= 0)
        return {};
    int draw = randomBelow(total);
    int sum = 0;
    auto chosen = std::find_if(candidates.begin(), candidates.end(), [&](const Type* type) { return (sum += type->weight) >= draw; });
    const Type& type = **chosen;
    if (type.variants <= 0)
        return {};
    // A single picture has no number in its name. With 3 variants, a type "sea" gives "sea_1.png"
    // to "sea_3.png".
    return { type.name, type.variants < 2 ? type.name + ".png" : formatText("%s_%d.png", type.name, randomBelow(type.variants) + 1) };
}

GridRules::Row GridRules::nextRow(const Row* below)
{
    Row row;
    for (int column = 0; column < m_columns; ++column) {
        auto index = static_cast<std::size_t>(column);
        // The left neighbour is read from the row while it grows; choose() is finished with that
        // pointer before push_back can move the tiles. A row below that is too short counts as
        // having no tile there.
        Tile tile = choose(column > 0 ? &row.back() : nullptr, below && index < below->size() ? &(*below)[index] : nullptr, column);
        if (tile.typeName.empty())
            logError("error,grid is null");
        row.push_back(std::move(tile)); // also an empty tile, so that the following ones keep their columns
    }
    return row;
}
