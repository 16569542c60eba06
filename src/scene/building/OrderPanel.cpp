/*
 * Builds the panel from three blocks, with the chooser at the bottom, the costs above it and the
 * description on top. If several pieces can be ordered, the chooser is a slider, whose adapter
 * reads the count, shows the time and passes the order on. Otherwise it is a plain button that
 * orders one piece. The slider gets its range and value last, when the costs already listen to it.
 */
#include "scene/building/OrderPanel.h"

#include "decor/SliderGetter.h"
#include "engine/draw/NineSlice.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "scene/building/ResourceBorder.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

enum Part { Caption, ButtonMenu }; // nodes of orderButton.ccbi

// Copies both functions out of the panel, since an OrderPanel may be a temporary that is gone long
// before the player moves the slider.
class OrderSlider : public SliderAdapter {
public:
    explicit OrderSlider(const OrderPanel& panel)
        : m_order(panel.order)
        , m_time(panel.time)
    {
    }
    void produce(Object*) override
    {
        // A count of 0 orders nothing.
        if (int count = getCount(); count > 0)
            m_order(count);
    }
    // Without a function for the time the label stays empty.
    void flush() override { SliderGetter::getTimeLabel(getSlider())->setString(m_time ? m_time(getCount()) : ""); }

private:
    // The slider's value can lie between two whole numbers; the fraction is cut off, so 3.7 means
    // 3 pieces.
    int getCount() const { return static_cast<int>(getSlider()->getValue()); }

    std::function<void(int)> m_order;
    std::function<std::string(int)> m_time;
};

} // namespace

Ref<Node> OrderPanel::make() const
{
    Ref<Node> chooser;
    Ref<OrderSlider> adapter;
    MenuItem* button = nullptr;
    if (most > 1) {
        adapter = engine::make<OrderSlider>(*this);
        adapter->init(product);
        chooser = SliderGetter::creatSlider(adapter, "sliderBorder.ccbi", "ty_29.png", "ty_hua_dong_tiao.png", action);
        button = SliderGetter::getSliderButton(adapter->getSlider());
    } else {
        chooser = LayoutReader::read("orderButton.ccbi").root;
        setLabel(*chooser, Caption, Global::translate(action));
        button = chooser->getChildByPath<MenuItem>({ ButtonMenu, 1 });
        // Copies the function, because this handler also outlives the panel description.
        button->setHandler([order = order](Object*) { order(1); });
    }
    auto costs = ResourceBorder::create(product, button);

    constexpr float gap = 12;
    float chooserHeight = chooser->getContentSize().height;
    float costsHeight = costs->getContentSize().height;
    float textHeight = description ? description->getContentSize().height : 0;
    auto panel = Node::create();
    // The gaps lie below the chooser, on both sides of the costs and above the description. With
    // heights of 100, 200 and 50 the blocks begin at 12, 124 and 336, and the panel is 398 high.
    // Without a description, the last two gaps both stay above the costs.
    panel->setContentSize(listWidth, chooserHeight + costsHeight + textHeight + 4 * gap);
    auto ground = NineSlice::createWithSpriteFrameName("ty_82.png");
    ground->setContentSize(panel->getContentSize());
    ground->setAnchorPoint(0, 0);
    // Drawn behind the other parts because of its negative order.
    panel->addChild(ground, -1);
    chooser->setPosition((panel->getContentSize().width - chooser->getContentSize().width) / 2, gap);
    panel->addChild(chooser);
    costs->setPosition(0, chooserHeight + 2 * gap);
    panel->addChild(costs);
    if (description) {
        description->setAnchorPoint(0, 0);
        description->setPosition(33, chooserHeight + costsHeight + 3 * gap);
        panel->addChild(description);
    }
    // The plain button needs no range or first value.
    if (!adapter)
        return panel;
    // The costs are joined to the adapter before the value is set, so that they can follow it from
    // the start.
    adapter->setAdapterListener(costs.get());
    adapter->getSlider()->setMinimumValue(1);
    adapter->getSlider()->setMaximumValue(static_cast<float>(most));
    // Comes after the limits, since a slider keeps its value between them.
    adapter->getSlider()->setValue(static_cast<float>(chosen));
    adapter->flush();
    return panel;
}
