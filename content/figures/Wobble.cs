namespace KZ.Content;

/// <summary>Lets ears and tail lag behind and swing on. Only their looks move: the tip of each hangs on a spring.</summary>
sealed class Wobble : Component
{
    /// <summary>The damping per second, and the longest time step in seconds.</summary>
    const float Damping = 6, LongestStep = 1 / 60f;

    /// <summary>The metres in one frame from which a motion counts as a teleport, and is not followed.</summary>
    const float Leap = 2;

    /// <summary>The distance of the tail's end from the middle of the hips, and the speed at which it is tucked in.</summary>
    const float TailReach = 0.55f, TuckSpeed = 12;

    static readonly int StageLayers = Physics.SeenLayers & ~(1 << Layers.Find("Actor"));

    /// <param name="Tip">The place of the tip at rest, relative to the bone.</param>
    /// <param name="Stiffness">The pull of the spring, in metres a second squared for each metre.</param>
    /// <param name="Farthest">The farthest that the tip can stray.</param>
    readonly record struct Tuft(CubBone Bone, Vector3 Tip, float Stiffness, float Farthest);

    static readonly Tuft[] Tufts =
    [
        new(CubBone.LeftEar, new(-0.09f, 0.16f, 0), 520, 0.05f),
        new(CubBone.RightEar, new(0.17f, 0.02f, 0.09f), 210, 0.12f),
        new(CubBone.Tail, new(-0.06f, 0.12f, -0.2f), 170, 0.14f),
    ];

    [Authored] public Transform[] Bones = [];

    /// <summary>
    /// The state of each tip: its place at rest in the last frame and the speed of that, and the tip's own offset and speed.
    /// </summary>
    readonly (Vector3 Home, Vector3 HomeSpeed, Vector3 Stray, Vector3 Speed)[] swings =
        new (Vector3, Vector3, Vector3, Vector3)[Tufts.Length];

    bool follows;
    float tucked;

    protected override void OnEnabled() => follows = false;

    protected override void OnLateFrame()
    {
        if (Clock.Delta <= 0) return;
        for (var i = 0; i < Tufts.Length; i++) Swing(i);
        TuckTail();
        follows = true;
    }

    /// <summary>
    /// Moves the tail down between the legs when the back is against the floor or a wall, since the tail has no collider.
    /// </summary>
    void TuckTail()
    {
        var hips = Bones[(int)CubBone.Hips].DrawnMatrix;
        var back = Vector3.TransformNormal(new Vector3(0, 0, -TailReach), hips);
        var blocked = Physics.Ray(hips.Translation, back, out var hit, back.Length(), StageLayers);
        var wanted = blocked ? Math.Min((1 - hit.Distance / back.Length()) * 2.4f, 1) : 0;
        tucked = Maths.MoveTowards(tucked, wanted, Clock.Delta * TuckSpeed);
        var tail = Bones[(int)CubBone.Tail];
        tail.LocalPosition = CubSkeleton.Of(CubBone.Tail).Offset + new Vector3(0, -0.12f, 0.08f) * tucked;
        tail.LocalRotation = Quaternion.Slerp(tail.LocalRotation, Maths.FromEuler(-150, 0, 0), tucked);
    }

    void Swing(int index)
    {
        var tuft = Tufts[index];
        ref var swing = ref swings[index];
        var bone = Bones[(int)tuft.Bone];
        var carrier = bone.Parent!;
        var home = Vector3.Transform(bone.LocalPosition + tuft.Tip, carrier.DrawnMatrix);
        if (!follows || Vector3.Distance(home, swing.Home) > Leap) swing = (home, default, default, default);

        // The tip is left behind by every change of its carrier's speed.
        var homeSpeed = (home - swing.Home) / Clock.Delta;
        swing.Speed -= homeSpeed - swing.HomeSpeed;
        (swing.Home, swing.HomeSpeed) = (home, homeSpeed);
        for (var left = Clock.Delta; left > 0; left -= LongestStep)
        {
            var step = Math.Min(left, LongestStep);
            swing.Speed -= (swing.Stray * tuft.Stiffness + swing.Speed * Damping) * step;
            swing.Stray += swing.Speed * step;
            if (swing.Stray.Length() <= tuft.Farthest) continue;
            var outward = Vector3.Normalize(swing.Stray);
            swing.Stray = outward * tuft.Farthest;
            swing.Speed -= outward * Math.Max(Vector3.Dot(swing.Speed, outward), 0);
        }
        bone.LocalRotation = Maths.FromTo(tuft.Tip, tuft.Tip + Vector3.Transform(swing.Stray, Quaternion.Conjugate(carrier.DrawnRotation)));
    }
}
