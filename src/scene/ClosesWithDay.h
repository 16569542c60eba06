#pragma once

class DialogBase;

// Closes a question as soon as a new day begins or the server sends the player anew. It is for what may be different then, such
// as a price that depends on what the player has bought today.
void closeWithDay(DialogBase& question);
