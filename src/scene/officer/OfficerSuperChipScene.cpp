/*
 * Builds a screen whose three pages come from makePage() and keeps it up to date in two ways. The
 * function given to keepFresh() sets the marks for the first two pages, while change() passes
 * events on to the pages of chips and materials, which makePage() remembers for this.
 */
#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "game/core/Openable.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/officer/OfficerSystem.h"
#include "scene/PagedScreen.h"
#include "scene/officer/MaterialPage.h"
#include "scene/officer/MinePage.h"
#include "scene/officer/SuperChipPage.h"
#include "ui/KeepFresh.h"

using namespace engine;

namespace {

constexpr Point pagePlace { 17, 10 };

// The screen with three pages: super chips, the mines for their materials, and the materials that the player has
class OfficerSuperChipScene : public PagedScreen, public Openable {
public:
    void open(Object*) override { initAndSlideIn(zOnTop()); }
    bool init() override
    {
        if (!PagedScreen::init("officerSuperChip", { "chipimplant", "mine", "warehouse" }))
            return false;
        choose(FirstPage);
        keepFresh(Ref<Node>(this), [this](Node&) {
            showMark(FirstPage, OfficerSystem::instance().getIsHaveOfficerCanEquip());
            showMark(SecondPage, OfficerSystem::instance().isMineFull());
        });
        return true;
    }
    void change(Object*, int code) override
    {
        // A change in the mines or the bag concerns both remembered pages. Changes to officers
        // also refresh the chips, and a replaced player the materials. A page that hasn't been
        // made yet is null and is skipped.
        const bool isAboutStock = code == OfficerSystem::eventMines || code == PlayerPushes::eventBag;
        if (m_chips && (isAboutStock || OfficerSystem::changesOfficers(code)))
            m_chips->flush();
        if (m_materials && (isAboutStock || code == LoginHandle::eventPlayerReplaced))
            m_materials->flush();
    }

protected:
    // The page of the mines isn't remembered, so change() passes nothing on to it.
    Ref<Node> makePage(Page page) override
    {
        Ref<Node> node;
        if (page == FirstPage)
            node = m_chips = SuperChipPage::create(pageSize());
        else if (page == SecondPage)
            node = MinePage::create(pageSize());
        else
            node = m_materials = MaterialPage::create(pageSize());
        node->setPosition(pagePlace);
        return node;
    }

private:
    Ref<SuperChipPage> m_chips;
    Ref<MaterialPage> m_materials;
};

Delegating<OfficerSuperChipScene> officerSuperChipScene("OfficerSuperChipScene");

} // namespace
