/*
 * Shows the player's stock of one kind of item as a horizontal strip, and below it a list of those
 * that can be made. The chosen kind decides what both parts read from the player. Choosing a tab
 * and receiving the replaced event both end in flush, which rebuilds strip and list together. The
 * list gets its rows and order panels from this node, which is its content producer.
 */
#include "scene/ship/EquipmentMaterialNode.h"

#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "game/ship/EquipmentHandler.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/prop/NormalProp.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"
#include "scene/Tabs.h"
#include "scene/building/OrderPanel.h"
#include "scene/building/ProductRow.h"
#include "ui/ListPlace.h"
#include "ui/ListScroll.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of materialScene.ccbi
constexpr int tabMenu = 1;
constexpr int stockHolder = 2;
constexpr int listHolder = 3;
constexpr int listTitle = 4;
// Nodes of material_node_1.ccbi
constexpr int pictureMenu = 1;
constexpr int amountLabel = 2;

constexpr Size stockSize { listWidth, 120 };

std::vector<Ref<EquipmentMaterial>> ownedOf(bool areMaterials)
{
    return areMaterials ? Global::player->getMaterialArray() : Global::player->getExpPropAndCountArray();
}

} // namespace

bool EquipmentMaterialNode::init()
{
    if (!Node::init())
        return false;
    m_root = LayoutReader::read("materialScene.ccbi", this).root;
    addChild(m_root);
    Node* holder = m_root->getChildByTag(listHolder);
    // The list stands 12 above the bottom and is 12 shorter than the holder's height on the page,
    // so its top meets the holder: with the holder at 500, it is 488 high and ends at 500.
    m_list = BuildScrollView::create({ listWidth, holder->getPositionY() - 12 }, {}, this, 6);
    m_list->setPosition(listLeft, 12);
    m_root->addChild(m_list);
    // This comes last because it fills the list and labels nodes of the layout, so both must
    // exist.
    choose(Materials);
    return true;
}

MenuItem::Handler EquipmentMaterialNode::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "choicePage1", [this](Object*) { choiceMaterial(); } }, { "choicePage2", [this](Object*) { choiceExperienceProp(); } } });
}

void EquipmentMaterialNode::changeO(Object*, int code, Object*)
{
    // Calls flush and not choose, so the player stays on his tab and this page doesn't ask the
    // list to scroll to its top.
    if (code == EquipmentHandler::eventReplaced)
        flush();
}

void EquipmentMaterialNode::choose(Kind kind)
{
    m_kind = kind;
    setLabel(*m_root, listTitle, Global::translate(kind == Materials ? "synthese_material" : "synthese_expProp"));
    for (Kind tab : { Materials, ExperienceProps })
        markTab(*m_root->getChildByPath<MenuItem>({ tabMenu, tab + 1 }), tab == kind);
    flush();
    scrollToTop(*m_list);
}

void EquipmentMaterialNode::flush()
{
    showStock();
    m_list->reset(makeable(), this);
}

void EquipmentMaterialNode::showStock()
{
    constexpr float step = 106;
    auto content = Node::create();
    float x = 0;
    for (const Ref<EquipmentMaterial>& material : ownedOf(m_kind == Materials)) {
        Ref<Node> cell = LayoutReader::read("material_node_1.ccbi").root;
        auto* button = cell->getChildByPath<MenuItemSprite>({ pictureMenu, 1 });
        button->setNormalImage(Sprite::createWithSpriteFrameName(material->getIcon()));
        ShowTips::attach(*button, "daily_award_pane_2.ccbi", material);
        setLabel(*cell, amountLabel, std::to_string(material->getNum()));
        cell->setPosition(x, 0);
        content->addChild(cell);
        x += step;
    }
    // After the loop x is the full width of the cells, for example 318 for three. The content is
    // never narrower than the strip, even when the player owns nothing.
    content->setContentSize(std::max(x, stockSize.width), stockSize.height);
    auto stock = ScrollView::create(stockSize, content);
    stock->setDirection(ScrollDirection::Horizontal);
    // Runs after the loop because the search for menus goes through the cells already in the
    // content.
    stock->registerMenuRecursively(content.get());
    Node* holder = m_root->getChildByTag(stockHolder);
    // The strip is built anew each time, so the old one must go first or the strips would lie on
    // top of each other.
    holder->removeAllChildren();
    holder->addChild(stock);
}

ListItems EquipmentMaterialNode::makeable() const
{
    std::vector<Ref<EquipmentMaterial>> items = ownedOf(m_kind == Materials);
    // A last sid of 0 means there is no lesser material to make this one from. Such items still
    // appear in the strip, which reads the unfiltered array. Erasing works on this function's own
    // vector, so the player's array stays whole.
    std::erase_if(items, [](const Ref<EquipmentMaterial>& material) { return material->getLastSid() == 0; });
    return items;
}

Ref<Node> EquipmentMaterialNode::createInfoNode(Object* item)
{
    Ref<EquipmentMaterial> material(as<EquipmentMaterial>(item));
    return ProductRow {
        .icon = material->getIcon(),
        .name = Global::translate(material->getName()),
        .count = Global::translate("material_num", material->getNum()),
        .tip = "daily_award_pane_2.ccbi",
        .tipParameter = material,
    }
        .make();
}

Ref<Node> EquipmentMaterialNode::createContentNode(Object* item, BuildScrollView*)
{
    Ref<EquipmentMaterial> material(as<EquipmentMaterial>(item));
    // The order keeps only the sid, so it doesn't depend on the material object that the panel was
    // built from. Placing it doesn't redraw this page by itself; that is left to flush.
    return OrderPanel {
        .product = material,
        .action = "synthese",
        .order = [sid = material->getSid()](int count) { engine::make<EquipmentHandler>()->sureMaterialLevelUp(sid, count); },
        .most = NormalProp::m_NewMaxproduceNum,
    }
        .make();
}
