#pragma once

#include "engine/scene/Layer.h"
#include "engine/text/TextField.h"

// An area with a text field. A tap on it opens the keyboard, and a tap next to it closes the keyboard. If the keyboard
// would cover the area, its children move up.
class TextFieldEditBox : public engine::Layer, public engine::InputMethodDelegate {
public:
    static engine::Ref<TextFieldEditBox> create(engine::Point position, engine::Size size)
    {
        return engine::createNode<TextFieldEditBox>(position, size);
    }
    using Layer::init;
    bool init(engine::Point position, engine::Size size);

    int getValue() const { return m_value; }
    void setValue(int value) { m_value = value; }

    void onEnter() override;
    void keyboardWillShow(const engine::KeyboardNotification& notification) override;
    virtual void onClickTrackNode(bool isClicked);
    bool ccTouchBegan(engine::Touch& touch) override;
    void ccTouchEnded(engine::Touch& touch) override;

private:
    engine::Rect trackRect() const { return { m_trackNode->getPosition(), m_trackNode->getContentSize() }; }

    int m_value = 0;
    engine::Ref<engine::TextField> m_trackNode;
    engine::Point m_touchBeganPoint;
};
