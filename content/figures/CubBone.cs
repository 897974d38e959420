namespace KZ.Content;

/// <summary>The bones that bend a cub's skin, in the order of the bind poses. Each comes after the one that it hangs on.</summary>
public enum CubBone
{
    // Parts of the rig.
    Hips, Waist, Chest, Head,
    LeftArm, LeftForarm, LeftHand, LeftThigh, LeftLeg,
    RightArm, RightForarm, RightHand, RightThigh, RightLeg,

    // These only look so.
    LeftElbow, LeftMitten, LeftKnee, LeftEar,
    RightElbow, RightMitten, RightKnee, RightEar,
    Tail,
}
