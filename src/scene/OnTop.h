#pragma once

// The z order in which a new child of the running scene lies above all that is open there, but below dialogs and tips.
int zOnTop();

// By a page or a panel
bool isMainScreenCovered();
