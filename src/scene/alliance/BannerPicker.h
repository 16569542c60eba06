#pragma once

#include "decor/ScrollView.h"

#include <functional>
#include <map>

// A row of pictures from which the player chooses one part of a banner. The row scrolls if it is too long.
class BannerPicker : public engine::Node {
public:
    using Looks = std::map<int, engine::Ref<engine::Node>>; // picture of each choice, by sid
    using Chosen = std::function<void(int sid)>;

    static engine::Ref<BannerPicker> create(engine::Size size, const Looks& looks, const Chosen& chosen)
    {
        return engine::createNode<BannerPicker>(size, looks, chosen);
    }
    using Node::init;
    bool init(engine::Size size, const Looks& looks, const Chosen& chosen);
    void mark(int sid); // marks the chosen picture, and scrolls it into view if it is another one than before

private:
    engine::Ref<engine::Node> createCell(int sid, engine::Node& look, const Chosen& chosen);
    void bringIntoView(const engine::Node& cell);

    std::map<int, engine::Ref<engine::Node>> m_marks; // the sign on each picture that shows it is chosen, by sid
    engine::Ref<ScrollView> m_view;
};
