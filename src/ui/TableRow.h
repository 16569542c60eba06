#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>
#include <vector>

class BuildScrollView;
class ListItems;
class ScrollViewContentProducer;
namespace engine {
class Label;
}

// A row of a table, and the head of its columns:
//
//   constexpr TableRow::Column columns[] = { { "RankScene_name", 20, 250 }, { "RankScene_level", 330, 80, true } };
//   page.addChild(TableRow::createHead(columns));
//   auto row = TableRow::create(columns, { member->getMemberName(), std::to_string(member->getLevel()) });
//   row->addButton("ty_91.png", Global::translate("details"), [] { ... });
class TableRow : public engine::Node {
public:
    struct Column {
        const char* caption; // a text's key; null where there is none
        float x; // of its left edge, or of its middle
        float width;
        bool isCentered = false;
    };
    using Columns = std::vector<Column>;

    static engine::Ref<TableRow> create(const Columns& columns, const std::vector<std::string>& texts)
    {
        return engine::createNode<TableRow>(columns, texts);
    }
    static engine::Ref<engine::Node> createHead(const Columns& columns);
    // The head and a list below it fill the place.
    static engine::Ref<BuildScrollView> addTable(
        engine::Node& place, const Columns& columns, const ListItems& items, ScrollViewContentProducer* producer);
    using Node::init;
    bool init(const Columns& columns, const std::vector<std::string>& texts);

    // The next one stands to the left.
    void addButton(const std::string& picture, const std::string& caption, std::function<void()> tapped);
    // Beside the buttons
    void onTap(std::function<void()> tapped);
    // In the middle of a column that has no text
    void addPicture(const Column& column, const std::string& frame);
    void setTextColor(engine::Color3 color);
    std::vector<engine::Label*> getTexts() const;

private:
    engine::Ref<engine::Node> m_root;
    float m_right = 594; // up to where there is room
};
