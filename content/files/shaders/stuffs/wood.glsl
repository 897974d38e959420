//! shader KerfuffleZoo/Stuff/Wood
#include "stuff"

#ifdef PATTERN
#include "grain"

void pattern(inout Look look) { grain(look, place, edge); }
#endif
