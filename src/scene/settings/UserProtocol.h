#pragma once

#include "engine/widget/TableView.h"
#include "parser/XmlContext.h"
#include "scene/SlidingScreen.h"

// Shows one of the texts that players have to agree to.
class UserProtocol : public SlidingScreen, public engine::TableViewDataSource {
public:
    enum Kind { Terms, Conduct, Privacy };

    // Opens above all else. If the player agrees, `event` is fired on the global event bus; 0 fires nothing.
    static void open(Kind kind, int event = 0);

    bool init(Kind kind, int event);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    unsigned numberOfCellsInTableView(engine::TableView* table) override;
    engine::Size tableCellSizeForIndex(engine::TableView* table, unsigned index) override;
    engine::Ref<engine::TableCell> tableCellAtIndex(engine::TableView* table, unsigned index) override;

private:
    void agree();
    void disagree();
    engine::Ref<engine::Node> makeChapter(unsigned index) const;

    engine::Ref<XmlContext> m_text = engine::make<XmlContext>();
    float m_width = 0;
    int m_event = 0;
};
