#pragma once

// Opens the screen where an activity's task is done. The static data names it by the task's jump type.
void leadToTask(int jumpType);
