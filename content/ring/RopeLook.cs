using Voriz;

namespace KZ.Content;

/// <summary>
/// Draws a rope as yarn from post to post, which follows the bar only where bruisers touch it. Its x runs along the rope, its z outwards.
/// </summary>
/// <remarks>The yarn consists of two halves, which fly back to their posts when it snaps.</remarks>
sealed class RopeLook : Component
{
    const int Bones = 16;
    const float Length = Ring.Ropes, Touches = 0.6f, Settled = 3;

    readonly Transform[] bones = new Transform[2 * Bones];
    readonly Vector3[] points = new Vector3[Bones];
    Transform bar = null!;
    float from, to, hum, height, snappedFor = -1;

    public static RopeLook Add(Piece frame, Piece bar, Stuff yarn)
    {
        var look = frame.Add<RopeLook>(look => (look.bar, look.height) = (bar.Transform, bar.Transform.Position.Y));
        for (var i = 0; i < look.bones.Length; i++) look.bones[i] = new GameObject("Bone", frame.Transform).Transform;
        // The yarn is a child of the bar, so it glows when the bar is rattled.
        new GameObject("Yarn", bar.Transform).Add<SkinnedRenderer>(renderer =>
        {
            renderer.Mesh = SharedAssets.GetOrAdd($"Ring rope {yarn.Dye}", () => MeshKit.Merge("Rope", new(Half(yarn, 0)), new(Half(yarn, 1))));
            renderer.SharedMaterial = yarn.Material;
            renderer.Bones = look.bones;
            renderer.ShadesGround = false;
        });
        return look;
    }

    public void Hum() => hum = Rope.Strains;
    public void Part(bool atOnce) => (snappedFor, hum) = (atOnce ? Settled : 0, 0);

    protected override void OnLateFrame()
    {
        var pressed = snappedFor < 0 ? Transform.PointToLocal(bar.DrawnPosition).Z : 0;
        if (snappedFor < 0) FindTouches(pressed);
        else if ((snappedFor += Clock.Delta) > Settled) Enabled = false;
        hum = Math.Max(hum - Clock.Delta, 0);

        for (var half = 0; half < 2; half++)
        {
            for (var i = 0; i < Bones; i++)
                points[i] = snappedFor < 0 ? Taut(Along(half, i), pressed) : Flying(Along(half, i), half * 2 - 1);
            for (var i = 0; i < Bones; i++)
            {
                var bone = bones[half * Bones + i];
                bone.LocalPosition = points[i];
                bone.LocalRotation = Maths.FromTo(Vector3.UnitX, points[Math.Min(i + 1, Bones - 1)] - points[Math.Max(i - 1, 0)]);
            }
        }
    }

    static float Along(int half, int bone) => (half - 1 + bone / (Bones - 1f)) * Length;

    static Mesh Half(Stuff yarn, int half)
    {
        var mesh = yarn.Dress(MeshKit.Tube([.. Enumerable.Range(0, Bones).Select(i => Vector3.UnitX * Along(half, i))], Rope.Radius, 8));
        mesh.Weights = Array.ConvertAll(mesh.Positions, at =>
            new BoneWeight(half * Bones + Math.Clamp((int)MathF.Round((at.X / Length + 1 - half) * (Bones - 1)), 0, Bones - 1), 1));
        mesh.BindPoses =
            [.. Enumerable.Range(0, 2 * Bones).Select(static i => Matrix4x4.CreateTranslation(-Along(i / Bones, i % Bones), 0, 0))];
        return mesh;
    }

    /// <summary>
    /// Finds the part of the rope between the first and the last bruiser who touch it. A rope that swings freely bends in its middle.
    /// </summary>
    void FindTouches(float pressed)
    {
        var (least, most) = (float.PositiveInfinity, float.NegativeInfinity);
        foreach (var actor in Actor.CachedActors)
        {
            var at = Transform.PointToLocal(actor.bodyHandeler.Waist.Position);
            if (MathF.Abs(at.Z - pressed) < Touches && MathF.Abs(at.X) < Length && MathF.Abs(at.Y) < 1.2f)
                (least, most) = (Math.Min(least, at.X), Math.Max(most, at.X));
        }
        var ease = 1 - MathF.Exp(-(least <= most ? 30 : 3) * Clock.Delta);
        if (least > most) least = most = 0;
        from = float.Lerp(from, Math.Clamp(least - 0.25f, 0.3f - Length, Length - 0.8f), ease);
        to = float.Lerp(to, Math.Clamp(most + 0.25f, 0.8f - Length, Length - 0.3f), ease);
    }

    Vector3 Taut(float x, float pressed)
    {
        var share = Math.Min(1, Math.Min((x + Length) / (from + Length), (Length - x) / (Length - to)));
        var wave = hum > 0 ? MathF.Sin(hum * 50) * MathF.Sin(x / Length * MathF.Tau) * 0.1f * (1.3f - hum / Rope.Strains) : 0;
        return new Vector3(x, wave, pressed * share);
    }

    /// <summary>The place of a point on a half that has snapped: it whips back, and comes to rest in curls on the apron.</summary>
    Vector3 Flying(float x, int side)
    {
        var loose = 1 - MathF.Abs(x) / Length;
        var left = MathF.Exp(-4 * snappedFor);
        var hanging = Math.Max(1 - loose * 2.5f, 0);
        var lying = new Vector3(side * (Length - loose * (1.4f + height)), (Rope.Radius - height) * (1 - hanging * hanging),
            (1 - hanging) * (0.28f + 0.2f * MathF.Sin(loose * 11 + height * 9)));
        var whip = loose * left * (1 - left) * 4 * (1 + 0.5f * MathF.Sin(loose * 9 - snappedFor * 22));
        return Vector3.Lerp(lying, Vector3.UnitX * x, left) + Vector3.UnitY * whip;
    }
}
