#pragma once

// Makes the framework's stored classes known to the object stream and to copies; called once at start-up.
void RegisterFrameworkClasses();
