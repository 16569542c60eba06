/*
 * Turns scrambled XML files into objects that can be found by id. parse() reads the stored
 * versions of a file, merges them and hands the tree to take(), which either has the parsers build
 * everything at once or keeps the tree and indexes its elements. get() then returns a stored
 * object, a copy of it, or one parsed on the spot, and searches the parents for ids that are
 * unknown here. The parser instances are shared by all contexts.
 */
#include "parser/XmlContext.h"

#include "classLoad/ClassLoader.h"
#include "engine/base/Log.h"
#include "engine/base/Values.h"
#include "engine/file/Files.h"
#include "engine/file/Xml.h"
#include "kit/XOREncrypt.h"
#include "parser/Parser.h"
#include "parser/sample/SampleFactory.h"

#include <strings.h>

#include <map>

using namespace engine;

namespace {

// What the game finds an element by: its sid or id. Others, such as factories, only hold elements.
std::string_view keyOf(pugi::xml_node element)
{
    const pugi::xml_attribute sid = element.attribute("sid");
    // Without a sid or id this gives "", which complete() takes as the sign of a holder.
    return sid ? sid.value() : element.attribute("id").value();
}

// The server and the code rely on what the packaged data has. So a downloaded file gets what it lacks from there.
void complete(pugi::xml_node download, pugi::xml_node packaged)
{
    for (pugi::xml_attribute rule : packaged.attributes())
        if (!download.attribute(rule.name()))
            download.append_copy(rule);
    // The keys are views into the download's tree. Of several children with the same key, emplace
    // keeps the first, so only that one is completed.
    std::map<std::string_view, pugi::xml_node> known;
    for (pugi::xml_node child : download.children())
        known.emplace(keyOf(child).empty() ? child.name() : keyOf(child), child);
    // A holder is matched by its element name and merged child by child. A child with a key is
    // copied whole if the download lacks it; otherwise the download's version stays, except that a
    // missing "serializable" is added.
    for (pugi::xml_node child : packaged.children()) {
        const bool isHolder = keyOf(child).empty();
        auto found = known.find(isHolder ? child.name() : keyOf(child));
        if (found == known.end())
            download.append_copy(child);
        else if (isHolder)
            complete(found->second, child);
        else if (pugi::xml_attribute widths = child.attribute("serializable"); widths && !found->second.attribute("serializable"))
            found->second.append_copy(widths); // else the server's record of a player with this task couldn't be read
    }
}

} // namespace

// The tree's names and values point into the text, so both are kept together.
struct XmlContext::Document {
    // Returns null, and writes a log line, if the text is damaged.
    static std::unique_ptr<Document> read(std::string text, const std::string& name)
    {
        auto document = std::make_unique<Document>();
        // The text must be in its final place before it is parsed, because the tree points into
        // this buffer. Moving a short string afterwards would move its characters too.
        document->text = std::move(text);
        pugi::xml_parse_result result
            = document->tree.load_buffer_inplace(document->text.data(), document->text.size(), Xml::options, pugi::encoding_utf8);
        const char* fault = Xml::faultOf(document->tree, result);
        if (!fault)
            return document;
        logError("%s is damaged at byte %d: %s", name.c_str(), static_cast<int>(result.offset), fault);
        return nullptr;
    }

    pugi::xml_node root() const { return tree.document_element(); }

    std::string text;
    pugi::xml_document tree;
};

XmlContext::XmlContext() = default;

XmlContext::XmlContext(Ref<XmlContext> parent)
    : m_parent(std::move(parent))
{
}

XmlContext::~XmlContext() = default;

void XmlContext::parse(const std::string& path)
{
    // Replaces the last three characters, whatever they are. A path of fewer than three stays as
    // it is.
    std::string stored = path.size() < 3 ? path : path.substr(0, path.size() - 3) + "dat";
    std::unique_ptr<Document> document;
    // A version that is empty or damaged is skipped, so another one can still serve. The order
    // matters: the first readable version is the one that later versions complete.
    for (std::string& text : Files::instance().readVersions(stored)) {
        if (text.empty()) {
            logError("empty file %s", stored.c_str());
            continue;
        }
        XOREncrypt::forDataFiles().decrypt(text);
        std::unique_ptr<Document> version = Document::read(std::move(text), stored);
        if (!version)
            continue;
        // With the same root name, the earlier version keeps its values and gets only what it
        // lacks; otherwise the later one replaces it. The merged version is deleted after this
        // pass, so complete() has to copy nodes rather than refer to them.
        if (document && std::string_view(document->root().name()) == version->root().name())
            complete(document->root(), version->root());
        else // there is no download that holds what the packaged file does
            document = std::move(version);
    }
    take(std::move(document));
}

void XmlContext::parseText(std::string text, const std::string& name) { take(Document::read(std::move(text), name)); }

void XmlContext::take(std::unique_ptr<Document> document)
{
    // If no version could be read, the context keeps what it had.
    if (!document)
        return;
    XmlElement root(document->root().internal_object());
    // Here the tree is deleted when the function ends, so nothing that the parsers build may hold
    // on to an XmlElement. The temporary Ref keeps the root's object alive until it is bound.
    if (!m_keepsDocument) {
        bindObjWithNodeId(root, parse(root).get());
        return;
    }
    // These items point into the old document, so they must go before it is replaced. Items with
    // an object, such as those from set(), stay.
    std::erase_if(m_items, [](const auto& entry) { return bool(entry.second.element); });
    m_document = std::move(document);
    // Only direct children are indexed. If an id occurs twice, the last child wins, and it also
    // replaces an object that was set under this id.
    for (XmlElement child : root)
        if (const char* id = child.attribute("id"); id && strcasecmp(child.name(), "text") != 0)
            m_items.insert_or_assign(id, Item { nullptr, child });
}

Ref<Object> XmlContext::parse(const XmlElement& element)
{
    // With a kept document, the parsers get no context. SampleFactory, for one, then doesn't read
    // its children.
    XmlContext* context = m_keepsDocument ? nullptr : this;
    Parser* parser = getObjParser(element.name());
    return parser ? parser->parse(element, context, nullptr) : nullptr;
}

const XmlContext::Item* XmlContext::find(std::string_view id) const
{
    // The nearest context wins, so an id here hides the same id in a parent. The parents mustn't
    // form a circle, or the search for an unknown id would never end.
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
    // Each call makes a new object. The element may belong to a parent's document, but it is
    // parsed with this context's settings.
    if (item->element)
        return parse(item->element);
    return item->copyOnGet ? item->object->copy() : item->object;
}

const std::string* XmlContext::getText(std::string_view id)
{
    const Item* item = find(id);
    // Items of a kept document have no object, so their texts aren't found here. The returned
    // pointer leads into the String and is good only as long as that object lives.
    auto* text = item ? as<String>(item->object) : nullptr;
    return text ? &text->value : nullptr;
}

void XmlContext::set(std::string_view id, Ref<Object> object, bool copyOnGet)
{
    m_items.insert_or_assign(std::string(id), Item { std::move(object), {}, copyOnGet });
}

void XmlContext::bindObjWithNodeId(const XmlElement& element, Object* object)
{
    const char* id = element.attribute("id");
    if (!id || !object)
        return;
    // An element with load="factory", in any letter case, serves as a pattern: get() returns
    // copies of its object. Others are shared by all who ask for them.
    const char* load = element.attribute("load");
    set(id, Ref<Object>(object), load && strcasecmp(load, "factory") == 0);
}

void XmlContext::bindParsed(const XmlElement& element, Object* object)
{
    const char* id = element.attribute("id");
    if (!id)
        return;
    // find() also searches the parents, so hiding a parent's id is logged as well. The new object
    // is bound in either case.
    if (find(id))
        logWarning("error,已有相同id的元素存在  id=%s", id);
    bindObjWithNodeId(element, object);
}

void XmlContext::remove(std::string_view id)
{
    // Only this context changes; if a parent has the same id, get() finds that one from now on.
    if (auto found = m_items.find(id); found != m_items.end())
        m_items.erase(found);
}

void XmlContext::clear() { m_items.clear(); }

Parser* XmlContext::getObjParser(std::string_view name)
{
    // The map is never deleted, so parser pointers stay good until the program ends.
    static auto* parser_Dic = new std::unordered_map<std::string, Ref<Parser>, TextHash, std::equal_to<>>;
    auto found = parser_Dic->find(name);
    if (found == parser_Dic->end()) {
        Clazz* registered = ClassLoader::findClass(name);
        Ref<Object> instance = registered ? registered->newInstance() : nullptr;
        // also stores null for unknown names, so that each is looked up only once
        found = parser_Dic->emplace(name, as<Parser>(instance)).first;
    }
    return found->second.get();
}

SampleFactory* XmlContext::getSampleFactory(std::string_view name) { return as<SampleFactory>(getObjParser(name)); }
