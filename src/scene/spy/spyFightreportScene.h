/*
 * Keeps the reports in m_reports as the source for a scrolling list, whose rows createInfoNode
 * makes. After each change to m_reports, flush must run so that the list and the empty sign match
 * it.
 */
#pragma once

#include "game/core/Openable.h"
#include "game/spy/spyFightManager.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

// The list of one spy's duels. Opens with an Array of spyFightReportInfo.
class spyFightreportScene : public PopupScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    void flush();

    std::vector<engine::Ref<spyFightReportInfo>> m_reports;
    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::Node> m_emptySign;
};
