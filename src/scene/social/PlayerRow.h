#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

// A player in a list: his head and name, a line about him, and buttons. A tap beside the buttons shows his card.
//   auto row = PlayerRow::create(one->getHeadSid(), one->getFrameSid(), one->getName(), Global::translate("comrade"));
//   row->addButton("ty_91.png", Global::translate("help"), [one] { make<SocialHandler>()->helpFriend(one); });
class PlayerRow : public engine::Node {
public:
    static engine::Ref<PlayerRow> create(int headSid, int frameSid, const std::string& name, const std::string& line = {})
    {
        return engine::createNode<PlayerRow>(headSid, frameSid, name, line);
    }
    using Node::init;
    bool init(int headSid, int frameSid, const std::string& name, const std::string& line);

    // Adds a button at the right. Each further button stands to the left of the one before.
    void addButton(const std::string& picture, const std::string& caption, std::function<void()> tapped, bool isEnabled = true);
    // Adds a button that is only a picture, with its caption below.
    void addIcon(const std::string& picture, const std::string& caption, std::function<void()> tapped, bool isEnabled = true);
    void setNameColor(engine::Color3 color);
    void setLine(const std::string& line, engine::Color3 color);
    // Leaves buttons out of the player's card, which are flags of PlayerMessageInfoScene::Button.
    void leaveOut(int cardButtons) { m_withoutButtons = cardButtons; }

private:
    void fitTexts();

    engine::Ref<engine::Node> m_root;
    float m_right = 590; // right edge of the room that the buttons leave to the texts
    int m_withoutButtons = 0;
};
