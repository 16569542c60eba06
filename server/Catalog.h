#pragma once

#include <map>
#include <string>
#include <vector>

namespace pugi {
class xml_node;
}

namespace practice {

// The attributes of one element of the game's static data, such as a building or a prop.
class Template {
public:
    std::string kind; // the name of the XML element
    std::map<std::string, std::string, std::less<>> attributes;

    const std::string& text(std::string_view name) const;
    int number(std::string_view name, int fallback = 0) const;
    double fraction(std::string_view name) const;
    std::vector<int> list(std::string_view name) const;
    // An entry of a list by level, from index 0. Past the end it returns the last entry.
    int at(std::string_view name, int index) const;
};

// The game's static data. The server reads the same files as the game, so that both know the same costs, times and
// levels.
class Catalog {
public:
    static const Catalog& shipped();

    // Returns null where the data has no such template.
    const Template* find(std::string_view factory, int sid) const;
    // The rules for all templates of a factory, which stand beside them in the data.
    const Template& rules(std::string_view factory) const;
    const std::map<int, Template>& all(std::string_view factory) const;

private:
    struct Factory {
        Template rules;
        std::map<int, Template> templates;
    };

    explicit Catalog(const std::string& folder);
    void readFile(const std::string& path);
    void readFactory(pugi::xml_node factory);

    std::map<std::string, Factory, std::less<>> m_factories;
};

} // namespace practice
