/*
 * Translates the condition's text key each time it is asked and lays the text out at the bottom
 * left of the given size.
 */
#include "sample/task/GreatCondition.h"

#include "game/core/Global.h"

using namespace engine;

Ref<Label> GreatCondition::readDescription(Size size) const
{
    auto label = Label::create(Global::translate(m_description), Global::globalDefaultFont, 24, size);
    label->setHorizontalAlignment(HorizontalAlignment::Left);
    label->setVerticalAlignment(VerticalAlignment::Bottom);
    return label;
}
