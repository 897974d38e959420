//! shader KerfuffleZoo/Stuff/Felt
#include "stuff"
#include "felted"
