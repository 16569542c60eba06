/*
 * Fills a card with a building's name, description, notes, upgrade time and experience. Yields
 * take two steps: yieldOf reads the plain values for the level, and withBonuses raises them by the
 * player's percentages. The description shows the plain values, while notesOn adds the raised ones
 * and those of the next level. fill can run again on the same card, so it replaces the notes and
 * sets visibility both ways.
 */
#include "scene/building/BuildInfo.h"

#include "client/ClientHelpers.h"
#include "common/AttributeId.h"
#include "common/ServiceSid.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/building/CommandCenter.h"
#include "sample/building/Godown.h"
#include "sample/island/Island.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "ui/SetLabel.h"
#include "ui/StrikeOut.h"

using namespace engine;

namespace {

constexpr int minutesAnHour = 60;
constexpr float iconWidth = 110;
constexpr int noteHolder = 100;
constexpr float notesEnd = 32; // height at which the list of notes has to end, above the line with the building time

// A service can still be listed after its time is over, so the end time decides; one that ends in
// this very second no longer counts.
bool isRunning(int service)
{
    Service* running = Global::player->getService(service);
    return running && running->getEndTime() > client::currentTimeSeconds();
}

constexpr int perCent = 100;

std::string numberOf(int value) { return str_kit::getNumString(value); }

// A yield with both values at 0 stands for a building that neither produces nor stores, and
// callers compare with Yield {} to find that out.
struct Yield {
    int output = 0; // resources an hour
    int storage = 0;
    bool operator==(const Yield&) const = default;
};

// What the building produces and stores on its level, or will on level 1 if it isn't built yet.
Yield yieldOf(Building& building)
{
    bool isBuilt = building.getLevel() > 0;
    // Rates are per minute here and become hourly: a rate of 7 gives 420 an hour.
    if (auto* centre = as<CommandCenter>(&building))
        return { centre->getProduceRate() * minutesAnHour, centre->getCapacity() };
    // On level 0 the values come from the getNew methods, so that the card of a building that
    // isn't built yet has numbers to show.
    if (auto* mine = as<ResourceBuilding>(&building))
        return { minutesAnHour * (isBuilt ? mine->getResourceProduceRate() : mine->getNewResourceProduceRate()),
            isBuilt ? mine->getResourceLimit() : mine->getNewResourceLimit() };
    // A store produces nothing, and its output of 0 makes describe choose the text that names only
    // the storage.
    if (auto* store = as<Godown>(&building))
        return { 0, isBuilt ? store->getCapacity() : store->getNewCapacity() };
    return {};
}

Yield withBonuses(Building& building)
{
    // The product is computed in 64 bits because a large value times the percentage may not fit in
    // an int. The division cuts off fractions: 33 raised by 10 percent is 33 + 330 / 100 = 36.
    auto raise = [](int value, int percent) { return static_cast<int>(value + std::int64_t(value) * percent / perCent); };
    Yield yield = yieldOf(building);
    // The command centre's output stays as it is; the storage bonus below applies to it like to
    // the others.
    if (!as<CommandCenter>(&building))
        yield.output = raise(yield.output, ResourceBuilding::getOutputPercent(*Global::player, building.getType()));
    yield.storage = raise(yield.storage, Global::player->getAttrAdjustment()->getPercent(AttributeId::storage));
    return yield;
}

std::string describe(const Yield& yield)
{
    return yield.output ? Global::translate("building_yield", numberOf(yield.output), numberOf(yield.storage))
                        : Global::translate("building_storage", numberOf(yield.storage));
}

std::string describeNextLevel(const Building& building)
{
    // The next level is set on a new building made from the same sid, so the one on the island
    // keeps its level. For a building on level 4 the text describes level 5. The caller has to
    // make sure that there is a next level.
    Ref<Building> next = BuildingFactory::instance()->create<Building>(building.getSid());
    next->setLevel(building.getLevel() + 1);
    return Global::translate("building_next_level", next->getLevel(), describe(withBonuses(*next)));
}

struct Note {
    std::string text;
    Color3 color { 123, 230, 138 };
};

// Notes on what raises or lowers the building's output at the moment.
std::vector<Note> notesOn(Building& building)
{
    constexpr Color3 damage { 255, 140, 120 };
    std::vector<Note> notes;
    int type = building.getType();
    const Player& player = *Global::player;
    // Compares addresses, not just sites: the conversion screen gives its preview the index of the
    // real building, and such a preview must not count as standing.
    bool isStanding = player.getIsland()->getBuildingByIndex(building.getIndex()) == &building;
    bool isMine = type >= Building::Metal && type <= Building::Money;
    // An alliance's yards have no site on the player's island, and spies can't damage them.
    bool isYard
        = building.getIndex() > 0 && (type == Building::Shipyard || type == Building::RefitYard || type == Building::AdvancementYard);
    int prosperity = player.getBoomValue();
    if (isMine && Player::getBoomProductBuffLevel(prosperity) > 0)
        notes.push_back({ Global::translate(
            "prosperous_build_info_des", Player::getBoomLevel(prosperity), Player::getBoomProductBuffValue(prosperity)) });
    // Anything that isn't a mine gets the ship text here, but it is used only after the check for
    // a mine or a yard.
    std::string what = isMine ? "spy_skill_destruction_resource" : "spy_skill_destruction_ship";
    // The great sabotage is tested first, so only its note appears when both kinds are running.
    if ((isMine || isYard) && isRunning(ServiceSid::greatSabotage))
        notes.push_back({ Global::translate(what + "_2"), damage });
    else if ((isMine || isYard) && isRunning(ServiceSid::sabotage))
        notes.push_back({ Global::translate(what), damage });
    // Compares the plain yield, so buildings without one skip the two notes about amounts but keep
    // those added above.
    if (yieldOf(building) == Yield {})
        return notes;
    // A bonus too small to change the whole numbers gives no note: 5 raised by 10 percent stays 5,
    // since 50 / 100 is cut to 0.
    if (Yield all = withBonuses(building); all != yieldOf(building))
        notes.push_back({ Global::translate("building_with_bonuses", describe(all)) });
    if (isStanding && building.getLevel() > 0 && building.getLevel() < building.getMaxLevel())
        notes.push_back({ describeNextLevel(building) });
    return notes;
}

} // namespace

std::string BuildInfo::titleOf(const Building& building)
{
    std::string name = Global::translate(building.getName());
    return building.getLevel() > 0 ? Global::translate("building_title", name, building.getLevel()) : name;
}

std::string BuildInfo::describe(Building& building)
{
    const std::string& key = building.getDescription();
    Yield yield = yieldOf(building);
    // A store's text takes the storage twice, where the texts of producers take output and
    // storage.
    if (as<Godown>(&building))
        return Global::translate(key, numberOf(yield.storage), numberOf(yield.storage));
    if (yield != Yield {})
        return Global::translate(key, numberOf(yield.output), numberOf(yield.storage));
    return Global::translate(key);
}

Ref<Node> BuildInfo::create(Building& building)
{
    Ref<Node> card = LayoutReader::read("buildInfo.ccbi").root;
    fill(*card, building);
    return card;
}

void BuildInfo::fill(Node& card, Building& building)
{
    auto* icon = card.getChildByTag<Sprite>(Icon);
    icon->setSpriteFrame(building.getIcon());
    // Scales icons of different sizes to the same width: one 220 wide gets a scale of 0.5. The
    // lower limit of 1 prevents a division by zero for a picture without width.
    icon->setScale(iconWidth / std::max(icon->getContentSize().width, 1.f));
    // The title counts the player's buildings of this type and leaves out the number if there are
    // none.
    int count = Global::player->getIsland()->getBuildingCountByType(building.getType());
    std::string name = Global::translate(building.getName());
    setLabel(card, Title, count < 1 ? name : Global::translate("buildInfoNum", name, count));
    auto* description = card.getChildByTag<Label>(Description);
    description->setString(str_kit::replace(describe(building), "#n", "\n"));
    // Has to follow setString, since the height depends on the new text. The notes start where the
    // description ends.
    float top = description->getPosition().y - description->getContentSize().height;
    // Removes the notes of an earlier fill, which would otherwise lie under the new ones.
    card.removeChildByTag(noteHolder);
    auto notes = Node::create();
    card.addChild(notes, 10, noteHolder);
    for (const Note& note : notesOn(building)) {
        auto label = Label::create(note.text, "Helvetica", 18, { 425, 0 }, HorizontalAlignment::Left);
        label->setColor(note.color);
        label->setAnchorPoint(0, 1);
        label->setPosition(description->getPosition().x, top);
        top -= label->getContentSize().height;
        // The space is checked before the label is added. From a top of 120, notes 40 high end at
        // 80, 40 and 0, so the third is dropped, and so are all after it, even shorter ones.
        if (top < notesEnd)
            break; // notes that don't fit are left out; the most important notes come first
        notes->addChild(label);
    }

    bool canGrow = building.getLevel() < building.getMaxLevel();
    // A bonus that has begun after the upgrade doesn't shorten it, so a running upgrade shows its own time.
    int real = building.isUpgrading() ? building.getBuildTime() : building.getUpgradeTime(Global::player.get(), false);
    // During an upgrade both times are equal, which keeps the time white and hides the struck-out
    // one below.
    int plain = building.isUpgrading() ? real : building.getUpgradeTime(Global::player.get(), true);
    auto* time = card.getChildByTag<Label>(Time);
    time->setString(str_kit::getTimeString(real));
    time->setVisible(canGrow);
    time->setColor(plain == real ? Color3 { 255, 255, 255 } : Global::globalGreen);
    auto* before = card.getChildByTag<Label>(UsualTime);
    before->setString(str_kit::getTimeString(plain));
    strikeOut(*card.getChildByTag(Strike), *before);
    // The usual time appears, struck out, only if it differs from the real one.
    for (int part : { UsualTime, Strike })
        card.getChildByTag(part)->setVisible(canGrow && plain != real);
    card.getChildByTag(Clock)->setVisible(canGrow);
    auto* experience = card.getChildByTag<Label>(Experience);
    experience->setString(Global::translate("building_experience", building.getExpReward()));
    experience->setVisible(canGrow && building.getExpReward() > 0);
}

// fill doesn't touch the conversion part, so the button and its handler outlast a later fill of
// the same card.
void BuildInfo::addConversion(Node& card, MenuItem::Handler convert)
{
    card.getChildByTag(Conversion)->setVisible(true);
    card.getChildByPath<MenuItem>({ Conversion, 1, 1 })->setHandler(std::move(convert));
}
