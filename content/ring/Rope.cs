using Audio;
using KZ.Content.Sounds;
using Voriz;

namespace KZ.Content;

/// <summary>One rope of the ring. For the physics it is a stiff bar on a sprung slider; <see cref="RopeLook"/> draws it as yarn.</summary>
public sealed class Rope : Component
{
    /// <summary>The seconds of warning before the rope snaps.</summary>
    public const float Strains = 2;

    internal const float Radius = 0.08f;

    /// <summary>The radius of the bar. Between bars as thin as the yarn a bruiser could slip through.</summary>
    const float Thick = 0.12f;

    const float Travel = 0.7f, Mass = 30;

    /// <summary>
    /// The stretch in metres from which the rope twangs, and the speed in metres a second that each metre adds to the rebound.
    /// </summary>
    const float Twangs = 0.2f, Sling = 5;

    /// <summary>The spring of the slider. At a stiffness of 3,000 a bruiser could jump out.</summary>
    static readonly JointDrive Spring = new(8_000, Damper: 40);

    Piece bar = null!;
    RopeLook? look;
    AudioClip[] twangs = [], snaps = [];
    Vector3 outwards;
    float furthest;
    bool returning;

    public bool IsSnapped { get; private set; }

    /// <param name="side">Degrees from +z to the rope's side of the mat.</param>
    internal static Rope Tie(Stage stage, Piece mat, float side, float height, Stuff yarn)
    {
        var (middle, half) = (Seats.PointAt(side, Ring.Ropes, height), Seats.PointAt(side + 90, Ring.Ropes - 0.25f));
        var bar = stage.Rod("Rope", middle - half, middle + half, Thick, yarn).Unseen().Target(false);
        var rope = bar.Add<Rope>(rope => (rope.bar, rope.outwards) = (bar, Seats.PointAt(side, 1)));
        var ownAxis = Vector3.Transform(rope.outwards, Quaternion.Inverse(bar.Transform.Rotation));
        bar.Sliding(ownAxis, Travel, Spring, Mass, to: mat).Body.UsesGravity = false;
        stage.VisualOnly(() => rope.look = RopeLook.Add(mat.Group("Yarn", mat.Transform.PointToLocal(middle), new(0, side, 0)), bar, yarn));
        return rope;
    }

    /// <summary>Warns that the rope is about to snap: it glows, hums and twangs.</summary>
    public void Strain()
    {
        bar.Rattle();
        look.Live()?.Hum();
        Sound(twangs);
    }

    /// <param name="unseen">Whether the rope snapped before this machine joined, so that no effects are shown.</param>
    public void Snap(bool unseen = false)
    {
        if (IsSnapped) return;
        IsSnapped = true;
        Enabled = false;
        Grips.Release(GameObject);
        bar.Joint.Live()?.Destroy();
        bar.Collider!.Enabled = false;
        bar.Body.Kinematic = true;
        look.Live()?.Part(atOnce: unseen);
        if (!unseen) Sound(snaps);
    }

    protected override void OnCreated() => (twangs, snaps) = ([.. SoundContent.Clips("twang")], [.. SoundContent.Clips("snap")]);

    protected override void OnStep()
    {
        var pressed = Vector3.Dot(Transform.Position, outwards) - Ring.Ropes;
        if (pressed < Twangs) (furthest, returning) = (0, false);
        else if (pressed >= furthest) furthest = pressed;
        else if (!returning) Rebound();
    }

    // A floppy body absorbs most of the spring's energy, so the rebound gets a push of its own.
    void Rebound()
    {
        returning = true;
        Sound(twangs);
        if (!Stage.HasAuthority) return;
        foreach (var actor in Actor.CachedActors)
        {
            var way = actor.bodyHandeler.Waist.Position - Transform.Position;
            if (Vector3.Dot(way, outwards) is > -0.55f and < 0 && MathF.Abs(way.Y) < 0.8f)
                actor.bodyHandeler.PushAll(outwards * (-Sling * furthest));
        }
    }

    void Sound(AudioClip[] takes) =>
        StageSound.PlayEffect(StageSound.AnyOf(takes), Transform.Position, 0.4f, StageSound.Dice.Range(0.6f, 0.9f));
}
