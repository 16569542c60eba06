/*
 * Lists the islands that a spy's Assault skill has found and counts down to the next find. open
 * accepts a SpyOrder and keeps it; from then on the skill is looked up through the order at each
 * use, because the spy's data can change while the screen is open. change fills the rows again
 * when spies or the whole player are updated.
 */
#include "scene/spy/SpyIslandAssaultScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "decor/BalancedLines.h"
#include "dialogs/OnTop.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/login/LoginHandle.h"
#include "game/spy/spySystem.h"
#include "kit/str_kit.h"
#include "scene/map/CollectBorder.h"
#include "ui/KeepFresh.h"

using namespace engine;

namespace {

Delegating<SpyIslandAssaultScene> spyIslandAssaultScene("SpyIslandAssaultScene");

// Nodes of spy_island_assault.ccbi
constexpr int nextFind = 3;
// The rows have the tags 4 to 8, so island 0 goes into row 4.
constexpr int firstRow = 4;
constexpr std::size_t rows = 5;
enum RowPart { Name = 1, Buttons, Caption };

// Null if the spy is gone or doesn't have the skill, so callers have to check the result.
const spySkill* searchOf(const SpyOrder& order)
{
    const spyInfo* spy = spySystem::instance().getOneSpyById(order.spyId);
    return spy ? spy->getSkillBySid(spySkill::Assault) : nullptr;
}

} // namespace

void SpyIslandAssaultScene::open(Object* parameter)
{
    m_order = Ref<SpyOrder>(as<SpyOrder>(parameter));
    // The order of the checks matters: searchOf needs an order, and the layout is loaded only if
    // there is something to show.
    if (!m_order || !searchOf(*m_order) || !init("spy_island_assault.ccbi"))
        return;
    flushInfo();
    keepFresh(Ref<Node>(part({ nextFind })), [order = m_order](Node& label) {
        const spySkill* search = searchOf(*order);
        // Without a working search the time is 0, which leaves the label empty. The same happens
        // once the moment of the next find has passed.
        int left = search && search->isWorking() ? search->getNextTime() - client::currentRectifiedTimeSeconds() : 0;
        as<Label>(&label)->setString(left > 0 ? Global::translate("spy_island_assault_tip_2") + str_kit::getTimeString(left) : "");
    });
    show(zOnTop());
}

void SpyIslandAssaultScene::flushInfo() const
{
    const spySkill* search = searchOf(*m_order);
    for (std::size_t i = 0; i < rows; ++i) {
        // With 2 islands found, the first two rows show them and the other three show that the
        // search goes on.
        bool isFound = search && i < search->getTheIslandArray().size();
        showRow(*part({ firstRow + static_cast<int>(i) }), isFound ? search->getTheIslandArray()[i] : nullptr);
    }
}

// A null island makes a row that is still searching: it has a text but neither button nor caption.
void SpyIslandAssaultScene::showRow(Node& row, const Ref<TargetInfo>& island) const
{
    constexpr float room = 400;
    auto* name = row.getChildByTag<Label>(Name);
    name->setString(island ? Global::translate("spy_island_assault_tip_1", Global::translate(island->getName()), island->getLevel(),
                        island->getX(), island->getY())
                           : Global::translate("spy_island_assault_searching"));
    fit(*name, room);
    row.getChildByTag(Caption)->setVisible(island);
    auto* button = row.getChildByPath<MenuItem>({ Buttons, 1 });
    button->setVisible(island);
    // Set anew with each flush, so the button always opens the island that its row shows. The
    // handler's Ref keeps that island alive even if the skill's list changes.
    button->setHandler([island](Object*) {
        auto dialog = CollectBorder::create();
        dialog->setTargetInfo(island);
        dialog->show(zOnTop());
    });
}

void SpyIslandAssaultScene::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced || spySystem::concernsSpies(code))
        flushInfo();
}
