#pragma once

#include "engine/scene/Node.h"
#include "ui/BuildScrollView.h"

// One line of the bag, the market or a choice of supplies. It names its prop by sid, since each push of the bag brings new
// props.
class PropEntry : public engine::Object {
public:
    enum Kind { Owned, Sold, Limited, Supply, Daily };

    PropEntry(Kind kind, int sid)
        : kind(kind)
        , sid(sid)
    {
    }
    const Kind kind;
    const int sid;
};

// What such a line looks like, and what its buttons do.
class PropRow : public ScrollViewContentProducer {
public:
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void flashNode(engine::Object* item, engine::Node* cell) override;

    // Says why where the player can't.
    static void use(int sid, int count);
    // What a use has brought: for the changeO of screens where props are used.
    static void showRewards(int code, engine::Object* rewards);

private:
    static void buy(const engine::Ref<PropEntry>& entry);
    static void pay(const engine::Ref<PropEntry>& entry, int price);
};
