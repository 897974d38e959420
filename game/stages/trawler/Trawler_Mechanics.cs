using Audio;
using KZ.Utils;
using Wire;

/// <summary>Keeps a ship afloat at the world's origin with the bow towards -x, rocks it in the waves, and sinks it after a while.</summary>
public sealed class Trawler_Mechanics : Component
{
    const float SinkingSeconds = 120, Jolt = 10;

    public Body trawlerHull = null!;

    /// <summary>Free for stages and tools; the ship does not read them.</summary>
    public float waveStrength, waveChangeFrequency, changeScale, floatHeight;
    public Vector3 waveVector, targetWaveVector;

    /// <summary>Speed of the waves, how far they roll, pitch and lift the hull, and the strength of the buoyancy.</summary>
    public float waveChangeSpeed, forwardWaveStrength, sideWaveStrength, bobWaveStrength, floatStrength;

    public bool sinking;
    public float sinkDelay;

    /// <summary>Floating height and rate of listing, as curves over <see cref="sinkTimer"/>.</summary>
    public Curve targetHeight = new(), sinkAngleChangeSpeed = new();

    /// <summary>Target direction of each axis of the hull, and speed of sinking, for <see cref="RockBoat"/>.</summary>
    public Curve upAxisTargetAngleX = new(), upAxisTargetAngleY = new(), upAxisTargetAngleZ = new(),
        forwardAxisTargetAngleX = new(), forwardAxisTargetAngleY = new(), forwardAxisTargetAngleZ = new(),
        rightAxisTargetAngleX = new(), rightAxisTargetAngleY = new(), rightAxisTargetAngleZ = new(), sinkHeightChangeSpeed = new();

    public ParticleSystem? bubbles;
    public Transform[] bubbleLocations = [];
    public int bubbleMin, bubbleMax;
    public GeneralAudioData? bubbleAudioData, breakAudioData, groanAudioData;
    public Transform[] sharkSearchNodes = [], sharkDiveNodes = [], sharkBreachNodes = [];
    public float breachDepth = -4, breachHeight = 4;

    /// <summary>Progress of the sinking, and of the list, from 0 to 1.</summary>
    public float sinkTimer, sinkAngle;

    readonly Dice bubbleDice = Dice.Own(nameof(bubbles));
    float triggerDelay;

    /// <summary>Raised on the server when the ship begins to sink.</summary>
    public event Action? BeganToSink;

    /// <summary>On the server: clock time at which the ship is due to sink.</summary>
    public double SinksAt { get; private set; } = double.PositiveInfinity;

    public void StartToSink()
    {
        ShowSinking(cracks: true);
        (trawlerHull.Velocity, trawlerHull.Spin) = (Dice.Shared.Direction() * Jolt, Dice.Shared.Direction() * Jolt);
        SafeCall.Raise(BeganToSink);
    }

    /// <summary>Starts the bubbles and sounds of a sinking ship, also on a machine that does not simulate the hull.</summary>
    public void ShowSinking(bool cracks)
    {
        sinking = true;
        if (cracks) breakAudioData.PlayAt(trawlerHull.Transform);
        if (bubbleAudioData == null || bubbleAudioData.GetClip() is var take && !take) return;
        new GameObject("Bubbling", trawlerHull.Transform).Add<SceneAudioClip>(sound =>
        {
            (sound.clip, sound.volume, sound.pitch) = take;
            sound.loop = true;
            sound.playOnAwake = true;
            sound.minDistance = 10;
            sound.maxDistance = 50;
        });
    }

    /// <summary>Cancels the sinking.</summary>
    public void KeepAfloat()
    {
        CancelLater(StartToSink);
        sinking = false;
        SinksAt = double.PositiveInfinity;
    }

    public void UpdateNodes()
    {
        Level(sharkSearchNodes, 0);
        Level(sharkDiveNodes, breachDepth);
        Level(sharkBreachNodes, breachHeight);

        static void Level(Transform[] nodes, float height)
        {
            foreach (var node in nodes) node.Position = node.Position with { Y = height };
        }
    }

    /// <summary>One physics step of floating: buoyancy, a pull back to the origin, and the tilt from waves and list.</summary>
    public void FloatBoat()
    {
        var hull = trawlerHull.Transform;
        var place = trawlerHull.Position;
        var list = sinkAngle;
        var wave = (float)Math.Sin(Clock.StepNow * waveChangeSpeed);
        var height = targetHeight.At(sinkTimer);
        var lift = place.Y < height ? floatStrength * Clock.Step * MathF.Abs(place.Y - (height - bobWaveStrength * wave)) : 0;
        var astray = place with { Y = 0 };
        trawlerHull.Push(Vector3.UnitY * lift - astray * astray.Length(), PushKind.Velocity);

        var (pitch, roll) = (sideWaveStrength * (0.5f - wave), forwardWaveStrength * (0.5f - wave) + list);
        trawlerHull.Couple(hull.Forward, new Vector3(list - 1, -list, 0) * 200);
        trawlerHull.Couple(hull.Up, new Vector3(pitch, 1 - list, roll) * 200);
        trawlerHull.Couple(hull.Right, new Vector3(list / 2, 0, pitch + 1 - list / 2) * 200);
    }

    /// <summary>One physics step of a sinking defined by curves, as an alternative to <see cref="FloatBoat"/>.</summary>
    public void RockBoat()
    {
        var hull = trawlerHull.Transform;
        trawlerHull.Couple(hull.Up, Aim(upAxisTargetAngleX, upAxisTargetAngleY, upAxisTargetAngleZ));
        trawlerHull.Couple(hull.Forward, Aim(forwardAxisTargetAngleX, forwardAxisTargetAngleY, forwardAxisTargetAngleZ));
        trawlerHull.Couple(hull.Right, Aim(rightAxisTargetAngleX, rightAxisTargetAngleY, rightAxisTargetAngleZ));
        trawlerHull.Push(Vector3.UnitY * (-sinkHeightChangeSpeed.At(sinkTimer) * Clock.Step), PushKind.Velocity);

        Vector3 Aim(Curve x, Curve y, Curve z) => new(x.At(sinkTimer), y.At(sinkTimer), z.At(sinkTimer));
    }

    protected override void OnStarted()
    {
        if (!NetworkServer.active) return;
        waveVector = targetWaveVector = Vector3.UnitY;
        SinksAt = Clock.Now + sinkDelay;
        Later(StartToSink, sinkDelay);
        Repeat(UpdateNodes, 0.1f, 0.1f);
    }

    protected override void OnStep()
    {
        if (sinking) Bubble();
        if (!NetworkServer.active) return;
        if (sinking)
        {
            sinkTimer = Math.Clamp(sinkTimer + Clock.Step / SinkingSeconds, 0, 1);
            sinkAngle = Math.Clamp(sinkAngle + Clock.Step * sinkAngleChangeSpeed.At(sinkTimer), 0, 1);
        }
        FloatBoat();
    }

    protected override void OnFrame()
    {
        if (sinking && triggerDelay <= 0 && groanAudioData.PlayAt(Transform).Live() is { } groan)
            triggerDelay = groan.Length + StageSound.Dice.Unit();
        triggerDelay = Math.Max(triggerDelay - Clock.Delta, 0);
    }

    void Bubble()
    {
        if (bubbles == null) return;
        foreach (var leak in bubbleLocations)
            if (leak.Position.Y < 0) bubbles.Emit(leak.Position, bubbleDice.Range(bubbleMin, bubbleMax));
    }
}
