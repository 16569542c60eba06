#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Values.h"

#include <random>
#include <string>
#include <vector>

// Reads from a rule file which tiles may be next to each other in a random map, and chooses the tiles. Doesn't use any
// pictures or nodes, so it can work on another thread.
class GridRules {
public:
    struct Tile {
        std::string typeName; // empty if there is no tile here
        std::string frameName;
    };
    using Row = std::vector<Tile>;

    // If the dictionary contains no rules, writes a log line, and isEmpty() is true.
    explicit GridRules(const engine::Dictionary* config);

    bool isEmpty() const { return m_types.empty(); }
    int getColumnCount() const { return m_columns; }
    int getRowCount() const { return m_rows; }
    engine::Size getTileSize() const { return m_tileSize; }
    const std::string& getSheet() const { return m_sheet; }

    // Chooses the tiles of the row above "below", or of the first row if "below" is null.
    Row nextRow(const Row* below);

private:
    struct Constraint {
        bool limits = false; // whether only the types in canBe are allowed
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
        int variants; // number of pictures of this type; a type with 0 leaves its place empty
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
    std::vector<Type> m_types;
    std::mt19937 m_random; // a generator of its own, since the process's generator may only be used on the main thread
};
