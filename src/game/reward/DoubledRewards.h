#pragma once

// What doubles the rewards of the campaign: the number of such battles that are left, or 0
int doubledBattles();
