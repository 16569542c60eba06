#pragma once

#include "engine/base/Object.h"
#include "parser/XmlElement.h"

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

class Parser;
class SampleFactory;

// The objects of one or more data files. An object is found by the "id" of its element.
//
// Data files are stored in scrambled form: config/a.xml is read from config/a.dat. Each element is read by the parser
// that is registered under its name.
class XmlContext : public engine::Object {
public:
    XmlContext();
    explicit XmlContext(engine::Ref<XmlContext> parent);
    ~XmlContext() override;

    // Ids that this context doesn't know are looked up in the parent.
    void setParentContext(engine::Ref<XmlContext> parent) { m_parent = std::move(parent); }
    // With "true", a document is kept, and an element is parsed each time that get() is called with its id. Otherwise,
    // all elements are parsed once, when the file is read.
    void setKeepsDocument(bool keeps) { m_keepsDocument = keeps; }

    void parse(const std::string& path);
    // Parses the text of a data file. The name is only used in log lines.
    void parseText(std::string text, const std::string& name);
    engine::Ref<engine::Object> parse(const XmlElement& element);

    // Returns null if no element has this id.
    engine::Ref<engine::Object> get(std::string_view id);
    // Returns the text with this id, or null.
    const std::string* getText(std::string_view id);
    void set(std::string_view id, engine::Ref<engine::Object> object, bool copyOnGet);
    void bindObjWithNodeId(const XmlElement& element, engine::Object* object);
    // Like bindObjWithNodeId, but writes a log line if another object has the id already.
    void bindParsed(const XmlElement& element, engine::Object* object);
    void remove(std::string_view id);
    void clear();

    // Returns the parser for elements of this name. There is one instance of each, and a factory is the parser of its
    // own element. Returns null if no such class is registered.
    static Parser* getObjParser(std::string_view name);
    static SampleFactory* getSampleFactory(std::string_view name);

private:
    struct Document;
    struct Item {
        engine::Ref<engine::Object> object;
        XmlElement element {}; // an element of the kept document; empty if "object" is set
        bool copyOnGet = false;
    };
    struct TextHash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };

    void take(std::unique_ptr<Document> document);
    const Item* find(std::string_view id) const;

    std::unordered_map<std::string, Item, TextHash, std::equal_to<>> m_items;
    engine::Ref<XmlContext> m_parent;
    std::unique_ptr<Document> m_document;
    bool m_keepsDocument = false;
};
