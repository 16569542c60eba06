#pragma once

#include "engine/scene/Node.h"
#include "ui/BuildScrollView.h"

// A row in the bag, in the market or in a choice of supplies. The row names its prop by sid, since each push of the bag
// brings new Prop objects.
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

// Makes the node of a PropEntry, and does what its buttons say.
class PropRow : public ScrollViewContentProducer {
public:
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void flashNode(engine::Object* item, engine::Node* cell) override;

    // Uses the props, or tells the player why he can't.
    static void use(int sid, int count);
    // Shows what the used props have brought. Screens where props are used call this from changeO.
    static void showRewards(int code, engine::Object* rewards);

private:
    static void buy(const engine::Ref<PropEntry>& entry);
    static void pay(const engine::Ref<PropEntry>& entry, int price);
};
