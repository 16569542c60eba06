#include "scene/fleet/AEFFleetSetting.h"

#include "classLoad/ClassLoader.h"
#include "common/MapGrid.h"
#include "decor/BalancedLines.h"
#include "decor/CCBlockMenu.h"
#include "decor/GraySprite.h"
#include "decor/SliderGetter.h"
#include "engine/text/Label.h"
#include "game/core/Tell.h"
#include "game/fleet/ShipsHolds.h"
#include "game/main/PromptHandle.h"
#include "game/map/AttackHandle.h"
#include "kit/str_kit.h"
#include "sample/island/Island.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/service/Service.h"
#include "scene/PromptDialogLayer.h"
#include "ui/BuildScrollView.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int targetPanel = 16;
constexpr int buttons = 18;
constexpr int sendItem = 17;
constexpr int autoItem = 22;
constexpr int autoCaption = 23;
constexpr int loadLabel = 27;
constexpr int toggle = 19;
constexpr int attackFace = 20;
constexpr int returnFace = 21;
constexpr int descriptionLabel = 11;

constexpr int protection = 9; // the service that protects the player's home from attacks
constexpr int autoReturn = 2102;
constexpr int sailingBonuses[] { 208, 227 };
constexpr int returnOption = 5;
constexpr int withoutReturn[] { 8, 10, 15 }; // kinds of islands where fleets have no choice whether to come home by themselves
constexpr int gemIsland = 11;

int sailingTimeTo(int cell)
{
    int time = MapGrid::sailingTime(Global::player->getIsLandIndex(), cell);
    for (int bonus : sailingBonuses)
        time = static_cast<int>(
            static_cast<float>(time) * 100 / static_cast<float>(100 + Global::player->getAttrAdjustment()->getPercent(bonus)));
    return time;
}

std::int64_t loadOf(const FleetChoicer& choicer)
{
    std::int64_t sum = 0;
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
    show(areAllUnderWay() ? DispatchTab : FleetPage);
}

void AEFFleetSetting::setTargetPostion(const Ref<TargetInfo>& target)
{
    m_target = target;
    fleetPage()->getChildByTag(descriptionLabel)->setVisible(false);
    Node* panel = fleetPage()->getChildByTag(targetPanel);
    panel->setVisible(true);
    auto setText = [panel](int tag, const std::string& text) { panel->getChildByTag<Label>(tag)->setString(text); };
    setText(13, Global::translate("targetPostion"));
    setText(14, std::to_string(MapGrid::getColByindex(target->getIndex()) + 1));
    setText(15, std::to_string(MapGrid::getRowByindex(target->getIndex()) + 1));
    setText(25, Global::translate("fleetSailingTime"));
    setText(26, str_kit::getTimeString(sailingTimeTo(target->getIndex())));

    Node* choice = panel->getChildByTag(toggle);
    choice->setVisible(choosesArrival() && isPlainIsland()); // only at plain islands a fleet can either stay or come home by itself
    choice->getChildByPath<MenuItem>({ 9, 1001 })->setHandler([this](Object*) { changeFleetActionState(); });
    showArrival(isPlainIsland() && Global::player->getIsland()->optCheck(returnOption));
    if (m_target->getType() == gemIsland) // at a gem island, a fleet comes home after a day, not with full holds
        choice->getChildByPath<Label>({ returnFace, 1 })->setString(Global::translate("fleetBringsGems"));
    showEnergyCost(energyCost());
    fleetChanged();
}

bool AEFFleetSetting::isPlainIsland() const { return !m_target->getIsPlayer() && !std::ranges::count(withoutReturn, m_target->getType()); }

void AEFFleetSetting::showArrival(bool returns)
{
    Node* choice = fleetPage()->getChildByPath({ targetPanel, toggle });
    choice->getChildByTag(returnFace)->setVisible(returns);
    choice->getChildByTag(attackFace)->setVisible(!returns);
}

bool AEFFleetSetting::staysThere() const { return fleetPage()->getChildByPath({ targetPanel, toggle, attackFace })->isVisible(); }

void AEFFleetSetting::changeFleetActionState()
{
    m_returns = staysThere();
    showArrival(m_returns);
    fire(m_returns ? PromptHandle::eventFleetTurnsBack : PromptHandle::eventFleetAttacks, this);
}

void AEFFleetSetting::fleetChanged()
{
    if (!m_target)
        return;
    fleetPage()
        ->getChildByPath<Label>({ targetPanel, loadLabel })
        ->setString(Global::translate("fleetload", str_kit::getLongNumString(loadOf(choicer()))));
    for (auto [button, picture] : { std::pair(sendItem, "ty_38.png"), { autoItem, "ty_70.png" } }) {
        auto* item = fleetPage()->getChildByPath<MenuItemSprite>({ buttons, button });
        item->setDisabledImage(GraySprite::createWithSpriteFrameName(picture));
        item->setEnabled(!areAllUnderWay());
    }
}

void AEFFleetSetting::autoDeploy()
{
    slots().autoDeploy(m_isByCarrying);
    m_isByCarrying = !m_isByCarrying;
    auto* caption = fleetPage()->getChildByTag<Label>(autoCaption);
    caption->setString(Global::translate(m_isByCarrying ? "autoMaxCarrying" : "autoMaxPower"));
    fit(*caption, captionRoom);
}

void AEFFleetSetting::go()
{
    if (!checkFleet())
        return;
    if (Global::player->getEnergy() < energyCost())
        return buyEnergy(energyCost());
    if (m_target->getIsPlayer() && Global::player->getService(protection))
        return PromptDialogLayer::ask(Global::translate("attack_warning"), "confirm", { this, &AEFFleetSetting::send });
    const Service* service = Global::player->getService(autoReturn);
    if (choosesArrival() && service && service->getRemainTime() > 0 && isPlainIsland() && m_target->getType() != gemIsland && m_returns)
        return askReturnPercent();
    send();
}

// Asks how full the fleet's holds should be, in percent, before the fleet comes home by itself.
void AEFFleetSetting::askReturnPercent()
{
    Ref<SliderAdapter> adapter = SliderAdapter::create(nullptr);
    Ref<Node> panel = SliderGetter::creatSlider(adapter, "spyAcquisitionReturnProgress.ccbi", "ty_29.png", "ty_hua_dong_tiao.png");
    adapter->setAdapterListener(this);
    adapter->getSlider()->setMinimumValue(1);
    adapter->getSlider()->setMaximumValue(100);
    adapter->getSlider()->setValue(100);
    panel->getChildByTag<Label>(3)->setString(Global::translate("spy_collect_auto_return_percent"));
    panel->getChildByTag<Label>(11)->setString(Global::translate("ALTER_VIEW_TITLE"));
    panel->getChildByTag<Label>(12)->setString(Global::translate("are_you_sure"));
    panel->addChild(CCBlockMenu::create(), -100);
    auto leave = [panel = panel.get()] { panel->removeFromParent(); };
    panel->getChildByPath<MenuItem>({ 200, 1 })->setHandler([this, leave](Object*) {
        leave();
        send();
    });
    panel->getChildByPath<MenuItem>({ 200, 2 })->setHandler([this, leave](Object*) {
        m_returnPercent = 100;
        leave();
    });
    panel->setPosition((getContentSize().width - panel->getContentSize().width) / 2, 250);
    addChild(panel, 200);
}

void AEFFleetSetting::send()
{
    make<AttackHandle>()->attack(getIndex(), choicer(), staysThere() ? AttackHandle::Attack : AttackHandle::Return, returnPercent());
}

void AEFFleetSetting::changeI(Object*, int code, int)
{
    if (code != AttackHandle::eventSetSail || !m_target)
        return;
    Global::globalListenerList->changeI(this, PromptHandle::eventFleetSails, getIndex());
    removeFromParent();
}

namespace {

// Sends a fleet to protect an island of the player's own alliance.
class DoubleCoverFleetSetting : public AEFFleetSetting {
protected:
    const char* titleKey() const override { return "doubleCoverTitle"; }
    const char* sendKey() const override { return "doubleCoverGo"; }
    bool hasLeaders() const override { return false; }
    bool choosesArrival() const override { return false; }
    int energyCost() const override { return 0; }
    void go() override
    {
        if (checkFleet())
            send();
    }
    void send() override { make<AttackHandle>()->cover(getIndex(), choicer()); }
};

class WorldBossChallengeSetting : public AEFFleetSetting {
protected:
    const char* titleKey() const override { return "World_boss_title"; }
    int energyCost() const override { return 0; }
    int returnPercent() const override { return 0; }
};

class NianChallengeSetting : public WorldBossChallengeSetting {
protected:
    const char* titleKey() const override { return "Nian_boss_title"; }
};

class EliteMonsterChallengeSetting : public AEFFleetSetting {
protected:
    const char* titleKey() const override { return "elite_monster_fight_title"; }
    int returnPercent() const override { return 0; }
};

Delegating<AEFFleetSetting> aefFleetSetting("AEFFleetSetting");
Delegating<DoubleCoverFleetSetting> doubleCoverFleetSetting("DoubleCoverFleetSetting");
Delegating<WorldBossChallengeSetting> worldBossChallengeSetting("WorldBossChallengeSetting");
Delegating<NianChallengeSetting> nianChallengeSetting("NianChallengeSetting");
Delegating<EliteMonsterChallengeSetting> eliteMonsterChallengeSetting("EliteMonsterChallengeSetting");

} // namespace
