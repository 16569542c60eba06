/*
 * Chooses the one tip that the port's panel shows, and acts on the player's answer to it. A tip
 * about the player's level goes before the tips about buildings, and each kind has its own
 * storage. flushBuildTip makes the choice anew, and the methods that finish a tip lead back to it.
 * A building tip is finished by setting its command level to 0, not by removing it, so the saved
 * list remembers it.
 */
#include "scene/port/PortTips.h"

#include "common/OpeningLevels.h"
#include "decor/TransMaker.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/NineSlice.h"
#include "engine/file/Settings.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/RoleStore.h"
#include "game/escort/ChargeDartRules.h"
#include "game/guide/EquipmentManager.h"
#include "game/guide/GuideManager.h"
#include "game/guide/LottoManager.h"
#include "kit/str_kit.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int laboratory = 102; // the tip for the laboratory has this number in place of a site
const RoleStore openLevelTip("level_tip"); // the level tip that the player hasn't closed; the port's next opening shows it again

Island& island() { return *Global::player->getIsland(); }
bool isBuilt(const PortSceneRules::BuildTip& tip) { return island().getBuildingByIndexOfChuanwuOrGaizhuang(tip.site) != nullptr; }

} // namespace

// Reads groups of three fields: command level, site and text key. "3,5,a,0,7,b" gives a tip for
// level 3 on site 5 and a finished one on site 7. An incomplete group at the end is dropped. The
// order must match what setTipLocation writes, and a text key can't contain the separator.
std::vector<PortSceneRules::BuildTip> PortTips::setTipArrayContent(const std::string& text, const std::string& separator)
{
    std::vector<std::string> fields = str_kit::split(text, separator);
    std::vector<BuildTip> tips;
    for (std::size_t i = 0; i + 2 < fields.size(); i += 3)
        tips.push_back({ std::atoi(fields[i].c_str()), std::atoi(fields[i + 1].c_str()), fields[i + 2] });
    return tips;
}

std::string PortTips::settingsKey() { return Global::roleKey("build_tip"); }

bool PortTips::init(Go go)
{
    if (!Node::init())
        return false;
    m_go = std::move(go);
    m_panel = LayoutReader::read("build_tips.ccbi").root;
    m_panel->getChildByPath<MenuItem>({ Buttons, GoButton })->setHandler({ this, &PortTips::go });
    m_panel->getChildByPath<MenuItem>({ Buttons, CloseButton })->setHandler({ this, &PortTips::askToCancel });
    addChild(m_panel);
    m_littleHelperIcon = LittleHelperIcon::create();
    addChild(m_littleHelperIcon, -1);
    // Needs both the panel and the icon, so it comes after their creation. Nothing shows until
    // someone calls flushBuildTip.
    hide();
    readTips();
    return true;
}

void PortTips::hide()
{
    m_panel->setVisible(false);
    m_littleHelperIcon->setVisible(false);
}

void PortTips::readTips()
{
    if (const auto open = openLevelTip.read(); !open.empty()) {
        m_levelTip = open.front().sid;
        // The stored level moves into m_levelTip and is cleared at once, so it returns at one
        // opening only, unless showLevelTip stores it again.
        openLevelTip.write({});
    }
    std::string stored = Settings::instance().getText(settingsKey());
    // Without a saved list, all tips start from the built-in ones.
    m_tips = stored.empty() ? buildTips : setTipArrayContent(stored, ",");
}

void PortTips::setTipLocation() const
{
    std::string text;
    for (const BuildTip& tip : m_tips)
        text += (text.empty() ? "" : ",") + std::to_string(tip.commandLevel) + "," + std::to_string(tip.site) + "," + tip.text;
    Settings::instance().setText(settingsKey(), text);
    Settings::instance().flush(); // written at once, since a phone can end the game without a warning
}

// Returns the first tip in the list that is due, or null. At command level 5, with tips for 3
// (already built), 4 and 6, the first is set to 0, the second is returned and the third waits. The
// pointer refers into m_tips.
PortSceneRules::BuildTip* PortTips::findDueTip()
{
    int level = island().getCommandLevel();
    // Marks tips as finished whose building stands already. This isn't saved here, but the next
    // call would find the same again.
    for (BuildTip& tip : m_tips)
        if (tip.commandLevel <= level && isBuilt(tip))
            tip.commandLevel = 0;
    auto due = std::ranges::find_if(m_tips, [level](const BuildTip& tip) { return tip.commandLevel > 0 && tip.commandLevel <= level; });
    return due == m_tips.end() ? nullptr : &*due;
}

void PortTips::flushBuildTip()
{
    // Hiding first means that each early return below leaves the panel hidden.
    hide();
    if (!LittleHelperIcon::isSwitchedOn())
        return;
    m_littleHelperIcon->flush();
    // A level tip doesn't wait for checkGuide, unlike the building tips.
    if (m_levelTip)
        return layOut(Global::translate("specific_level_tips_" + std::to_string(m_levelTip)));
    if (!GuideManager::checkGuide())
        return;
    if (BuildTip* tip = findDueTip()) {
        m_shownSite = tip->site;
        layOut(Global::translate(tip->text));
    }
}

void PortTips::layOut(const std::string& text)
{
    fill(*m_panel, text);
    m_panel->setVisible(true);
}

void PortTips::fill(Node& panel, const std::string& text)
{
    constexpr Point topLeft { 100, 728 };
    auto* label = panel.getChildByTag<Label>(Text);
    // The text has to be set first, since the label's height determines the size of everything
    // else.
    label->setString(text);
    auto* ground = panel.getChildByTag<NineSlice>(Ground);
    Size size { ground->getContentSize().width, label->getContentSize().height + 50 };
    ground->setContentSize(size);
    // The button gets the size of the ground, so that a tap anywhere on it counts.
    panel.getChildByPath({ Buttons, GoButton })->setContentSize(size);
    // Subtracting the height keeps the top edge in place while the panel grows downwards: a label
    // 60 high makes a panel of 110, set 110 below the corner.
    panel.setPosition(TransMaker::transPoint(topLeft, 1) - Point { 0, size.height });
}

void PortTips::showLevelTip(int level)
{
    if (!LittleHelperIcon::isSwitchedOn())
        return;
    m_levelTip = level;
    openLevelTip.write({ RoleStore::Entry { level } });
    flushBuildTip();
}

// Ends the level tip in memory and in the store, and returns its level, or 0 if there was none.
int PortTips::takeLevelTip()
{
    openLevelTip.write({});
    return std::exchange(m_levelTip, 0);
}

void PortTips::go()
{
    // The level tip is tested first, as in flushBuildTip, because m_shownSite may still hold the
    // site of an earlier tip.
    if (int level = takeLevelTip())
        return jumptoLevel(level);
    if (m_shownSite == laboratory) {
        openScreen("LabSkillScene");
        // The laboratory's tip ends with the tap. Those for sites stay due until the building
        // stands or the player cancels them.
        return cancel(0, laboratory);
    }
    m_go(m_shownSite);
}

// Another tip may have taken this one's place by the time of the answer.
void PortTips::askToCancel()
{
    PromptDialogLayer::ask(Global::translate("sure_cancel_tips"), "confirm",
        { this, [this, levelTip = m_levelTip, site = m_shownSite](Object*) { cancel(levelTip, site); } });
}

void PortTips::cancel(int levelTip, int site)
{
    if (levelTip == 0) {
        for (BuildTip& tip : m_tips)
            if (tip.site == site)
                tip.commandLevel = 0;
        setTipLocation();
    } else if (levelTip == m_levelTip) {
        takeLevelTip();
    }
    flushBuildTip();
}

void PortTips::jumptoLevel(int level)
{
    constexpr const char* missions = "ActivityScene";
    const struct {
        int level;
        const char* screen;
        int row; // the row of the missions' screen that gets a frame
    } doors[] = { { OpeningLevels::arena, missions, 1 }, { OpeningLevels::stealthYard, "NewShipProduceScene", 0 },
        { ChargeDartRules::chargeDartLvLimit, missions, 4 }, { OpeningLevels::ruins, missions, 6 }, { 201, missions, 3 } };
    if (level == OpeningLevels::lottery)
        LottoManager::openLotto();
    if (level == OpeningLevels::equipment)
        EquipmentManager::openWorkshop();
    const auto* door = std::ranges::find(doors, level, [](const auto& entry) { return entry.level; });
    if (door != std::end(doors)) {
        auto row = make<Integer>(door->row);
        // Row 0 stands for no frame, and the screen then gets null. A level without an entry in
        // the table opens nothing here.
        openScreen(door->screen, door->row ? row.get() : nullptr);
    }
    // The level tip has been taken by now, so this brings up the next building tip or leaves the
    // panel hidden.
    flushBuildTip();
}
