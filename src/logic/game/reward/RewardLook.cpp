/*
 * Turns a reward's type and sid into name, text and pictures, and puts the pictures on sprites. A
 * sid is looked up through a table of finders, one for each kind of sample; each finder asks its
 * factory and, on a hit, fills the look through the matching lookOf. RewardLook::of narrows the
 * table by type and falls back on texts and an icon of the type itself, while ofSid tries the
 * whole table. picture then applies the result, and hides the frame or badge that the look doesn't
 * need.
 */
#include "game/reward/RewardLook.h"

#include "engine/draw/Sprite.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/officer/OfficerEquipMaterial.h"
#include "sample/officer/OfficerInfo.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/prop/Prop.h"

#include <array>
#include <span>

using namespace engine;

namespace {

// The index is the award's type, so the order is fixed: type 7 gives the gem's picture. An empty
// string means that the type has no picture.
constexpr std::array<const char*, 23> awardIcons { "", "resourse_normal_metal.png", "resourse_normal_oil.png",
    "resourse_normal_silicon.png", "resourse_normal_uranium.png", "resourse_normal_gold.png", "player_exp.png", "resourse_normal_gem.png",
    "", "", "player_shengwang.png", "", "", "player_energy.png", "VIP_award.png", "", "", "", "officer_feats.png", "personal_integral.png",
    "integrate.png", "token.png", "integrate.png" };

RewardLook lookOf(const Prop& prop)
{
    return { Global::translate(prop.getName()), Global::translate(prop.getDescription()), prop.getIcon(), {} };
}

// Needs its own overload because the text comes from getDescription1, where the template below
// calls getDes.
RewardLook lookOf(const OfficerEquipMaterial& material)
{
    return { Global::translate(material.getName()), Global::translate(material.getDescription1()), material.getIcon(), {} };
}

RewardLook lookOf(const OfficerInfo& officer)
{
    // A growth factor of 0 is what tells an officer's chips from the officer himself.
    return { Global::translate(officer.getName()), Global::translate(officer.getDes()), officer.getAvatarImageName(),
        officer.getOfficerHeadBackSpriteName(), officer.getExtraAttributeGrowthFactor() == 0 };
}

// The look of a piece of equipment, or of a material for equipment
template <class Thing> RewardLook lookOf(const Thing& thing)
{
    return { Global::translate(thing.getName()), Global::translate(thing.getDes()), thing.getIcon(), {} };
}

// Leaves look untouched if the factory has no sample with this sid, so one look can be passed from
// finder to finder.
template <class Thing, class Factory> bool find(RewardLook& look, int sid)
{
    const Thing* thing = Factory::instance()->template getSample<Thing>(sid);
    if (thing)
        look = lookOf(*thing);
    return thing;
}

using Finder = bool (*)(RewardLook& look, int sid);

// Finds a sid's meaning by trying each kind of things in this order.
constexpr Finder finders[] = { find<Prop, PropFactory>, find<Equipment, EquipmentFactory>, find<EquipmentMaterial, EquipmentFactory>,
    find<OfficerInfo, OfficerFactory>, find<OfficerEquipMaterial, OfficerEquipFactory> };

std::span<const Finder> findersFor(int type)
{
    // The offsets below rely on the order of finders: 1 and 2 are equipment and its materials, 3
    // officers, 4 officers' materials. Whoever adds or moves a finder must adjust them. The span
    // may be returned because finders lives as long as the program.
    std::span all(finders);
    switch (type) {
    case AwardObj::Equipment:
        return all.subspan(1, 2);
    case AwardObj::Officer:
        return all.subspan(3, 1);
    case AwardObj::OfficerMaterial:
        return all.subspan(4, 1);
    default:
        // A type without a sid gets an empty span, which sends RewardLook::of straight to the
        // type's own texts.
        return AwardObj::hasSid(type) ? all : all.first(0);
    }
}

std::string textOfType(const std::string& prefix, int type)
{
    // A type without a translation borrows the text of an ordinary item, so the player never sees
    // a bare key for an unknown type.
    std::string key = prefix + std::to_string(type);
    return Global::translate(Global::checkTranslate(key) ? key : prefix + std::to_string(AwardObj::Item));
}

void show(Sprite* sprite, const std::string& frame, float scale)
{
    if (!sprite)
        return;
    // Hiding matters when a sprite is used again: the frame of an officer shown earlier would
    // otherwise stay behind the next reward.
    sprite->setVisible(!frame.empty());
    if (frame.empty())
        return;
    sprite->setSpriteFrame(frame);
    sprite->setScale(scale);
}

} // namespace

RewardLook RewardLook::of(int type, int sid)
{
    RewardLook look;
    for (Finder find : findersFor(type))
        if (find(look, sid))
            return look;
    // Reached when the type has no sid or no finder knows the sid.
    return { textOfType("award_", type), textOfType("awardDes_", type), awardIcon(type), {} };
}

RewardLook RewardLook::ofSid(int sid)
{
    RewardLook look;
    for (Finder find : finders)
        if (find(look, sid))
            break;
    return look;
}

std::string RewardLook::awardIcon(int type)
{
    // The check for negative types must come before the cast, which would turn -1 into a huge
    // index.
    return type < 0 || type >= static_cast<int>(awardIcons.size()) ? "" : awardIcons[static_cast<std::size_t>(type)];
}

void RewardLook::picture(const Sprites& sprites, float iconWidth, float badgeWidth) const
{
    // The icon sprite must exist, while the frame and the badge may be null. The new picture has
    // to be set before its width is measured.
    if (!icon.empty())
        sprites.icon->setSpriteFrame(icon);
    // A picture 100 wide shown at 50 gets the scale 0.5. The lower bound of 1 prevents a division
    // by zero for a sprite without size.
    float scale = iconWidth / std::max(sprites.icon->getContentSize().width, 1.f);
    sprites.icon->setScale(scale);
    show(sprites.frame, officerFrame, scale);
    show(sprites.badge, isChips ? "officer_manager_chips.png" : "", 1);
    // Replaces the scale of 1 from show, since the badge's width is known only once its picture is
    // set. A badgeWidth of 0 would shrink the badge to nothing, so callers with a badge must pass
    // its width.
    if (isChips && sprites.badge)
        sprites.badge->setScale(badgeWidth / std::max(sprites.badge->getContentSize().width, 1.f));
}
