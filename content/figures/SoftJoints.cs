using static KZ.Content.CubBone;

namespace KZ.Content;

/// <summary>
/// Poses the bones that keep limbs in shape: elbows and knees turn half as far as the limb behind them, and thumbs stay up.
/// </summary>
sealed class SoftJoints : Component
{
    /// <summary>The speed at which a mitten turns on its wrist, in degrees a second.</summary>
    const float WristSpeed = 900;

    [Authored] public Transform[] Bones = [];

    protected override void OnLateFrame()
    {
        for (var side = -1; side <= 1; side += 2)
        {
            Halve(LeftElbow.On(side), LeftArm.On(side), LeftForarm.On(side));
            Halve(LeftKnee.On(side), LeftHaunch.On(side), LeftBoot.On(side));
            TurnThumbUp(side);
        }
    }

    void Halve(CubBone joint, CubBone upper, CubBone lower) =>
        Bones[(int)joint].LocalRotation = Quaternion.Slerp(Quaternion.Identity, Quaternion.Conjugate(Drawn(lower)) * Drawn(upper), 0.5f);

    /// <summary>Turns the mitten as if the arm had swung to its place without rolling: the rig's arms roll at random.</summary>
    void TurnThumbUp(int side)
    {
        var hand = Quaternion.Conjugate(Drawn(Chest)) * Drawn(LeftHand.On(side));
        // The rotation goes by way of the middle of the arm's reach. It would flip opposite to that point, which is inside the head.
        var middle = new Vector3(side, -0.3f, 0.8f);
        var unrolled = Maths.FromTo(middle, Vector3.Transform(-Vector3.UnitY, hand)) * Maths.FromTo(-Vector3.UnitY, middle);
        var mitten = Bones[(int)LeftMitten.On(side)];
        mitten.LocalRotation = Maths.TurnTowards(mitten.LocalRotation, Quaternion.Conjugate(hand) * unrolled, WristSpeed * Clock.Delta);
    }

    Quaternion Drawn(CubBone bone) => Bones[(int)bone].DrawnRotation;
}
