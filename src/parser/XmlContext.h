#pragma once

#include "engine/base/Object.h"
#include "parser/XmlElement.h"

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

class Parser;
class SampleFactory;

// The objects of one or more data files, by the "id" of their elements.
//
// A file is read from its scrambled form: config/a.xml stands as config/a.dat. Each element goes to the
// parser that is registered under its name.
class XmlContext : public engine::Object {
public:
    XmlContext();
    explicit XmlContext(engine::Ref<XmlContext> parent);
    ~XmlContext() override;

    // The parent is asked for what isn't found here.
    void setParentContext(engine::Ref<XmlContext> parent) { m_parent = std::move(parent); }
    // Keeps documents instead of turning them into objects at once: an id's element is then parsed anew
    // each time it is asked for.
    void setKeepsDocument(bool keeps) { m_keepsDocument = keeps; }

    void parse(const std::string& path);
    // What such a file holds; the name is for the log.
    void parseText(std::string text, const std::string& name);
    engine::Ref<engine::Object> parse(const XmlElement& element);

    // Null where there is none.
    engine::Ref<engine::Object> get(std::string_view id);
    // The text bound under the id, or null.
    const std::string* getText(std::string_view id);
    void set(std::string_view id, engine::Ref<engine::Object> object, bool copyOnGet);
    void bindObjWithNodeId(const XmlElement& element, engine::Object* object);
    // As bindObjWithNodeId, for parsers: tells when the id is taken already.
    void bindParsed(const XmlElement& element, engine::Object* object);
    void remove(std::string_view id);
    void clear();

    // One instance an element name serves the process; a factory is the parser of its own element. Null where no such
    // class is registered.
    static Parser* getObjParser(std::string_view name);
    static SampleFactory* getSampleFactory(std::string_view name);

private:
    struct Document;
    struct Item {
        engine::Ref<engine::Object> object;
        XmlElement element {}; // in the kept document
        bool copyOnGet = false;
    };
    struct TextHash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };

    const Item* find(std::string_view id) const;

    std::unordered_map<std::string, Item, TextHash, std::equal_to<>> m_items;
    engine::Ref<XmlContext> m_parent;
    std::unique_ptr<Document> m_document;
    bool m_keepsDocument = false;
};
