#pragma once

#include "decor/TextInputBox.h"

#include <cstdlib>

// Where players type a column or a row of the world map, from 1 to 600. What stays there is the last one that was typed,
// or else the one before.
class CoordinateField : public engine::Node, public TextInputDelegate {
public:
    static engine::Ref<CoordinateField> create(engine::Size size, int fontSize, const engine::Ref<engine::NineSlice>& background = nullptr)
    {
        return engine::createNode<CoordinateField>(size, fontSize, background);
    }
    using Node::init;
    bool init(engine::Size size, int fontSize, const engine::Ref<engine::NineSlice>& background);

    int getNumber() const; // 0 while it is empty
    // Also where the keyboard has just emptied the field; 0 where the player has
    int getLast() const { return std::atoi(m_last.c_str()); }
    void setNumber(int number) { m_box->setInputText(std::to_string(number)); }
    // The place that is in view, until somebody types another
    void follow(int number);
    void openIME() { m_box->openIME(); }
    TextInputBox* getBox() const { return m_box.get(); }

    void OpenImeCallBack(TextInputBox* box) override;
    void changeSlidere(TextInputBox* box) override;
    void CloseImeCallBack(TextInputBox* box) override;

private:
    engine::Ref<TextInputBox> m_box;
    std::string m_last;
    std::string m_before; // the keyboard opened
    bool m_isOpen = false;
    bool m_isTyped = false;
};
