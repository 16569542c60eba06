// The two buildings in which an alliance makes better ships of its own.

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "common/PromotionKind.h"
#include "dialogs/OnTop.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliancebattle/AllianceFightHandler.h"
#include "game/core/AudioManager.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/prop/Ship.h"
#include "scene/building/BuildInfo.h"
#include "scene/building/ShipyardScenes.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

// Passed to init in place of a building site, since these yards don't stand on one of the player's
// own.
constexpr int noSite = -1;

// Works like a player's own yard, but with the level and the ships of the alliance, and with only one order at a time.
template <class Yard> class AllianceYard : public Yard {
public:
    void open(Object*) override
    {
        // init runs here and not at creation, and a failure leaves the screen unshown. Inherited
        // members need this-> or Yard:: because the base class depends on the template parameter.
        if (!Alliance::own() || !this->init(noSite, type()))
            return;
        // With an order under way, the page that shows its progress comes up first.
        if (!getQueue().empty())
            this->choose(Yard::ProcessPage);
        this->slideIn(zOnTop());
        AudioManager::instance()->playBuildingAudio(type());
        make<AllianceFightHandler>()->askForGarrison(); // ships in the garrison count towards the most that the alliance can have
    }

    void change(Object* source, int code) override
    {
        // Closing comes before the base class sees the event, so nothing is refreshed for an
        // alliance that is gone.
        if (AllianceMembership::hasEnded(code))
            return this->close();
        Yard::change(source, code);
        if (code == LoginHandle::eventPlayerReplaced)
            make<AllianceFightHandler>()->askForGarrison();
        // The level enters the building card and the production times, so both have to be drawn
        // again.
        if (code == Alliance::eventLevel)
            this->flush();
        // The lists show how many ships the alliance has and how many more fit, and both depend on
        // its fleet.
        if (code == AllianceFight::eventShips)
            this->resetLists();
        if (code != AllianceFight::eventOrders)
            return;
        this->resetLists();
        // A new order moves the player to its progress. When the order has gone, the current page
        // stays.
        if (!getQueue().empty())
            this->choose(Yard::ProcessPage);
    }

protected:
    // The two yards differ only in these four answers. place selects the order and the target of
    // requests, type selects the building sample and the sound, and name and rules are text keys.
    virtual AllianceFight::Building place() const = 0;
    virtual Building::Type type() const = 0;
    virtual const char* name() const = 0;
    virtual const char* rules() const = 0;

    int getLevel() const override { return Alliance::own() ? Alliance::own()->getLevel() : 0; }
    // Makes a new Building on each call from the sample of the player's yard, then overwrites
    // level, name and description with those of the alliance.
    Ref<Building> getBuilding() const override
    {
        Ref<Building> building = BuildingFactory::instance()->create<Building>(type());
        building->setLevel(getLevel());
        building->setName(name());
        building->setDescription(rules());
        return building;
    }
    Ref<Node> makeInfo(Building& building) override
    {
        // An alliance's yard has no upgrade of its own to offer here, so these nodes of the usual
        // card are hidden.
        constexpr int ofNextLevel[] { BuildInfo::Time, BuildInfo::Clock, BuildInfo::UsualTime, BuildInfo::Strike, BuildInfo::Experience };
        Ref<Node> card = BuildInfo::create(building);
        setLabel(*card, BuildInfo::Title, Global::translate(name())); // the player's own yards don't count here
        for (int tag : ofNextLevel)
            card->getChildByTag(tag)->setVisible(false);
        return card;
    }
    Ref<BuildBoard> makeBoard() const override { return nullptr; }
    std::vector<const char*> pageNames() const override { return { this->actionName(), "chuanwu_scene_process" }; }

    // Wraps the single order of this yard in the list that the base class expects. The result has
    // one entry or none; missing fight data also gives an empty list, so callers need only test
    // empty().
    std::vector<Ref<Product>> getQueue() const override
    {
        const AllianceFight* fight = AllianceFight::own();
        Ref<Product> order(fight ? fight->getOrder(place()) : nullptr);
        return order ? std::vector { order } : std::vector<Ref<Product>> {};
    }
    Ref<Object> makeProduct(int sid) const override
    {
        // The base class makes the product; only ships are marked as the alliance's, and anything
        // else passes unchanged.
        Ref<Object> product = Yard::makeProduct(sid);
        if (auto* ship = as<Ship>(product))
            ship->setIsAlliance(true);
        return product;
    }
    const char* tipName() const override { return "alliance_ship_tip.ccbi"; }
    bool canFriendsHelp() const override { return false; }
    SpeedUp::Kind getSpeedUpKind() const override { return SpeedUp::NoKind; }
    std::string countOf(int sid) const override
    {
        const AllianceFight* fight = AllianceFight::own();
        return Global::translate("currentNum") + std::to_string(fight ? fight->getAllianceFleetNum(sid) : 0);
    }
    // Keeps the choice between 1 and the usual limit: room for 500 with a limit of 99 gives 99,
    // and no room still gives 1, which produce then refuses. std::clamp requires that the usual
    // limit is at least 1.
    int mostPieces(int sid) const override { return std::clamp(AllianceFight::roomFor(sid), 1, Yard::mostPieces(sid)); }
    int timeOf(const Consumer& product, bool plain) const override
    {
        // Each level adds 5% pace, starting from 1.0 at level 1. At level 21 the pace is 2.0, so
        // 1000 seconds become 500; an activity effect of 25 then cuts them to 375. Both steps
        // round up, so a started second counts in full.
        float pace = 0.95f + 0.05f * static_cast<float>(getLevel());
        float seconds = std::ceil(static_cast<float>(product.getTimeConsume()) / pace);
        // A plain time leaves the activity out. The division is done in float, or every effect
        // below 100 would become 0.
        float share = plain ? 0 : static_cast<float>(Building::getActivityEffect(PromotionKind::BusyShipyards)) / 100;
        return static_cast<int>(std::ceil(seconds * (1 - share)));
    }

    // Checks office, free yard and room in this order, and the first failure shows its own
    // message. A count equal to the room is accepted. Nothing changes locally: the order appears
    // once the fight data holds it and eventOrders arrives.
    void produce(int sid, int count) override
    {
        if (!checkOffice())
            return;
        if (!getQueue().empty())
            return showDialog("only one postion");
        if (count > AllianceFight::roomFor(sid))
            return showDialog("ship num max");
        make<AllianceFightHandler>()->produce(place(), sid, count);
    }
    void hurry(const Ref<Product>& order) override
    {
        // The remaining time is a function, so it can be worked out again as the clock runs. Both
        // lambdas hold the order by Ref, which keeps it alive, and place is copied so that the
        // second doesn't need this screen to exist later.
        if (checkOffice())
            SpeedUp::ask([order] { return order->finishTime - client::currentTimeSeconds(); }, getSpeedUpKind(),
                [place = place(), order] { make<AllianceFightHandler>()->produceGemConsumer(place, order); });
    }
    void cancel(const Ref<Product>&) override { queueToast("can_not_cancel"); }

private:
    // Lets every rank except Ordinary through. It shows the refusal itself, so callers just stop
    // on false; having no alliance is refused in the same way.
    static bool checkOffice()
    {
        if (Alliance::own() && Alliance::own()->getOwnMilitaryRank() != AllianceOffice::Ordinary)
            return true;
        showDialog("allianceFight no property");
        return false;
    }
};

// Only the four answers are given here: the pages come from UpgradeBuildingScene, and AllianceYard
// between them puts in the alliance's rules.
class AllianceRefitBuilding : public AllianceYard<UpgradeBuildingScene> {
protected:
    AllianceFight::Building place() const override { return AllianceFight::Refit; }
    Building::Type type() const override { return Building::RefitYard; }
    const char* name() const override { return "allianceupgradeBuilding"; }
    const char* rules() const override { return "alliance_upgrade_rule1"; }
};

class AllianceAdvanceBuilding : public AllianceYard<AdvancedBuildingScene> {
protected:
    AllianceFight::Building place() const override { return AllianceFight::Advance; }
    Building::Type type() const override { return Building::AdvancementYard; }
    const char* name() const override { return "allianceadvance_titil"; }
    const char* rules() const override { return "alliance_upgrade_rule2"; }
};

// openYard in the island battle scene passes these same strings to openScreen, so they must be
// changed together.
Delegating<AllianceRefitBuilding> allianceRefitBuilding("AllianceRefitBuilding");
Delegating<AllianceAdvanceBuilding> allianceAdvanceBuilding("AllianceAdvanceBuilding");

} // namespace
