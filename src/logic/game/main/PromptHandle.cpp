/*
 * Turns events fired elsewhere in the game into short texts for the player. Each of the four
 * change methods takes events with a different payload, matches the code and usually the payload's
 * type, and leaves the wording to a helper where it takes some work. The texts go out through tell
 * or tellInTurn, and both drop them while GuideDisplay leads. A rewarded task is the exception: it
 * opens pictures of the award and doesn't pass that check.
 */
#include "game/main/PromptHandle.h"

#include "common/MapGrid.h"
#include "common/PortSite.h"
#include "dialogs/AwardPane.h"
#include "engine/base/Values.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/alliance/Alliance.h"
#include "game/core/PromptManager.h"
#include "game/guide/GuideDisplay.h"
#include "game/login/Shared.h"
#include "game/main/BuildQueueHandler.h"
#include "game/main/Rank.h"
#include "game/main/SkillHandler.h"
#include "game/shop/IslandMoveHandle.h"
#include "game/shop/PropHandler.h"
#include "sample/AwardObj.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/building/PropBuilding.h"
#include "sample/building/TechnologyBuilding.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "sample/prop/AwardObjBag.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "sample/skill/Skill.h"
#include "sample/task/Task.h"
#include "sample/technology/Technology.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int usualTime = 1500;
constexpr int donationTime = 2000;
constexpr int noteTime = 3000;
constexpr Color3 orange { 255, 192, 0 };

// A text that comes while GuideDisplay leads is lost; nothing keeps it for later.
void tell(const std::string& text, int milliseconds = usualTime, Color3 color = PromptManager::white)
{
    if (!GuideDisplay::isLeading())
        PromptManager::instance()->addMsgInstance(text, milliseconds, color);
}

// Shows the text after those that already wait, so that it drives no warning away.
void tellInTurn(const std::string& text, int milliseconds = usualTime, Color3 color = PromptManager::white)
{
    if (!GuideDisplay::isLeading())
        PromptManager::instance()->addMsg(text, milliseconds, color);
}

// Column and row are raised by 1 for the reader, so column 0 and row 4 appear as 1 and 5.
std::string withPlace(const char* key, int cell)
{
    return Global::translate(key, MapGrid::getColByindex(cell) + 1, MapGrid::getRowByindex(cell) + 1);
}

// What the command centre's new level brings; empty for other buildings
std::string commandNote(const Building& building)
{
    constexpr int lastNote = 13;
    std::string key = "command_finish_tip_" + std::to_string(building.getLevel());
    // The level's own key is checked even at level 13, so command_finish_tip_13 has to pass
    // checkTranslate although the text then shown is command_finish_tip_99.
    if (building.getIndex() != PortSite::commandCentre || building.getLevel() > lastNote || !Global::checkTranslate(key))
        return {};
    return Global::translate(building.getLevel() == lastNote ? "command_finish_tip_99" : key);
}

// Two buildings can be finished at once, so each text waits for its turn.
void tellBuilding(const Building& building)
{
    std::string text = Global::translate("promptBuildFinish", Global::translate(building.getName()), building.getLevel());
    std::string note = commandNote(building);
    // The note joins the finish text in one message instead of waiting behind it, and the longer
    // text gets 3000 ms rather than 1500.
    if (note.empty())
        tellInTurn(text);
    else
        tellInTurn(text + note, noteTime, orange);
}

// Speaks only of fleets on their return trip. When such an event is added, the fleet has turned
// home from its target, and the source must be the player's own island. When it is removed, the
// fleet has arrived, and the owner must be the player.
void tellFleet(int code, Object* object)
{
    auto* event = as<AttackEvent>(object);
    if (!event || event->getType() != PlayerEvent::Return)
        return;
    if (code == PlayerEvent::eventAdded && event->getSourceIndex() == Global::player->getIsLandIndex())
        tellInTurn(withPlace("promptFleetBack", event->getTargetIndex()));
    if (code == PlayerEvent::eventRemoved && event->getOwnerName() == Global::player->getName())
        tellInTurn(Global::translate("promptFleetBackHome"));
}

// Without an alliance the factor is 1, which leaves the award's number as it is.
int donationFactor()
{
    Alliance* alliance = Alliance::own();
    return alliance ? alliance->getDoubleDonation().getRewardFactor() : 1;
}

// Honour is no prop, so it has a text of its own. An award of another type, or an item without a
// sample, gets an empty name.
std::string nameOfDonationReward(const AwardObj& award)
{
    if (award.getType() == AwardObj::Honour)
        return Global::translate("honor");
    const auto* sample = award.getType() == AwardObj::Item ? PropFactory::instance()->getSample<Prop>(award.getPropSid()) : nullptr;
    return sample ? Global::translate(sample->getName()) : "";
}

// With a factor of 2, a bag of 10 pieces of one prop and 5 honour is listed as 20 and 10, parted
// by a comma and closed by a full stop. If no bag can be created, the player sees the thanks
// alone.
void tellDonation(const Donate& donation)
{
    std::string text = Global::translate("donateSuccessPublic");
    if (Ref<AwardObjBag> bag = PropFactory::instance()->create<AwardObjBag>(donation.rewardBag)) {
        std::string separator;
        for (const AwardObj& award : bag->getAwardArray()) {
            text += separator + nameOfDonationReward(award) + " x" + str_kit::getLongNumString(award.getNum() * donationFactor());
            separator = ", ";
        }
        text += ".";
    }
    tell(text, donationTime);
}

// Tells that a product is finished; empty if the building makes nothing of that kind.
std::string productText(Object* building, int sid, int count)
{
    // The building's class decides whether the sid is looked up among props or technologies,
    // because the number alone doesn't tell. A sid without a sample gives an empty text, which the
    // callers take as a sign to show nothing.
    if (as<PropBuilding>(building)) {
        const auto* prop = PropFactory::instance()->getSample<Prop>(sid);
        // A single piece is shown without a number; 3 pieces add " x3". Technologies ignore the
        // count.
        const std::string number = count > 1 ? " x" + str_kit::getLongNumString(count) : "";
        return prop ? Global::translate("promptProduceFinish", Global::translate(prop->getName()) + number) : "";
    }
    const auto* technology = as<TechnologyBuilding>(building) ? TechnologyFactory::instance()->getSample<Technology>(sid) : nullptr;
    return technology ? Global::translate("promptResearchFinish", Global::translate(technology->getName())) : "";
}

// How many products the finished order had. The building still has the order, since the server tells what is left of
// the queue only after this event.
int countUnderWay(Object* building, int sid)
{
    auto* maker = as<Produce>(building);
    // Only the front order can be the finished one. If it is for another sid, or there is no
    // queue, the count falls back to 1 and the text shows no number.
    return maker && !maker->getProduceQueue().empty() && maker->getProduceQueue().front()->sid == sid
        ? maker->getProduceQueue().front()->count
        : 1;
}

// The arrays run in parallel: the product at position i was made in the building at site i. The
// shorter array sets the end, and a pair with an entry that is no Integer is skipped without
// shifting the others.
void tellProducts(const Array& sids, const Array& sites)
{
    for (std::size_t i = 0; i < std::min(sids.size(), sites.size()); ++i) {
        auto* sid = sids.at<Integer>(i);
        auto* site = sites.at<Integer>(i);
        if (!sid || !site)
            continue;
        Object* building = Global::player->getIsland()->getBuildingByIndex(site->value);
        if (std::string text = productText(building, sid->value, countUnderWay(building, sid->value)); !text.empty())
            tellInTurn(text);
    }
}

} // namespace

// The number of building queues and the rank are read from the player here, so both must be up to
// date before their event is fired.
void PromptHandle::change(Object*, int code)
{
    switch (code) {
    case BuildQueueHandler::eventBought:
        return tell(Global::translate("promptBuyBuildingQueue", Global::player->getIsland()->getBuildingProcessNum()));
    case eventFleetAttacks:
        return tell(Global::translate("promptFleetStateAttack"));
    case eventFleetTurnsBack:
        return tell(Global::translate("promptFleetStateBack"));
    case eventPromoted:
        return tell(Global::translate("promptRankLevelUp", Rank::nameOf(Global::player->getPlayerRank())));
    // The leading :: is needed because the using directive also makes engine::Shared visible, the
    // template that changeO unwraps.
    case ::Shared::eventShared:
        return tell(Global::translate("sharedSuccess"));
    }
}

void PromptHandle::changeI(Object*, int code, int cell)
{
    if (code == eventFleetSails)
        tell(withPlace("promptFleetSetSail", cell));
    if (code == IslandMoveHandle::eventMoved)
        tell(withPlace("promptIslandMove", cell));
}

// Each branch tests the object's type along with the code, so an event whose object has another
// type passes without a text. Fleet events are tested by code alone here, since tellFleet checks
// the type itself.
void PromptHandle::changeO(Object*, int code, Object* object)
{
    if (code == PlayerEvent::eventAdded || code == PlayerEvent::eventRemoved)
        tellFleet(code, object);
    if (auto* building = as<Building>(object); building && code == Building::eventFinished)
        tellBuilding(*building);
    if (auto* task = as<Task>(object); task && code == eventTaskRewarded)
        AwardPane::showPictures(task->getAward());
    if (auto* skill = as<Skill>(object); skill && code == SkillHandler::eventLevelUp)
        tell(Global::translate("promptSkillLevelUp", Global::translate(skill->getName()), skill->getLevel()));
    // Donate is a plain value, so it travels inside an engine::Shared wrapper to pass as an
    // Object.
    if (auto* donation = as<engine::Shared<Donate>>(object); donation && code == eventDonated)
        tellDonation(donation->value);
    if (auto* prop = as<Prop>(object); prop && code == PropHandler::eventBought)
        tell(Global::translate("buyPropPrompt", Global::translate(prop->getName())));
}

void PromptHandle::changeOO(Object* source, int code, Object* first, Object* second)
{
    // Here the source is the building that made the product, and the count comes from the order
    // itself, so the building's queue isn't asked.
    if (auto* order = as<Product>(first); order && code == Produce::eventDelivered) {
        if (std::string text = productText(source, order->sid, order->count); !text.empty())
            tellInTurn(text);
    }
    auto* honour = as<Integer>(first);
    auto* experience = as<Integer>(second);
    // The same code with a Donate goes to changeO and gets a different text; two Integers mark
    // this form.
    if (code == eventDonated && honour && experience)
        tell(Global::translate("donateSuccess", honour->value, experience->value), donationTime);
    auto* sids = as<Array>(first);
    auto* sites = as<Array>(second);
    if (code == PropHandler::eventJobsDone && sids && sites)
        tellProducts(*sids, *sites);
}
