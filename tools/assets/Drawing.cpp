#include "tools/assets/Drawing.h"

#include "tools/assets/File.h"
#include "tools/assets/Xml.h"

#include <cmath>
#include <cstring>
#include <map>
#include <memory>
#include <set>
#include <string_view>

namespace assets {

namespace {

using tinyxml2::XMLAttribute;
using tinyxml2::XMLDocument;
using tinyxml2::XMLElement;

struct Size {
    double width = 0;
    double height = 0;
};

bool isFrame(const XMLElement& element)
{
    const char* id = element.Attribute("id");
    return id && std::string_view(id).ends_with(".png");
}

bool is(const XMLElement& element, std::string_view name) { return element.Name() == name; }

// Works out a length, which may be a sum such as "100% - 8", "24" or "calc(50% + 4px)".
double lengthOf(std::string_view text, double whole)
{
    double sum = 0;
    double sign = 1;
    std::string terms(text.starts_with("calc(") ? text.substr(5, text.rfind(')') - 5) : text);
    for (const char* at = terms.c_str(); *at;) {
        if (*at == '+' || *at == '-' || std::isspace(static_cast<unsigned char>(*at))) {
            if (*at != ' ')
                sign = *at == '-' ? -1 : 1;
            ++at;
            continue;
        }
        char* end = nullptr;
        double value = std::strtod(at, &end);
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

double lengthOf(const XMLElement& element, const char* name, double whole, const char* otherwise)
{
    const char* text = element.Attribute(name);
    return lengthOf(text ? text : otherwise, whole);
}

double wholeFor(std::string_view attribute, Size view)
{
    if (attribute == "r")
        return std::min(view.width, view.height);
    bool vertical
        = attribute == "y" || attribute == "cy" || attribute == "ry" || attribute == "height" || attribute == "y1" || attribute == "y2";
    return vertical ? view.height : view.width;
}

// The size that percentages inside an <svg> or <symbol> refer to.
Size innerSize(const XMLElement& element, Size outer)
{
    const char* box = element.Attribute("viewBox");
    Size size;
    if (box && std::sscanf(box, "%*f%*[ ,]%*f%*[ ,]%lf%*[ ,]%lf", &size.width, &size.height) == 2)
        return size;
    return outer;
}

// Copies single pictures out of a drawing, together with the definitions that they use.
class PictureWriter {
public:
    PictureWriter(const XMLDocument& drawing, const std::vector<std::unique_ptr<XMLDocument>>& kit)
    {
        for (const auto& document : kit)
            collect(*document->RootElement());
        collect(*drawing.RootElement());
    }

    Picture write(const XMLElement& element)
    {
        Picture picture;
        if (isFrame(element))
            picture.name = element.Attribute("id");
        Size size = sizeOf(element);
        picture.width = static_cast<int>(std::lround(size.width));
        picture.height = static_cast<int>(std::lround(size.height));

        m_out.Clear();
        m_needed.clear();
        XMLElement* root = m_out.NewElement("svg");
        m_out.InsertEndChild(root);
        root->SetAttribute("xmlns", "http://www.w3.org/2000/svg");
        root->SetAttribute("width", picture.width);
        root->SetAttribute("height", picture.height);
        XMLElement* definitions = root->InsertNewChildElement("defs");
        XMLElement* copy = copyInto(*root, element, size);
        copy->DeleteAttribute("x");
        copy->DeleteAttribute("y");
        copyNeeded(*definitions, size);

        tinyxml2::XMLPrinter printer(nullptr, true);
        m_out.Print(&printer);
        picture.svg = printer.CStr();
        return picture;
    }

private:
    void collect(const XMLElement& element)
    {
        for (auto* child = element.FirstChildElement(); child; child = child->NextSiblingElement()) {
            const char* id = is(element, "defs") ? child->Attribute("id") : nullptr;
            if (id && !m_definitions.emplace(id, child).second)
                throw Fault("defines \"" + std::string(id) + "\", which stands there or in the kit already");
            collect(*child);
        }
    }

    const XMLElement& find(const std::string& id) const
    {
        auto found = m_definitions.find(id);
        if (found == m_definitions.end())
            throw Fault("uses \"" + id + "\", which neither the drawing nor the kit defines");
        return *found->second;
    }

    Size sizeOf(const XMLElement& element) const
    {
        Size box = innerSize(element, {});
        Size size { lengthOf(element, "width", 0, "0"), lengthOf(element, "height", 0, "0") };
        if (size.width <= 0 && size.height <= 0)
            size = box;
        if (size.width < 1 || size.height < 1) {
            const char* id = element.Attribute("id");
            throw Fault((id ? std::string(id) : "the drawing") + " needs a width and a height");
        }
        return size;
    }

    XMLElement* copyInto(XMLElement& parent, const XMLElement& element, Size view)
    {
        if (is(element, "use")) {
            const char* target = element.Attribute("href");
            if (!target || *target != '#')
                throw Fault("a <use> in line " + std::to_string(element.GetLineNum()) + " needs a href that starts with #");
            if (const XMLElement& shape = find(target + 1); is(shape, "symbol"))
                return copySymbol(parent, element, shape, view);
        }
        XMLElement* copy = parent.InsertNewChildElement(element.Name());
        copyAttributes(*copy, element, view);
        if (is(element, "svg"))
            view = innerSize(element, { lengthOf(element, "width", view.width, "100%"), lengthOf(element, "height", view.height, "100%") });
        copyChildren(*copy, element, view);
        return copy;
    }

    // A symbol becomes an <svg> of the size that the <use> asks for, in a group that holds the other attributes.
    XMLElement* copySymbol(XMLElement& parent, const XMLElement& use, const XMLElement& symbol, Size view)
    {
        static const std::set<std::string_view> own { "id", "href", "x", "y", "width", "height" };
        XMLElement* group = parent.InsertNewChildElement("g");
        for (const XMLAttribute* attribute = use.FirstAttribute(); attribute; attribute = attribute->Next()) {
            if (!own.contains(attribute->Name()))
                copyAttribute(*group, *attribute, view);
        }
        Size size { lengthOf(use, "width", view.width, "100%"), lengthOf(use, "height", view.height, "100%") };
        XMLElement* shape = group->InsertNewChildElement("svg");
        copyAttributes(*shape, symbol, size);
        if (!isFrame(use)) {
            shape->SetAttribute("x", lengthOf(use, "x", view.width, "0"));
            shape->SetAttribute("y", lengthOf(use, "y", view.height, "0"));
        }
        shape->SetAttribute("width", size.width);
        shape->SetAttribute("height", size.height);
        shape->SetAttribute("overflow", "visible");
        if (++m_depth > 50)
            throw Fault("uses \"" + std::string(symbol.Attribute("id")) + "\" inside itself");
        copyChildren(*shape, symbol, innerSize(symbol, size));
        --m_depth;
        return group;
    }

    void copyChildren(XMLElement& copy, const XMLElement& element, Size view)
    {
        for (const auto* child = element.FirstChild(); child; child = child->NextSibling()) {
            if (const XMLElement* inner = child->ToElement()) {
                if (isFrame(*inner))
                    throw Fault(std::string(inner->Attribute("id")) + " must stand directly in the drawing's root");
                if (!is(*inner, "defs"))
                    copyInto(copy, *inner, view);
            } else if (child->ToText()) {
                copy.InsertEndChild(m_out.NewText(child->Value()));
            }
        }
    }

    void copyAttributes(XMLElement& copy, const XMLElement& element, Size view)
    {
        for (const XMLAttribute* attribute = element.FirstAttribute(); attribute; attribute = attribute->Next()) {
            if (std::strcmp(attribute->Name(), "id") != 0)
                copyAttribute(copy, *attribute, view);
        }
    }

    void copyAttribute(XMLElement& copy, const XMLAttribute& attribute, Size view)
    {
        std::string value = attribute.Value();
        if (value.starts_with("calc("))
            copy.SetAttribute(attribute.Name(), lengthOf(value, wholeFor(attribute.Name(), view)));
        else
            copy.SetAttribute(attribute.Name(), value.c_str());
        if (std::strcmp(attribute.Name(), "href") == 0 && value.starts_with("#"))
            m_needed.insert(value.substr(1));
        for (auto at = value.find("url(#"); at != std::string::npos; at = value.find("url(#", at + 1))
            m_needed.insert(value.substr(at + 5, value.find(')', at) - at - 5));
    }

    void copyNeeded(XMLElement& definitions, Size view)
    {
        std::set<std::string> copied;
        while (copied.size() < m_needed.size()) {
            for (const std::string& id : std::set<std::string>(m_needed)) {
                if (copied.insert(id).second)
                    copyInto(definitions, find(id), view)->SetAttribute("id", id.c_str());
            }
        }
    }

    std::map<std::string, const XMLElement*, std::less<>> m_definitions;
    std::set<std::string> m_needed;
    int m_depth = 0;
    XMLDocument m_out;
};

} // namespace

std::vector<Picture> picturesOf(const std::string& drawing, const std::vector<std::string>& kit)
{
    std::vector<std::unique_ptr<XMLDocument>> kitDocuments;
    for (const std::string& text : kit)
        parseXml(*kitDocuments.emplace_back(std::make_unique<XMLDocument>()), text);
    XMLDocument document;
    parseXml(document, drawing);

    PictureWriter writer(document, kitDocuments);
    std::vector<Picture> pictures;
    for (auto* child = document.RootElement()->FirstChildElement(); child; child = child->NextSiblingElement()) {
        if (isFrame(*child))
            pictures.push_back(writer.write(*child));
    }
    if (pictures.empty())
        pictures.push_back(writer.write(*document.RootElement()));
    return pictures;
}

} // namespace assets
