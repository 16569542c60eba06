/*
 * Builds scrolling panels of labelled switches and passes each change on to where that option is
 * kept. The base class does all the building and gets at the values through the virtual isOn and
 * switchSetting, which the two derived panels override. Options can thus live with the player's
 * island, in this device's Settings or among the purchase prompts. When an answer to a change
 * comes in, or the player is replaced, change() sets every switch again from isOn.
 */
#include "scene/settings/OptNoticeScene.h"

#include "common/PlayerOption.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/file/Settings.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/AudioManager.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/AssistantManager.h"
#include "game/login/LoginHandle.h"
#include "game/settings/OptionHandler.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of optNotice.ccbi
constexpr int listPlace = 2;
constexpr int titleLabel = 3;
constexpr int subtitleLabel = 100;

// Nodes of optRow.ccbi
constexpr int rowCaption = 1;
constexpr Point switchPlace { 452, 36 };

// Kinds run from 0 to 12. Without kind 11 the panel has 12 rows.
constexpr int purchaseKinds = 13;
constexpr int unusedKind = 11;

void setMusic(bool isOn)
{
    AudioManager::instance()->setMusicEnabled(isOn);
    // Music is enabled before it is asked to play. Switching it off needs no more than the first
    // call.
    if (isOn)
        AudioManager::instance()->playMusic("backGround", true);
}

void setEffects(bool isOn) { AudioManager::instance()->setEffectEnabled(isOn); }

// Gives an event the signature that DeviceOption::switched needs. The new state is not passed
// along, so a listener has to look it up.
template <int event> void tell(bool) { fire(event); }

// Besides firing the event, as the other device options do, this one also hands its state to
// OptionHandler.
void setHorn(bool isOn)
{
    tell<OptionHandler::eventHorns>(isOn);
    make<OptionHandler>()->setHorn(isOn);
}

// What this device keeps, beside the numbers of PlayerOption
enum { Music = 11, Effects, LittleHelper = 14, Titles, ArrowHome, Horns };

// Ties an option's number to its key in Settings and to what must happen after a switch. The
// numbers must not meet those of PlayerOption that share a panel with them, since the lookup goes
// by number alone.
constexpr struct DeviceOption {
    int option;
    const char* key;
    void (*switched)(bool isOn);
} deviceOptions[] = { { Music, "music_setting", setMusic }, { Effects, "effect_setting", setEffects },
    { LittleHelper, "little_helper_setting", tell<AssistantManager::eventSwitched> },
    { Titles, "tittle_system_setting", tell<OptionHandler::eventTitles> },
    { ArrowHome, "location_setting", tell<OptionHandler::eventArrow> }, { Horns, "horn_setting", setHorn } };

// Null means that the option is not kept on this device, and callers then turn to the base class.
const DeviceOption* deviceOption(int option)
{
    auto found = std::ranges::find(deviceOptions, option, &DeviceOption::option);
    return found == std::end(deviceOptions) ? nullptr : found;
}

} // namespace

bool OptNoticeScene::init()
{
    return init("notice_setting", "subTitile1",
        { { PlayerOption::Attacks, "attackIsland" }, { PlayerOption::FinishedWork, "jobDown" }, { PlayerOption::FullEnergy, "energyFull" },
            { PlayerOption::Discounts, "dailyDiscount" }, { PlayerOption::OnlineRewards, "Limited-time_onlineRewards" },
            { PlayerOption::ProtectionEnds, "protect_state" }, { PlayerOption::FullFleets, "fleet_stay_full_notice" },
            { PlayerOption::Meals, "energy_reward" }, { PlayerOption::RedEnvelopes, "Alliance_red_envelopes_notice_setting" } });
}

bool OptNoticeScene::init(const char* title, const char* subtitle, const std::vector<Row>& rows)
{
    if (!FormScreen::init("optNotice.ccbi"))
        return false;
    setText({ titleLabel }, Global::translate(title));
    setText({ subtitleLabel }, Global::translate(subtitle));
    auto content = Node::create();
    float height = 0;
    // Since y grows upwards, the last row is placed first, at 0. Three rows of 72 give y = 0, 72
    // and 144, with the first row of the list on top and a total height of 216.
    for (auto row = rows.rbegin(); row != rows.rend(); ++row) { // from the lowest row upwards
        Ref<Node> node = LayoutReader::read("optRow.ccbi").root;
        node->setPosition(0, height);
        height += node->getContentSize().height;
        setLabel(*node, rowCaption, Global::translate(row->caption));
        auto control = createControlSwitch(
            Global::translate(row->on), Global::translate(row->off),
            [this, option = row->option](Object* sender, ControlEvent) { switchSetting(option, as<ControlSwitch>(sender)->isOn()); }, 24);
        control->setOn(isOn(row->option));
        control->setPosition(switchPlace);
        node->addChild(control);
        // Kept for change(). An option may appear in only one row, or the later control would
        // replace the earlier one here and that one would no longer be updated.
        m_switches[row->option] = control;
        content->addChild(node);
    }
    Node* place = root().getChildByTag(listPlace);
    Size size = place->getContentSize();
    content->setContentSize(size.width, height);
    auto list = ScrollView::create(size, content);
    list->setDirection(ScrollDirection::Vertical);
    // A panel whose rows all fit does not bounce.
    list->setBounceable(height > size.height);
    // The content is measured from its lower edge, so the list has to be moved to begin with the
    // first row.
    list->setContentOffset(list->getMinContainerOffset());
    list->registerMenuRecursively(content.get(), true);
    place->addChild(list);
    return true;
}

// A switch goes back if the server has refused its change.
void OptNoticeScene::change(Object*, int code)
{
    if (code != OptionHandler::eventAnswered && code != LoginHandle::eventPlayerReplaced)
        return;
    for (const auto& [option, control] : m_switches)
        control->setOn(isOn(option), true);
}

bool OptNoticeScene::isOn(int option) const { return Global::player->getIsland()->optCheck(option); }

void OptNoticeScene::switchSetting(int option, bool isOn)
{
    // A switch that is merely set to the stored value sends nothing. The parameter hides the
    // method isOn, hence the qualified call, which always takes this class's version. That suits
    // the options that derived panels pass on to here.
    if (isOn != OptNoticeScene::isOn(option))
        make<OptionHandler>()->set(option, isOn);
}

bool OptSettingScene::init()
{
    // The first two options are kept as in the base class, the other six on this device. Music and
    // effects name their own texts for on and off, while the rest use the defaults of Row.
    return OptNoticeScene::init("noticeOpt", "subTitile2",
        { { PlayerOption::RefillDefence, "autoDefence" }, { PlayerOption::ReturnWhenFull, "fleetArrive" },
            { Music, "musicSetting", "open_setting", "close_setting" }, { Effects, "effectSetting", "open_setting", "close_setting" },
            { LittleHelper, "gamesetting_little_helper" }, { Titles, "gamesetting_tittle_system" }, { ArrowHome, "gamesetting_location" },
            { Horns, "gamesetting_horn" } });
}

bool OptSettingScene::isOn(int option) const
{
    const DeviceOption* device = deviceOption(option);
    return device ? Settings::instance().getBool(device->key) : OptNoticeScene::isOn(option);
}

void OptSettingScene::switchSetting(int option, bool isOn)
{
    const DeviceOption* device = deviceOption(option);
    if (!device)
        return OptNoticeScene::switchSetting(option, isOn);
    if (isOn == OptSettingScene::isOn(option))
        return;
    // The value is stored before switched() runs, so that whoever reacts to the event and reads
    // the setting finds the new state.
    Settings::instance().setBool(device->key, isOn);
    Settings::instance().flush();
    device->switched(isOn);
}

bool OptPurchaseScene::init()
{
    std::vector<Row> rows;
    for (int kind = 0; kind < purchaseKinds; ++kind)
        if (kind != unusedKind)
            rows.push_back({ kind, "purchase_" + std::to_string(kind) });
    return OptNoticeScene::init("purshase_notice", "purshase_about", rows);
}

// A switch that is on means that the player is asked. The stored flag means the opposite, so it is
// negated both here and in switchSetting.
bool OptPurchaseScene::isOn(int kind) const { return !PromptDialogLayer::isOff(kind); }

void OptPurchaseScene::switchSetting(int kind, bool isOn) { Global::setNeedPrompt(kind, !isOn); }
