/*
 * Fills a screen with the player's fight score and a scrolling list of entries, where a press on
 * an entry's button goes through the level checks of GatedWays. init sets up the head and hands
 * the list plain index numbers. createInfoNode turns such an index into a cell, so picture, texts
 * and target of a cell all hang on one position in the entries table.
 */
#include "scene/task/CombatGuideScene.h"

#include "dialogs/TipPanel.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"
#include "scene/task/GatedWays.h"
#include "support/MyNumberLabel.h"
#include "ui/KeepFresh.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

enum Part { Title = 1, PowerCaption, About = 4, PowerPlace }; // nodes of combatGuide_scene.ccbi
enum RowPart { Icon = 1, Name, Description, Buttons, Caption }; // nodes of combatGuide_node.ccbi

constexpr float headHeight = 190;
constexpr float iconSize = 80;

// The position in this table is also the number in the text keys: entry 2, the shipyard, takes
// combat_guide_node_title_2 and combat_guide_node_des_2. Moving or inserting an entry therefore
// means renumbering the texts too.
constexpr struct {
    const char* icon;
    GatedWay way;
} entries[] = { { "item_shuji_04.png", GatedWay::Commander }, { "item_xunzhang_02.png", GatedWay::CommanderSkills },
    { "bldg_chuan_wu.png", GatedWay::Shipyard }, { "bldg_ke_yan_zhong_xin.png", GatedWay::Research },
    { "tech_zhan_lie_jian_attack.png", GatedWay::Laboratory }, { "officer_manager.png", GatedWay::Officers },
    { "item_buff_jianren.png", GatedWay::Outfit } };

} // namespace

bool CombatGuideScene::init()
{
    if (!SlidingScreen::init("combatGuide_scene.ccbi"))
        return false;
    setSingleClickable(false);
    for (auto [tag, text] :
        { std::pair(Title, "combat_guide_title"), { PowerCaption, "player_info_power" }, { About, "combat_guide_tips_2" } })
        setLabel(*m_root, tag, Global::translate(text));
    auto power = MyNumberLabel::create(std::to_string(Global::player->getFightScore()), "battlePowerFont.png", 43, 51, '0');
    power->setAnchorPoint(0.5f, 0.5f);
    power->setScale(0.8f);
    power->setPosition(m_root->getChildByTag(PowerPlace)->getPosition());
    m_root->addChild(power, 1);
    // The score is read again through Global::player at each refresh, so the label doesn't depend
    // on a player object that was current when the screen opened.
    keepFresh(power, [](Node& shown) { as<MyNumberLabel>(&shown)->setString(std::to_string(Global::player->getFightScore())); });

    ListItems items;
    for (int i = 0; i < static_cast<int>(std::size(entries)); ++i)
        items.push_back(make<Integer>(i));
    // The extra 10 keeps the list clear of the head: with a content height of 900 the list is 700
    // high and, starting at 8, ends at 708, while the head begins at 710.
    auto list = BuildScrollView::create({ listWidth, getContentSize().height - headHeight - 10 }, items, this, 8, {}, 4);
    list->setPosition(listLeft, 8);
    addChild(list);
    return true;
}

MenuItem::Handler CombatGuideScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &CombatGuideScene::close } }, { "showInfo", { this, &CombatGuideScene::showInfo } } });
}

Ref<Node> CombatGuideScene::createInfoNode(Object* item)
{
    int index = as<Integer>(item)->value;
    Ref<Node> cell = LayoutReader::read("combatGuide_node.ccbi").root;
    auto* icon = cell->getChildByTag<Sprite>(Icon);
    icon->setSpriteFrame(entries[index].icon);
    // The longer side is fitted to iconSize, which keeps the proportions: a picture of 160 by 100
    // gets a scale of 0.5. The 1 avoids a division by zero for an empty picture.
    icon->setScale(iconSize / std::max({ icon->getContentSize().width, icon->getContentSize().height, 1.f }));
    setLabel(*cell, Name, Global::translate("combat_guide_node_title_" + std::to_string(index)));
    setLabel(*cell, Description, Global::translate("combat_guide_node_des_" + std::to_string(index)));
    setLabel(*cell, Caption, Global::translate("task_go"));
    cell->getChildByPath<MenuItem>({ Buttons, 1 })->setHandler([way = entries[index].way](Object*) { open(way); });
    return cell;
}

void CombatGuideScene::showInfo() { createDescribeInfo("power_intro", "player_message_info_power"); }
