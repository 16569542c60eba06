/*
 * Lets the player choose several spies and send them together to one cell. The choice lives in
 * m_chosen as ids, and flush derives everything visible from it: the rows with their marks, the
 * empty sign and the sure button. Opening, tapping a row and events about spies all end in flush.
 * The dialog doesn't close on sure but when the event of the dispatch arrives, so it stays open
 * until then.
 */
#include "scene/spy/spyChoiceForDispatchScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItem.h"
#include "game/login/LoginHandle.h"
#include "game/map/TargetInfo.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spySystem.h"
#include "scene/EmptySign.h"
#include "scene/spy/SpyPortrait.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<spyChoiceForDispatchScene> spyChoiceForDispatchSceneClass("spyChoiceForDispatchScene");

constexpr int buttons = 2, sureButton = 2; // nodes of spy_choiceSpyForDispatch_scene.ccbi
enum RowPart { PortraitPlace = 1, Name = 2, Level = 4, Mark, Area = 9 }; // nodes of spy_choice_spy_node.ccbi

// The text for an empty list. Only if there are spies and none of them knows patrol does it ask
// for that skill; without spies, or if a spy who knows it just can't leave, it is the other text.
const char* whyNobodyLeaves()
{
    const spySystem& spies = spySystem::instance();
    bool isTaught = std::ranges::any_of(spies.getTheSpyArray(), [](const auto& spy) { return spy->getSkillBySid(SpySkillSid::Patrol); });
    return spies.hasSpy() && !isTaught ? "spy_needs_patrol" : "spy_there_no_spy";
}

} // namespace

void spyChoiceForDispatchScene::open(Object* parameter)
{
    auto* target = as<TargetInfo>(parameter);
    if (!target || !init("spy_choiceSpyForDispatch_scene.ccbi"))
        return;
    m_cell = target->getIndex();
    m_list = BuildScrollView::create({ 548, 520 }, {}, this, 6);
    m_list->setPosition(16, 96);
    m_root->addChild(m_list);
    // The sign's text is fixed at opening; later flush only shows or hides it.
    m_emptySign = addEmptySign(*m_root, whyNobodyLeaves(), { 290, 380 });
    flush();
    show(zOnTop());
}

MenuItem::Handler spyChoiceForDispatchScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "close", { this, &spyChoiceForDispatchScene::close } }, { "sure", { this, &spyChoiceForDispatchScene::sure } } });
}

// Lists the spies who can leave. A chosen spy who can't leave any more isn't chosen any longer.
void spyChoiceForDispatchScene::flush()
{
    spySystem::Spies ready = spySystem::instance().getTheSpyArray();
    std::erase_if(ready, [](const auto& spy) { return !spy->canLeave(); });
    // Has to follow the filter above. With 3 and 7 chosen and only 7 still ready, 7 remains.
    // Without this step sure would also send the id of a spy who can't leave.
    std::erase_if(
        m_chosen, [&ready](int id) { return std::ranges::none_of(ready, [id](const auto& spy) { return spy->getTheId() == id; }); });
    m_emptySign->setVisible(ready.empty());
    m_list->reset(ready, this);
    // With nobody chosen the button is off, so a tap can't send an empty list.
    part<MenuItem>({ buttons, sureButton })->setEnabled(!m_chosen.empty());
}

Ref<Node> spyChoiceForDispatchScene::createInfoNode(Object* item)
{
    const auto& spy = *as<spyInfo>(item);
    Ref<Node> row = LayoutReader::read("spy_choice_spy_node.ccbi").root;
    row->getChildByTag(PortraitPlace)->addChild(createSpyPortrait(spy));
    setLabel(*row, Name, Global::translate("spy_name", Global::translate(spy.getName())));
    setLabel(*row, Level, "Lv." + std::to_string(spy.getLevel()));
    row->getChildByTag(Mark)->setVisible(std::ranges::count(m_chosen, spy.getTheId()) > 0);
    auto area = MenuItem::create([this, id = spy.getTheId()](Object*) { select(id); });
    // The tap area is as large as the row, so a tap anywhere on it chooses the spy.
    area->setContentSize(row->getContentSize());
    area->setAnchorPoint(0, 0);
    row->getChildByTag(Area)->addChild(area);
    return row;
}

void spyChoiceForDispatchScene::select(int spyId)
{
    // A tap toggles: erase returns 0 if the spy wasn't chosen, and only then is he added. Tapping
    // 3, 7, 3 leaves just 7.
    if (std::erase(m_chosen, spyId) == 0)
        m_chosen.push_back(spyId);
    flush();
}

void spyChoiceForDispatchScene::sure() { make<SpyHandler>()->dispatchSpy(m_cell, m_chosen); }

void spyChoiceForDispatchScene::change(Object*, int code)
{
    // Tested first, so that a dispatch closes the dialog without another refill.
    if (code == spySystem::eventDispatched)
        close();
    else if (code == LoginHandle::eventPlayerReplaced || spySystem::concernsSpies(code))
        flush();
}
