#pragma once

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
    static constexpr float rowWidth = 432;
    static constexpr float usualGap = 12;

    explicit TipPanel(std::string title)
        : m_title(std::move(title))
    {
    }

    void add(const engine::Ref<engine::Node>& row, float gap = usualGap);
    void tell(const std::string& text); // an empty one adds nothing
    void tell(const Skill& skill); // what it does
    void tellNext(const Skill& skill); // what it will do at its next level
    void head(const std::string& text);
    // A condition, ticked or crossed out
    void need(const std::string& text, bool isMet);
    // A large one, with an amount below where there is one. Texts after it stand in the middle.
    void picture(const RewardLook& look, const std::string& amount = {}, bool isLacking = false);

    // In the middle of a pane, which zooms in
    engine::Ref<engine::Node> show(engine::Node* pane) const;
    // Over any screen; a tap closes it.
    void open(int zOrder = 99999) const;

private:
    struct Row {
        engine::Ref<engine::Node> node;
        float gap; // above it
    };

    std::string m_title;
    std::vector<Row> m_rows;
    bool m_isCentred = false;
};

// The rules of something, in a panel of their own over any screen; a tap closes it. Both are keys, or the words themselves.
void createDescribeInfo(const std::string& text, const std::string& title = {});
