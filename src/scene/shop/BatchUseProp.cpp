/*
 * Opens a popup with a slider on which the player picks how many of one prop to use, from 1 up to
 * his stock or 100, whichever is less. The slider's button reaches PropRow::use() through an
 * adapter, and that function checks the stock and the player's level. The popup closes once a prop
 * has been used or the stock is gone; if only the player's data was replaced, it updates the count
 * and the slider's limit.
 */
#include "scene/shop/BatchUseProp.h"

#include "decor/SliderGetter.h"
#include "dialogs/OnTop.h"
#include "engine/draw/Sprite.h"
#include "game/login/LoginHandle.h"
#include "game/shop/PropHandler.h"
#include "sample/Factories.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "scene/shop/PropRow.h"

using namespace engine;

namespace {

// Nodes of batch_use_prop.ccbi
enum Part { Icon = 2, Name, Description, Owned, SliderPlace, Title = 13, Hint };

class UseAdapter : public SliderAdapter {
public:
    explicit UseAdapter(int sid)
        : m_sid(sid)
    {
    }
    // The slider works with floats; the cast drops the fraction, so 7.9 uses 7 props.
    void produce(Object*) override { PropRow::use(m_sid, static_cast<int>(getSlider()->getValue())); }

private:
    int m_sid;
};

} // namespace

void BatchUseProp::open(int sid)
{
    if (auto popup = createNode<BatchUseProp>(sid))
        popup->show(zOnTop(), Motion::Zoom);
}

bool BatchUseProp::init(int sid)
{
    // With no prop left the slider would have to run from 1 to 0, so init() fails before it loads
    // the layout.
    if (Global::player->getPropNum(sid) < 1 || !FormScreen::init("batch_use_prop.ccbi"))
        return false;
    m_sid = sid;
    constexpr float iconWidth = 92;
    const auto& prop = *PropFactory::instance()->getSample<Prop>(sid);
    auto* icon = root().getChildByTag<Sprite>(Icon);
    icon->setSpriteFrame(prop.getIcon());
    icon->setScale(iconWidth / std::max(icon->getContentSize().width, 1.f));
    setText({ Name }, Global::translate(prop.getName()));
    setText({ Description }, Global::translate(prop.getDescription()));
    setText({ Title }, Global::translate("batch_use"));
    auto adapter = make<UseAdapter>(sid);
    Ref<Node> amount = SliderGetter::creatSlider(adapter, "sliderBorder.ccbi", "ty_29.png", "ty_hua_dong_tiao.png", "use");
    amount->setPosition(root().getChildByTag(SliderPlace)->getPosition());
    root().addChild(amount);
    m_amount = Ref<ControlSlider>(adapter->getSlider());
    m_amount->setMinimumValue(1);
    // Needs m_sid and m_amount, and sets the maximum that the next line reads: with 250 props the
    // slider starts at 100, with 7 at 7.
    showCount();
    m_amount->setValue(m_amount->getMaximumValue());
    return true;
}

void BatchUseProp::showCount()
{
    const int count = Global::player->getPropNum(m_sid);
    setText({ Owned }, Global::translate("propHave") + std::to_string(count));
    setText({ Hint }, count > most ? Global::translate("use_Number_most", most) : Global::translate("use_Number"));
    m_amount->setMaximumValue(static_cast<float>(std::min(count, most)));
}

void BatchUseProp::change(Object*, int code)
{
    const bool isReplaced = code == LoginHandle::eventPlayerReplaced;
    if (code == PropHandler::eventUsed || (isReplaced && Global::player->getPropNum(m_sid) < 1))
        close();
    else if (isReplaced)
        showCount();
}
