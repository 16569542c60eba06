/*
 * Shows the player's stored fleets on pages to swipe through, and lets him take one over or store
 * the fleet he has chosen on the screen behind. Nothing is drawn until the server has sent the
 * presets: action() reads them and builds the pages on the first reply, and refreshes them on
 * later ones. Until then m_root is null, which the other methods use as the sign that there is
 * nothing to update. m_number, counted from 1, is the page in view, and the buttons act on it.
 */
#include "scene/fleet/FleetSettingIsoInfo.h"

#include "client/ActionEvent.h"
#include "client/IoBuffer.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "decor/CCBlockMenu.h"
#include "dialogs/NodeTranslator.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetPresetHandler.h"
#include "game/login/LoginHandle.h"
#include "game/shop/Cashier.h"
#include "game/shop/ShopRules.h"
#include "scene/Unanswered.h"
#include "scene/fleet/FleetSlots.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

constexpr int actionLoad = 1001;
constexpr int pageCount = 4;
constexpr Size pageSize { 560, 600 };
constexpr int titleLabel = 1;
constexpr int panelTag = 3;
constexpr int buttonMenu = 3;
enum Button { UseButton = 1, CoverButton = 2, StoreButton = 3 };
constexpr int firstCaption = 4;
constexpr int pageTitle = 7;
constexpr int flags = 8;

} // namespace

Ref<FleetSettingIsoInfo> FleetSettingIsoInfo::create(std::shared_ptr<const FleetChoicer> choicer, Use use)
{
    return createNode<FleetSettingIsoInfo>(std::move(choicer), std::move(use));
}

bool FleetSettingIsoInfo::init(std::shared_ptr<const FleetChoicer> choicer, Use use)
{
    // Loads no layout yet, so the panel stays invisible until the answer to load() arrives.
    if (!GameScreen::init())
        return false;
    m_choicer = std::move(choicer);
    m_use = std::move(use);
    load();
    return true;
}

void FleetSettingIsoInfo::load() { access(ServerPort::fleet, command(FleetRequest::GetPresets), actionLoad); }

MenuItem::Handler FleetSettingIsoInfo::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &FleetSettingIsoInfo::close } }, { "use", { this, &FleetSettingIsoInfo::use } },
            { "cover", { this, &FleetSettingIsoInfo::cover } }, { "storage", { this, &FleetSettingIsoInfo::storage } } });
}

void FleetSettingIsoInfo::close()
{
    // Before the first reply there is nothing to zoom out, so the panel goes at once. Later
    // beginClosing() decides whether the animation may start, which keeps a second tap from
    // starting it again.
    if (!m_root)
        removeFromParent();
    else if (beginClosing())
        NodeTranslator::transZoomOut(m_root.get(), [this](Node*) { removeFromParent(); });
}

void FleetSettingIsoInfo::action(client::ActionEvent& event)
{
    if (client::IoBuffer* reply = event.reply()) {
        readPresets(*reply);
        return m_root ? flush() : makePages();
    }
    // A failed first request leaves nothing to show, so the panel is given up. If a later one
    // fails, the pages keep what they had.
    if (!m_root)
        closeUnanswered(*this, event);
}

void FleetSettingIsoInfo::change(Object*, int code)
{
    // The level decides which empty pages may be used, so the buttons and the title have to
    // follow. Without m_root they don't exist yet.
    if (code == Player::eventVipLevel && m_root)
        flushFleetRootNode();
    if (code == LoginHandle::eventPlayerReplaced && m_root) // a fleet may have been stored without an answer
        quietly([this] { load(); });
}

void FleetSettingIsoInfo::readPresets(client::IoBuffer& reply)
{
    int count = reply.limitCount(reply.readUnsignedByte(), 2);
    for (int number = 1; number <= count; ++number) {
        // The value isn't used, but it has to be read to reach the number of fleets behind it.
        reply.readBoolean();
        std::vector<Ref<Fleet>> fleets;
        for (int i = reply.limitCount(reply.readUnsignedByte(), 5); i > 0; --i) {
            fleets.push_back(make<Fleet>());
            fleets.back()->bytesRead(&reply);
        }
        // Presets are numbered from 1 in the order of the reply, the same numbers that the pages
        // have as tags.
        m_presets[number] = FleetChoicer::presetOf(fleets);
    }
}

void FleetSettingIsoInfo::makePages()
{
    addChild(CCBlockMenu::create(), -100);
    addChild(ColorLayer::create(Color4 { 0, 0, 0, 128 }), -1);
    m_root = LayoutReader::read("fleetSettingIso.ccbi", this).root;
    m_root->setPosition(
        (getContentSize().width - m_root->getContentSize().width) / 2, (getContentSize().height - m_root->getContentSize().height) / 2);
    addChild(m_root);
    setLabel(*m_root, titleLabel, Global::translate("quickFleetIsoInfoTitle"));
    Node* panel = m_root->getChildByTag(panelTag);

    auto pages = Node::create();
    for (int number = 1; number <= pageCount; ++number) {
        Ref<Node> page = LayoutReader::read("fleetSettingNode.ccbi").root;
        // The pages lie side by side, at 0, 560, 1120 and 1680, so that one of them fills the
        // view.
        page->setPosition(pageSize.width * static_cast<float>(number - 1), 0);
        pages->addChild(page, 0, number);
    }
    pages->setContentSize(pageSize.width * (pageCount - 1), pageSize.height);
    m_view = CCScrollViewRewrite::create(pageSize, pages);
    m_view->setDirection(ScrollDirection::Horizontal);
    m_view->setPaged(true);
    m_view->setPosition(20, 150);
    m_view->setDelegate(this);
    panel->addChild(m_view);
    // Needs m_view with its pages in place, because flushPage() finds each page in the view's
    // container.
    flush();
    NodeTranslator::transZoomIn(m_root.get());
}

void FleetSettingIsoInfo::flush()
{
    for (int number = 1; number <= pageCount; ++number)
        flushPage(number);
    flushFleetRootNode();
}

void FleetSettingIsoInfo::flushPage(int number)
{
    const Node* page = m_view->getContainer()->getChildByTag(number);
    const FleetPreset& preset = m_presets[number];
    for (int tag = FleetChoicer::firstTag; tag <= FleetChoicer::lastTag; ++tag) {
        auto fleet = preset.find(tag);
        // A place that the preset doesn't fill is passed as null, so that a ship shown there
        // earlier doesn't stay.
        FleetSlots::showFleet(*page->getChildByTag(tag), fleet == preset.end() ? nullptr : fleet->second.get(), false);
    }
}

int FleetSettingIsoInfo::neededVip(int number) const { return Global::valueForLevel(DailySceneRules::m_pVipToFleetArray, number); }

void FleetSettingIsoInfo::scrollViewDidScroll(Scroller*)
{
    // The view counts pages from 0 and the presets from 1. Scrolling reports many small moves, so
    // the buttons are redrawn just when another page has come into view.
    if (m_number == m_view->getCurrPage() + 1)
        return;
    m_number = m_view->getCurrPage() + 1;
    flushFleetRootNode();
}

void FleetSettingIsoInfo::flushFleetRootNode()
{
    Node* panel = m_root->getChildByTag(panelTag);
    bool hasPreset = !m_presets[m_number].empty();
    bool isAllowed = Global::player->getUser_state() >= neededVip(m_number);
    auto show = [&](Button button, bool shown, const char* text) {
        panel->getChildByPath({ buttonMenu, button })->setVisible(shown);
        // Buttons 1 to 3 have the captions with tags 4 to 6.
        auto* caption = panel->getChildByTag<Label>(firstCaption + button - 1);
        caption->setVisible(shown);
        caption->setString(Global::translate(text));
    };
    // A filled page offers to use or replace its preset, an empty one to store a fleet. The level
    // isn't asked for on filled pages, so a stored preset stays usable even if the level is too
    // low. On an empty page it turns the caption into an invitation to buy gems.
    show(UseButton, hasPreset, "use");
    show(CoverButton, hasPreset, "coverFleetSetting");
    show(StoreButton, !hasPreset, isAllowed ? "storageItemSetting" : "charge_Now");
    setLabel(*panel, pageTitle,
        isAllowed ? Global::translate("quicikFleet_formation", m_number)
                  : Global::translate("vip_openg_fleet_iso", m_number, Global::translate("vip_%d", neededVip(m_number))));
    for (int number = 1; number <= pageCount; ++number)
        panel->getChildByPath<Sprite>({ flags, number })
            ->setSpriteFrame(number == m_number ? "page_flag_light.png" : "page_flag_black.png");
}

void FleetSettingIsoInfo::use()
{
    m_use(m_presets[m_number]);
    close();
}

void FleetSettingIsoInfo::cover()
{
    // An empty choice goes to storage() even if it equals the preset, because storage() tells the
    // player that he has chosen no ships. Storing a fleet that hasn't changed is spared a request.
    if (!FleetChoicer::isSame(m_presets[m_number], m_choicer->getFleets()) || m_choicer->count() == 0)
        storage();
    else
        queueToast("challenge_setting_no_change");
}

void FleetSettingIsoInfo::storage()
{
    // The level counts just for filling an empty page, and a preset that exists may be replaced at
    // any level.
    if (m_presets[m_number].empty() && Global::player->getUser_state() < neededVip(m_number))
        return Cashier::instance()->openGemStore();
    if (m_choicer->count() == 0)
        return queueToast("you have no ship fight");
    // The answer can come after the panel has closed, so the callback holds a weak reference and
    // does nothing if the panel is gone. It uses the number that comes with the answer rather than
    // m_number, since the player may have swiped on in the meantime.
    auto stored = [panel = Weak<FleetSettingIsoInfo>(this)](int number, const FleetPreset& preset) {
        if (!panel)
            return;
        panel->m_presets[number] = preset;
        panel->flushPage(number);
        // An empty page may have been filled, so its store button has to give way to the other
        // two.
        panel->flushFleetRootNode();
    };
    make<FleetPresetHandler>(stored)->store(m_number, *m_choicer);
}
