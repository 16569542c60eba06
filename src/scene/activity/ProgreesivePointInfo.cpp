/*
 * Shows one point of the progressive activity with its task, its reward and a single button. Only
 * the sid is kept; the point and its state are looked up anew whenever the button is drawn or
 * pressed, so they follow the activity's manager. The button leads to the task or claims the
 * reward, and events redraw it while the popup is open. If the manager or the point can't be
 * found, init fails, and a later redraw closes the popup.
 */
#include "scene/activity/ProgreesivePointInfo.h"

#include "decor/GraySprite.h"
#include "dialogs/AwardPane.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/ActivityPort.h"
#include "game/activity/ProgreesiveHandler.h"
#include "game/activity/ProgreesivePromotionsManager.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "sample/Factories.h"
#include "sample/prop/AwardObjBag.h"
#include "scene/ShowTips.h"

#include <algorithm>

using namespace engine;

namespace {

using Steps = ProgreesivePromotionsManager;

// Nodes of progreesivePointInfo.ccbi
enum Part { Title = 1, Name, Text, Caption, Awards, ButtonCaption, Buttons, Time, Picture, AwardText = 13 };

const char* captionOf(Steps::State state)
{
    switch (state) {
    case Steps::ToDo:
        return "jump_to";
    case Steps::Done:
        return "getAward";
    case Steps::Claimed:
        return "dailyScene_Button";
    // Every state other than the three above counts as not yet open.
    default:
        return "steps_not_yet";
    }
}

} // namespace

bool ProgreesivePointInfo::init(int sid)
{
    // Must be set before flushButton, which looks the point up by it.
    m_sid = sid;
    const auto* steps = ActivityManager::find<Steps>();
    const Ref<ProgreesivePoint> point = steps ? steps->createProgreesivePoint(sid) : nullptr;
    if (!point || !PopupScreen::init("progreesivePointInfo.ccbi"))
        return false;
    setText(Title, Global::translate("efficient_promotions_name_35"));
    setText(Name, Global::translate(point->getName()));
    setText(Text, Global::translate(point->getDes()));
    setText(Time, Global::translate(point->getTimePoint()));
    setText(Caption, Global::translate("crossServer_award_border_awardPage"));
    part<Sprite>({ Picture })->setSpriteFrame("step_" + std::to_string(sid) + ".png");
    // Set once here, because flushButton replaces only the normal and the selected image.
    part<MenuItemSprite>({ Buttons, 1 })->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_40.png"));
    showAwards(point->getAwardBigSid());
    flushButton();
    return true;
}

void ProgreesivePointInfo::showAwards(int sid)
{
    constexpr std::size_t most = 2;
    auto* bag = PropFactory::instance()->getSample<AwardObjBag>(sid);
    // If the sid names no bag of awards, a text with the sid in its key describes the reward
    // instead.
    if (!bag)
        return setText(AwardText, Global::translate("award_des_" + std::to_string(sid)));
    Node* place = part({ Awards });
    float top = place->getContentSize().height;
    const auto& awards = bag->getAwardArray();
    for (std::size_t i = 0; i < std::min(awards.size(), most); ++i) {
        Ref<Node> row = AwardPane::createRow(awards[i]);
        // Rows are centred and stacked from the top. In a place 100 high, two rows of 40 stand at
        // 60 and at 14, with 6 between them. Further awards are left out.
        top -= row->getContentSize().height;
        row->setPosition((place->getContentSize().width - row->getContentSize().width) / 2, top);
        place->addChild(row);
        ShowTips::attach(*row, awards[i]);
        top -= 6;
    }
}

void ProgreesivePointInfo::flushButton()
{
    const auto* steps = ActivityManager::find<Steps>();
    const Ref<ProgreesivePoint> point = steps ? steps->createProgreesivePoint(m_sid) : nullptr;
    if (!point)
        return close();
    const Steps::State state = steps->stateOf(*point);
    setText(ButtonCaption, Global::translate(captionOf(state)));
    const bool isDone = state == Steps::Done;
    auto* button = part<MenuItemSprite>({ Buttons, 1 });
    button->setNormalImage(Sprite::createWithSpriteFrameName(isDone ? "ty_46.png" : "ty_40.png"));
    button->setSelectedImage(Sprite::createWithSpriteFrameName(isDone ? "ty_47.png" : "ty_41.png"));
    // Only a task to do or a reward to claim can be pressed; in other states the grey image shows.
    button->setEnabled(isDone || state == Steps::ToDo);
}

MenuItem::Handler ProgreesivePointInfo::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "closeInfoTips", { this, &ProgreesivePointInfo::close } },
            { "clickInfoButton", { this, &ProgreesivePointInfo::clickInfoButton } } });
}

void ProgreesivePointInfo::clickInfoButton()
{
    const auto* steps = ActivityManager::find<Steps>();
    const Ref<ProgreesivePoint> point = steps ? steps->createProgreesivePoint(m_sid) : nullptr;
    // The state is checked again, since it may have changed after the button was drawn. If neither
    // case fits any more, the press only closes the popup.
    if (point && steps->stateOf(*point) == Steps::ToDo)
        steps->jumpTo(m_sid);
    else if (point && steps->stateOf(*point) == Steps::Done)
        make<ProgreesiveHandler>()->getProgreesiveActivityAward(m_sid);
    close();
}

void ProgreesivePointInfo::change(Object*, int code)
{
    // Progress or a replaced player can change the point's state, so caption, images and lock are
    // set anew.
    if (code == ActivityPort::eventProgressive || code == LoginHandle::eventPlayerReplaced)
        flushButton();
}
