// Screens of the buildings that produce to order.

#include "classLoad/ClassLoader.h"
#include "common/ItemSid.h"
#include "engine/draw/ColorLayer.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/building/TechnologyBuilding.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "sample/technology/Technology.h"
#include "scene/building/ResourceBorder.h"
#include "scene/building/ShipyardScenes.h"
#include "ui/KeepFresh.h"

#include <algorithm>

using namespace engine;

namespace {

// The screen that makes units to guard the port. The player can have as many of them as he can lead.
class CityDefenceScene : public ChuanWuScene {
protected:
    // Sets the units already owned against the number the player can lead: 20 owned with 50 to
    // lead reads 20/50 after the translated caption.
    std::string countOf(int sid) const override
    {
        return Global::translate("currentNum") + std::to_string(Global::player->getIsland()->getShipsNumBySid(sid)) + "/"
            + std::to_string(Global::player->getTroopTakeNum());
    }
    // Takes the units already owned and the pieces of the queued orders from the number the player
    // can lead. With 50 to lead, 20 owned and orders of 10 and 5, 15 are left. The base class's
    // limit still caps this, and the result stays at 1 even when no room is left. std::clamp
    // requires that limit to be at least 1.
    int mostPieces(int sid) const override
    {
        std::vector<int> products = getProducts();
        int room = Global::player->getTroopTakeNum();
        // The list holds a needed level before each sid, so index 1 is the sid of the first
        // product. An empty list has no such entry, hence the size check.
        if (products.size() > 1)
            room -= Global::player->getIsland()->getShipsNumBySid(products[1]);
        for (const Ref<Product>& order : getQueue())
            room -= order->count;
        return std::clamp(room, 1, ChuanWuScene::mostPieces(sid));
    }
};

// The workshop's products need a level of the player, not of the building.
class PropBuildingScene : public ProductionScene {
protected:
    std::vector<const char*> pageNames() const override { return { "startProduceProp", "chuanwu_scene_process" }; }
    const char* actionName() const override { return "synthese"; }
    int firstPieces(int) const override { return 1; }
    std::vector<int> getProducts() const override
    {
        constexpr int seasonalLevel = 30;
        std::vector<int> products = ProductionScene::getProducts();
        // Level and sid must go in together and in this order, because the list is read in pairs.
        // The count keeps the shard from appearing twice when the base list already has it.
        if (Global::player->getHadLabStarActivity() && !std::ranges::count(products, ItemSid::starShard))
            products.insert(products.end(), { seasonalLevel, ItemSid::starShard });
        return products;
    }
    // The building comes first: below level 1 its text is returned whatever the player's level.
    // After that, a product that needs level 30 yields a text at player level 29 and an empty
    // string, which means unlocked, at 30.
    std::string lockOf(int neededLevel, int) const override
    {
        if (getLevel() < 1)
            return Global::translate("prop_building_level_require");
        return Global::player->getLevel() >= neededLevel ? "" : Global::translate("need_command_level", neededLevel);
    }
};

// The research centre has one list for the running research, what waits, and all other technologies.
class TechnologyScene : public ProductionScene {
protected:
    std::vector<const char*> pageNames() const override { return { "startResearch" }; }
    ProduceHandler::Kind getKind() const override { return ProduceHandler::Research; }
    const char* tipName() const override { return "daily_award_pane_2.ccbi"; }
    const char* cancelPrompt() const override { return "research_cancel_prompt"; }
    const char* actionName() const override { return "startResearch"; }
    // The panel gets a copy of the whole technology here, where the base class hands over the sid
    // as an Integer.
    Ref<Object> tipParameter(int sid) const override { return makeProduct(sid); }
    SpeedUp::Kind getSpeedUpKind() const override { return SpeedUp::Research; }
    std::vector<int> getProducts() const override { return TechnologyBuilding::getAllTechnology(); }
    int mostPieces(int) const override { return 1; }

    // Puts the orders first and then the technologies that no order is about. With A in the queue
    // and A, B and C known, the list is the order for A, then B and C. The process page is mapped
    // to the product page because the loop reads each base item as an Integer sid and doesn't
    // check for other types.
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
        // Rows of orders carry a Product instead of an Integer, so the cast gives null and they
        // are left unshaded.
        Ref<Node> row = ProductionScene::createInfoNode(item);
        if (auto* sid = as<Integer>(item); sid && row)
            keepFresh(row, [this, sid = sid->value](Node& shown) { shade(shown, sid); });
        return row;
    }
    // Darkens the row of a technology that the player can't research now. "Fully researched" is no hindrance: such a row
    // stays bright, and says so in white instead of red.
    void shade(Node& row, int sid) const
    {
        constexpr int tag = 123456;
        Ref<Object> technology = makeProduct(sid);
        bool isDone = isComplete(sid);
        if (isDone)
            row.getChildByPath<Label>({ ProductRow::Offer, ProductRow::LockLabel })->setColor({ 255, 255, 255 });
        // A finished technology skips the other tests. Otherwise an unknown sid counts as out of
        // reach, and both the building's level and the full price of the next level must be met.
        bool isWithinReach
            = isDone || (technology && getLevel() >= levelFor(getProducts(), sid) && ResourceBorder::checkTechResearch(*technology));
        // The tag finds the layer from an earlier run on the same row. Without this, each run
        // would stack another translucent layer and the row would get darker and darker.
        if (Node* shadow = row.getChildByTag(tag))
            return shadow->setVisible(!isWithinReach);
        auto shadow = ColorLayer::create({ 0, 0, 0, 100 }, row.getContentSize().width, row.getContentSize().height);
        shadow->setVisible(!isWithinReach);
        row.addChild(shadow, 0, tag);
    }
    // The player's own technology with its level; its template if there is no research centre yet.
    Technology* find(int sid) const
    {
        // The pointer leads to the object held by the building or the factory, not to a copy, so
        // callers only read through it. It can be null for a sid that isn't known.
        auto* building = as<TechnologyBuilding>(BuildBoard::buildingOn(getSite()));
        return building ? building->getTechnology(sid) : TechnologyFactory::instance()->getSample<Technology>(sid);
    }
    // Hands out a copy, so that whoever receives it can't alter the technology that find returned.
    // Null is passed on.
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
    // An order for a technology at level 3 ends in "Lv.3 → 4". The target is the current level
    // plus one, as an order covers one piece, that is one level.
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
    // An unknown sid counts as not complete. Both shade and lockOf ask here, so the bright row and
    // the text about the highest level go together.
    bool isComplete(int sid) const
    {
        Technology* technology = find(sid);
        return technology && technology->getLevel() >= technology->getMaxLevel();
    }
    // The highest level is reported before the building's level is looked at. A needed level of 0
    // is raised to 1, so a building at level 0 locks every unfinished technology and the text
    // names level 1.
    std::string lockOf(int neededLevel, int sid) const override
    {
        if (isComplete(sid))
            return Global::translate("technology_max_level", nameOf(sid));
        return getLevel() >= std::max(neededLevel, 1) ? "" : Global::translate("technology_level_require", std::max(neededLevel, 1));
    }
    // The sid must be one that find knows, as the result is used directly. The bonus grows by the
    // same percentage per level: with 5 percent at level 3, the second line says 15 and the third
    // 20. At level 0 the line about the present bonus is left out.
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

// The strings are the names under which the screens are registered. The compiler doesn't compare
// them with the class names, so renaming a class leaves its string as it was.
Delegating<ChuanWuScene> chuanWuScene("ChuanWuScene");
Delegating<UpgradeBuildingScene> upgradeBuildingScene("UpgradeBuildingScene");
Delegating<AdvancedBuildingScene> advancedBuildingScene("AdvancedBuildingScene");
Delegating<CityDefenceScene> cityDefenceScene("CityDefenceScene");
Delegating<PropBuildingScene> propBuildingScene("PropBuildingScene");
Delegating<TechnologyScene> technologyScene("TechnologyScene");

} // namespace
