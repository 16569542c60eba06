/*
 * Registers a parser for "FAQText" objects that maps three attributes to setters: a piece's text,
 * the id of the piece after it, and its picture.
 */
#include "classLoad/ClassLoader.h"
#include "parser/Attributes.h"
#include "parser/ObjParser.h"
#include "scene/settings/FAQText.h"

namespace {

struct FAQParser : TableParser<FAQParser, FAQText, ObjParser> {
    static constexpr const char* CLASSNAME = "FAQText";
    static constexpr const char* wrongObject = "FAQText==NULL";
    static constexpr Attribute<FAQText> attributes[] = {
        { "strBuf", into<&FAQText::setText> },
        { "nextId", into<&FAQText::setNextId> },
        { "picBuf", into<&FAQText::setpicBuf> },
    };
};

Delegating<FAQParser> faqParser(FAQParser::CLASSNAME);

} // namespace
