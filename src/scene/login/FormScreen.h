#pragma once

#include "decor/TextInputBox.h"
#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"

#include <source_location>
#include <string>

// A panel from a layout document, with text boxes if the player has to type something.
class FormScreen : public GameScreen<>, public engine::SelectorResolver {
public:
    enum class Motion { Slide, Zoom };

    // Opens the panel above the running scene. `close` moves it out the same way.
    void show(int zOrder, Motion motion = Motion::Slide);
    void close();
    void keyBackSingleClicked() override { close(); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    // Adds a text box that is as large as its place.
    static engine::Ref<TextInputBox> addBoxTo(engine::Node& place, int characters, int layoutMode = TextInputBox::singleLine);

protected:
    using GameScreen::init;
    bool init(const std::string& layout);
    engine::Node& root() const { return *m_root; }
    void setText(std::initializer_list<int> path, const std::string& text, std::source_location where = std::source_location::current());
    void setShown(std::initializer_list<int> path, bool isShown);
    // Adds a text box to the layout's node at this path of tags.
    engine::Ref<TextInputBox> addBox(std::initializer_list<int> place, int characters, bool isPassword);

    // If the text isn't an address, tells the player so and returns false.
    static bool checkAddress(const std::string& address, const char* wrong, const char* title = "dialog_title_prompt");
    // If the password is too short or too long, or was repeated differently, tells the player so and returns false.
    static bool checkPassword(const std::string& password, const std::string& repeated, const char* wrongLength);

private:
    engine::Ref<engine::Node> m_root;
    Motion m_motion = Motion::Slide;
};
