/*
 * Turns XML text into a tree of values and back. parse lets Xml check the whole text first; then
 * read and readEntries call each other down through the nested elements. In the other direction,
 * add builds the elements that print turns into text. Files supplies the contents to read and
 * stores what write prints; nothing is kept here between calls.
 */
#include "engine/file/PropertyList.h"

#include "engine/base/Log.h"
#include "engine/file/Files.h"
#include "engine/file/Xml.h"

#include <cstdlib>
#include <sstream>

namespace engine {

namespace {

Ref<Object> read(pugi::xml_node element);

Ref<Object> readEntries(pugi::xml_node element)
{
    auto dictionary = make<Dictionary>();
    pugi::xml_node key;
    for (pugi::xml_node child : elementsOf(element)) {
        const bool isKey = std::string_view(child.name()) == "key";
        // A value counts only directly behind its key: for the keys a and b followed by the
        // integer 1, only b gets an entry. A value without a key, or a key at the end, is skipped.
        if (!isKey && key)
            dictionary->set(key.text().get(), read(child));
        key = isKey ? child : pugi::xml_node();
    }
    return dictionary;
}

Ref<Object> read(pugi::xml_node element)
{
    std::string_view kind = element.name();
    const char* text = element.text().get();
    if (kind == "dict")
        return readEntries(element);
    if (kind == "array") {
        auto array = make<Array>();
        for (pugi::xml_node item : elementsOf(element))
            array->add(read(item));
        return array;
    }
    if (kind == "true" || kind == "false")
        return make<Bool>(kind == "true");
    // Text that is no number gives 0, "12px" gives 12, and a number too large for long long gives
    // the nearest limit.
    if (kind == "integer")
        return make<Long>(std::strtoll(text, nullptr, 10));
    // strtod follows the process's locale: where the decimal sign is a comma, "0.5" would give 0.
    if (kind == "real")
        return make<Double>(std::strtod(text, nullptr));
    return make<String>(text);
}

void add(pugi::xml_node parent, const Object* value)
{
    auto addLeaf = [&](const char* kind) { parent.append_child(kind).text().set(textOf(value).c_str()); };
    if (auto* dictionary = as<const Dictionary>(value)) {
        pugi::xml_node element = parent.append_child("dict");
        for (const auto& [key, entry] : dictionary->entries) {
            element.append_child("key").text().set(key.c_str());
            add(element, entry.get());
        }
    } else if (auto* array = as<const Array>(value)) {
        pugi::xml_node element = parent.append_child("array");
        for (const Ref<Object>& item : array->items)
            add(element, item.get());
    } else if (auto* truth = as<const Bool>(value)) {
        parent.append_child(truth->value ? "true" : "false");
    } else if (as<const Integer>(value) || as<const Long>(value)) {
        // Both widths share one element name, so an Integer that is written comes back as a Long,
        // and a Float as a Double.
        addLeaf("integer");
    } else if (as<const Float>(value) || as<const Double>(value)) {
        addLeaf("real");
    } else {
        addLeaf("string");
    }
}

} // namespace

Ref<Object> PropertyList::parse(std::string_view text, const std::string& name)
{
    const Xml document { std::string(text) };
    // After a fault the root is empty, so a damaged text and a list without content both end at
    // the log line below.
    if (pugi::xml_node value = document.root().first_child())
        return read(value);
    logError(
        "%s is no property list that can be read: %s", name.c_str(), document.fault().empty() ? "it is empty" : document.fault().c_str());
    return nullptr;
}

std::string PropertyList::print(const Object& value)
{
    pugi::xml_document document;
    pugi::xml_node list = document.append_child("plist");
    list.append_attribute("version") = "1.0";
    add(list, &value);
    std::ostringstream text;
    document.save(text, "  ");
    return text.str();
}

Ref<Dictionary> PropertyList::readDictionary(const std::string& file)
{
    // Damaged versions are already left out, so behind a damaged download the front one is the
    // packaged dictionary.
    std::vector<Ref<Dictionary>> versions = readVersions(file);
    return versions.empty() ? nullptr : versions.front();
}

std::vector<Ref<Dictionary>> PropertyList::readVersions(const std::string& file)
{
    std::vector<Ref<Dictionary>> versions;
    for (const std::string& text : Files::instance().readVersions(file)) {
        Ref<Object> value = parse(text, file);
        if (auto* dictionary = as<Dictionary>(value))
            versions.emplace_back(dictionary);
        else if (value)
            logError("%s holds no dictionary", file.c_str());
    }
    return versions;
}

bool PropertyList::write(const std::string& path, const Object& value) { return Files::write(path, print(value)); }

} // namespace engine
