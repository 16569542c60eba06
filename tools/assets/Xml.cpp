#include "tools/assets/Xml.h"

#include "tools/assets/File.h"

namespace assets {

void parseXml(tinyxml2::XMLDocument& document, const std::string& text)
{
    if (document.Parse(text.data(), text.size()) != tinyxml2::XML_SUCCESS)
        throw Fault("not well-formed: " + std::string(document.ErrorName()) + " in line " + std::to_string(document.ErrorLineNum()));
    if (!document.RootElement())
        throw Fault("has no root element");
}

void collectIds(const tinyxml2::XMLElement& element, std::set<std::string>& ids)
{
    if (const char* id = element.Attribute("id"); id && !ids.insert(id).second)
        throw Fault("has a second \"" + std::string(id) + "\" in line " + std::to_string(element.GetLineNum()));
    for (auto* child = element.FirstChildElement(); child; child = child->NextSiblingElement())
        collectIds(*child, ids);
}

void appendXml(tinyxml2::XMLDocument& document, const std::string& text, std::set<std::string>& ids)
{
    tinyxml2::XMLDocument part;
    parseXml(part, text);
    collectIds(*part.RootElement(), ids);
    for (auto* child = part.RootElement()->FirstChildElement(); child; child = child->NextSiblingElement())
        document.RootElement()->InsertEndChild(child->DeepClone(&document));
}

} // namespace assets
