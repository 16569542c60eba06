#pragma once

class Service;
class StayEvent;

// The bonus on gems that a fleet has earned by the length of its stay at an island. Null if it hasn't stayed long
// enough.
const Service* gemBonus(const StayEvent& stay);
