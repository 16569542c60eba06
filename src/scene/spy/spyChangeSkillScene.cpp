/*
 * Shows a spy's place for a skill of one colour and lets the player fill it or exchange what is
 * there. The skill in m_place is a quality from 4 to 6 here, not a sid, and the held skill is
 * looked up from it each time. An exchange runs from changeSkill, through a warning if something
 * would be lost, to sureChangeSkill, which checks the price before SpyHandler gets the request.
 * The result comes back as an event to change, which redraws the screen and blocks the button for
 * a moment.
 */
#include "scene/spy/spyChangeSkillScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/GlassPane.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/login/LoginHandle.h"
#include "game/shop/Cashier.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spySystem.h"
#include "sample/Factories.h"
#include "scene/TimeToRead.h"
#include "scene/spy/spyShowBuffScene.h"
#include "ui/BuildScrollView.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <ranges>

using namespace engine;

namespace {

Delegating<spyChangeSkillScene> spyChangeSkillSceneClass("spyChangeSkillScene");

// Nodes of spy_change_skill_scene.ccbi
enum Part { Caption = 2, Gem = 4, Price, Description, Picture = 8, Name, Buttons };
constexpr int changeButton = 1;
constexpr int tipTitle = 3; // node of spy_skill_info_tips.ccbi

// Skills that stop working when the player exchanges them. What other skills have brought stays.
constexpr int workingAlone[] { spySkill::Torpedo, spySkill::Suitcase, spySkill::Assault };

// What the screen shows for a skill's colour, beginning with violet
const struct {
    const char* title;
    const char* picture;
    std::size_t name; // index of the free place's name in spyRankUnlockSkillName
    const std::vector<int>& candidates;
} colors[] { { "spy_unlockSkill_name_4", "spy_skill_icon_purple.png", 1, SpySystemRules::spyPurpleSkillArray },
    { "spy_unlockSkill_name_5", "spy_skill_icon_orange.png", 2, SpySystemRules::spyOrangeSkillArray },
    { "spy_unlockSkill_name_6", "spy_skill_icon_red.png", 3, SpySystemRules::spyRedSkillArray } };
constexpr int violet = 4, red = 6;
// Violet, 4, gives entry 0 and red, 6, gives entry 2. Nothing is checked here: open refuses other
// qualities before anything calls this.
const auto& colorOf(int quality) { return colors[quality - violet]; }

// Returns the key of the question that warns of what the player loses with this skill; null if nothing is lost.
const char* lossOf(const spySkill& held)
{
    // Islands count even if the assault no longer works, so this comes before the test for
    // working. A working torpedo gets the second question; a working treatment gets none, as it
    // isn't in workingAlone.
    if (held.getSid() == spySkill::Assault && !held.getTheIslandArray().empty())
        return "spy_change_islands_tip";
    return held.isWorking() && std::ranges::count(workingAlone, held.getSid()) ? "spy_change_torpedo_tip" : nullptr;
}

// Rows for all skills of one colour that a spy can learn
class CandidateRows : public Object, public ScrollViewContentProducer {
public:
    // Borrows the row layout of spyShowBuffScene and its node numbers, so a change to that layout
    // reaches this list too. The clock is hidden because a skill on offer has no time running.
    Ref<Node> createInfoNode(Object* item) override
    {
        const auto& skill = *as<spySkill>(item);
        Ref<Node> row = LayoutReader::read("spy_show_buff_node.ccbi").root;
        row->getChildByTag<Sprite>(spyShowBuffScene::Picture)->setSpriteFrame(skill.getImageName());
        row->getChildByTag(spyShowBuffScene::Clock)->setVisible(false);
        setLabel(*row, spyShowBuffScene::Name, Global::translate(skill.getName()));
        row->getChildByTag<Label>(spyShowBuffScene::Name)->setColor(spySystem::getTalentSkillColorByQuality(skill.getQuality()));
        setLabel(*row, spyShowBuffScene::Description, Global::translate(skill.getDes()));
        return row;
    }
};

} // namespace

void spyChangeSkillScene::open(Object* parameter)
{
    m_place = Ref<SpyOrder>(as<SpyOrder>(parameter));
    // The range check protects colorOf, which the rest of the class calls with this value. A wrong
    // parameter ends here, before the dialog is built or shown.
    if (!m_place || m_place->skill < violet || m_place->skill > red || !init("spy_change_skill_scene.ccbi"))
        return;
    flushNode();
    show(zOnTop());
}

MenuItem::Handler spyChangeSkillScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &spyChangeSkillScene::close } }, { "changeSkill", { this, &spyChangeSkillScene::changeSkill } },
            { "showSkillInfo", { this, &spyChangeSkillScene::showSkillInfo } } });
}

// Null if the spy isn't found as well as if he has no skill of this colour. The result isn't kept,
// since the skill can change while the screen is open.
spySkill* spyChangeSkillScene::getHeldSkill() const
{
    const spyInfo* spy = spySystem::instance().getOneSpyById(m_place->spyId);
    return spy ? spy->getSkillByQuality(m_place->skill) : nullptr;
}

void spyChangeSkillScene::flushNode()
{
    const spySkill* held = getHeldSkill();
    const auto& color = colorOf(m_place->skill);
    // The name of the empty place. Violet has index 1, because index 0 belongs to patrol.
    std::string place = Global::translate(Global::valueAtIndex(spySystem::spyRankUnlockSkillName, static_cast<int>(color.name)));
    part<Sprite>({ Picture })->setSpriteFrame(held ? held->getImageName() : color.picture);
    part<Label>({ Name })->setColor(spySystem::getTalentSkillColorByQuality(m_place->skill));
    setText(Name, held ? Global::translate(held->getName()) : place);
    setText(Description, held ? Global::translate(held->getDes()) : Global::translate("spy_unlock_skill_des", place));
    setText(Caption, Global::translate(held ? "spy_skill_change" : "spy_skill_get"));
    // A first skill is free, so the word for that replaces the price and the gem beside it is
    // hidden.
    setText(Price, held ? std::to_string(spySystem::instance().getChangePrice(m_place->skill)) : Global::translate("spy_skill_free"));
    setShown({ Gem }, held != nullptr);
}

void spyChangeSkillScene::changeSkill()
{
    const spySkill* held = getHeldSkill();
    // Filling an empty place costs and loses nothing, so it needs neither the warning nor the
    // Cashier.
    if (!held)
        return make<SpyHandler>()->changeSpyOneSkill(m_place->spyId, m_place->skill);
    const char* loss = lossOf(*held);
    if (!loss)
        return sureChangeSkill();
    PromptDialogLayer::ask(Global::translate(loss), "confirm", { this, &spyChangeSkillScene::sureChangeSkill });
}

void spyChangeSkillScene::sureChangeSkill()
{
    // The price is read after any warning has been answered, so it is the one valid at that
    // moment. If maySpend says no, nothing is sent.
    int price = spySystem::instance().getChangePrice(m_place->skill);
    if (!Cashier::maySpend(price))
        return;
    make<SpyHandler>()->changeSpyOneSkill(m_place->spyId, m_place->skill);
}

void spyChangeSkillScene::showSkillInfo()
{
    const auto& color = colorOf(m_place->skill);
    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    Ref<Node> panel = LayoutReader::read("spy_skill_info_tips.ccbi").root;
    panel->setAnchorPoint(0.5f, 0.5f);
    panel->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    setLabel(*panel, tipTitle, Global::translate(color.title));
    panel->getChildByTag<Label>(tipTitle)->setColor(spySystem::getTalentSkillColorByQuality(m_place->skill));
    ListItems skills;
    // The candidates appear in reverse: sids listed as a, b, c are shown as c, b, a. A sid without
    // a sample is left out, so each row has a skill to show.
    for (int sid : color.candidates | std::views::reverse)
        if (auto* skill = spySkillFactory::instance()->getSample<spySkill>(sid))
            skills.push_back(Ref<Object>(skill));
    auto rows = make<CandidateRows>();
    auto list = BuildScrollView::create({ 548, 550 }, skills, rows.get(), 6);
    list->setPosition(16, 14);
    panel->addChild(list);
    pane->addChild(panel);
    // The pane goes into the running scene and not into this dialog, at the height of dialogs.
    Director::instance().getRunningScene()->addChild(pane, ZOrder::dialogs);
    NodeTranslator::transZoomIn(panel.get());
}

// Keeps a further tap from exchanging the new skill before the player has had time to read it. The
// action switches the button on again.
void spyChangeSkillScene::pause()
{
    part<MenuItem>({ Buttons, changeButton })->setEnabled(false);
    runAction(sequence(delay(timeToRead), call(this, &spyChangeSkillScene::resume)));
}

void spyChangeSkillScene::resume() { part<MenuItem>({ Buttons, changeButton })->setEnabled(true); }

void spyChangeSkillScene::change(Object*, int code)
{
    // A changed skill needs both steps, the redraw and the pause; a replaced player only the
    // redraw.
    if (code == spySystem::eventSkillChanged || code == LoginHandle::eventPlayerReplaced)
        flushNode();
    if (code == spySystem::eventSkillChanged)
        pause();
}
