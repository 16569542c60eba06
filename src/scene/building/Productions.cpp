// What each kind of building makes.

#include "classLoad/ClassLoader.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/building/BuildingRules.h"
#include "game/core/Global.h"
#include "game/fleet/OwnedShips.h"
#include "parser/Factories.h"
#include "sample/building/Building.h"
#include "sample/building/PropBuilding.h"
#include "sample/building/TechnologyBuilding.h"
#include "sample/island/Island.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"
#include "sample/technology/Technology.h"
#include "scene/building/ProductionScene.h"
#include "scene/building/ResourceBorder.h"
#include "ui/KeepFresh.h"

#include <algorithm>

using namespace engine;

namespace {

class ChuanWuScene : public ProductionScene {
protected:
    ProduceHandler::Kind getKind() const override { return ProduceHandler::Ships; }
    const char* tipName() const override { return "ship_tip.ccbi"; }
    const char* cancelPrompt() const override { return "ship_produce_cancel_prompt"; }
    bool canFriendsHelp() const override { return true; }
    int mostPieces() const override { return Ship::m_NewMaxproduceNum; }
    std::string countOf(int sid) const override { return ownedShips(sid); }
    Ref<Node> makeDescription(int sid) const override
    {
        const auto* ship = PropFactory::instance()->getSample<Ship>(sid);
        if (!ship)
            return nullptr;
        auto line = Node::create();
        line->setContentSize(540, 34);
        float right = addText(*line, 0, Global::translate("ship_values", ship->getAttack(), ship->getLife(), ship->getCarryResource()));
        constexpr int unarmed = 9;
        if (ship->getAttackType() == unarmed)
            return line;
        std::string type = "pro_ship_attacktype_" + std::to_string(ship->getAttackType());
        auto icon = Sprite::createWithSpriteFrameName(type + ".png");
        icon->setScale(line->getContentSize().height / icon->getContentSize().height);
        icon->setPosition(right + 40, line->getContentSize().height / 2);
        line->addChild(icon);
        addText(*line, right + 64, Global::translate(type));
        return line;
    }

private:
    // Returns where it ends.
    static float addText(Node& line, float x, const std::string& words)
    {
        auto text = Label::create(words, "Helvetica-Bold", 21);
        text->setColor({ 255, 224, 138 });
        text->setAnchorPoint(0, 0.5f);
        text->setPosition(x, line.getContentSize().height / 2);
        line.addChild(text);
        return x + text->getContentSize().width;
    }
};

// Ships are made of other ships, of those that the best shipyard can build.
class UpgradeBuildingScene : public ChuanWuScene {
protected:
    // Before the yard stands, only that it can be built
    std::vector<const char*> pageNames() const override
    {
        if (Global::player->getIsland()->getBuildingByType(Building::RefitYard).empty())
            return {};
        return { "upgradeShip", "chuanwu_scene_process" };
    }
    const char* actionName() const override { return "upgradeShip"; }
    const char* emptyText() const override { return "there_no_refit_ships"; }
    std::string lockOf(int, int sid) const override
    {
        std::vector<Ref<Building>> yards = Global::player->getIsland()->getBuildingByType(Building::Shipyard);
        auto best = std::ranges::max_element(yards, {}, [](const Ref<Building>& yard) { return yard->getLevel(); });
        auto* yard
            = best == yards.end() ? BuildingFactory::instance()->getSample<PropBuilding>(Building::Shipyard) : as<PropBuilding>(*best);
        int needed = std::max(levelFor(yard->getBuildPropSid(), sid), 1);
        int reached = best == yards.end() ? 0 : yard->getLevel();
        if (reached < needed)
            return Global::translate("chuanwu_change_level_require", needed);
        return getLevel() > 0 ? "" : Global::translate("refit_yard_unfinished");
    }
    ProduceHandler::Kind getKind() const override { return ProduceHandler::Refit; }
    Ref<Object> makeProduct(int sid) const override
    {
        Ref<Ship> ship = PropFactory::instance()->create<Ship>(sid);
        if (ship)
            ship->setIsUpgrade(true);
        return ship;
    }
};
// The best ships of a class become a flagship.
class AdvancedBuildingScene : public UpgradeBuildingScene {
protected:
    std::vector<const char*> pageNames() const override { return { "advancedShip", "chuanwu_scene_process" }; }
    const char* actionName() const override { return "advancedShip"; }
    const char* emptyText() const override { return "there_no_advance_ships"; }
    ProduceHandler::Kind getKind() const override { return ProduceHandler::Advance; }
    int helpedSid(int) const override { return -1; }
    std::string lockOf(int neededLevel, int) const override
    {
        int needed = std::max(neededLevel, 1);
        return getLevel() >= needed ? "" : Global::translate("advanced_building_level_require", needed);
    }
};

// Units that guard the port: as many as the player can lead.
class CityDefenceScene : public ChuanWuScene {
protected:
    std::string countOf(int sid) const override
    {
        return Global::translate("currentNum") + std::to_string(Global::player->getIsland()->getShipsNumBySid(sid)) + "/"
            + std::to_string(Global::player->getTroopTakeNum());
    }
    int mostPieces() const override
    {
        std::vector<int> products = getProducts();
        int room = Global::player->getTroopTakeNum();
        if (products.size() > 1)
            room -= Global::player->getIsland()->getShipsNumBySid(products[1]);
        for (const Ref<Product>& order : getQueue())
            room -= order->count;
        return std::clamp(room, 1, ChuanWuScene::mostPieces());
    }
};

// Its pairs name the player's level, not the building's.
class PropBuildingScene : public ProductionScene {
protected:
    std::vector<const char*> pageNames() const override { return { "startProduceProp", "chuanwu_scene_process" }; }
    const char* actionName() const override { return "synthese"; }
    std::vector<int> getProducts() const override
    {
        constexpr int seasonalProp = 3060;
        constexpr int seasonalLevel = 30;
        std::vector<int> products = ProductionScene::getProducts();
        if (Global::player->getHadLabStarActivity() && !std::ranges::count(products, seasonalProp))
            products.insert(products.end(), { seasonalLevel, seasonalProp });
        return products;
    }
    std::string lockOf(int neededLevel, int) const override
    {
        if (getLevel() < 1)
            return Global::translate("prop_building_level_require");
        return Global::player->getLevel() >= neededLevel ? "" : Global::translate("need_command_level", neededLevel);
    }
};

// One list: what is researched, what waits, and all else.
class TechnologyScene : public ProductionScene {
protected:
    std::vector<const char*> pageNames() const override { return { "startResearch" }; }
    ProduceHandler::Kind getKind() const override { return ProduceHandler::Research; }
    const char* tipName() const override { return "daily_award_pane_2.ccbi"; }
    const char* cancelPrompt() const override { return "research_cancel_prompt"; }
    const char* actionName() const override { return "startResearch"; }
    Ref<Object> tipParameter(int sid) const override { return makeProduct(sid); }
    SpeedUp::Kind getSpeedUpKind() const override { return SpeedUp::Research; }
    std::vector<int> getProducts() const override { return TechnologyBuilding::getAllTechnology(); }
    int mostPieces() const override { return 1; }

    ListItems itemsOf(Page page) const override
    {
        ListItems items = getQueue();
        for (const Ref<Object>& item : ProductionScene::itemsOf(page == ProcessPage ? ProducePage : page))
            if (std::ranges::none_of(getQueue(), [&](const Ref<Product>& order) { return order->sid == as<Integer>(item)->value; }))
                items.push_back(item);
        return items;
    }
    Ref<Node> createInfoNode(Object* item) override
    {
        Ref<Node> row = ProductionScene::createInfoNode(item);
        if (auto* sid = as<Integer>(item); sid && row)
            keepFresh(row, [this, sid = sid->value](Node& shown) { shade(shown, sid); });
        return row;
    }
    // Those that the player can't research now lie in the shade.
    void shade(Node& row, int sid) const
    {
        constexpr int tag = 123456;
        Ref<Object> technology = makeProduct(sid);
        bool isWithinReach = technology && ResourceBorder::checkTechResearch(*technology);
        if (Node* shadow = row.getChildByTag(tag))
            return shadow->setVisible(!isWithinReach);
        auto shadow = ColorLayer::create({ 0, 0, 0, 100 }, row.getContentSize().width, row.getContentSize().height);
        shadow->setVisible(!isWithinReach);
        row.addChild(shadow, 0, tag);
    }
    // The player's own, with its level, else the template
    Technology* find(int sid) const
    {
        auto* building = as<TechnologyBuilding>(BuildBoard::buildingOn(getSite()));
        return building ? building->getTechnology(sid) : TechnologyFactory::instance()->getSample<Technology>(sid);
    }
    Ref<Object> makeProduct(int sid) const override
    {
        Technology* technology = find(sid);
        return technology ? Ref<Object>(technology->copy()) : nullptr;
    }
    std::string nameOf(int sid) const override
    {
        Technology* technology = find(sid);
        return technology ? Global::translate(technology->getName()) : "";
    }
    std::string iconOf(int sid) const override
    {
        Technology* technology = find(sid);
        return technology ? technology->getIcon() : "";
    }
    std::string titleOf(const Product& order) const override
    {
        Technology* technology = find(order.sid);
        int level = technology ? technology->getLevel() : 0;
        return formatText("%s  Lv.%d → %d", nameOf(order.sid), level, level + 1);
    }
    std::string countOf(int sid) const override
    {
        Technology* technology = find(sid);
        return technology ? "Lv." + std::to_string(technology->getLevel()) : "";
    }
    std::string lockOf(int neededLevel, int sid) const override
    {
        Technology* technology = find(sid);
        if (technology && technology->getLevel() >= technology->getMaxLevel())
            return Global::translate("technology_max");
        return getLevel() >= std::max(neededLevel, 1) ? "" : Global::translate("technology_level_require", std::max(neededLevel, 1));
    }
    Ref<Node> makeDescription(int sid) const override
    {
        Technology* technology = find(sid);
        int percent = technology->getPercent();
        std::string words = Global::translate(technology->getDescription());
        if (technology->getLevel() > 0)
            words += "\n" + Global::translate(technology->getDescription1(), percent * technology->getLevel());
        words += "\n" + Global::translate(technology->getDescription2(), percent * (technology->getLevel() + 1));
        auto text = Label::create(words, "Helvetica", 21, { 540, 0 }, HorizontalAlignment::Left);
        text->setColor({ 200, 222, 235 });
        return text;
    }
};

Delegating<ChuanWuScene> chuanWuScene("ChuanWuScene");
Delegating<UpgradeBuildingScene> upgradeBuildingScene("UpgradeBuildingScene");
Delegating<AdvancedBuildingScene> advancedBuildingScene("AdvancedBuildingScene");
Delegating<CityDefenceScene> cityDefenceScene("CityDefenceScene");
Delegating<PropBuildingScene> propBuildingScene("PropBuildingScene");
Delegating<TechnologyScene> technologyScene("TechnologyScene");

} // namespace
