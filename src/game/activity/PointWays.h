#pragma once

// Where the tasks of activities' points are done, by the way that the static data gives a point
void leadToTask(int jumpType);
