namespace KZ.Content;

/// <summary>The sides of a piece in its own frame: left is -x, and the front is -z, where most cameras stand.</summary>
[Flags]
public enum Edge { None = 0, Left = 1, Right = 2, Front = 4, Back = 8, All = Left | Right | Front | Back }
