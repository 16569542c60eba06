/*
 * Builds the small picture of an officer from the static data of his chips. The picture, frame and
 * name come from the chips' own sample, while a tap creates the officer himself and passes him to
 * the detail screen.
 */
#include "scene/officer/OfficerHead.h"

#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "sample/Factories.h"
#include "sample/officer/OfficerInfo.h"
#include "scene/officer/OfficerCard.h"

using namespace engine;

Ref<Node> OfficerHead::create(int chipSid, bool showName)
{
    constexpr float nameRoom = 108;
    auto* chips = OfficerFactory::instance()->getSample<OfficerInfo>(chipSid);
    if (!chips)
        return nullptr;
    enum Part { Frame = 1, PictureMenu, NamePlate, Name }; // nodes of officer_head.ccbi
    Ref<Node> head = LayoutReader::read("officer_head.ccbi").root;
    head->getChildByTag<Sprite>(Frame)->setSpriteFrame(chips->getOfficerHeadBackSpriteName());
    auto* button = head->getChildByPath<MenuItemSprite>({ PictureMenu, 1 });
    button->setNormalImage(Sprite::createWithSpriteFrameName(chips->getAvatarImageName()));
    button->setHandler([chipSid](Object*) {
        // The sid of the chips is that of the officer plus a fixed offset, which is taken off
        // here. The officer is created at the tap, so the head needs to keep only a number.
        auto officer = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(chipSid - OfficerInfo::chipSid, 1, 1);
        openScreen("OfficerPictrueInfoScene", officer.get());
    });
    for (int part : { NamePlate, Name })
        head->getChildByTag(part)->setVisible(showName);
    // Plate and name are filled in even when hidden, so a caller can show them later.
    head->getChildByTag<Sprite>(NamePlate)->setSpriteFrame(OfficerCard::getOfficerNameBackSpriteName(chips->getQuality()));
    auto* name = head->getChildByTag<Label>(Name);
    name->setString(Global::translate(chips->getName()));
    fit(*name, nameRoom);
    return head;
}
