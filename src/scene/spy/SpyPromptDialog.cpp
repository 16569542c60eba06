/*
 * Asks for consent before a spy's skill is paid for and used. open() looks the skill up and fill()
 * writes the texts; a tap on the button then goes through openSkill() and findConflict() to
 * sureOpenSkill(), which checks the gems and sends the request. Only the SpyOrder is kept, and
 * each step looks the skill up anew, because the spy's skills can change while the dialog is open.
 */
#include "scene/spy/SpyPromptDialog.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "common/ServiceSid.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/core/Tell.h"
#include "game/shop/Cashier.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spySystem.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "ui/KeepFresh.h"

using namespace engine;

namespace {

Delegating<SpyPromptDialog> spyPromptDialog("SpyPromptDialog");

// Nodes of spyPromptDialog.ccbi
enum Part { Picture = 1, Message = 4, Caption = 6, Price = 8, Left = 9, Description = 10 };

// The sid is separate from the order, so that findConflict() can also ask for related skills of
// the same spy. Null if the spy or the skill isn't there.
spySkill* skillOf(const SpyOrder& order, int sid)
{
    const spyInfo* spy = spySystem::instance().getOneSpyById(order.spyId);
    return spy ? spy->getSkillBySid(sid) : nullptr;
}

// Whether the skill damages another player's port. The time that the damage still lasts isn't shown here.
bool isAbroad(int skill) { return skill == spySkill::Sabotage || skill == spySkill::GreatSabotage; }

// An empty result also tells fill() that the skill isn't to be continued but opened.
std::string leftOf(const SpyOrder& order)
{
    const spySkill* skill = skillOf(order, order.skill);
    if (!skill || !skill->isWorking() || isAbroad(order.skill))
        return "";
    // getWorkTime() has two meanings. For a skill that shows time it is the second at which the
    // work ends, so 1000 at time 940 leaves 60 seconds; otherwise it is a count and is shown as it
    // is.
    if (skill->getIsShowTime())
        return Global::translate("spy_skill_remanent_time") + str_kit::getTimeString(skill->getWorkTime() - client::currentTimeSeconds());
    return Global::translate("spy_skill_remanent_cnt") + std::to_string(skill->getWorkTime());
}

// A sid of 0 stands for no service and gives false.
bool isServiceRunning(int sid)
{
    const Service* service = sid ? Global::player->getService(sid) : nullptr;
    // These services last for some battles, not for a time.
    bool isCounted = sid == ServiceSid::insideJob || sid == ServiceSid::greatInsideJob;
    return service && (service->isRunning() || (isCounted && service->getRemainTime() > 0));
}

} // namespace

void SpyPromptDialog::open(Object* parameter)
{
    m_order = Ref<SpyOrder>(as<SpyOrder>(parameter));
    const spySkill* skill = m_order ? skillOf(*m_order, m_order->skill) : nullptr;
    if (!skill || !init("spyPromptDialog.ccbi"))
        return;
    fill(*skill);
    show(zOnTop());
}

void SpyPromptDialog::fill(const spySkill& skill)
{
    std::string name = Global::translate(skill.getSid() == spySkill::Treatment ? "spy_skill_treat" : skill.getName());
    part<Sprite>({ Picture })->setSpriteFrame(skill.getImageName());
    setText(Message, Global::translate("use_gem_to_open", skill.getPrice(), name));
    setText(Description, Global::translate(skill.getDes()));
    setText(Price, std::to_string(skill.getPrice()));
    // The caption is chosen once, when the dialog opens; only the label below is kept up to date.
    setText(Caption, Global::translate(leftOf(*m_order).empty() ? "open" : "spy_skill_continue"));
    // The callback shares the order and doesn't touch the dialog itself.
    keepFresh(Ref<Node>(part({ Left })), [order = m_order](Node& label) { as<Label>(&label)->setString(leftOf(*order)); });
}

MenuItem::Handler SpyPromptDialog::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &SpyPromptDialog::close } }, { "click_open", { this, &SpyPromptDialog::openSkill } } });
}

// The first match decides: the spy's own skills come before services, and in both the stronger one
// before the weaker. A related sid of 0 means that there is none.
SpyPromptDialog::Conflict SpyPromptDialog::findConflict() const
{
    const spySkill* skill = skillOf(*m_order, m_order->skill);
    if (!skill)
        return None;
    auto isSkillRunning = [this](int sid) {
        const spySkill* other = sid ? skillOf(*m_order, sid) : nullptr;
        return other && other->isWorking();
    };
    if (isSkillRunning(skill->getHighSkillSid()))
        return Stronger;
    if (isSkillRunning(skill->getLowSkillSid()))
        return Weaker;
    if (isServiceRunning(skill->getHighServiceSid()))
        return Stronger;
    return isServiceRunning(skill->getLowServiceSid()) ? Weaker : None;
}

// A stronger effect ends the attempt with a tip, while a weaker one only needs a second consent
// before sureOpenSkill() runs.
void SpyPromptDialog::openSkill()
{
    Conflict conflict = findConflict();
    if (conflict == None)
        return sureOpenSkill();
    if (conflict == Stronger)
        return showDialog("spy_have_highService_tip");
    PromptDialogLayer::ask(Global::translate("spy_have_lowService_tip"), "confirm", { this, &SpyPromptDialog::sureOpenSkill });
}

void SpyPromptDialog::sureOpenSkill()
{
    const spySkill* skill = skillOf(*m_order, m_order->skill);
    if (!skill || isClosing()) // the spy has meanwhile learnt another skill, or this is a second tap
        return close();
    // If the gems can't be spent, the dialog stays open and nothing is sent.
    if (!Cashier::maySpend(skill->getPrice()))
        return;
    make<SpyHandler>()->useSpyOneSkill(m_order->spyId, m_order->skill);
    close();
}
