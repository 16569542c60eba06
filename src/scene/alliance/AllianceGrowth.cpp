/*
 * Lays out a page from top to bottom: a description, a row for the alliance itself, a line on
 * today's donations, and a scrolling list of skills in the height that is left. init() hands the
 * list boxed skill ids, and the list gets its rows from createInfoNode(). The donation line has no
 * text of its own at first; flushDailyDonate() gives it both text and colour.
 */
#include "scene/alliance/AllianceGrowth.h"

#include "engine/text/Label.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"
#include "scene/alliance/GrowthRow.h"
#include "ui/KeepFresh.h"

using namespace engine;

bool AllianceGrowth::init(Size size)
{
    constexpr float lineHeight = 40;
    setContentSize(size);
    auto description = Label::create(Global::translate("allianceGrowDes"), Global::globalDefaultFont, 18);
    description->setColor({ 188, 214, 230 });
    description->setPosition(size.width / 2, size.height - lineHeight / 2);
    addChild(description);
    auto alliance = GrowthRow::create(0);
    alliance->setPosition(0, size.height - lineHeight - GrowthRow::height);
    addChild(alliance);

    auto daily = Label::create({}, Global::globalDefaultFont, 21);
    daily->setPosition(size.width / 2, alliance->getPositionY() - lineHeight / 2);
    addChild(daily);
    keepFresh(daily, flushDailyDonate);

    ListItems skills;
    // A skill for which getAllianceSkill() gives nothing gets no row.
    for (int sid : Alliance::SKILL_LIST)
        if (Alliance::own()->getAllianceSkill(sid))
            skills.push_back(make<Integer>(sid));
    auto list = BuildScrollView::create({ size.width, alliance->getPositionY() - lineHeight }, skills, this, 6, {}, 0);
    addChild(list);
    return true;
}

// Each item is a skill id boxed in init(); the alliance's own row there uses 0 instead.
Ref<Node> AllianceGrowth::createInfoNode(Object* item) { return GrowthRow::create(static_cast<Integer*>(item)->value); }

void AllianceGrowth::flushDailyDonate(Node& label)
{
    constexpr Color3 green { 0, 255, 0 }, white { 255, 255, 255 };
    Alliance* alliance = Alliance::own();
    // Without an alliance the label keeps the text and colour it had.
    if (!alliance)
        return;
    const DoubleDonation& doubled = alliance->getDoubleDonation();
    static_cast<Label&>(label).setString(
        Global::translate("alliance_daily_donate", Global::player->getDonateUpPoint(), doubled.getPointLimit()));
    label.setColor(doubled.isOn() ? green : white);
}
