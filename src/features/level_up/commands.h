#pragma once

namespace level_up {

// The hints of a level: badges, dots, and the guide to the tactics. Each level has its own, so who
// gains several levels at once gets those of the last one only.
void sendTips();

// Sends the hints that he has missed in that way. The home page does so at each entry.
void sendMissedTips();

}  // namespace level_up
