#pragma once

#include "client/ChangeListener.h"
#include "decor/ControlSlider.h"
#include "decor/TextInputBox.h"
#include "engine/layout/SelectorResolver.h"
#include "engine/text/Label.h"

class SliderAdapterListener {
public:
    virtual ~SliderAdapterListener() = default;
    virtual void sliderValueChange(int value) = 0;
};

// The logic of a panel on which players choose an amount; SliderGetter makes the panel. The slider, the buttons "-" and
// "+" and the keyboard all change the same value.
//
// Screens derive a class from it: produce() is called by the action button, and flush() updates the screen's labels.
class SliderAdapter : public engine::Object, public engine::SelectorResolver, public TextInputDelegate, public client::ChangeListener {
public:
    // Tells the adapter whose listener is the second object to enable the action button, or, with a false Bool, to disable it.
    // UsePropBorder::eventClosed has the same number.
    static constexpr int eventPayable = 2945;

    static engine::Ref<SliderAdapter> create(const engine::Ref<engine::Object>& target);
    SliderAdapter();

    // The target is what the panel is about, such as a prop. It may be null.
    virtual void init(const engine::Ref<engine::Object>& target) { m_target = target; }
    void setSlider(const engine::Ref<ControlSlider>& slider) { m_slider = slider; }
    ControlSlider* getSlider() const { return m_slider.get(); }
    void setAdapterListener(SliderAdapterListener* listener) { m_listener = listener; }
    SliderAdapterListener* getAdapterListener() const { return m_listener.get(); }

    virtual void decrease(engine::Object* sender);
    virtual void increase(engine::Object* sender);
    virtual void produce(engine::Object*) { }
    virtual void flush() { }
    virtual void sliderChange(engine::Object* sender, engine::ControlEvent event);
    virtual void addEditBox(engine::Object* sender);

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void changeSlidere(TextInputBox* box) override;
    void OpenImeCallBack(TextInputBox* box) override;
    void CloseImeCallBack(TextInputBox* box) override;
    void changeOO(engine::Object* source, int code, engine::Object* payable, engine::Object* screen) override;

protected:
    engine::Object* getTarget() const { return m_target.get(); }

private:
    void endHold();
    void makeNumberBox();
    void showNumber(const std::string& number);
    void clearNumber();

    engine::Ref<engine::Object> m_target;
    engine::Ref<ControlSlider> m_slider;
    engine::Weak<TextInputBox> m_numberBox; // invisible; made when the player first taps the number
    engine::Weak<SliderAdapterListener> m_listener;
};
