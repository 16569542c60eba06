#pragma once

#include "decor/TextInputBox.h"
#include "engine/layout/SelectorResolver.h"
#include "scene/alliancebattle/WarPages.h"

// A ranking of all alliances, in which a player looks for enemies. Each row tells whether the alliance is hostile or at war with
// his own.
class EnemyRanking : public WarPages, public engine::SelectorResolver {
public:
    static engine::Ref<EnemyRanking> create(engine::Size size) { return engine::createNode<EnemyRanking>(size); }
    bool init(engine::Size size);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    void searchAlliance();
    static void showAllianceDeclareRule();

    engine::Ref<TextInputBox> m_searchInputBox;
};
