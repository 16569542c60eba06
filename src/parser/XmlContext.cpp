/*
 * Turns a data file into objects that are fetched by id. A path is read, decrypted and parsed into
 * a document; then either the root element goes to its parser at once, or the document is kept and
 * its children are indexed for get to parse later. Both ways share m_items, whose entries hold an
 * object or point into m_document. A lookup that misses goes on to the parent contexts.
 */
#include "parser/XmlContext.h"

#include "classLoad/ClassLoader.h"
#include "engine/base/Log.h"
#include "engine/base/Values.h"
#include "engine/file/Files.h"
#include "parser/Parser.h"
#include "parser/XOREncrypt.h"
#include "parser/sample/SampleFactory.h"

#include <strings.h>
#include <tinyxml2.h>

using namespace engine;

XmlContext::XmlContext() = default;

XmlContext::XmlContext(Ref<XmlContext> parent)
    : m_parent(std::move(parent))
{
}

XmlContext::~XmlContext() = default;

void XmlContext::parse(const std::string& path)
{
    // Only the last three characters are swapped, so the dot stays: "a.xml" becomes "a." plus
    // "dat".
    std::string stored = path.size() < 3 ? path : path.substr(0, path.size() - 3) + "dat";
    std::optional<std::string> text = Files::instance().read(stored);
    if (!text) // which has been told
        return;
    if (text->empty()) {
        logError("empty file %s", stored.c_str());
        return;
    }
    XOREncrypt::forDataFiles().decrypt(*text);
    auto document = std::make_unique<tinyxml2::XMLDocument>(true, tinyxml2::PRESERVE_WHITESPACE);
    if (document->Parse(text->data(), text->size()) != tinyxml2::XML_SUCCESS) {
        logError("%s is damaged: %s", stored.c_str(), document->ErrorStr());
        return;
    }
    parse(std::move(document));
}

void XmlContext::parse(std::unique_ptr<tinyxml2::XMLDocument> document)
{
    const tinyxml2::XMLElement* root = document->RootElement();
    if (!root) {
        logError("empty document");
        return;
    }
    if (!m_keepsDocument) {
        // The document ends with this call, so a parser must not let its objects keep pointers
        // into it.
        bindObjWithNodeId(*root, parse(*root).get());
        return;
    }
    // Entries that point into the old document go first, because the next line destroys it.
    // Objects put in by set stay unless a child brings the same id.
    std::erase_if(m_items, [](const auto& entry) { return entry.second.element; });
    m_document = std::move(document);
    // Only direct children with an id are indexed; of two with the same id the later wins.
    for (auto* child = root->FirstChildElement(); child; child = child->NextSiblingElement())
        if (const char* id = child->Attribute("id"); id && strcasecmp(child->Name(), "text") != 0)
            m_items.insert_or_assign(id, Item { nullptr, child });
}

Ref<Object> XmlContext::parse(const tinyxml2::XMLElement& element)
{
    // With a kept document the parsers get a null context and have nowhere to bind ids.
    XmlContext* context = m_keepsDocument ? nullptr : this;
    Parser* parser = getObjParser(element.Name());
    return parser ? parser->parse(element, context, nullptr) : nullptr;
}

const XmlContext::Item* XmlContext::find(std::string_view id) const
{
    // Nearest first, so an id here hides the same id in a parent.
    for (const XmlContext* context = this; context; context = context->m_parent.get())
        if (auto found = context->m_items.find(id); found != context->m_items.end())
            return &found->second;
    return nullptr;
}

Ref<Object> XmlContext::get(std::string_view id)
{
    const Item* item = find(id);
    if (!item)
        return nullptr;
    // The element may come from a parent, yet the context that was asked parses it, and its own
    // m_keepsDocument decides what the parser is given.
    if (item->element)
        return parse(*item->element);
    return item->copyOnGet ? item->object->copy() : item->object;
}

const std::string* XmlContext::getText(std::string_view id)
{
    const Item* item = find(id);
    auto* text = item ? as<String>(item->object) : nullptr;
    return text ? &text->value : nullptr;
}

void XmlContext::set(std::string_view id, Ref<Object> object, bool copyOnGet)
{
    m_items.insert_or_assign(std::string(id), Item { std::move(object), nullptr, copyOnGet });
}

void XmlContext::bindObjWithNodeId(const tinyxml2::XMLElement& element, Object* object)
{
    const char* id = element.Attribute("id");
    if (!id || !object)
        return;
    // With load="factory", in any case, each get hands out a copy; otherwise all callers share one
    // object.
    const char* load = element.Attribute("load");
    set(id, Ref<Object>(object), load && strcasecmp(load, "factory") == 0);
}

void XmlContext::bindParsed(const tinyxml2::XMLElement& element, Object* object)
{
    const char* id = element.Attribute("id");
    if (!id)
        return;
    // find also asks the parents, so hiding a parent's id is logged too. The warning doesn't stop
    // the binding.
    if (find(id))
        logWarning("error,已有相同id的元素存在  id=%s", id);
    bindObjWithNodeId(element, object);
}

void XmlContext::remove(std::string_view id)
{
    if (auto found = m_items.find(id); found != m_items.end())
        m_items.erase(found);
}

void XmlContext::clear() { m_items.clear(); }

Parser* XmlContext::getObjParser(std::string_view name)
{
    static auto* parser_Dic = new std::unordered_map<std::string, Ref<Parser>, TextHash, std::equal_to<>>;
    auto found = parser_Dic->find(name);
    if (found == parser_Dic->end()) {
        Clazz* registered = ClassLoader::findClass(name);
        Ref<Object> instance = registered ? registered->newInstance() : nullptr;
        found = parser_Dic->emplace(name, as<Parser>(instance)).first; // null, too, so that it isn't looked for again
    }
    return found->second.get();
}

SampleFactory* XmlContext::getSampleFactory(std::string_view name) { return as<SampleFactory>(getObjParser(name)); }
