// Reads formatted texts from data files.

#include "classLoad/ClassLoader.h"
#include "decor/MultipTextbox.h"
#include "parser/Attributes.h"

#include <strings.h>

using engine::Object;
using engine::Ref;

namespace {

// A part of the text with one colour, which may be a link.
struct Run {
    std::string text;
    std::string command;
    engine::Color3 color;
};
constexpr Attribute<Run> runAttributes[] = {
    { "fontColor", into<&Run::color> },
    { "text", into<&Run::text> },
    { "command", into<&Run::command> },
};

struct MultipTextboxParser : TableParser<MultipTextboxParser, MultipTextbox, ObjParser> {
    static constexpr const char* CLASS_NAME = "multipTextbox";
    static constexpr const char* wrongObject = "MultipTextboxParser multipTextbox==null";
    static constexpr Attribute<MultipTextbox> attributes[] = {
        { "width", into<&MultipTextbox::setWidthLimit> },
        { "height", into<&MultipTextbox::setHeightLimit> },
        { "fontName", into<&MultipTextbox::setFontName> },
        { "fontColor", into<&MultipTextbox::setDefaultFontColor> },
        { "fontSize", into<&MultipTextbox::setFontSize> },
    };
    Ref<Object> loadObj() override { return MultipTextbox::create(); }
    // A first part without a colour becomes white; later parts without one get the box's default colour.
    void parseChildContent(const XmlElement& element, XmlContext*, Object* object) override
    {
        auto* box = engine::as<MultipTextbox>(object);
        if (!box)
            return;
        for (XmlElement child : element) {
            if (strcasecmp(child.name(), "text") == 0) {
                Run run { .color = box->getCurrentFontColor() };
                readAttributes(child, runAttributes, run);
                box->setCurrentFontColor(run.color);
                box->addText(run.text, run.command);
            }
            box->setCurrentFontColor(box->getDefaultFontColor());
        }
    }
};

Delegating<MultipTextboxParser> _MultipTextboxParser(MultipTextboxParser::CLASS_NAME);

} // namespace
