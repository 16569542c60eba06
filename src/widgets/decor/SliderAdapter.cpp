/*
 * Holds the chosen amount in one place, the slider's value. The buttons and the keyboard callbacks
 * write it with setValue; sliderChange, the handler of the slider's ValueChanged event, passes it
 * on to the number label, flush(), the listener and the two buttons. setSlider has to be called
 * before any of these run, since they use m_slider without a null check.
 */
#include "decor/SliderAdapter.h"

#include "client/ChangeListenerList.h"
#include "decor/SliderGetter.h"

#include <cstdlib>

using namespace engine;

namespace {

constexpr int numberBoxWidth = 153;
constexpr int numberBoxHeight = 36;
constexpr int numberFontSize = 28;

// Text that doesn't begin with a number gives 0. A number too large for the type gives its
// greatest value, which changeSlidere then cuts to the slider's maximum.
long long numberIn(const std::string& text) { return std::strtoll(text.c_str(), nullptr, 10); }

// An invisible text box, which only receives the keyboard's input: the number appears in the panel's own label. The
// number's button opens the keyboard, and not a finger that is lifted here after it has scrolled a list.
class NumberBox : public TextInputBox {
    void tapped(bool inside) override
    {
        if (!inside)
            closeKeyboard();
    }
};

} // namespace

Ref<SliderAdapter> SliderAdapter::create(const Ref<Object>& target)
{
    auto adapter = make<SliderAdapter>();
    adapter->init(target);
    return adapter;
}

SliderAdapter::SliderAdapter() { client::eventBus().addListener(this); }

MenuItem::Handler SliderAdapter::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "decrease", { this, &SliderAdapter::decrease } }, { "increase", { this, &SliderAdapter::increase } },
            { "produce", { this, &SliderAdapter::produce } }, { "addEditBox", { this, &SliderAdapter::addEditBox } } });
}

void SliderAdapter::increase(Object*)
{
    float value = m_slider->getValue();
    if (value >= m_slider->getMaximumValue())
        return endHold();
    m_slider->setValue(value + 1);
}

void SliderAdapter::decrease(Object*)
{
    float value = m_slider->getValue();
    // With a minimum of 0 the button still stops at 1: 2 becomes 1, but 1 stays and the press is
    // ended.
    if (value <= std::max(m_slider->getMinimumValue(), 1.f))
        return endHold();
    m_slider->setValue(value - 1);
}

void SliderAdapter::endHold()
{
    if (ContinuousMenu* buttons = SliderGetter::getButtons(m_slider.get()))
        buttons->cancelPress();
}

void SliderAdapter::sliderChange(Object* sender, ControlEvent event)
{
    if (event != ControlEvent::ValueChanged || sender != m_slider.get())
        return;
    int value = static_cast<int>(m_slider->getValue());
    showNumber(std::to_string(value));
    flush();
    if (Ref<SliderAdapterListener> listener = m_listener.lock())
        listener->sliderValueChange(value);
    // The label and the listener get the value without its fraction, but the buttons go by the
    // value itself: at 0.4 with a minimum of 0, the label shows 0 and "-" stays enabled.
    SliderGetter::setdecreaseSliderEnable(m_slider.get(), m_slider->getValue() > m_slider->getMinimumValue());
    SliderGetter::setincreaseSliderEnable(m_slider.get(), m_slider->getValue() < m_slider->getMaximumValue());
}

void SliderAdapter::changeOO(Object*, int code, Object* payable, Object* screen)
{
    // Another event has the same number, so the type of payable is checked, too. Without the test
    // of m_listener, a screen that is no listener would match a missing listener, as both pointers
    // are null.
    const Bool* isPayable = as<Bool>(payable);
    if (code != eventPayable || !isPayable || !m_listener || dynamic_cast<SliderAdapterListener*>(screen) != m_listener.get())
        return;
    SliderGetter::setSliderButtonEnable(m_slider.get(), isPayable->value);
}

void SliderAdapter::showNumber(const std::string& number)
{
    if (Label* label = SliderGetter::getNumLabel(m_slider.get()))
        label->setString(number);
}

void SliderAdapter::clearNumber()
{
    // The value is set first, because sliderChange writes "1" to the label when it handles the
    // change, and the label has to end up empty.
    m_slider->setValue(1);
    showNumber("");
}

void SliderAdapter::makeNumberBox()
{
    auto box = createNode<NumberBox>(numberBoxWidth, numberBoxHeight, TextInputBox::singleLine, nullptr, numberFontSize, true, 0.f);
    box->setAnchorPoint(0, 0);
    box->setInsetRatio(0);
    box->setInputDelegate(this);
    box->setInputMode(TextInputBox::InputMode::Number);
    box->getMultipTextbox()->setVisible(false);
    m_slider->getParent()->addChild(box);
    m_numberBox = box.get();
}

void SliderAdapter::addEditBox(Object* sender)
{
    if (!m_numberBox)
        makeNumberBox();
    if (auto* button = as<Node>(sender))
        m_numberBox->setPosition(button->getPosition());
    OpenImeCallBack(m_numberBox.get()); // the box itself calls this only if the keyboard isn't open yet
    m_numberBox->openIME();
}

void SliderAdapter::OpenImeCallBack(TextInputBox* box)
{
    box->clearInput();
    clearNumber();
}

void SliderAdapter::changeSlidere(TextInputBox* box)
{
    // With a maximum of 50, "73" becomes 50 in the box, too, while "" and "-3" set the value to 1
    // and empty the label. "0" is passed on to the slider as it is; CloseImeCallBack raises it to
    // 1.
    std::string text = box->getInputText();
    long long number = numberIn(text);
    if (text.empty() || number < 0)
        return clearNumber();
    auto maximum = static_cast<long long>(m_slider->getMaximumValue());
    if (number > maximum) {
        number = maximum;
        box->setInputText(std::to_string(number));
    }
    m_slider->setValue(static_cast<float>(number));
    showNumber(std::to_string(number));
}

void SliderAdapter::CloseImeCallBack(TextInputBox*)
{
    if (m_slider->getValue() < 1) // back to 1, the least that can be ordered
        m_slider->setValue(1);
    // Needed even if the value is 1 already: clearNumber leaves the label empty at that value.
    showNumber(std::to_string(static_cast<int>(m_slider->getValue())));
}
