/*
 * Builds the chart as one tree of nodes: for each officer a line from the middle of the background
 * to his place, then his picture, frame and name. The pictures are items of one shared menu, while
 * the other nodes hang on the chart itself, so only the child order keeps the layers right: lines
 * under the menu, the menu under frames and plates, names on top. The chart is filled once; a
 * changed formation needs a new chart.
 */
#include "scene/officer/FormationChart.h"

#include "decor/BalancedLines.h"
#include "decor/CCScrollMenu.h"
#include "decor/GraySprite.h"
#include "engine/draw/NineSlice.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "scene/officer/OfficerCard.h"

#include <numbers>

using namespace engine;

namespace {

constexpr float margin = 20; // room to the left of the officers' places
constexpr Color3 gold { 255, 214, 120 };
constexpr Color3 pale { 130, 165, 190 };

Ref<Sprite> makePicture(const std::string& frame, bool isGrey)
{
    return isGrey ? Ref<Sprite>(GraySprite::createWithSpriteFrameName(frame)) : Sprite::createWithSpriteFrameName(frame);
}

Ref<Node> makeLine(Point from, Point to, bool isLit)
{
    auto line = Sprite::createWithSpriteFrameName("formation_line.png");
    Point way = to - from;
    // With the anchor at its left end, the line stays fixed at `from` while it is stretched and
    // turned towards `to`.
    line->setAnchorPoint(0, 0.5f);
    line->setPosition(from);
    line->setScale(way.length() / line->getContentSize().width, 1);
    // atan2 counts counterclockwise in radians, the node turns clockwise in degrees, hence the
    // minus: a way of (10, 10) gives -45, which points up to the right.
    line->setRotation(-std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
    line->setColor(isLit ? gold : pale);
    line->setOpacity(isLit ? 230 : 150);
    return line;
}

void addMember(Node& chart, Menu& menu, const Ref<OfficerInfo>& officer, Point place, bool isHere)
{
    constexpr float scale = 0.86f, nameWidth = 128, nameHeight = 26, nameDrop = 62;
    // The handler holds its own reference to the officer, so he lives as long as the menu item can
    // be tapped.
    auto item = MenuItemSprite::create(makePicture(officer->getAvatarImageName(), !isHere), nullptr, nullptr,
        [officer](Object*) { OfficerCard::showOfficerBgStory(*officer); });
    item->setPosition(place);
    item->setScale(scale);
    menu.addChild(item);
    Ref<Sprite> frame = makePicture(officer->getOfficerHeadBackSpriteName(), !isHere);
    frame->setPosition(place);
    frame->setScale(scale);
    chart.addChild(frame, 2);
    auto plate
        = NineSlice::createWithSpriteFrameName(isHere ? OfficerCard::getOfficerNameBackSpriteName(officer->getQuality()) : "ty_89.png");
    plate->setContentSize(nameWidth, nameHeight);
    plate->setPosition(place.x, place.y - nameDrop);
    chart.addChild(plate, 2);
    auto name = Label::create(Global::translate(officer->getName()), "Helvetica-Bold", 16);
    // Leaves 4 points free at each end of the plate: a name gets at most 120 of its 128.
    fit(*name, nameWidth - 8);
    name->setPosition(plate->getPosition());
    name->setColor(isHere ? Color3 { 255, 255, 255 } : Color3 { 170, 190, 204 });
    chart.addChild(name, 3);
}

} // namespace

Ref<Node> createFormationChart(const OfficerFormation& formation)
{
    auto chart = Sprite::createWithSpriteFrameName("formation_chart.png");
    chart->setAnchorPoint(0, 0);
    auto menu = CCScrollMenu::create();
    menu->setIsSwallowsTouches(false);
    chart->addChild(menu, 1);
    const Point middle { chart->getContentSize().width / 2, chart->getContentSize().height / 2 };
    for (const auto& member : formation.getFormationConstituteArray()) {
        Ref<OfficerInfo> officer = OfficerFactory::instance()->create<OfficerInfo>(member->getTheOfficerSid());
        // A member whom the factory can't make is left out whole, without even a line to his
        // place.
        if (!officer)
            continue;
        // Only x is shifted: a member at (100, 60) stands at (120, 60).
        Point place(margin + static_cast<float>(member->getThePositionX()), static_cast<float>(member->getThePositionY()));
        chart->addChild(makeLine(middle, place, member->getIsActivate()));
        addMember(*chart, *menu, officer, place, member->getIsActivate());
    }
    return chart;
}
