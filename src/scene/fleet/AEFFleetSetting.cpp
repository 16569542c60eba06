/*
 * Lets the player send a fleet to a target on the map. open takes the target, setTargetPostion
 * fills its panel, and go runs the checks and questions before send gives the order to
 * AttackHandle. The panel stays until eventSetSail arrives, or until reloaded player data show one
 * more fleet on its way there. The classes at the end reuse this course for other kinds of targets
 * by overriding the title, cost, return percentage or the sending itself.
 */
#include "scene/fleet/AEFFleetSetting.h"

#include "classLoad/ClassLoader.h"
#include "common/IslandKind.h"
#include "common/MapGrid.h"
#include "common/PlayerOption.h"
#include "common/ServiceSid.h"
#include "decor/BalancedLines.h"
#include "decor/CCBlockMenu.h"
#include "decor/GraySprite.h"
#include "decor/SliderGetter.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/text/Label.h"
#include "game/core/Tell.h"
#include "game/fleet/ShipsHolds.h"
#include "game/login/LoginHandle.h"
#include "game/main/PromptHandle.h"
#include "game/map/AttackHandle.h"
#include "kit/str_kit.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/service/Service.h"
#include "scene/PanelKey.h"
#include "ui/BuildScrollView.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// The target's panel in fleetSetting.ccbi
enum TargetPart { PlaceCaption = 13, ColumnLabel, RowLabel, Toggle = 19, TimeCaption = 25, TimeLabel, LoadLabel };
enum TogglePart { ToggleMenu = 9, AttackFace = 20, ReturnFace };
constexpr int toggleItem = 1001;
constexpr int faceLabel = 1;
enum PercentPart { PercentQuestion = 3, PercentTitle = 11, SendCaption, PercentMenu = 200 }; // nodes of spyAcquisitionReturnProgress.ccbi
enum PercentItem { SendNow = 1, Cancel };

// Applied one after the other in sailingTimeTo, so their effects multiply instead of adding up.
constexpr int sailingBonuses[] { 208, 227 };
// Kinds of islands where fleets have no choice whether to come home by themselves
constexpr int withoutReturn[] { IslandKind::seaBoss, IslandKind::nian, IslandKind::eliteMonster };

int sailingTimeTo(int cell)
{
    int time = MapGrid::sailingTime(Global::player->getIsLandIndex(), cell);
    // Each bonus raises the speed, not lowers the time by its percentage: 1000 seconds with 25
    // percent become 1000 * 100 / 125 = 800, and a further 10 percent makes 727, as fractions are
    // cut off after each step.
    for (int bonus : sailingBonuses)
        time = static_cast<int>(
            static_cast<float>(time) * 100 / static_cast<float>(100 + Global::player->getAttrAdjustment()->getPercent(bonus)));
    return time;
}

std::int64_t loadOf(const FleetChoicer& choicer)
{
    std::int64_t sum = 0;
    // Each kind of ship counts by its number and by the fleet position that its tag stands for.
    // The sum has 64 bits, as many ships with large holds could exceed an int.
    for (const Ref<ChoiceFleet>& fleet : choicer.getAllChoiceFleet())
        sum += shipsHolds(fleet->sid, fleet->num, FleetChoicer::tag2index(fleet->tag));
    return sum;
}

bool areAllUnderWay()
{
    return Global::player->getIsland()->getCurrentActionFleetNum(Global::player.get()) >= Global::player->getActionFleetNum();
}

} // namespace

void AEFFleetSetting::open(Object* target)
{
    Ref<TargetInfo> info(as<TargetInfo>(target));
    if (!info || !init())
        return;
    setTargetPostion(info);
    // When no further fleet may leave, the player sees the tab of dispatched fleets first instead
    // of a page whose buttons are disabled.
    show(areAllUnderWay() ? DispatchTab : FleetPage);
}

void AEFFleetSetting::setTargetPostion(const Ref<TargetInfo>& target)
{
    // Comes first, because isPlainIsland and fleetChanged, called further down, read it.
    m_target = target;
    // The number before sending, which change later compares with the number after a reload.
    m_underWay = countUnderWay();
    fleetPage()->getChildByTag(DescriptionLabel)->setVisible(false);
    Node* panel = fleetPage()->getChildByTag(TargetPanel);
    panel->setVisible(true);
    setLabel(*panel, PlaceCaption, Global::translate("targetPostion"));
    // Columns and rows count from 0 inside the program and from 1 for the player.
    setLabel(*panel, ColumnLabel, std::to_string(MapGrid::getColByindex(target->getIndex()) + 1));
    setLabel(*panel, RowLabel, std::to_string(MapGrid::getRowByindex(target->getIndex()) + 1));
    setLabel(*panel, TimeCaption, Global::translate("fleetSailingTime"));
    setLabel(*panel, TimeLabel, str_kit::getTimeString(sailingTimeTo(target->getIndex())));

    Node* choice = panel->getChildByTag(Toggle);
    choice->setVisible(choosesArrival() && isPlainIsland()); // only at plain islands a fleet can either stay or come home by itself
    choice->getChildByPath<MenuItem>({ ToggleMenu, toggleItem })->setHandler([this](Object*) { changeFleetActionState(); });
    // Needed even where the choice is hidden, since staysThere reads the faces when the order is
    // sent. Away from plain islands this shows the attack face, so the fleet is sent with Attack.
    showArrival(isPlainIsland() && Global::player->getIsland()->optCheck(PlayerOption::ReturnWhenFull));
    if (m_target->getType() == IslandKind::gems) // there, a fleet comes home after a day, not with full holds
        setLabel(*choice, { ReturnFace, faceLabel }, Global::translate("fleetBringsGems"));
    showEnergyCost(energyCost());
    fleetChanged();
}

// Neither a player's home nor one of the kinds listed in withoutReturn.
bool AEFFleetSetting::isPlainIsland() const { return !m_target->getIsPlayer() && !std::ranges::count(withoutReturn, m_target->getType()); }

void AEFFleetSetting::showArrival(bool returns)
{
    Node* choice = fleetPage()->getChildByPath({ TargetPanel, Toggle });
    // The visible face is itself the record of the choice; exactly one of the two is shown, and
    // staysThere looks at it.
    choice->getChildByTag(ReturnFace)->setVisible(returns);
    choice->getChildByTag(AttackFace)->setVisible(!returns);
}

bool AEFFleetSetting::staysThere() const { return fleetPage()->getChildByPath({ TargetPanel, Toggle, AttackFace })->isVisible(); }

void AEFFleetSetting::changeFleetActionState()
{
    // Read before the faces change: a fleet that would have stayed now returns, and the other way
    // round.
    m_returns = staysThere();
    showArrival(m_returns);
    fire(m_returns ? PromptHandle::eventFleetTurnsBack : PromptHandle::eventFleetAttacks, this);
}

void AEFFleetSetting::fleetChanged()
{
    // Without a target there is no order to prepare, so the load and the buttons are left as they
    // are.
    if (!m_target)
        return;
    setLabel(*fleetPage(), { TargetPanel, LoadLabel }, Global::translate("fleetload", str_kit::getLongNumString(loadOf(choicer()))));
    for (auto [button, picture] : { std::pair(SendItem, "ty_38.png"), { AutoItem, "ty_70.png" } }) {
        auto* item = fleetPage()->getChildByPath<MenuItemSprite>({ Buttons, button });
        item->setDisabledImage(GraySprite::createWithSpriteFrameName(picture));
        item->setEnabled(!areAllUnderWay());
    }
}

void AEFFleetSetting::autoDeploy()
{
    // Each tap fills the slots by the present measure and then switches to the other. The caption
    // is set after the switch, so it names what the next tap will do.
    slots().autoDeploy(m_isByCarrying);
    m_isByCarrying = !m_isByCarrying;
    auto* caption = fleetPage()->getChildByTag<Label>(AutoCaption);
    caption->setString(Global::translate(m_isByCarrying ? "autoMaxCarrying" : "autoMaxPower"));
    fit(*caption, captionRoom);
}

void AEFFleetSetting::go()
{
    m_returnPercent = 100; // the answer to an earlier question, whose order wasn't sent or was refused, no longer counts
    // The order of the checks decides what the player sees: first an unfit fleet, then missing
    // energy, then the warning. Both the purchase of energy and the warning end this call.
    if (!checkFleet())
        return;
    if (Global::player->getEnergy() < energyCost())
        return buyEnergy(energyCost());
    // Confirming goes straight to send. The question about the holds is skipped without loss, as a
    // player's home is not a plain island.
    if (m_target->getIsPlayer() && Global::player->getService(ServiceSid::neutralFlag))
        return PromptDialogLayer::ask(Global::translate("attack_warning"), "confirm", { this, &AEFFleetSetting::send });
    const Service* service = Global::player->getService(ServiceSid::homingSignal);
    // The percentage matters only to a fleet that comes home by itself when loaded, so the
    // question needs a running homing signal, a plain island with a choice, and a chosen return.
    // At gem islands the return depends on time instead of load.
    if (choosesArrival() && service && service->getRemainTime() > 0 && isPlainIsland() && m_target->getType() != IslandKind::gems
        && m_returns)
        return askReturnPercent();
    send();
}

// Asks how full the fleet's holds should be, in percent, before the fleet comes home by itself.
void AEFFleetSetting::askReturnPercent()
{
    Ref<SliderAdapter> adapter = SliderAdapter::create(nullptr);
    Ref<Node> panel = SliderGetter::creatSlider(adapter, "spyAcquisitionReturnProgress.ccbi", "ty_29.png", "ty_hua_dong_tiao.png");
    adapter->setAdapterListener(this);
    // The slider runs from 1 to 100 and starts at 100, the same value that go sets when no
    // question is put.
    adapter->getSlider()->setMinimumValue(1);
    adapter->getSlider()->setMaximumValue(100);
    adapter->getSlider()->setValue(100);
    setLabel(*panel, PercentQuestion, Global::translate("spy_collect_auto_return_percent"));
    setLabel(*panel, PercentTitle, Global::translate("ALTER_VIEW_TITLE"));
    setLabel(*panel, SendCaption, Global::translate("are_you_sure"));
    // Lies below the panel's other children, so that it catches taps meant for what is behind the
    // question without blocking the question's own buttons.
    panel->addChild(CCBlockMenu::create(), -100);
    panel->addChild(PanelKey::create({ this, &AEFFleetSetting::cancelQuestion }));
    panel->getChildByPath<MenuItem>({ PercentMenu, SendNow })->setHandler([this](Object*) {
        // The question goes first, because send doesn't remove it and the fleet panel stays open
        // until the answer comes.
        m_question->removeFromParent();
        send();
    });
    panel->getChildByPath<MenuItem>({ PercentMenu, Cancel })->setHandler([this](Object*) { cancelQuestion(); });
    panel->setPosition((getContentSize().width - panel->getContentSize().width) / 2, 250);
    addChild(panel, 200);
    m_question = panel;
}

void AEFFleetSetting::cancelQuestion() { m_question->removeFromParent(); }

void AEFFleetSetting::send()
{
    // returnPercent is asked through a method rather than read from the field, so that derived
    // classes can send a fixed value.
    make<AttackHandle>()->attack(getIndex(), choicer(), staysThere() ? AttackHandle::Attack : AttackHandle::Return, returnPercent());
}

int AEFFleetSetting::countUnderWay() const
{
    // Counts the player's fleets whose target has this panel's index, whatever else they carry.
    return static_cast<int>(std::ranges::count(
        Global::player->getIsland()->getActionFleet(), getIndex(), [](const Ref<AttackEvent>& fleet) { return fleet->getTargetIndex(); }));
}

void AEFFleetSetting::change(Object* source, int code)
{
    // If one fleet was on its way there when the panel opened and the new data show two, the order
    // is taken as carried out and handled like eventSetSail. Otherwise the player could send a
    // second fleet by mistake.
    if (code == LoginHandle::eventPlayerReplaced && m_target && countUnderWay() > m_underWay) // it has set sail, but the answer got lost
        return changeI(source, AttackHandle::eventSetSail, 0);
    FleetSetting::change(source, code);
}

void AEFFleetSetting::changeI(Object*, int code, int)
{
    if (code != AttackHandle::eventSetSail || !m_target)
        return;
    // Listeners are told while the panel is still in place and its index can be read; after that
    // it removes itself.
    Global::globalListenerList->changeI(this, PromptHandle::eventFleetSails, getIndex());
    removeFromParent();
}

namespace {

// Sends a fleet to protect the home of an ally.
class DoubleCoverFleetSetting : public AEFFleetSetting {
protected:
    const char* titleKey() const override { return "doubleCoverTitle"; }
    const char* sendKey() const override { return "doubleCoverGo"; }
    bool hasLeaders() const override { return false; }
    bool choosesArrival() const override { return false; }
    int energyCost() const override { return 0; }
    // Leaves out the energy check, the warning and the question about the holds, and keeps just
    // the test of the fleet.
    void go() override
    {
        if (checkFleet())
            send();
    }
    // Goes by cover instead of attack, so neither the choice of arrival nor a percentage is passed
    // on.
    void send() override { make<AttackHandle>()->cover(getIndex(), choicer()); }
};

// Costs no energy and sends 0 as the return percentage, but otherwise keeps the checks of the
// general go.
class WorldBossChallengeSetting : public AEFFleetSetting {
protected:
    const char* titleKey() const override { return "World_boss_title"; }
    int energyCost() const override { return 0; }
    int returnPercent() const override { return 0; }
};

// Takes over the free start and the percentage of 0 from the world boss and changes just the
// title.
class NianChallengeSetting : public WorldBossChallengeSetting {
protected:
    const char* titleKey() const override { return "Nian_boss_title"; }
};

// Unlike the world boss, this keeps the inherited energy cost, so go can still stop at the
// purchase of energy.
class EliteMonsterChallengeSetting : public AEFFleetSetting {
protected:
    const char* titleKey() const override { return "elite_monster_fight_title"; }
    int returnPercent() const override { return 0; }
};

// Each class is registered under its own text, by which it is looked up; renaming one here alone
// would cut off those who open it by name.
Delegating<AEFFleetSetting> aefFleetSetting("AEFFleetSetting");
Delegating<DoubleCoverFleetSetting> doubleCoverFleetSetting("DoubleCoverFleetSetting");
Delegating<WorldBossChallengeSetting> worldBossChallengeSetting("WorldBossChallengeSetting");
Delegating<NianChallengeSetting> nianChallengeSetting("NianChallengeSetting");
Delegating<EliteMonsterChallengeSetting> eliteMonsterChallengeSetting("EliteMonsterChallengeSetting");

} // namespace
