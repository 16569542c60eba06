#pragma once

class OfficerBox;

// Opens a box with officers' chips. If the box has a price, the player is asked first.
void buyOfficerBox(const OfficerBox& box);
