#pragma once

#include "game/building/ProduceHandler.h"
#include "scene/building/BuildingScene.h"
#include "scene/building/ProductRow.h"
#include "scene/building/SpeedUp.h"
#include "ui/BuildScrollView.h"

// The screen of a building that produces to order: a page with its products, and a page with the running and waiting
// orders.
class ProductionScene : public BuildingScene, public ScrollViewContentProducer {
public:
    void onEnter() override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    void changeOO(engine::Object* source, int code, engine::Object* first, engine::Object* second) override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    engine::Ref<engine::Node> createContentNode(engine::Object* item, BuildScrollView* list) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void flashNode(engine::Object* item, engine::Node* cell) override;

protected:
    std::vector<const char*> pageNames() const override { return { "build", "chuanwu_scene_process" }; }
    engine::Ref<engine::Node> makePage(Page page) override;
    void flush() override;

    // The building's products, by turns the level that each needs and its sid.
    virtual std::vector<int> getProducts() const;
    // A copy of the product's template, with its costs; null if the data doesn't know the sid.
    virtual engine::Ref<engine::Object> makeProduct(int sid) const;
    virtual std::string nameOf(int sid) const;
    virtual std::string titleOf(const Product& order) const; // what the queue calls the order
    virtual std::string iconOf(int sid) const;
    virtual std::string countOf(int sid) const; // tells how many pieces of the product the player has
    // Tells why the product can't be ordered yet; empty if it can.
    virtual std::string lockOf(int neededLevel, int sid) const;
    virtual ProduceHandler::Kind getKind() const { return ProduceHandler::Props; }
    virtual SpeedUp::Kind getSpeedUpKind() const { return SpeedUp::Ships; }
    // The key of the question before the running order is cancelled.
    virtual const char* cancelPrompt() const { return "prop_produce_cancel_prompt"; }
    // Whether the player can ask friends to help with the running order. Only after that, he can finish the order for
    // gems.
    virtual bool canFriendsHelp() const { return false; }
    // The sid of the product that friends are told about; -1 for none.
    virtual int helpedSid(int sid) const { return sid; }
    virtual int mostPieces(int sid) const;
    // The number of pieces at which the slider begins, if the player can pay for `affordable` pieces.
    virtual int firstPieces(int affordable) const;
    // Seconds that one piece takes; if `plain`, without bonuses that end some day.
    virtual int timeOf(const Consumer& product, bool plain) const;
    // The key of the caption of the button that orders.
    virtual const char* actionName() const { return "startProduce"; }
    // The layout document of the panel that explains a product.
    virtual const char* tipName() const { return "prop_tip.ccbi"; }
    virtual engine::Ref<engine::Object> tipParameter(int sid) const { return engine::make<engine::Integer>(sid); }
    // Makes the description above the slider; null for none.
    virtual engine::Ref<engine::Node> makeDescription(int sid) const;
    virtual ListItems itemsOf(Page page) const;
    // The key of the text that is shown while there are no orders.
    virtual const char* emptyText() const { return "there_no_produce_ships"; }
    // The level that a product needs, in the list of `getProducts`; 1 if the list doesn't have the product.
    static int levelFor(const std::vector<int>& products, int sid);

    virtual std::vector<engine::Ref<Product>> getQueue() const;
    virtual void produce(int sid, int count);
    virtual void hurry(const engine::Ref<Product>& order);
    virtual void cancel(const engine::Ref<Product>& order);
    void resetLists();

private:
    engine::Ref<engine::Node> makeProductCell(int sid);
    ProductRow rowFor(int sid) const;
    engine::Ref<engine::Node> makeOrderCell(const engine::Ref<Product>& order);
    void showProgress();
    void showOrder();

    engine::Ref<BuildScrollView> m_lists[3];
    engine::Ref<engine::Node> m_emptyQueue;
    engine::Weak<engine::Node> m_runningCell;
    engine::Weak<engine::Node> m_cancelQuestion; // the open question whether to cancel the running order
    std::size_t m_orders = 0; // how many orders the screen shows
    bool m_closesRows = false; // whether the next reset of the lists closes all open rows
};
