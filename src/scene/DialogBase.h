#pragma once

#include "client/ChangeListener.h"
#include "engine/base/Callback.h"
#include "engine/widget/MenuItem.h"
#include "scene/CustomLayer.h"

#include <string>
#include <vector>

namespace engine {
class Label;
}

// What a button of a dialog says and does. Without a text it says what buttons of its side usually say; the
// handler gets the parameter.
struct DialogButton {
    std::string text;
    engine::Callback<engine::Object*> handler;
    engine::Ref<engine::Object> parameter;
};

// What dialogs have in common: a frame that grows with its text, a title, buttons at the bottom and check
// boxes above them. While one is up it takes every touch.
class DialogBase : public CustomLayer, public client::ChangeListener {
public:
    static constexpr int eventCloseDialogs = 0; // on the global event bus
    static constexpr int zOrder = 99999;

    // On the running scene, above all else.
    void show(int zOrder = DialogBase::zOrder);
    // Without a text it is the usual one.
    void setTitle(const std::string& title);
    // "#n" begins a new line.
    void setContent(const std::string& text);
    float getContentHeight() const;
    void close() { removeFromParent(); }
    void keyBackSingleClicked() override { close(); }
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
    // The text moves from its usual label to the lower one, which leaves room for a title.
    void lowerText();
    void setButton(Side side, const std::string& text, engine::MenuItem::Handler handler);
    // Leaves the left button alone, in the middle.
    void keepOneButton();
    void showBox(int tag, const std::string& text, engine::MenuItem::Handler handler);
    // In line with the left button, with room for a long text
    void showSingleBox(int tag, const std::string& text, engine::MenuItem::Handler handler);
    bool isTicked(int box) const;
    void setTicked(int box, bool ticked);
    // Fits the frame to the texts.
    void setAutoFitHight();

private:
    engine::MenuItem* itemForTouch(const engine::Touch& touch) const;
    engine::MenuItem* buttonOf(Side side) const;
    engine::Label* contentLabel() const;
    // Ends the press. Returns the item that was under the finger.
    engine::Ref<engine::MenuItem> letGo(const engine::Touch& touch);

    engine::Ref<engine::Node> m_root;
    std::vector<engine::Ref<engine::MenuItem>> m_items;
    engine::Ref<engine::MenuItem> m_pressed;
    engine::Ref<engine::Touch> m_touch; // the one that counts: on no item, it gives way to the next one
    bool m_hasBoxes = false;
};
