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

} // namespace assets
