#pragma once

#include "dialogs/GlassPane.h"
#include "game/alliancewar/AllianceWarResource.h"
#include "scene/GameScreen.h"
#include "scene/PagedList.h"

// What each member has given for the alliance's wars in one period. With `hasChoice`, the player can choose another period.
class DonorList : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<DonorList> create(engine::Size size, AllianceWarResource::RankType period, bool hasChoice)
    {
        return engine::createNode<DonorList>(size, period, hasChoice);
    }
    using GameScreen::init;
    bool init(engine::Size size, AllianceWarResource::RankType period, bool hasChoice);

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void onExit() override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    void show();
    void choose(int period);
    void offerOthers();

    engine::Ref<PagedList> m_list;
    int m_period = AllianceWarResource::Day;
    engine::Weak<GlassPane> m_choice; // the open menu in which the player chooses another period
};
