#pragma once

class OfficerBox;

// Opens a box with officers' chips. One that has a price asks first.
void buyOfficerBox(const OfficerBox& box);
