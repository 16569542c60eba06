#include "scene/alliance/AllianceLog.h"

#include "engine/draw/NineSlice.h"
#include "engine/text/Label.h"
#include "game/alliance/AllianceEvent.h"
#include "scene/mail/Letter.h"

#include <algorithm>

using namespace engine;

bool AllianceLog::init(Size size)
{
    static const Kind kind { AllianceHandler::eventLog, &AllianceHandler::getAllianceEvent, readAll<AllianceEvent>,
        "there_no_event_occurred" };
    return AlliancePages::init(size, kind, {});
}

Ref<Node> AllianceLog::createInfoNode(Object* item)
{
    constexpr float width = 606, margin = 14, textWidth = 440;
    constexpr Color3 pale { 143, 176, 194 };
    auto* event = as<AllianceEvent>(item);
    auto sentence = Label::create(event->getSentence(), Global::globalDefaultFont, 21, { textWidth, 0 }, HorizontalAlignment::Left);
    auto time = Label::create(Letter::timeText(event->getCreateTime()), Global::globalDefaultFont, 18);
    float height = sentence->getContentSize().height + 2 * margin;
    auto row = Node::create();
    row->setContentSize(width, height);
    auto ground = NineSlice::createWithSpriteFrameName("ty_di_kuang2.png");
    ground->setContentSize(width, height);
    ground->setAnchorPoint(0, 0);
    row->addChild(ground);
    sentence->setAnchorPoint(0, 0);
    sentence->setPosition(margin, margin);
    row->addChild(sentence);
    time->setColor(pale);
    time->setAnchorPoint(1, 1);
    time->setPosition(width - margin, height - margin - 2);
    row->addChild(time);
    return row;
}
