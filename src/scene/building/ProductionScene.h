#pragma once

#include "game/building/ProduceHandler.h"
#include "scene/building/BuildingScene.h"
#include "scene/building/ProductRow.h"
#include "scene/building/SpeedUp.h"
#include "ui/BuildScrollView.h"

// The screen of a building that makes things to order: what it can make, each with its costs and a choice of how many, and
// the orders that run and wait.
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

    // What it makes: pairs of the level that is needed and a sid
    virtual std::vector<int> getProducts() const;
    // A copy of one, with its costs; null where the data doesn't know it.
    virtual engine::Ref<engine::Object> makeProduct(int sid) const;
    virtual std::string nameOf(int sid) const;
    virtual std::string titleOf(const Product& order) const; // in the queue
    virtual std::string iconOf(int sid) const;
    virtual std::string countOf(int sid) const; // how many the player has, in words
    // Why it can't be made yet; empty where it can.
    virtual std::string lockOf(int neededLevel, int sid) const;
    virtual ProduceHandler::Kind getKind() const { return ProduceHandler::Props; }
    virtual SpeedUp::Kind getSpeedUpKind() const { return SpeedUp::Ships; }
    // Before the running order is given up
    virtual const char* cancelPrompt() const { return "prop_produce_cancel_prompt"; }
    // They are asked first; what is left can be hurried for gems.
    virtual bool canFriendsHelp() const { return false; }
    // What they are told it is; -1: nothing
    virtual int helpedSid(int sid) const { return sid; }
    virtual int mostPieces(int sid) const;
    // Seconds that one takes; plain without what passes
    virtual int timeOf(const Consumer& product, bool plain) const;
    // What the button says that orders
    virtual const char* actionName() const { return "startProduce"; }
    // What explains it
    virtual const char* tipName() const { return "prop_tip.ccbi"; }
    virtual engine::Ref<engine::Object> tipParameter(int sid) const { return engine::make<engine::Integer>(sid); }
    // Above the slider; null for nothing.
    virtual engine::Ref<engine::Node> makeDescription(int sid) const;
    virtual ListItems itemsOf(Page page) const;
    // Without any orders
    virtual const char* emptyText() const { return "there_no_produce_ships"; }
    // Of pairs of a level and a sid; 1 where the sid isn't among them.
    static int levelFor(const std::vector<int>& products, int sid);

    virtual std::vector<engine::Ref<Product>> getQueue() const;
    // What the player can tell it: to make something, to finish it for gems, to give it up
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
    engine::Weak<engine::Node> m_cancelQuestion; // about the running order
    std::size_t m_orders = 0; // that are shown
    bool m_closesRows = false; // with the next reset
};
