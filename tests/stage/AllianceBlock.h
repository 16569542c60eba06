#pragma once

#include "stage/Block.h"

// Writes the alliance "Gulls" as a login tells it, with something in each record: Bob leads it, Eve is his deputy, and
// Ada (77) is an ordinary member.
inline void writeAlliance(Block& block)
{
    block.i(5).t("Bob").i(9000).b(12).i(1).t("Gulls").t("We fly").t("Meet at eight").i(340);
    block.b(3).i(31).t("Bob").b(30, 2).i(500).s(1, 2, 3, 4).i(50);
    block.i(77).t("Ada").b(12, 0).i(400).s(0, 5, 6, 7).i(80);
    block.i(32).t("Eve").b(40, 1).i(300).s(9, 8, 9, 10).i(110);
    block.b(1).s(3001).b(2).i(30); // a skill of the alliance
    block.b(1, 2, 3, 4, 5, 6); // how often Ada has donated today, by kind
    block.b(1).i(8).t("Max").b(20).i(600); // a player who wants to join
    block.b(21);
    for (int stage = 1; stage <= 21; ++stage)
        block.b(stage == 1 ? 0 : 100 - stage);
    block.b(1).i(6).t("Sharks").b(10).i(7000).s(1, 2, 3); // an enemy alliance with ten members
    block.b(1).s(15).i(800).b(1, 0); // players from level 15 join without asking
    block.b(1).s(2, 3, 4); // one free change of the banner, and its three parts
    block.s(1).t("Sharks").s(1, 2, 3).b(2).i(60); // a war against the Sharks
    block.b(4).i(90).b(1).s(1).i(11).t("Eve").s(2021); // Eve's red envelope, with four shares left for 90 seconds
    block.b(1).i(1234).t("Bay").b(2); // a bookmark on the map
    block.i(600, 1200, 45); // when double donation ends, when it can be opened again, and Ada's donation points of today
    block.b(2).s(15001).t("Gulls").s(15002).t("").b(-20, 1); // two islands with their holders; 20% less strength; lost ships are replaced
    block.b(1).i(100).s(10001); // 100 ships of the alliance
    block.b(1).s(10002, 5).i(60, 30).b(0); // five ships that the alliance has ordered
}
