/*
 * Shows an elite monster's island with its level, place, rewards and troops, and leads on to an
 * attack or to the collect dialog. The texts and rewards come from the target, the island and
 * local samples, while the troops and the count of fleets left are read from the server's data
 * during init(). The target and the island are shared with the caller, and init() writes the
 * energy cost into one and the troops into the other.
 */
#include "scene/campaign/EliteMonsterScene.h"

#include "client/IoBuffer.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/reward/RewardLook.h"
#include "sample/AwardObj.h"
#include "sample/Factories.h"
#include "sample/prop/AwardObjBag.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"
#include "scene/fleet/FleetSetting.h"
#include "scene/map/CollectBorder.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of elite_monster_scene.ccbi
enum Part {
    Title = 1,
    Buttons = 2,
    LevelCaption = 11,
    Level = 12,
    PlaceCaption = 13,
    Place = 14,
    AwardsTitle = 15,
    SureCaption = 16,
    ChanceCaption = 17,
    EnergyCaption = 18,
    Energy = 19,
    AttackCaption = 21,
    FleetsLeft = 22,
    SurePanel = 100,
    ChancePanel = 200
};
constexpr int fleetButton = 2;
enum SlotPart { Icon = 2, Name, Amount };
constexpr int sureSlots = 2;
constexpr int chanceSlots = 8;
// Fixed captions, as pairs of node tag and translation key. init() goes through this table, so a
// new caption needs only an entry here.
constexpr std::pair<int, const char*> captions[] { { LevelCaption, "RankScene_level" }, { PlaceCaption, "city_info_coordinate" },
    { AwardsTitle, "award_node" }, { SureCaption, "elite_monster_must_award_tip" }, { ChanceCaption, "elite_monster_chance_award_tip" },
    { EnergyCaption, "elite_monster_fight_lose" }, { AttackCaption, "city_info_attack" } };

using Awards = std::vector<AwardObj>;

// Shows rewards in the slots of a panel. A tap on a reward explains it.
void showRewards(const Node& panel, const Awards& awards, int slots)
{
    // Slot tags begin at 1 and the rewards at 0, so slot 3 shows awards[2]. Slots without a reward
    // are hidden, and rewards beyond the last slot aren't shown.
    for (int slot = 1; slot <= slots; ++slot) {
        Node* place = panel.getChildByTag(slot);
        bool isUsed = slot <= static_cast<int>(awards.size());
        place->setVisible(isUsed);
        if (!isUsed)
            continue;
        const AwardObj& award = awards[static_cast<std::size_t>(slot - 1)];
        RewardLook look = RewardLook::of(award);
        look.picture({ place->getChildByTag<Sprite>(Icon) }, 70);
        // The name label is optional, so one function can serve slots with and without it.
        if (auto* name = place->getChildByTag<Label>(Name))
            name->setString(look.name);
        setLabel(*place, Amount, "x" + std::to_string(award.getNum()));
        ShowTips::attach(*place, award);
    }
}

} // namespace

void EliteMonsterScene::open(const Ref<TargetInfo>& target, const Ref<EliteMonsterIsland>& island, client::IoBuffer& data)
{
    // The buffer is passed as a pointer and read only inside init(); the screen doesn't keep it.
    createNode<EliteMonsterScene>(target, island, &data)->show();
}

bool EliteMonsterScene::init(const Ref<TargetInfo>& target, const Ref<EliteMonsterIsland>& island, client::IoBuffer* data)
{
    if (!PopupScreen::init("elite_monster_scene.ccbi"))
        return false;
    m_target = target;
    m_target->setEnergyCost(island->getNeedEnergy());
    // The island has to be set before the two calls below, since both work on m_island.
    m_island = island;
    for (auto [tag, key] : captions)
        setText(tag, Global::translate(key));
    setText(Title, Global::translate(target->getName()));
    setText(Level, "Lv." + std::to_string(target->getLevel()));
    setText(Place, Global::translate("city_info_coordinate_style", target->getX(), target->getY()));
    setText(Energy, std::to_string(island->getNeedEnergy()));
    initShow();
    parserEliteMonsterData(*data);
    return true;
}

MenuItem::Handler EliteMonsterScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The layout refers to these handlers by name, so the strings have to match the names in the
    // ccbi, odd spelling included.
    return handlerNamed(name,
        { { "close", { this, &EliteMonsterScene::close } }, { "attack", { this, &EliteMonsterScene::attack } },
            { "colletPoint", { this, &EliteMonsterScene::colletPoint } } });
}

void EliteMonsterScene::initShow()
{
    // The island's own sid is also the key of its reward bag. Without a bag, both lists are empty
    // and all slots disappear.
    auto* bag = PropFactory::instance()->getSample<AwardObjBag>(m_island->getSid());
    showRewards(*m_root->getChildByTag(SurePanel), bag ? bag->getAwardArray() : Awards {}, sureSlots);
    showRewards(*m_root->getChildByTag(ChancePanel), bag ? bag->getRandomAwardArray() : Awards {}, chanceSlots);
}

void EliteMonsterScene::parserEliteMonsterData(client::IoBuffer& data)
{
    // The island outlives this screen, so troops from an earlier opening are dropped first;
    // otherwise they would pile up.
    m_island->getTroopArray().clear();
    // One troop takes 5 bytes, which is the size given to limitCount(): two for the sid, two for
    // the number and one for the index. The reads have to keep this order.
    for (int i = data.limitCount(data.readByte(), 5); i > 0; --i) {
        auto troop = make<WorldBossTroopInfo>();
        troop->setSid(data.readUnsignedShort());
        troop->setTotalNumber(data.readUnsignedShort());
        // Only the total is sent, so each troop starts at full strength.
        troop->setNumber(troop->getTotalNumber());
        troop->setIndex(data.readByte());
        // A troop whose ship is unknown is still added, just without attack and life from a
        // sample.
        if (const auto* ship = PropFactory::instance()->getSample<Ship>(troop->getSid())) {
            troop->setAttackPower(ship->getAttack());
            troop->setLife(ship->getLife());
        }
        m_island->getTroopArray().push_back(troop);
    }
    // This byte follows the last troop, so it can be read only after the loop has taken all of
    // them.
    setLabel(*m_root, FleetsLeft, Global::translate("elite_monster_boss_count", data.readByte()));
    ShowTips::attach(*m_root->getChildByPath<MenuItem>({ Buttons, fleetButton }), "world_boss_fleet_info.ccbi", m_island);
}

void EliteMonsterScene::attack()
{
    // Too little energy leads to the purchase instead of the fleet choice. Having exactly the
    // needed amount is enough.
    if (Global::player->getEnergy() < m_island->getNeedEnergy())
        return FleetSetting::buyEnergy(m_island->getNeedEnergy());
    sendFleet();
}

void EliteMonsterScene::colletPoint()
{
    auto dialog = CollectBorder::create();
    // The dialog gets its target before it is shown. This screen closes last, after the dialog has
    // taken over.
    dialog->setTargetInfo(m_target);
    dialog->show();
    close();
}
