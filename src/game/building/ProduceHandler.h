#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "sample/building/Produce.h"

class Building;

// Orders of a building that makes something: ships, props, research.
class ProduceHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventGuide = 1120; // with the product, while the tutorial runs
    static constexpr int eventCancelled = 1204;
    static constexpr int eventHelpAsked = 1250;
    enum Kind { Ships = 4, Research = 12, Props = 14, Refit, Advance };

    explicit ProduceHandler(int index)
        : m_index(index)
    {
    }
    void produce(Kind kind, int sid, int count);
    // These are about one order, and do nothing but say so once that is done.
    void cancelProduce(const engine::Ref<Product>& product);
    void produceGemConsumer(const engine::Ref<Product>& product);
    void requestHelp(int sid);

    void action(client::ActionEvent& event) override;

private:
    Building* getBuilding() const;
    std::vector<engine::Ref<Product>> getQueue() const;
    std::ptrdiff_t countLike(int sid, int count) const;
    // Its place in the queue; -1 once it is done.
    int positionOf(const engine::Ref<Product>& product) const;
    void start(client::IoBuffer& answer);
    void noteHelpAsked() const;

    int m_index;
    engine::Ref<Product> m_product;
    std::ptrdiff_t m_likeBefore = 0; // in the queue, as a new one was sent
};
