using Audio;

namespace KZ.Content;

/// <summary>The sounds and looks of a shark's clockwork on every machine, and the warning before the shark breaches.</summary>
sealed class SharkShow : Component
{
    /// <summary>The seconds from the dive until the shark comes out of the water.</summary>
    const float RunUp = 1.6f;

    bool awake;
    float warning, turned;
    Vector3 mark;

    public SharkActor Shark { get; set; } = null!;
    public Transform Key { get; set; } = null!;
    public Transform[] Pupils { get; set; } = [];
    public ParticleSystem? Bubbles { get; set; }
    public SceneAudioClip Ticking { get; set; } = null!;

    /// <summary>Called on the host when the shark's delay is over.</summary>
    public Action Woke { get; set; } = null!;

    public void Wake()
    {
        awake = true;
        Ticking.Play();
    }

    /// <summary>Warns of a breach: the key whirs, and a ring of bubbles marks where the shark will come up.</summary>
    public void Warn()
    {
        var (here, goal) = (Shark.neck.Position, Shark.breachNodes[Shark.FindClosestNode(Shark.breachNodes)].Position);
        var depth = -Shark.diveNodes[Shark.FindClosestNode(Shark.diveNodes)].Position.Y;
        warning = RunUp;
        mark = Vector3.Lerp(here, goal, depth / (depth + goal.Y)) with { Y = 0.1f };
        MachineSounds.Play("shark-whirr", mark, volume: 1);
    }

    /// <summary>
    /// Plays a movement of the mouth on remote clients. The host, which steers the shark, hears it from the shark itself.
    /// </summary>
    public void Echo(bool open)
    {
        if (Stage.HasAuthority) return;
        Shark.mouthOpen = open;
        (open ? Shark.openMouthAudioData : Shark.closeMouthAudioData).PlayAt(Shark.neck.Transform);
    }

    protected override void OnStep()
    {
        if (!awake && Shark.run) Woke();
        if (warning <= 0) return;
        warning -= Clock.Step;
        for (var i = 0; i < 4 && Bubbles != null; i++) Bubbles.Emit(mark + Seats.PointAt(warning * 700 + i * 90, 2.1f), 1);
    }

    protected override void OnFrame()
    {
        if (awake) turned += (warning > 0 ? 1700 : 260) * Clock.Delta;
        Key.LocalRotation = Maths.AxisAngle(Vector3.UnitY, turned);
        for (var i = 0; i < Pupils.Length; i++)
        {
            var (sine, cosine) = MathF.SinCos(turned * Maths.ToRadians * (1.3f + i * 0.4f));
            Pupils[i].LocalEulerAngles = new Vector3(sine * 16 - 18, (i * 2 - 1) * 38 + cosine * 16, 0);
        }
    }
}
