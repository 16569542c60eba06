#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Values.h"

#include <random>
#include <string>
#include <vector>

// Which kinds of tile may stand where in a generated map, read from a rule file. Knows nothing of pictures
// or nodes, so that a worker can use it.
class GridRules {
public:
    struct Tile {
        std::string typeName; // empty where nothing fits
        std::string frameName;
    };
    using Row = std::vector<Tile>;

    // Logs and is empty where the dictionary holds no rules.
    explicit GridRules(const engine::Dictionary* config);

    bool isEmpty() const { return m_types.empty(); }
    int getColumnCount() const { return m_columns; }
    int getRowCount() const { return m_rows; }
    engine::Size getTileSize() const { return m_tileSize; }
    const std::string& getSheet() const { return m_sheet; }

    // The next row above the given one, which may be null.
    Row nextRow(const Row* below);

private:
    struct Constraint {
        bool limits = false; // canBe counts
        std::vector<std::string> canBe;
        std::vector<std::string> canNotBe;
    };
    struct Range {
        int first;
        int last;
    };
    struct Type {
        std::string name;
        int weight;
        int variants; // 0: never placed
        std::vector<Range> ranges;
        Constraint up;
        Constraint right;
    };

    Type readType(const std::string& name, const engine::Dictionary& rule) const;
    static Constraint readConstraint(const engine::Dictionary* rule);
    const Type* find(const std::string& name) const;
    static void apply(const Constraint& constraint, std::vector<const Type*>& candidates);
    Tile choose(const Tile* left, const Tile* below, int column);
    int randomBelow(int limit) { return static_cast<int>(m_random() % static_cast<unsigned>(limit)); }

    int m_columns = 5;
    int m_rows = 5;
    engine::Size m_tileSize { 20, 20 };
    std::string m_sheet;
    std::vector<Type> m_types; // by name
    std::mt19937 m_random; // its own, since the one of the process isn't made for threads
};
