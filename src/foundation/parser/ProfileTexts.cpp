/*
 * Fills a context from one file on the first call, keeps it for later calls, and returns copies of
 * its texts.
 */
#include "parser/ProfileTexts.h"

#include "parser/XmlContext.h"

std::string profileText(std::string_view id)
{
    static const engine::Ref<XmlContext> table = [] {
        auto context = engine::make<XmlContext>();
        context->parse("config/playerInfoScene.xml");
        return context;
    }();
    const std::string* text = table->getText(id);
    return text ? *text : std::string();
}
