#pragma once

#include "sample/AwardObj.h"
#include "scene/login/FormScreen.h"
#include "ui/BuildScrollView.h"

// Lists what several uses of a prop have brought, the best first.
class Batch_use_officer : public FormScreen, public ScrollViewContentProducer {
public:
    static void open(const std::vector<AwardObj>& rewards);
    bool init(std::vector<AwardObj> rewards);
    engine::Ref<engine::Node> createInfoNode(engine::Object* reward) override;
};
