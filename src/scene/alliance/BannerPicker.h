#pragma once

#include "decor/ScrollView.h"

#include <functional>
#include <map>

// A row of what a part of a banner can be, to choose from. It scrolls where there is more than fits.
class BannerPicker : public engine::Node {
public:
    using Looks = std::map<int, engine::Ref<engine::Node>>; // by sid
    using Chosen = std::function<void(int sid)>;

    static engine::Ref<BannerPicker> create(engine::Size size, const Looks& looks, const Chosen& chosen)
    {
        return engine::createNode<BannerPicker>(size, looks, chosen);
    }
    using Node::init;
    bool init(engine::Size size, const Looks& looks, const Chosen& chosen);
    void mark(int sid); // the chosen one, which then shows

private:
    engine::Ref<engine::Node> createCell(int sid, engine::Node& look, const Chosen& chosen);
    void bringIntoView(const engine::Node& cell);

    std::map<int, engine::Ref<engine::Node>> m_marks; // by sid
    engine::Ref<ScrollView> m_view;
};
