#pragma once

#include "decor/TextInputBox.h"
#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"

#include <string>

// A panel on which the player types something. What covers it takes every touch, so its boxes can stay where they are.
class FormScreen : public GameScreen<>, public engine::SelectorResolver {
public:
    enum class Motion { Slide, Zoom };

    // Above the running scene. It leaves as it has come.
    void show(int zOrder, Motion motion = Motion::Slide);
    void close();
    void keyBackSingleClicked() override { close(); }
    // As large as the place
    static engine::Ref<TextInputBox> addBoxTo(engine::Node& place, int characters, int layoutMode = TextInputBox::singleLine);

protected:
    bool init(const std::string& layout);
    engine::Node& root() const { return *m_root; }
    void setText(std::initializer_list<int> path, const std::string& text);
    void setShown(std::initializer_list<int> path, bool isShown);
    // In the place of the layout's node with that tag.
    engine::Ref<TextInputBox> addBox(std::initializer_list<int> place, int characters, bool isPassword);

    // False, and the player is told why, where the text isn't an address.
    static bool checkAddress(const std::string& address, const char* wrong);
    // The same where the password has another length or was repeated differently.
    static bool checkPassword(const std::string& password, const std::string& repeated, const char* wrongLength);

private:
    engine::Ref<engine::Node> m_root;
    Motion m_motion = Motion::Slide;
    bool m_isClosing = false;
};
