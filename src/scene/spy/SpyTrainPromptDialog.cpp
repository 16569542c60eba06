/*
 * Asks whether a spy should begin a training, and passes the request on if the player agrees. The
 * order given to open is kept until then; its skill is the sid of a spyTrainInfo here. Both
 * answers close the dialog, but only sureTrain sends something.
 */
#include "scene/spy/SpyTrainPromptDialog.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "engine/draw/Sprite.h"
#include "game/guide/GuideTarget.h"
#include "game/spy/SpyHandler.h"
#include "sample/Factories.h"
#include "sample/spy/spyTrainInfo.h"
#include "scene/ColoredText.h"

using namespace engine;

namespace {

Delegating<SpyTrainPromptDialog> spyTrainPromptDialog("SpyTrainPromptDialog");

enum Part { Buttons = 1, Picture, Question = 10 }; // nodes of spyTrainPromptDialog.ccbi
constexpr int sureButton = 1;

} // namespace

void SpyTrainPromptDialog::open(Object* parameter)
{
    m_order = Ref<SpyOrder>(as<SpyOrder>(parameter));
    // Without an order or a known training the dialog is neither built nor shown, so sureTrain can
    // rely on m_order.
    const auto* training = m_order ? spySkillFactory::instance()->getSample<spyTrainInfo>(m_order->skill) : nullptr;
    if (!training || !init("spyTrainPromptDialog.ccbi"))
        return;
    part<Sprite>({ Picture })->setSpriteFrame(training->getImage());
    constexpr Color3 white { 255, 255, 255 };
    setColoredText(*part({ Question }), 22,
        { { Global::translate("spy_train_prompt_3"), white }, { Global::translate(training->getName()), Global::globalGreen },
            { Global::translate("spy_train_prompt_4"), white } });
    GuideTarget::name("spy_train_sure", *part({ Buttons, sureButton }));
    show(zOnTop());
}

MenuItem::Handler SpyTrainPromptDialog::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "close", { this, &SpyTrainPromptDialog::close } }, { "sureTrain", { this, &SpyTrainPromptDialog::sureTrain } } });
}

void SpyTrainPromptDialog::sureTrain()
{
    // A second tap while the dialog is closing would otherwise send the request twice.
    if (isClosing())
        return;
    make<SpyHandler>()->requestTraining(m_order->spyId, m_order->skill);
    close();
}
