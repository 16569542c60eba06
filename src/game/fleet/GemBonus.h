#pragma once

class Service;
class StayEvent;

// The longer a fleet stays at an island of gems, the more percent it gets on top. Null for none yet.
const Service* gemBonus(const StayEvent& stay);
