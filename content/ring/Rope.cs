using Audio;
using KZ.Content.Sounds;

namespace KZ.Content;

/// <summary>One rope of the ring: a stiff bar on a sprung slider. <see cref="RopeLook"/> makes it look like yarn.</summary>
public sealed class Rope : Component
{
    /// <summary>Seconds for which it warns before it snaps.</summary>
    public const float Strains = 2;

    internal const float Radius = 0.08f;

    const float Travel = 0.7f, Mass = 30;

    /// <summary>At 3,000 a jump gets a bruiser out.</summary>
    static readonly JointDrive Spring = new(8_000, Damper: 40);

    Piece bar = null!;
    RopeLook? look;

    public bool IsSnapped { get; private set; }

    /// <param name="side">Degrees from +z to the side of the mat that it guards.</param>
    internal static Rope Tie(Stage stage, Piece mat, float side, float height, Stuff yarn)
    {
        var (middle, half) = (Seats.Round(side, Ring.Ropes, height), Seats.Round(side + 90, Ring.Ropes - 0.25f));
        var bar = stage.Rod("Rope", middle - half, middle + half, Radius, yarn).Unseen().Target(false);
        var outwards = Vector3.Transform(Seats.Round(side, 1), Quaternion.Inverse(bar.Transform.Rotation));
        bar.Sliding(outwards, Travel, Spring, Mass, to: mat).Body.UsesGravity = false;
        var rope = bar.Add<Rope>(rope => rope.bar = bar);
        stage.Drawn(() => rope.look = RopeLook.Add(mat.Group("Yarn", mat.Transform.PointToLocal(middle), new(0, side, 0)), bar, yarn));
        return rope;
    }

    /// <summary>It glows, hums and twangs.</summary>
    public void Strain()
    {
        bar.Rattle();
        look.Live()?.Hum();
        Sound("twang");
    }

    /// <param name="unseen">It happened before this machine joined.</param>
    public void Snap(bool unseen = false)
    {
        if (IsSnapped) return;
        IsSnapped = true;
        Grips.Release(GameObject);
        bar.Joint.Live()?.Destroy();
        (bar.Collider!.Enabled, bar.Body.Kinematic) = (false, true);
        look.Live()?.Part(atOnce: unseen);
        if (!unseen) Sound("snap");
    }

    void Sound(string name) =>
        StageSound.PlayEffect(StageSound.AnyOf([.. SoundContent.Clips(name)]), Transform.Position, 0.5f, StageSound.Dice.Range(0.7f, 1));
}
