#pragma once

class DialogBase;

// Closes a question about a price that depends on what the player has bought today, as soon as a new day begins or the server
// sends the player anew.
void closeWithDay(DialogBase& question);
