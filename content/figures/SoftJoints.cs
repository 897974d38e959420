using static KZ.Content.CubBone;

namespace KZ.Content;

/// <summary>Turns the bones that keep limbs in shape: elbows and knees go half as far as the limb behind them, thumbs stay up.</summary>
sealed class SoftJoints : Component
{
    /// <summary>How fast a mitten turns on its wrist, in degrees a second.</summary>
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

    /// <summary>The rig's arms roll as they like. The mitten turns as if the arm had swung where it is without rolling.</summary>
    void TurnThumbUp(int side)
    {
        var hand = Quaternion.Conjugate(Drawn(Chest)) * Drawn(LeftHand.On(side));
        // The way leads over the middle of the arm's reach: opposite to that, inside the head, the answer would flip.
        var middle = new Vector3(side, -0.3f, 0.8f);
        var unrolled = Maths.FromTo(middle, Vector3.Transform(-Vector3.UnitY, hand)) * Maths.FromTo(-Vector3.UnitY, middle);
        var mitten = Bones[(int)LeftMitten.On(side)];
        mitten.LocalRotation = Maths.TurnTowards(mitten.LocalRotation, Quaternion.Conjugate(hand) * unrolled, WristSpeed * Clock.Delta);
    }

    Quaternion Drawn(CubBone bone) => Bones[(int)bone].DrawnRotation;
}
