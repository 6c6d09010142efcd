#pragma once

// Makes all games known that the app has.
void RegisterGames();
