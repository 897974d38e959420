namespace KZ.Content;

/// <summary>The closed pieces that a cub is plugged together from; several can be asked for at once.</summary>
[Flags]
public enum SkinRegion
{
    Head = 1, Torso = 2, LeftArm = 4, RightArm = 8, LeftMitten = 16, RightMitten = 32, LeftLeg = 64, RightLeg = 128,
    Ears = 256, Tail = 512,

    Arms = LeftArm | RightArm, Mittens = LeftMitten | RightMitten, Legs = LeftLeg | RightLeg,

    /// <summary>What the body's mesh holds.</summary>
    Body = Torso | Arms | Mittens | Legs,
}
