namespace KZ.Content;

/// <summary>The bones of a cub's skin, in the order of the bind poses. Each comes after its parent.</summary>
public enum CubBone
{
    // These are the parts of the rig.
    Hips, Waist, Chest, Head,
    LeftArm, LeftForarm, LeftHand, LeftThigh, LeftLeg,
    RightArm, RightForarm, RightHand, RightThigh, RightLeg,

    // These only shape the skin. That of a leg hangs on haunch, knee and boot, that of a hand on the mitten.
    LeftElbow, LeftMitten, LeftHaunch, LeftBoot, LeftKnee, LeftEar,
    RightElbow, RightMitten, RightHaunch, RightBoot, RightKnee, RightEar,
    Tail,
}
