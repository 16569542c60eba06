/*
 * Builds two panels that list how likely a normal and a high search are to find officers of each
 * quality. Each table is a golden heading line followed by one line per quality, put into a
 * TipPanel that is opened only once it is filled. The percentages are texts looked up by key, just
 * like the qualities, so nothing here is calculated: other odds need other texts.
 */
#include "scene/officer/SearchChances.h"

#include "dialogs/TipPanel.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"

#include <vector>

using namespace engine;

namespace {

// A line of the panel. Both members are texts' keys, also the percentage.
struct Chance {
    const char* quality;
    const char* percent;
};

Ref<Node> createLine(const char* left, const char* right, const std::string& font, Color3 color)
{
    auto line = Node::create();
    line->setContentSize(TipPanel::rowWidth, 28);
    float x = 0;
    // On the first pass x is 0, so the text starts at the left edge. Then x is the row's width,
    // and the second text is anchored by its right end there.
    for (const char* key : { left, right }) {
        auto text = Label::create(Global::translate(key), font, 22);
        text->setColor(color);
        text->setAnchorPoint(x > 0 ? 1.0F : 0.0F, 0.5F);
        text->setPosition(x, 14);
        line->addChild(text);
        x = TipPanel::rowWidth;
    }
    return line;
}

void addTable(TipPanel& panel, const std::vector<Chance>& chances)
{
    panel.add(createLine("pup_label_type", "pup_label_per", Global::globalDefaultFontBold, { 255, 224, 138 }));
    for (auto [quality, percent] : chances)
        panel.add(createLine(quality, percent, Global::globalDefaultFont, { 214, 230, 240 }), 4);
}

} // namespace

void SearchChances::showNomarlSearch()
{
    TipPanel panel(Global::translate("explore_normal_Mtitle"));
    addTable(panel, { { "explore_pup_des_3", "explore_normal_once_per_3" }, { "explore_pup_des_2", "explore_normal_once_per_2" } });
    panel.open();
}

void SearchChances::showHightSearch()
{
    TipPanel panel(Global::translate("explore_high_Mtitle"));
    panel.head(Global::translate("officer_chances_once"));
    addTable(panel,
        { { "explore_pup_des_5", "explore_high_once_per_5" }, { "explore_pup_des_4", "explore_high_once_per_4" },
            { "explore_pup_des_3", "explore_high_once_per_3" } });
    panel.head(Global::translate("officer_chances_ten"));
    // Ten searches have a table of their own, without a line for explore_pup_des_3.
    addTable(panel, { { "explore_pup_des_5", "explore_high_ten_per_5" }, { "explore_pup_des_4", "explore_high_ten_per_4" } });
    panel.open();
}
