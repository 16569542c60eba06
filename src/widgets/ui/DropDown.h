#pragma once

#include "engine/text/Label.h"
#include "ui/BuildScrollView.h"

#include <functional>
#include <string>
#include <vector>

// A box that shows what the player has chosen. A tap on it opens a list of the choices below.
//
//   auto shares = DropDown::create(size, Global::translate("shares"), [] { return DropDown::Choices { { 5, "5" }, { 10, "10" } }; });
//   if (shares->getValue() == DropDown::nothing) ...
class DropDown : public engine::Node, public ScrollViewContentProducer {
public:
    struct Choice {
        int value;
        std::string text;
    };
    using Choices = std::vector<Choice>;
    static constexpr int nothing = -1;

    // The box shows the hint while nothing is chosen. The list shows emptyText if there are no choices.
    static engine::Ref<DropDown> create(
        engine::Size size, const std::string& hint, std::function<Choices()> choices, const std::string& emptyText = {})
    {
        return engine::createNode<DropDown>(size, hint, std::move(choices), emptyText);
    }
    using Node::init;
    bool init(engine::Size size, const std::string& hint, std::function<Choices()> choices, const std::string& emptyText);

    int getValue() const { return m_value; }
    void choose(const Choice& choice);
    void clear() { choose({ nothing, m_hint }); }
    bool isOpen() const { return m_list != nullptr; }
    void close();

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void open();
    void showEmpty(engine::Size size) const;

    std::string m_hint;
    std::string m_emptyText;
    std::function<Choices()> m_choices;
    int m_value = nothing;
    engine::Ref<engine::Label> m_text;
    engine::Ref<engine::Node> m_arrow;
    engine::Ref<engine::Node> m_list; // null while the list is closed
};
