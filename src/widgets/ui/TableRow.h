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

// A row of a table. createHead makes the captions above its columns.
//
//   constexpr TableRow::Column columns[] = { { "RankScene_name", 20, 250 }, { "RankScene_level", 330, 80, true } };
//   page.addChild(TableRow::createHead(columns));
//   auto row = TableRow::create(columns, { member->getMemberName(), std::to_string(member->getLevel()) });
//   row->addButton("ty_91.png", Global::translate("details"), [] { ... });
class TableRow : public engine::Node {
public:
    struct Column {
        const char* caption; // key of the caption's text; null for a column without a caption
        float x; // the column's left edge, or its centre if isCentered
        float width;
        bool isCentered = false;
    };
    using Columns = std::vector<Column>;

    static engine::Ref<TableRow> create(const Columns& columns, const std::vector<std::string>& texts)
    {
        return engine::createNode<TableRow>(columns, texts);
    }
    static engine::Ref<engine::Node> createHead(const Columns& columns);
    // Adds captions and, below them, a list that fills the rest of the place.
    static engine::Ref<BuildScrollView> addTable(
        engine::Node& place, const Columns& columns, const ListItems& items, ScrollViewContentProducer* producer);
    using Node::init;
    bool init(const Columns& columns, const std::vector<std::string>& texts);

    // Adds a button at the right end of the row, or to the left of the last one.
    void addButton(const std::string& picture, const std::string& caption, std::function<void()> tapped);
    // Calls tapped when the player taps the row anywhere but on its buttons.
    void onTap(std::function<void()> tapped);
    // Shows a picture in the centre of a column that has no text.
    void addPicture(const Column& column, const std::string& frame);
    void setTextColor(engine::Color3 color);
    std::vector<engine::Label*> getTexts() const;

private:
    engine::Ref<engine::Node> m_root;
    float m_right = 594; // right edge of the space that buttons haven't taken yet
};
