namespace KZ.Content;

/// <summary>The bones that bend a cub's skin, in the order of the bind poses. Each comes after the one that it hangs on.</summary>
public enum CubBone
{
    // Parts of the rig.
    Hips, Waist, Chest, Head,
    LeftArm, LeftForarm, LeftHand, LeftThigh, LeftLeg,
    RightArm, RightForarm, RightHand, RightThigh, RightLeg,

    // These only look so. The skin of a leg hangs on haunch, knee and boot, that of a hand on the mitten.
    LeftElbow, LeftMitten, LeftHaunch, LeftBoot, LeftKnee, LeftEar,
    RightElbow, RightMitten, RightHaunch, RightBoot, RightKnee, RightEar,
    Tail,
}
