#include "engine/file/PropertyList.h"

#include "engine/base/Log.h"
#include "engine/file/Files.h"

#include <tinyxml2.h>

#include <cstdlib>

namespace engine {

namespace {

using tinyxml2::XMLElement;

Ref<Object> read(const XMLElement& element);

Ref<Object> readEntries(const XMLElement& element)
{
    auto dictionary = make<Dictionary>();
    for (auto* key = element.FirstChildElement("key"); key; key = key->NextSiblingElement("key")) {
        auto* value = key->NextSiblingElement();
        if (value && std::string_view(value->Name()) != "key")
            dictionary->set(key->GetText() ? key->GetText() : "", read(*value));
    }
    return dictionary;
}

Ref<Object> read(const XMLElement& element)
{
    std::string_view kind = element.Name();
    const char* text = element.GetText() ? element.GetText() : "";
    if (kind == "dict")
        return readEntries(element);
    if (kind == "array") {
        auto array = make<Array>();
        for (auto* item = element.FirstChildElement(); item; item = item->NextSiblingElement())
            array->add(read(*item));
        return array;
    }
    if (kind == "true" || kind == "false")
        return make<Bool>(kind == "true");
    if (kind == "integer")
        return make<Long>(std::strtoll(text, nullptr, 10));
    if (kind == "real")
        return make<Double>(std::strtod(text, nullptr));
    return make<String>(text);
}

void print(tinyxml2::XMLPrinter& printer, const Object* value)
{
    auto leaf = [&](const char* kind) {
        printer.OpenElement(kind);
        printer.PushText(textOf(value).c_str());
        printer.CloseElement();
    };
    if (auto* dictionary = as<const Dictionary>(value)) {
        printer.OpenElement("dict");
        for (const auto& [key, entry] : dictionary->entries) {
            printer.OpenElement("key");
            printer.PushText(key.c_str());
            printer.CloseElement(true);
            print(printer, entry.get());
        }
        printer.CloseElement();
    } else if (auto* array = as<const Array>(value)) {
        printer.OpenElement("array");
        for (const Ref<Object>& item : array->items)
            print(printer, item.get());
        printer.CloseElement();
    } else if (auto* truth = as<const Bool>(value)) {
        printer.OpenElement(truth->value ? "true" : "false");
        printer.CloseElement();
    } else if (as<const Integer>(value) || as<const Long>(value)) {
        leaf("integer");
    } else if (as<const Float>(value) || as<const Double>(value)) {
        leaf("real");
    } else {
        leaf("string");
    }
}

} // namespace

Ref<Object> PropertyList::parse(std::string_view text, const std::string& name)
{
    tinyxml2::XMLDocument document;
    document.Parse(text.data(), text.size());
    auto* root = document.RootElement();
    auto* value = root ? root->FirstChildElement() : nullptr;
    if (!document.Error() && value)
        return read(*value);
    logError("%s is no property list that can be read: %s", name.c_str(), document.Error() ? document.ErrorStr() : "it is empty");
    return nullptr;
}

std::string PropertyList::print(const Object& value)
{
    tinyxml2::XMLPrinter printer;
    printer.PushHeader(false, true);
    printer.OpenElement("plist");
    printer.PushAttribute("version", "1.0");
    engine::print(printer, &value);
    printer.CloseElement();
    return printer.CStr();
}

Ref<Dictionary> PropertyList::readDictionary(const std::string& file)
{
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
