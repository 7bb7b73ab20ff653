#pragma once

// Makes the model's stored classes known by name, for lists that are read from the stream; called once at
// start-up.
void RegisterModelClasses();
