/*
 * Fills Global::libDic with lists of name parts, one list under the id of each element.
 */
#include "game/core/LibNameParser.h"

#include "classLoad/ClassLoader.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "parser/XmlElement.h"

namespace {
Delegating<LibNameParser> _LibNameParser(LibNameParser::CLASS_NAME);
constexpr std::string_view singleCharacters = "FH";
} // namespace

void LibNameParser::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*)
{
    const char* id = element.attribute("id");
    const char* content = element.attribute("content");
    if (!content || !id || !*id)
        return;
    std::vector<std::string>& parts = Global::libDic[id];
    // Compares the text, not the pointers. For "FH" the content "abc" gives three parts; for
    // another id "ab|cd" gives two.
    if (id == singleCharacters)
        parts = str_kit::get_utf8_array(content);
    else
        str_kit::setStringArrayContent(parts, content, "|");
}
