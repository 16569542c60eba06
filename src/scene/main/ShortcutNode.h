#pragma once

#include "game/core/Tell.h"
#include "scene/GameScreen.h"

#include <string>

// A small entry of the main screen: an icon, often with a short text or a countdown, that keeps itself current and
// leads somewhere when it is tapped.
//
// Its layout document has a menu with tag 9. The menu's item 1 looks pressed during a tap; without an item, the whole
// node does.
class ShortcutNode : public GameScreen<engine::Node> {
public:
    explicit ShortcutNode(std::string name = {})
        : m_name(std::move(name))
    {
    }
    using Node::init;
    virtual bool init(const std::string& layout);
    void onEnter() override;

    // Called when the player taps the shortcut.
    virtual void link() { }
    // Shows what the player's state says now. Also called after a new login, which replaces that state.
    virtual void show() { }
    // Whether the event is a reason to call `show`. What changes the whole player or port is a reason for each shortcut anyway.
    virtual bool isConcernedBy(int /*event*/) const { return false; }
    void change(engine::Object* source, int code) override;

    void setEnable(bool enabled);
    const std::string& getName() const { return m_name; }
    void setCaption(const std::string& text);
    engine::Node* getRoot() const { return m_root.get(); }

    // Nodes that every shortcut's layout document has, or can have
    static constexpr int iconTag = 2, textTag = 3, textGroundTag = 5, menuTag = 9;
    static constexpr int itemTag = 1; // tag of the item in the menu

    // Dims and lights a node by turns, or ends that.
    static void pulse(engine::Node& node, bool isOn = true);

protected:
    // Writes the short text (label 3) on a background (node 5) of the text's size.
    void setText(const std::string& text);
    void setShown(int tag, bool isShown);
    // Turns the icon into a button of one picture that can carry a bubble, for nodes of the list at the left.
    void makeIconButton(const std::string& frame);
    void showBubble(bool isShown);

    // While the timer runs, onTimer is called each second.
    void startTimer();
    void stopTimer();
    virtual void onTimer() { }

private:
    std::string m_name;
    engine::Ref<engine::Node> m_root;
    engine::Ref<engine::Node> m_bubble;
};
