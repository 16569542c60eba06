#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

// A player in a list: his head and name, a line about him, and buttons.
//   auto row = PlayerRow::create(one->getHeadSid(), one->getFrameSid(), one->getName(), Global::translate("comrade"));
//   row->addButton("ty_91.png", Global::translate("help"), [one] { make<SocialHandler>()->helpFriend(one); });
// A tap beside them shows his card.
class PlayerRow : public engine::Node {
public:
    static engine::Ref<PlayerRow> create(int headSid, int frameSid, const std::string& name, const std::string& line = {})
    {
        return engine::createNode<PlayerRow>(headSid, frameSid, name, line);
    }
    using Node::init;
    bool init(int headSid, int frameSid, const std::string& name, const std::string& line);

    // The next one stands to the left.
    void addButton(const std::string& picture, const std::string& caption, std::function<void()> tapped, bool isEnabled = true);
    // A button that is a sign, with its word below it
    void addIcon(const std::string& picture, const std::string& caption, std::function<void()> tapped, bool isEnabled = true);
    void setNameColor(engine::Color3 color);
    void setLine(const std::string& line, engine::Color3 color);
    // What the card leaves out, by PlayerMessageInfoScene::Button
    void leaveOut(int cardButtons) { m_withoutButtons = cardButtons; }

private:
    void fitTexts();

    engine::Ref<engine::Node> m_root;
    float m_right = 590; // up to where there is room
    int m_withoutButtons = 0;
};
