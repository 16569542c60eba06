#pragma once

#include "client/ChangeListener.h"
#include "dialogs/CustomLayer.h"
#include "dialogs/ZOrder.h"
#include "engine/base/Callback.h"
#include "engine/widget/MenuItem.h"

#include <string>
#include <vector>

namespace engine {
class Label;
}

// The caption and the action of a dialog's button. An empty text stands for the usual caption of a left or right button; the
// handler gets the parameter.
struct DialogButton {
    std::string text;
    engine::Callback<engine::Object*> handler;
    engine::Ref<engine::Object> parameter;
};

// The base of all dialogs: a frame that grows with its text, a title, buttons at the bottom and check boxes above them. While a
// dialog is open, it takes every touch.
class DialogBase : public CustomLayer, public client::ChangeListener {
public:
    static constexpr int eventCloseDialogs = 0; // closes the open dialogs that hear it

    // Opens the dialog on the running scene, above everything else.
    void show(int zOrder = ZOrder::dialogs);
    // An empty title stands for the usual one.
    void setTitle(const std::string& title);
    // "#n" in the text begins a new line.
    void setContent(const std::string& text);
    float getContentHeight() const;
    void close() { removeFromParent(); }
    void keyBackSingleClicked() override { close(); }
    bool isModal() const override { return true; }
    // A notice with one button stays open until the player has read it.
    bool endWithScreen() override;
    engine::Node* getRootNode() const { return m_root.get(); }

    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(engine::Touch& touch) override;
    void ccTouchMoved(engine::Touch& touch) override;
    void ccTouchEnded(engine::Touch& touch) override;
    void ccTouchCancelled(engine::Touch& touch) override;

protected:
    enum Side { Left, Right };

    bool init() override;
    // Puts the text into its second label, which leaves room for a title.
    void lowerText();
    void setButton(Side side, const std::string& text, engine::MenuItem::Handler handler);
    // Removes the right button and moves the left one to the middle.
    void keepOneButton();
    void showBox(int tag, const std::string& text, engine::MenuItem::Handler handler);
    // Shows a check box at the left, with room for a long text.
    void showSingleBox(int tag, const std::string& text, engine::MenuItem::Handler handler);
    bool isTicked(int box) const;
    void setTicked(int box, bool ticked);
    void setAutoFitHight();

private:
    engine::MenuItem* itemForTouch(const engine::Touch& touch) const;
    engine::MenuItem* buttonOf(Side side) const;
    engine::Label* contentLabel() const;
    // Ends the press of a button. Returns the button that was under the finger.
    engine::Ref<engine::MenuItem> letGo(const engine::Touch& touch);

    engine::Ref<engine::Node> m_root;
    std::vector<engine::Ref<engine::MenuItem>> m_items;
    engine::Ref<engine::MenuItem> m_pressed;
    // The touch that the dialog follows: it has come down on a button. If it slides off the buttons, a new one can replace it.
    engine::Ref<engine::Touch> m_touch;
    bool m_hasBoxes = false;
};
