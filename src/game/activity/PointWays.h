#pragma once

// Opens the screen where an activity's task is done. The static data gives each point such a jump type.
void leadToTask(int jumpType);
