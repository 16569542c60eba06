/*
 * Writes an amount and keeps its outline, a sibling of the label found by its tag, in step with
 * it.
 */
#include "scene/officer/StoredAmount.h"

#include "decor/slt.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"

using namespace engine;

void showStoredAmount(Label& numbers, const std::string& text, bool isFull)
{
    constexpr int outlineTag = 110;
    constexpr float width = 1.5f;
    constexpr Color3 white { 255, 255, 255 }, night { 8, 22, 36 };
    Node& bar = *numbers.getParent();
    // Whether the outline exists tells how the store was last shown, so an unchanged state needs
    // no new stroke.
    if (numbers.getString() == text && (bar.getChildByTag(outlineTag) != nullptr) == isFull)
        return;
    numbers.setString(text);
    numbers.setColor(isFull ? Global::globalRed : white);
    // The old stroke has the shape of the old text.
    bar.removeChildByTag(outlineTag);
    if (isFull)
        bar.addChild(slt::createStroke(Ref<Label>(&numbers), width, night), numbers.getZOrder() - 1, outlineTag);
}
