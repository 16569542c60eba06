#pragma once

#include "dialogs/ZOrder.h"
#include "engine/scene/Node.h"

#include <string>
#include <vector>

struct RewardLook;
class Skill;

// The panel of most tips: a title, and below it rows that are as high as they need to be.
//   TipPanel panel(Global::translate("tip_honorInfo"));
//   panel.tell(Global::translate("tip_honorInfo1"));
//   return panel.show(pane);
class TipPanel {
public:
    enum Part { Title = 1, TitleLine, Ground = 100 }; // nodes of tip_panel.ccbi
    static constexpr float rowWidth = 432;
    static constexpr float usualGap = 12;

    explicit TipPanel(std::string title)
        : m_title(std::move(title))
    {
    }

    void add(const engine::Ref<engine::Node>& row, float gap = usualGap);
    void tell(const std::string& text); // adds a row with the text, or nothing if the text is empty
    void tell(const Skill& skill);
    void tellNext(const Skill& skill);
    void head(const std::string& text);
    // Adds a row with a condition, behind a tick if it is met, else behind a cross.
    void need(const std::string& text, bool isMet);
    // Adds a large picture, and an amount below it if there is one. Texts that are added afterwards are centred.
    void picture(const RewardLook& look, const std::string& amount = {}, bool isLacking = false);

    // Reads a panel's layout into the middle of the pane, and lets the pane zoom in.
    static engine::Ref<engine::Node> createNode(const std::string& layoutName, engine::Node* pane);
    // Shows the panel in the middle of the pane, which zooms in.
    engine::Ref<engine::Node> show(engine::Node* pane) const;
    // Shows the panel over any screen. A tap closes it.
    void open(int zOrder = ZOrder::dialogs) const;

private:
    struct Row {
        engine::Ref<engine::Node> node;
        float gap; // distance to the row above
    };

    std::string m_title;
    std::vector<Row> m_rows;
    bool m_isCentred = false;
};

// Shows the rules of an activity or the like in a panel over any screen; a tap closes it. Text and title are keys, or
// the words themselves.
void createDescribeInfo(const std::string& text, const std::string& title = {});
