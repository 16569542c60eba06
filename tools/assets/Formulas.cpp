#include "tools/assets/Formulas.h"

#include "tools/assets/File.h"

#include <muParser.h>

#include <cmath>
#include <cstdio>
#include <map>
#include <sstream>
#include <string>
#include <vector>

namespace assets {

namespace {

using Variables = std::map<std::string, double>;

double roundTo(double step, double value) { return std::round(value / step) * step; }

// Rounds to a number that people would choose: whole below 100, above that with 0 or 5 as its third digit.
double about(double value)
{
    double size = std::abs(value);
    return roundTo(size < 100 ? 1 : 5 * std::pow(10, std::floor(std::log10(size)) - 2), value);
}

// Rounds a duration in seconds, the longer it is, the coarser.
double duration(double seconds)
{
    constexpr double minute = 60, hour = 60 * minute, day = 24 * hour;
    constexpr struct {
        double end;
        double step;
    } scale[] = { { minute, 5 }, { 10 * minute, minute / 2 }, { hour, 5 * minute }, { 12 * hour, hour / 4 }, { 2 * day, hour } };
    for (auto [end, step] : scale) {
        if (seconds < end)
            return roundTo(step, seconds);
    }
    return roundTo(day / 2, seconds);
}

// Works out a formula. It can have several values, which are separated by commas.
std::string valuesOf(const std::string& formula, const Variables& variables)
try {
    mu::Parser parser;
    parser.DefineFun("about", about);
    parser.DefineFun("duration", duration);
    for (const auto& [name, value] : variables)
        parser.DefineConst(name, value);
    parser.SetExpr(formula);
    int count = 0;
    const double* values = parser.Eval(count);
    std::string text;
    for (int i = 0; i < count; ++i) {
        if (!std::isfinite(values[i]))
            throw Fault("{" + formula + "} isn't a number");
        char number[32];
        std::snprintf(number, sizeof number, "%.15g", values[i]);
        text += (i ? "," : "") + std::string(number);
    }
    return text;
} catch (const mu::ParserError& error) {
    throw Fault("{" + formula + "} can't be worked out: " + error.GetMsg());
}

struct Range {
    int first;
    int last;
};

// Reads a range such as "1..30", or a single value.
Range rangeOf(const std::string& text, const Variables& variables)
{
    size_t dots = text.find("..");
    int first = std::stoi(valuesOf(text.substr(0, dots), variables));
    return { first, dots == std::string::npos ? first : std::stoi(valuesOf(text.substr(dots + 2), variables)) };
}

// Works out formulas that are separated by semicolons, and puts colons between their values: "100; level * 5" becomes
// "100:15".
std::string rowOf(const std::string& formulas, const Variables& variables)
{
    std::string row;
    std::istringstream parts(formulas);
    for (std::string part; std::getline(parts, part, ';');)
        row += (row.empty() ? "" : ":") + valuesOf(part, variables);
    return row;
}

// Works out one row of values, or a list of rows for a range such as "1..30: n * 5". With a semicolon, as in "1..30; n
// * 5", the values form a single row.
std::string workOut(const std::string& formula, Variables variables)
{
    size_t end = formula.find_first_of(":;");
    if (formula.substr(0, end).find("..") == std::string::npos)
        return rowOf(formula, variables);
    Range range = rangeOf(formula.substr(0, end), variables);
    const char* separator = end != std::string::npos && formula[end] == ';' ? ":" : ",";
    std::string list;
    for (int n = range.first; n <= range.last; ++n) {
        variables["n"] = n;
        list += (list.empty() ? "" : separator) + rowOf(formula.substr(end + 1), variables);
    }
    return list;
}

void workOutAttributes(pugi::xml_node element, const Variables& variables)
{
    for (pugi::xml_attribute attribute : element.attributes()) {
        std::string text = attribute.value();
        for (size_t open = text.find('{'); open != std::string::npos; open = text.find('{', open)) {
            size_t close = text.find('}', open);
            if (close == std::string::npos)
                throw Fault("\"" + text + "\" lacks a }");
            std::string values = workOut(text.substr(open + 1, close - open - 1), variables);
            text.replace(open, close + 1 - open, values);
            open += values.size();
        }
        if (text != attribute.value())
            attribute.set_value(text.c_str());
    }
}

// Lists all combinations of the counters: "chapter=1..20 point=1..10 place=10*chapter+point" gives 200. A counter's
// range can use the counters before it.
std::vector<Variables> casesOf(const std::string& counters, const Variables& variables)
{
    std::vector<Variables> cases { variables };
    std::istringstream words(counters);
    for (std::string word; words >> word;) {
        size_t equals = word.find('=');
        if (equals == std::string::npos)
            throw Fault("each=\"" + counters + "\" needs counters such as level=1..30");
        std::vector<Variables> longer;
        for (Variables& one : cases) {
            Range range = rangeOf(word.substr(equals + 1), one);
            for (int value = range.first; value <= range.last; ++value) {
                one[word.substr(0, equals)] = value;
                longer.push_back(one);
            }
        }
        cases = std::move(longer);
    }
    return cases;
}

void workOutElement(pugi::xml_node element, const Variables& variables)
{
    workOutAttributes(element, variables);
    for (pugi::xml_node child = element.first_child(); child;) {
        const pugi::xml_node next = child.next_sibling();
        if (pugi::xml_attribute counters = child.attribute("each")) {
            pugi::xml_node last = child;
            for (const Variables& one : casesOf(counters.value(), variables)) {
                last = element.insert_copy_after(child, last);
                last.remove_attribute("each");
                workOutElement(last, one);
            }
            element.remove_child(child);
        } else {
            workOutElement(child, variables);
        }
        child = next;
    }
}

} // namespace

void workOutFormulas(pugi::xml_node root) { workOutElement(root, {}); }

} // namespace assets
