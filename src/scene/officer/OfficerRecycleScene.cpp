/*
 * Offers two pages: one is an OfficerCompilePage, the other has slots for officers to dismiss and
 * a text that says what they bring back. The slots get showGain() as their callback, and
 * officerRecycle() puts the same gain() into its question. Both need m_slots, which exists only
 * once makePage() has made the second page.
 */
#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "dialogs/TipPanel.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/officer/OfficerHandler.h"
#include "game/officer/OfficerSystem.h"
#include "scene/PagedScreen.h"
#include "scene/officer/OfficerCompilePage.h"
#include "scene/officer/OfficerFeedSlots.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of officerRecycle.ccbi
enum Part { SlotPlace = 2, GainText };

// The screen on which the player gets back what his officers have cost. On one page an officer begins again at level 1, on the
// other page officers leave for good.
class OfficerRecycleScene : public PagedScreen, public Openable {
public:
    void open(Object*) override { initAndSlideIn(zOnTop()); }
    bool init() override
    {
        if (!PagedScreen::init("officerRecycleTitle", { "officer_withdrawal", "officer_dismiss" }))
            return false;
        choose(FirstPage);
        return true;
    }
    MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override
    {
        // The handlers look at m_slots only when tapped, because makePage() reads the layout
        // before it creates the slots.
        return handlerNamed(name,
            { { "autoAddOfficer", [this](Object*) { m_slots->autoAddOfficer(); } },
                { "officerRecycle", { this, &OfficerRecycleScene::officerRecycle } },
                { "showOfficerRecycleInfo",
                    [](Object*) { createDescribeInfo("officer_recycle_info_des", "officer_recycle_info_title"); } } },
            PagedScreen::onResolveCCBCCMenuItemSelector(name));
    }
    void change(Object*, int code) override
    {
        if (m_books && OfficerSystem::changesOfficers(code))
            m_books->flush();
    }

protected:
    Ref<Node> makePage(Page page) override
    {
        Ref<Node> node;
        if (page == FirstPage) {
            node = m_books = OfficerCompilePage::create();
        } else {
            node = m_farewell = LayoutReader::read("officerRecycle.ccbi", this).root;
            m_slots = OfficerFeedSlots::create([this] { showGain(); });
            node->getChildByTag(SlotPlace)->addChild(m_slots);
            // showGain() needs both m_farewell and m_slots, so this first call waits until both
            // are set.
            showGain();
        }
        const Size size = node->getContentSize();
        // Centres the page. On a screen 640 wide, a node of 600 starts at x 20; with 800 of page
        // height and a node of 700, it starts at y 12 + 50 = 62.
        node->setPosition((getContentSize().width - size.width) / 2, 12 + (pageSize().height - size.height) / 2);
        return node;
    }

private:
    std::string gain() const
    {
        const OfficerSystem& officers = OfficerSystem::instance();
        const OfficerFeedSlots::Ids ids = m_slots->getIds();
        return Global::translate("officer_recycle_return_info", officers.getTheExpToGetForDisbandOfficersWithOfficerIdArray(ids),
            officers.getTheOfficerSpiritToGetForDisbandOfficersWithOfficerIdArray(ids));
    }
    // With no officer chosen the text is emptied, so it doesn't promise a gain of nothing.
    void showGain() { setLabel(*m_farewell, GainText, m_slots->getIds().empty() ? "" : gain()); }
    void officerRecycle()
    {
        // The request goes out only from the callback given to ask(), with the ids that the
        // callback receives.
        m_slots->ask({ Global::translate("officer_recycle_return"), gain(), "officer_recycle_return_tip" },
            [](const std::vector<int>& ids) { make<OfficerHandler>()->sendDisbandOfficersRequestToServerWithOffierIdArray(ids); });
    }

    Ref<OfficerCompilePage> m_books;
    Ref<Node> m_farewell;
    Ref<OfficerFeedSlots> m_slots;
};

Delegating<OfficerRecycleScene> officerRecycleScene("OfficerRecycleScene");

} // namespace
