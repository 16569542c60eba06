/*
 * Reads the game's encrypted XML files once and then answers lookups by factory name and sid. The
 * first call of shipped() builds the catalog: readFile decrypts and parses a file, and readFactory
 * sorts its elements into rules and templates. Nothing changes the maps afterwards, so the
 * references and pointers handed out remain valid while the program runs. A lookup that finds
 * nothing gives an empty value, a fallback or null instead of throwing.
 */
#include "server/Catalog.h"

#include "engine/base/Log.h"
#include "engine/file/Xml.h"
#include "kit/XOREncrypt.h"
#include "kit/str_kit.h"

#include <cstdlib>
#include <cstring>
#include <fstream>
#include <sstream>

namespace practice {

namespace {

constexpr const char* severalFactories = "objects";

// Copies names and values into strings of its own, because the XML document is gone once readFile
// returns.
Template templateOf(pugi::xml_node element)
{
    Template result { element.name(), {} };
    for (pugi::xml_attribute attribute : element.attributes())
        result.attributes[attribute.name()] = attribute.value();
    return result;
}

} // namespace

// Returns a reference even for a missing attribute, hence the static empty string.
const std::string& Template::text(std::string_view name) const
{
    static const std::string none;
    auto found = attributes.find(name);
    return found == attributes.end() ? none : found->second;
}

// The fallback applies only where the attribute is missing. A text that doesn't start with a
// number gives 0.
int Template::number(std::string_view name, int fallback) const
{
    auto found = attributes.find(name);
    return found == attributes.end() ? fallback : std::atoi(found->second.c_str());
}

double Template::fraction(std::string_view name) const { return std::atof(text(name).c_str()); }

std::vector<int> Template::list(std::string_view name) const
{
    std::vector<int> values;
    if (attributes.contains(name))
        str_kit::setIntArrayContent(values, text(name), ",");
    return values;
}

// The server asks for this value for each minute of each player, so the function copies nothing.
int Template::at(std::string_view name, int index) const
{
    const char* entry = text(name).c_str();
    // Steps over one comma for each index and stops at the last entry. In "10,20,30", index 1
    // gives 20, as atoi stops at the next comma, and index 7 gives 30. A negative index gives 0.
    for (const char* comma = std::strchr(entry, ','); comma && index > 0; comma = std::strchr(entry, ',')) {
        entry = comma + 1;
        --index;
    }
    return index < 0 ? 0 : std::atoi(entry);
}

const Catalog& Catalog::shipped()
{
    static const Catalog catalog(MARIVO_ASSETS);
    return catalog;
}

Catalog::Catalog(const std::string& folder)
{
    for (const char* file : { "en/config_translation", "role", "heads", "frames", "preconditions", "buildings", "islands", "props", "ships",
             "skills", "services", "technology", "equipment", "tasks", "achievements", "campaign", "challenges", "vipPackages", "guide",
             "playerInfoScene", "officers", "spies", "titles", "activities", "allianceWar" })
        readFile(folder + "/config/" + file + ".dat");
}

void Catalog::readFile(const std::string& path)
{
    std::stringstream content;
    content << std::ifstream(path, std::ios::binary).rdbuf();
    std::string text = content.str();
    XOREncrypt::forDataFiles().decrypt(text);
    const engine::Xml document(std::move(text));
    // A file that can't be parsed is logged and left out, and the others still load.
    if (!document.fault().empty())
        return engine::logError("practice server: %s can't be read: %s", path.c_str(), document.fault().c_str());
    readFactory(document.root());
}

void Catalog::readFactory(pugi::xml_node factory)
{
    // This reference survives the recursion below, since a std::map doesn't move its entries when
    // others are added.
    Factory& entry = m_factories[factory.name()];
    entry.rules.kind = factory.name();
    // merge keeps values that are already there, so the first element of a factory wins for
    // attributes. Rules and templates from child elements replace earlier ones instead.
    entry.rules.attributes.merge(templateOf(factory).attributes);
    for (pugi::xml_node child : engine::elementsOf(factory)) {
        // An element with an id and a text is a rule: id="limit" with the text 5 sets the rule
        // "limit" to "5".
        if (pugi::xml_attribute id = child.attribute("id"); id && child.text())
            entry.rules.attributes[id.value()] = child.text().get();
        else if (entry.rules.kind == severalFactories && child.first_child())
            readFactory(child);
        else
            entry.templates[child.attribute("sid").as_int()] = templateOf(child);
    }
}

const Template* Catalog::find(std::string_view factory, int sid) const
{
    const auto& templates = all(factory);
    auto found = templates.find(sid);
    return found == templates.end() ? nullptr : &found->second;
}

const Template& Catalog::rules(std::string_view factory) const
{
    static const Template none;
    auto found = m_factories.find(factory);
    return found == m_factories.end() ? none : found->second.rules;
}

const std::map<int, Template>& Catalog::all(std::string_view factory) const
{
    static const std::map<int, Template> none;
    auto found = m_factories.find(factory);
    return found == m_factories.end() ? none : found->second.templates;
}

} // namespace practice
