#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "sample/role/BookMark.h"

#include <string>

// Keeps the player's bookmarks, or those of his alliance, on the server.
class BookMarkHandler : public engine::Object, public OrderSender {
public:
    enum Owner { Own, Alliance };
    static constexpr int eventAdded = 4115;
    static constexpr int eventSaved = 4116; // fired with 1 if the server has saved the bookmarks, else with 0
    static constexpr int eventAllianceList = 1200;

    explicit BookMarkHandler(Owner owner)
        : m_owner(owner)
    {
    }
    static BookMark::List& listOf(Owner owner);
    static bool mayChange(Owner owner); // ordinary members can't change the alliance's bookmarks

    void add(int cell, const std::string& name, int type);
    // Sends the bookmarks that the player has changed. False if he has changed none.
    bool save();
    void action(client::ActionEvent& event) override;

private:
    void takeAdded();
    void takeSaved();
    void takeBack();

    Owner m_owner;
    engine::Ref<BookMark> m_added;
};
