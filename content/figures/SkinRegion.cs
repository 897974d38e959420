namespace KZ.Content;

/// <summary>The closed pieces that make up a cub. Several can be combined.</summary>
[Flags]
public enum SkinRegion
{
    Head = 1, Torso = 2, LeftArm = 4, RightArm = 8, LeftMitten = 16, RightMitten = 32, LeftLeg = 64, RightLeg = 128,
    Ears = 256, Tail = 512,

    Arms = LeftArm | RightArm, Mittens = LeftMitten | RightMitten, Legs = LeftLeg | RightLeg,

    /// <summary>The regions in the body's mesh.</summary>
    Body = Torso | Arms | Mittens | Legs,
}
