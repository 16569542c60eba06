#include "engine/layout/LayoutReader.h"

#include "engine/base/Log.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/file/Files.h"
#include "engine/file/Xml.h"
#include "engine/layout/NodeLoader.h"
#include "engine/scene/Director.h"
#include "engine/widget/Menu.h"

#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <sstream>

namespace engine {

namespace {

std::vector<std::string> split(const char* text, char separator)
{
    std::vector<std::string> words;
    std::istringstream stream(text);
    for (std::string word; std::getline(stream, word, separator);)
        if (!word.empty())
            words.push_back(word);
    return words;
}

// An unknown element becomes a plain node, so that the elements inside it are still read.
class UnknownLoader : public NodeLoader {
    bool setProperty(Node& node, const LayoutProperty& property) const override
    {
        NodeLoader::setProperty(node, property);
        return true;
    }
};

using Document = std::unique_ptr<const Xml>;

// Returns null, and writes a log line, if the document is damaged.
Document parse(const std::string& name, std::string text)
{
    auto document = std::make_unique<const Xml>(std::move(text));
    if (document->fault().empty())
        return document;
    logWarning("%s can't be read: %s", name.c_str(), document->fault().c_str());
    return nullptr;
}

// Whether code that looks for one element can work with another in its place.
bool canReplace(const std::string& wanted, const std::string& element)
{
    const NodeLoader *wantedLoader = NodeLoader::find(wanted), *loader = NodeLoader::find(element);
    return element == wanted || !wantedLoader || wantedLoader->accepts(loader ? *loader->createNode() : *Node::create());
}

// Reads one document and all documents that it includes.
class Reading {
public:
    Reading(SelectorResolver* owner, AnimationManager& animations)
        : m_owner(owner)
        , m_animations(animations)
    {
    }

    struct Made {
        Ref<Node> node;
        const NodeLoader* loader = nullptr;
    };

    Made readDocument(const std::string& name, Size parentSize)
    {
        Made made;
        open(name, [&](pugi::xml_node root) { made = readNode(root, parentSize); });
        return made;
    }

private:
    // The names of the elements that code can find in a document, by their paths of tags ("/3/1")
    using Outline = std::map<std::string, std::string>;

    struct Open {
        std::string name;
        Document document;
    };

    void open(const std::string& name, const std::function<void(pugi::xml_node root)>& use)
    {
        if (std::ranges::find(m_open, name, &Open::name) != m_open.end()) {
            logWarning("%s includes itself", name.c_str());
            return;
        }
        m_open.push_back({ name, nullptr });
        m_open.back().document = load(name);
        if (m_open.back().document)
            use(m_open.back().document->root());
        m_open.pop_back();
    }

    // Reads a document, and loads its sprite sheets. Code relies on the elements of the packaged document, and shows pictures
    // of its sheets. So these are loaded as well, and a downloaded document that lacks an element or a picture isn't used.
    Document load(const std::string& name)
    {
        const bool isDownloaded = Files::instance().isDownloaded(name);
        const std::vector<std::string> versions = Files::instance().readVersions(name);
        const bool isPackaged = versions.size() > (isDownloaded ? 1 : 0); // an update may also bring new documents
        Document packaged = isPackaged ? parse(name, versions.back()) : nullptr;
        addSheets(packaged);
        return isDownloaded && !versions.empty() ? update(name, versions.front(), std::move(packaged)) : std::move(packaged);
    }

    // Returns the downloaded document if it can be used, or else the packaged one.
    Document update(const std::string& name, const std::string& text, Document packaged)
    {
        struct Comparison {
            std::optional<std::string> download;
            bool hasAll = false;
        };
        static std::map<std::string, Comparison> latest; // by document: a download is compared once, not for each row of a list
        Comparison& known = latest[name];
        const bool isNew = known.download != text;
        if (!isNew && !known.hasAll)
            return packaged;
        Document download = parse(name, text);
        addSheets(download); // before the comparison, since documents that this one includes may show their pictures
        if (isNew)
            known = { text, hasAll(download, packaged) };
        return known.hasAll && hasPictures(*download) ? std::move(download) : std::move(packaged);
    }

    static void addSheets(const Document& document)
    {
        for (const std::string& sheet : split(document ? document->root().attribute("sheets").value() : "", ' '))
            SpriteFrameCache::instance().addSheet(sheet);
    }

    bool hasPictures(const Xml& download) const
    {
        auto isMissing = [](pugi::xml_attribute attribute) {
            static const std::set<std::string_view> pictures { "picture", "normal", "selected", "disabled" };
            const std::string file = pictures.contains(attribute.name()) ? attribute.value() : "";
            return !file.empty() && !SpriteFrameCache::instance().find(file) && !Files::instance().find(file);
        };
        auto lacksPicture = [&](pugi::xml_node element) { return !element.find_attribute(isMissing).empty(); };
        const pugi::xml_node element = download.tree().find_node(lacksPicture);
        if (element)
            logWarning(
                "%s, as downloaded, shows %s, which isn't there", m_open.back().name.c_str(), element.find_attribute(isMissing).value());
        return !element;
    }

    bool hasAll(const Document& download, const Document& packaged)
    {
        if (!download || !packaged)
            return download != nullptr;
        Outline own, wanted;
        outline(download->root(), "", own);
        outline(packaged->root(), "", wanted);
        for (const auto& [path, element] : wanted)
            if (auto found = own.find(path); found == own.end() || !canReplace(element, found->second)) {
                logWarning("%s, as downloaded, has no <%s> at %s", m_open.back().name.c_str(), element.c_str(), path.c_str());
                return false;
            }
        return true;
    }

    void outline(pugi::xml_node element, const std::string& path, Outline& parts)
    {
        if (!parts.emplace(path, element.name()).second)
            return; // code only finds the first one with this tag
        for (pugi::xml_node child : elementsOf(element)) {
            const pugi::xml_attribute tag = child.attribute("tag"), document = child.attribute("document");
            if (document && std::string_view(child.name()) == "include")
                open(document.value(), [&](pugi::xml_node root) {
                    if (pugi::xml_attribute own = tag ? tag : root.attribute("tag"))
                        outline(root, path + "/" + own.value(), parts);
                });
            else if (tag)
                outline(child, path + "/" + tag.value(), parts);
        }
    }

    LayoutProperty::Source sourceOf(pugi::xml_node element) const
    {
        const Open& open = m_open.back();
        return { open.name, open.document->lineOf(element) };
    }

    void complain(pugi::xml_node element, const char* problem) const
    {
        const auto [document, line] = sourceOf(element);
        logWarning("%s:%d: <%s> %s", std::string(document).c_str(), line, element.name(), problem);
    }

    Made readNode(pugi::xml_node element, Size parentSize)
    {
        Made made { nullptr, NodeLoader::find(element.name()) };
        if (!made.loader) {
            static const UnknownLoader unknown;
            complain(element, "is no known element");
            made.loader = &unknown;
        }
        made.node = made.loader->createNode();
        setProperties(element, made, parentSize);
        if (element.first_child()) {
            // A menu is always as large as the design area, so the positions of its items are read as if they lay in
            // the menu's parent.
            Size size = as<Menu>(made.node) ? parentSize : made.node->getContentSize();
            readChildren(element, made.node, size);
        }
        return made;
    }

    void setProperties(pugi::xml_node element, const Made& made, Size parentSize)
    {
        LayoutProperty property { {}, {}, sourceOf(element), parentSize, m_owner };
        for (pugi::xml_attribute attribute : element.attributes()) {
            property.name = attribute.name();
            property.text = attribute.value();
            if (!made.loader->setProperty(*made.node, property) && property.name != "sheets" && property.name != "document")
                property.complain("is no property of this element");
        }
    }

    void readChildren(pugi::xml_node element, const Ref<Node>& node, Size size)
    {
        for (pugi::xml_node child : elementsOf(element)) {
            std::string_view name = child.name();
            if (name == "timeline")
                readTimeline(child, node);
            else if (Made made = name == "include" ? include(child, size) : readNode(child, size); made.node)
                node->addChild(made.node);
        }
    }

    Made include(pugi::xml_node element, Size parentSize)
    {
        const pugi::xml_attribute document = element.attribute("document");
        if (!document) {
            complain(element, "names no document");
            return {};
        }
        Made made = readDocument(document.value(), parentSize);
        if (made.node)
            setProperties(element, made, parentSize);
        return made;
    }

    void readTimeline(pugi::xml_node element, const Ref<Node>& holder)
    {
        const pugi::xml_attribute name = element.attribute("name");
        if (!name) {
            complain(element, "has no name");
            return;
        }
        auto timeline = make<Timeline>(holder);
        for (pugi::xml_node keys : elementsOf(element))
            readKeys(keys, *timeline, holder->getContentSize());
        m_animations.add(name.value(), timeline);
    }

    void readKeys(pugi::xml_node element, Timeline& timeline, Size size)
    {
        std::vector<int> path;
        for (const std::string& tag : split(element.attribute("node").value(), '/'))
            path.push_back(std::atoi(tag.c_str()));
        LayoutProperty property { {}, {}, sourceOf(element), size, m_owner };
        for (pugi::xml_attribute attribute : element.attributes()) {
            property.name = attribute.name();
            property.text = attribute.value();
            if (!timeline.addTrack(path, property) && property.name != "node")
                property.complain("can't have keyframes");
        }
    }

    SelectorResolver* m_owner;
    AnimationManager& m_animations;
    std::vector<Open> m_open; // the document that is being read, and before it those that include it
};

} // namespace

Layout LayoutReader::read(const std::string& document, SelectorResolver* owner)
{
    auto animations = make<AnimationManager>(document);
    Ref<Node> root = Reading(owner, *animations).readDocument(document, Director::instance().getDesignSize()).node;
    if (!root)
        root = Node::create();
    animations->setRoot(root);
    return { root, animations };
}

} // namespace engine
