/*
 * Cuts a drawing into pictures that stand on their own: symbols are written out in place and
 * calc() lengths become numbers. One PictureWriter indexes the definitions of the kit and the
 * drawing, then copies one element after the other. While it copies, it notes the ids that the
 * attributes refer to, and afterwards adds those definitions until no new ids turn up. The size
 * that percentages refer to is handed down the recursion as view. The writer keeps nodes of the
 * parsed documents, so these have to outlive it.
 */
#include "tools/assets/Drawing.h"

#include "tools/assets/File.h"
#include "tools/assets/Xml.h"

#include <cmath>
#include <cstring>
#include <map>
#include <set>
#include <string_view>

namespace assets {

namespace {

struct Size {
    double width = 0;
    double height = 0;
};

bool isFrame(pugi::xml_node element) { return std::string_view(element.attribute("id").value()).ends_with(".png"); }

bool is(pugi::xml_node element, std::string_view name) { return element.name() == name; }

// Overwrites an attribute that is there already, as appending would give the element two with the
// same name.
template <class Value> void setAttribute(pugi::xml_node element, const char* name, Value value)
{
    pugi::xml_attribute attribute = element.attribute(name);
    (attribute ? attribute : element.append_attribute(name)).set_value(value);
}

// Works out a length, which may be a sum such as "100% - 8", "24" or "calc(50% + 4px)".
double lengthOf(std::string_view text, double whole)
{
    // Adds up the terms with their signs: "100% - 8" with a whole of 200 gives 200 - 8 = 192. An
    // empty text gives 0.
    double sum = 0;
    double sign = 1;
    std::string terms(text.starts_with("calc(") ? text.substr(5, text.rfind(')') - 5) : text);
    for (const char* at = terms.c_str(); *at;) {
        if (*at == '+' || *at == '-' || std::isspace(static_cast<unsigned char>(*at))) {
            // A space leaves the sign alone, so the minus in "- 8" still holds when the number is
            // reached.
            if (*at != ' ')
                sign = *at == '-' ? -1 : 1;
            ++at;
            continue;
        }
        char* end = nullptr;
        double value = std::strtod(at, &end);
        // No number starts here, as in "auto". Going on would never get past this character.
        if (end == at)
            throw Fault("isn't a length: " + std::string(text));
        at = end;
        if (*at == '%') {
            value *= whole / 100;
            ++at;
        } else if (std::strncmp(at, "px", 2) == 0) {
            at += 2;
        }
        sum += sign * value;
        sign = 1;
    }
    return sum;
}

double lengthOf(pugi::xml_node element, const char* name, double whole, const char* otherwise)
{
    // The fallback is a length as well, such as "100%", and is used only if the attribute is
    // missing.
    return lengthOf(element.attribute(name).as_string(otherwise), whole);
}

double wholeFor(std::string_view attribute, Size view)
{
    // A radius refers to the shorter side: calc(50% - 2) in a view of 100 by 40 gives 20 - 2 = 18.
    if (attribute == "r")
        return std::min(view.width, view.height);
    bool vertical
        = attribute == "y" || attribute == "cy" || attribute == "ry" || attribute == "height" || attribute == "y1" || attribute == "y2";
    return vertical ? view.height : view.width;
}

// The size that percentages inside an <svg> or <symbol> refer to.
Size innerSize(pugi::xml_node element, Size outer)
{
    Size size;
    // Skips the first two numbers of the viewBox and reads the last two. Unless both are found,
    // the outer size holds.
    if (std::sscanf(element.attribute("viewBox").value(), "%*f%*[ ,]%*f%*[ ,]%lf%*[ ,]%lf", &size.width, &size.height) == 2)
        return size;
    return outer;
}

// Copies single pictures out of a drawing, together with the definitions that they use.
class PictureWriter {
public:
    PictureWriter(const engine::Xml& drawing, const std::vector<engine::Xml>& kit)
    {
        for (const engine::Xml& document : kit)
            collect(document.root());
        collect(drawing.root());
    }

    Picture write(pugi::xml_node element)
    {
        Picture picture;
        if (isFrame(element))
            picture.name = element.attribute("id").value();
        Size size = sizeOf(element);
        picture.width = static_cast<int>(std::lround(size.width));
        picture.height = static_cast<int>(std::lround(size.height));

        pugi::xml_document out;
        // The ids of the picture before must not bring their definitions into this one.
        m_needed.clear();
        pugi::xml_node root = out.append_child("svg");
        root.append_attribute("xmlns") = "http://www.w3.org/2000/svg";
        root.append_attribute("width") = picture.width;
        root.append_attribute("height") = picture.height;
        // The definitions stand before the picture, but can be filled in only after it is copied,
        // as copying finds out which are needed.
        pugi::xml_node definitions = root.append_child("defs");
        pugi::xml_node copy = copyInto(root, element, size);
        // The element's place in the drawing means nothing in a picture of its own, which starts
        // at its corner.
        copy.remove_attribute("x");
        copy.remove_attribute("y");
        copyNeeded(definitions, size);
        picture.svg = printXml(out);
        return picture;
    }

private:
    void collect(pugi::xml_node element)
    {
        for (pugi::xml_node child : engine::elementsOf(element)) {
            const pugi::xml_attribute id = child.attribute("id");
            // Only direct children of a <defs> are indexed, at whatever depth the <defs> stands.
            // The kit and the drawing share one set of ids, so none may be defined twice.
            if (id && is(element, "defs") && !m_definitions.emplace(id.value(), child).second)
                throw Fault("defines \"" + std::string(id.value()) + "\", which stands there or in the kit already");
            collect(child);
        }
    }

    pugi::xml_node find(const std::string& id) const
    {
        auto found = m_definitions.find(id);
        if (found == m_definitions.end())
            throw Fault("uses \"" + id + "\", which neither the drawing nor the kit defines");
        return found->second;
    }

    Size sizeOf(pugi::xml_node element) const
    {
        Size box = innerSize(element, {});
        // Percentages have nothing to refer to here and become 0. With 100% for both sides and the
        // viewBox "0 0 64 32", the picture is therefore 64 by 32. If only one side has a length,
        // the viewBox doesn't fill in the other, and the element is refused.
        Size size { lengthOf(element, "width", 0, "0"), lengthOf(element, "height", 0, "0") };
        if (size.width <= 0 && size.height <= 0)
            size = box;
        if (size.width < 1 || size.height < 1) {
            throw Fault(std::string(element.attribute("id").as_string("the drawing")) + " needs a width and a height");
        }
        return size;
    }

    pugi::xml_node copyInto(pugi::xml_node parent, pugi::xml_node element, Size view)
    {
        if (is(element, "use")) {
            const char* target = element.attribute("href").value();
            if (*target != '#')
                throw Fault(printXml(element) + " needs a href that starts with #");
            // Only symbols are written out in place. A <use> of any other shape stays as it is,
            // and copyAttribute() notes its target for the definitions.
            if (pugi::xml_node shape = find(target + 1); is(shape, "symbol"))
                return copySymbol(parent, element, shape, view);
        }
        pugi::xml_node copy = parent.append_child(element.name());
        copyAttributes(copy, element, view);
        // Inside a nested <svg>, percentages refer to its viewBox, or else to its own size.
        if (is(element, "svg"))
            view = innerSize(element, { lengthOf(element, "width", view.width, "100%"), lengthOf(element, "height", view.height, "100%") });
        copyChildren(copy, element, view);
        return copy;
    }

    // A symbol becomes an <svg> of the size that the <use> asks for, in a group that holds the other attributes.
    pugi::xml_node copySymbol(pugi::xml_node parent, pugi::xml_node use, pugi::xml_node symbol, Size view)
    {
        static const std::set<std::string_view> own { "id", "href", "x", "y", "width", "height" };
        pugi::xml_node group = parent.append_child("g");
        for (pugi::xml_attribute attribute : use.attributes()) {
            if (!own.contains(attribute.name()))
                copyAttribute(group, attribute, view);
        }
        // A <use> without a size fills the view. In a view 200 wide, the width calc(50% + 4px)
        // becomes 104.
        Size size { lengthOf(use, "width", view.width, "100%"), lengthOf(use, "height", view.height, "100%") };
        pugi::xml_node shape = group.append_child("svg");
        copyAttributes(shape, symbol, size);
        // A picture's own element keeps no position; write() could remove it only from the group,
        // not from this inner <svg>.
        if (!isFrame(use)) {
            setAttribute(shape, "x", lengthOf(use, "x", view.width, "0"));
            setAttribute(shape, "y", lengthOf(use, "y", view.height, "0"));
        }
        // These replace any size that came along with the symbol's attributes.
        setAttribute(shape, "width", size.width);
        setAttribute(shape, "height", size.height);
        // A nested <svg> cuts off what reaches beyond its box unless this is set.
        setAttribute(shape, "overflow", "visible");
        // Counts how deeply symbols are nested, not how many are used, since it is taken back
        // after the children. A symbol that contains itself would otherwise recurse without end.
        if (++m_depth > 50)
            throw Fault("uses \"" + std::string(symbol.attribute("id").value()) + "\" inside itself");
        copyChildren(shape, symbol, innerSize(symbol, size));
        --m_depth;
        return group;
    }

    void copyChildren(pugi::xml_node copy, pugi::xml_node element, Size view)
    {
        for (pugi::xml_node child : element.children()) {
            if (isFrame(child))
                throw Fault(std::string(child.attribute("id").value()) + " must stand directly in the drawing's root");
            if (child.type() != pugi::node_element)
                copy.append_copy(child);
            else if (!is(child, "defs"))
                copyInto(copy, child, view);
        }
    }

    void copyAttributes(pugi::xml_node copy, pugi::xml_node element, Size view)
    {
        for (pugi::xml_attribute attribute : element.attributes()) {
            // A symbol's content can be copied several times, which would repeat its ids. Only
            // copyNeeded() gives a copy its id back.
            if (std::strcmp(attribute.name(), "id") != 0)
                copyAttribute(copy, attribute, view);
        }
    }

    void copyAttribute(pugi::xml_node copy, pugi::xml_attribute attribute, Size view)
    {
        std::string value = attribute.value();
        if (value.starts_with("calc("))
            copy.append_attribute(attribute.name()) = lengthOf(value, wholeFor(attribute.name(), view));
        else
            copy.append_copy(attribute);
        if (std::strcmp(attribute.name(), "href") == 0 && value.starts_with("#"))
            m_needed.insert(value.substr(1));
        // One value can hold several references. In "url(#glow)" the id starts at 5 and the
        // bracket is at 9, which leaves 4 characters: "glow".
        for (auto at = value.find("url(#"); at != std::string::npos; at = value.find("url(#", at + 1))
            m_needed.insert(value.substr(at + 5, value.find(')', at) - at - 5));
    }

    void copyNeeded(pugi::xml_node definitions, Size view)
    {
        std::set<std::string> copied;
        // A copied definition can need others, such as a gradient that refers to a second one, so
        // this repeats until all are there. Only needed ids get into copied, so equal sizes mean
        // equal sets.
        while (copied.size() < m_needed.size()) {
            for (const std::string& id : std::set<std::string>(m_needed)) {
                // The id is entered before its definition is copied, so each is copied once, even
                // if two refer to each other.
                if (copied.insert(id).second)
                    copyInto(definitions, find(id), view).append_attribute("id") = id.c_str();
            }
        }
    }

    std::map<std::string, pugi::xml_node, std::less<>> m_definitions;
    std::set<std::string> m_needed;
    int m_depth = 0;
};

} // namespace

std::vector<Picture> picturesOf(const std::string& drawing, const std::vector<std::string>& kit)
{
    // Stands before the writer so that it is destroyed after it, and is complete before the writer
    // takes nodes from it.
    std::vector<engine::Xml> kitDocuments;
    for (const std::string& text : kit)
        kitDocuments.push_back(parseXml(text));
    const engine::Xml document = parseXml(drawing);

    PictureWriter writer(document, kitDocuments);
    std::vector<Picture> pictures;
    for (pugi::xml_node child : document.root().children()) {
        if (isFrame(child))
            pictures.push_back(writer.write(child));
    }
    // Without frames the whole drawing becomes one picture, whose name stays empty.
    if (pictures.empty())
        pictures.push_back(writer.write(document.root()));
    return pictures;
}

} // namespace assets
