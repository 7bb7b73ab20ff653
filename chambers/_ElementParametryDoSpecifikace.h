#pragma once

class TElement;

// The texts that the user gives an element in the specification; an empty one is the element's own again.
// False when he went back, or without an element.
bool EditujParametryDoSpecifikace(TElement *AElement);
