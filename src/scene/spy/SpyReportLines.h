#pragma once

#include "game/spy/spyFightManager.h"
#include "ui/BuildScrollView.h"

// Tells a duel in words, one line for each event. The reader can be one of the two players, whose spy is then "yours", or a
// stranger.
class SpyReportLines : public engine::Object, public ScrollViewContentProducer {
public:
    enum Reader { Attacker, Defender, Stranger };

    SpyReportLines(const engine::Ref<spyFightManager>& report, Reader reader)
        : m_report(report)
        , m_reader(reader)
    {
    }
    engine::Ref<BuildScrollView> createList(engine::Size size);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    struct Telling;
    static const Telling ofOwn[];
    static const Telling ofEnemy[];
    static const Telling ofStrangers[];

    const Telling* findTelling(const spyFightEvent& event) const;
    const spyFightManager::Side& getConcerned(const spyFightEvent& event) const;
    std::string fill(const Telling& telling, const spyFightEvent& event) const;

    engine::Ref<spyFightManager> m_report;
    Reader m_reader;
};
