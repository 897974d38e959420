//! shader Toybox/Larger
#include "larger"
