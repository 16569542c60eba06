#pragma once

// Searches for officers' chips, once or several times. A finger that goes on tapping is asked before it spends warrants.
void orderSearch(bool isHigh, int count);
