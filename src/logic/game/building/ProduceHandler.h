#pragma once

#include "common/Requests.h"
#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "sample/building/Produce.h"

class Building;

// Sends an order to a building that produces something: ships, props, research.
class ProduceHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventGuide = 1120; // fired with the product that was ordered, while the tutorial runs
    static constexpr int eventCancelled = 1204;
    static constexpr int eventHelpAsked = 1250;

    explicit ProduceHandler(int index)
        : m_index(index)
    {
    }
    enum Kind {
        Ships = BuildingRequest::MakeShips,
        Research = BuildingRequest::Research,
        Props = BuildingRequest::MakeProps,
        Refit = BuildingRequest::RefitShips,
        Advance = BuildingRequest::AdvanceShips,
    };
    void produce(Kind kind, int sid, int count);
    // `cancelProduce` and `produceGemConsumer` send nothing if the product is done already, and tell the player so.
    void cancelProduce(const engine::Ref<Product>& product);
    void produceGemConsumer(const engine::Ref<Product>& product);
    void requestHelp(int sid);

    void action(client::ActionEvent& event) override;

private:
    Building* getBuilding() const;
    std::vector<engine::Ref<Product>> getQueue() const;
    std::ptrdiff_t countLike(int sid, int count) const;
    // The product's place in the building's queue; -1 if the product is done already.
    int positionOf(const engine::Ref<Product>& product) const;
    void start(client::IoBuffer& answer);
    void noteHelpAsked() const;

    int m_index;
    engine::Ref<Product> m_product;
    std::ptrdiff_t m_likeBefore = 0; // how many orders like this one were in the queue before the request
};
