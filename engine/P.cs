namespace Toybox; class Placeholder;
