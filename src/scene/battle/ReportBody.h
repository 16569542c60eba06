#pragma once

#include "engine/scene/Node.h"
#include "game/mail/Email.h"

#include <string>
#include <vector>

// Collects the parts of a report from top to bottom. stack() makes a node of them.
class ReportBody {
public:
    static constexpr engine::Color3 gain { 30, 220, 30 };
    static constexpr engine::Color3 loss { 255, 90, 80 };
    struct Line {
        std::string text; // a line with an empty text is left out
        engine::Color3 color {};
    };

    void addTitle(const std::string& text);
    void addLines(const std::vector<Line>& lines);
    void addCells(const std::vector<engine::Ref<engine::Node>>& cells);
    void add(const engine::Ref<engine::Node>& part) { m_parts.push_back(part); }

    // Makes a picture with a text beside it, half as wide as a row.
    static engine::Ref<engine::Node> makeCell(const std::string& picture, const Line& line);
    // Makes a cell with a ship's picture, its name and a number, as in "Frigate -12".
    static engine::Ref<engine::Node> makeShip(int sid, const std::string& count, engine::Color3 color);
    // Makes a line with a name and an amount with its sign: a gain is green, a loss is red.
    static Line amount(const std::string& name, std::int64_t value);
    static std::string timeText(int seconds, const char* key = "fight_content_time");

    engine::Ref<engine::Node> stack() const;

private:
    std::vector<engine::Ref<engine::Node>> m_parts;
};
