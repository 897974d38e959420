//! shader Toybox/Copy
#include "full"

#ifdef FRAGMENT
void main() { result = texture(source, place); }
#endif
