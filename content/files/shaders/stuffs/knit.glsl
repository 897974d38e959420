//! shader KerfuffleZoo/Stuff/Knit
#include "stuff"

#ifdef PATTERN
#include "knit"

void pattern(inout Look look) { knit(look); }
#endif
