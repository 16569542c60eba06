/*
 * Fills a panel with the officers of one side, using an officer's location in the fleet as the tag
 * of the node that marks his place. The frame is hung on the panel itself, while the head becomes
 * a menu item at the same position.
 */
#include "scene/battle/ReportOfficers.h"

#include "dialogs/OnTop.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItemSprite.h"
#include "scene/officer/OfficerCard.h"
#include "scene/officer/OfficerInfoScene.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Tags of fight_report_officer_info_item.ccbi. The officers' places have their location as tag.
constexpr int title = 7;
constexpr int menu = 10;

} // namespace

Ref<Node> createReportOfficers(const std::string& side, const Array& officers)
{
    constexpr float headWidth = 80;
    Ref<Node> panel = LayoutReader::read("fight_report_officer_info_item.ccbi").root;
    setLabel(*panel, title, side);
    for (const Ref<Object>& entry : officers) {
        Ref<OfficerInfo> officer = Ref<OfficerInfo>::cast(entry);
        const int location = officer ? officer->getTheLocation() : 0;
        // Tag 7 is the title, so only locations 1 to 6 are places. An entry that isn't an officer
        // has location 0 and is skipped, too.
        if (location < 1 || location >= title)
            continue;
        Ref<Node> place(panel->getChildByTag(location));
        auto head = Sprite::create();
        auto frame = Sprite::create();
        OfficerCard::setOfficerHead(*officer, *head, *frame, headWidth);
        frame->setPosition(place->getPosition());
        panel->addChild(frame, 1);
        const float scale = frame->getScale();
        head->setScale(1); // the menu item gets the scale instead
        // The handler holds its own reference to the officer, so his details can be opened for as
        // long as the item exists.
        auto item
            = MenuItemSprite::create(head, nullptr, nullptr, [officer](Object*) { OfficerInfoScene::create(*officer)->show(zOnTop()); });
        item->setPosition(place->getPosition());
        item->setScale(scale);
        panel->getChildByTag(menu)->addChild(item);
    }
    return panel;
}
