#pragma once

#include "decor/TextInputBox.h"

#include <cstdlib>

// A field for a column or a row of the world map, from 1 to 600. If the player closes the keyboard without a number,
// the field shows the former number again.
class CoordinateField : public engine::Node, public TextInputDelegate {
public:
    static engine::Ref<CoordinateField> create(engine::Size size, int fontSize, const engine::Ref<engine::NineSlice>& background = nullptr)
    {
        return engine::createNode<CoordinateField>(size, fontSize, background);
    }
    using Node::init;
    bool init(engine::Size size, int fontSize, const engine::Ref<engine::NineSlice>& background);

    int getNumber() const; // 0 if the field is empty
    // The last number, also while the open keyboard has emptied the field; 0 if the player has deleted the number.
    int getLast() const { return std::atoi(m_last.c_str()); }
    void setNumber(int number) { m_box->setInputText(std::to_string(number)); }
    // Shows the coordinate that is in view, unless the player has typed another.
    void follow(int number);
    void openIME() { m_box->openIME(); }
    TextInputBox* getBox() const { return m_box.get(); }

    void OpenImeCallBack(TextInputBox* box) override;
    void changeSlidere(TextInputBox* box) override;
    void CloseImeCallBack(TextInputBox* box) override;

private:
    engine::Ref<TextInputBox> m_box;
    std::string m_last;
    std::string m_before; // the field's text before the keyboard opened
    bool m_isOpen = false;
    bool m_isTyped = false;
};
