/*
 * Builds a popup for a title won or for a notice about an ended one, and holds it back while a
 * battle is on. init fills in the texts and then decides whether the popup starts out visible. If
 * not, either the end of a battle or a timer brings it up through appear. A battle that starts
 * later hides it again until FightScene reports that it has closed.
 */
#include "scene/social/TittleSystemPrompt.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/ZOrder.h"
#include "engine/base/Format.h"
#include "engine/base/Values.h"
#include "engine/draw/Sprite.h"
#include "game/core/Global.h"
#include "game/social/TittleSystemManager.h"
#include "scene/battle/FightScene.h"
#include "scene/social/TittleSystemScene.h"
#include "ui/GuideLayer.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<TittleSystemPrompt> tittleSystemPrompt("TittleSystemPrompt");

constexpr float secondsToBattle = 3;
enum Part { Caption = 1, Text, Name, TwoButtons, OneButton, Medal }; // nodes of tittle_system_prompt.ccbi
enum ButtonCaption { FirstCaption = 2, SecondCaption };

} // namespace

void TittleSystemPrompt::open(Object* news)
{
    // For a title that was won, news is no Integer and the value Ended is passed just to fill the
    // parameter. init looks at won first.
    const auto* notice = as<Integer>(news);
    if (init(as<TittleInfo>(news), notice ? notice->value : TittleSystemManager::Ended))
        show(ZOrder::dialogs - 1);
}

bool TittleSystemPrompt::init(const TittleInfo* won, int notice)
{
    if (!PopupScreen::init("tittle_system_prompt.ccbi"))
        return false;
    setText(Caption, Global::translate("dialog_title_prompt"));
    const bool leadsToTitles = won && !GuideLayer::isOnStage(); // a tutorial would take the taps on that screen
    // The layout holds both sets of buttons and one is hidden. A title won outside a tutorial gets
    // the pair that can lead to the title screen, and the other cases get the single button.
    setShown({ leadsToTitles ? OneButton : TwoButtons }, false);
    setLabel(*m_root, { OneButton, FirstCaption }, Global::translate("tittle_system_prompt_know"));
    setLabel(*m_root, { TwoButtons, FirstCaption }, Global::translate("tittle_system_prompt_setting"));
    setLabel(*m_root, { TwoButtons, SecondCaption }, Global::translate("tittle_system_prompt_know"));
    const TittleInfo* title = won ? won : TittleSystemManager::instance().getEnded(static_cast<TittleSystemManager::Notice>(notice));
    // The manager may have no title for the notice. The name then stays as the layout has it,
    // while the text is still set.
    if (title) {
        setText(Name, Global::translate(title->getTittleName()));
        TittleSystemScene::setTittleLabelColor(*part<Label>({ Name }), title->getQuality());
    }
    if (won) {
        setText(Text, Global::translate("tittle_system_prompt_tip_3"));
        part<Sprite>({ Medal })->setSpriteFrame(formatText("tittle_medal_%d.png", won->getQuality()));
    } else {
        setText(
            Text, Global::translate(notice == TittleSystemManager::Ended ? "tittle_system_prompt_tip_1" : "tittle_system_prompt_tip_2"));
    }
    setVisible(!Global::isFighting && !(won && won->getIsDelayVisitble()));
    // The timer also runs when a battle is the reason for hiding. If the battle is still on after
    // 3 seconds, showInPeace does nothing and eventClosed shows the popup later.
    if (!isVisible()) // no battle follows a title that was won in a sweep, so the title shows after a while
        scheduleOnce(&TittleSystemPrompt::showInPeace, secondsToBattle);
    return true;
}

MenuItem::Handler TittleSystemPrompt::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &TittleSystemPrompt::close } },
            { "openTittleSystemScene", { this, &TittleSystemPrompt::openTittleSystemScene } } });
}

void TittleSystemPrompt::openTittleSystemScene()
{
    // The title screen is opened from the callback of closeThen, so that the popup is closed
    // first.
    closeThen([] { openScreen("TittleSystemScene"); });
}

void TittleSystemPrompt::change(Object*, int code)
{
    if (code == FightScene::eventShown)
        setVisible(false);
    if (code == FightScene::eventClosed)
        appear();
}

void TittleSystemPrompt::showInPeace()
{
    if (!Global::isFighting)
        appear();
}

void TittleSystemPrompt::appear()
{
    // The timer and the end of a battle can both lead here. The second call must not play the zoom
    // again on a popup that is already showing.
    if (isVisible())
        return;
    setVisible(true);
    NodeTranslator::transZoomIn(m_root.get());
}
