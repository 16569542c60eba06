#pragma once

// The types of buildings that code names; a building's sid is the number of its type. Metal to Money are also the kinds of resources: such
// a building makes that resource.
struct BuildingType {
    enum Type {
        Metal = 1,
        Oil,
        Silicon,
        Uranium,
        Money,
        Shipyard,
        CommandCentre,
        Research,
        Workshop,
        Warehouse,
        RefitYard = 14,
        AdvancementYard,
        StealthYard
    };
};
