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

// What the panel for choosing an amount does (SliderGetter makes the panel). The slider, "-", "+" and the
// keyboard behind the number all set one value.
//
// A screen derives its own: produce is its action button, flush brings its labels up to date.
class SliderAdapter : public engine::Object, public engine::SelectorResolver, public TextInputDelegate, public client::ChangeListener {
public:
    static constexpr int eventPayable = 2945; // a Bool, and the screen that it is meant for; also UsePropBorder::eventClosed

    static engine::Ref<SliderAdapter> create(const engine::Ref<engine::Object>& target);
    SliderAdapter();

    // What the panel is about; may be null.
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
    engine::Weak<TextInputBox> m_numberBox; // from the first tap on the number
    engine::Weak<SliderAdapterListener> m_listener;
};
