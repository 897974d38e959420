using Wire;

namespace KZ.Content;

/// <summary>Shows the wind that tilts the host's gravity, on every machine: it moves the bunting and the ripples, and is heard.</summary>
[Needs(typeof(WindZone))]
sealed class Weather : NetworkBehaviour
{
    const uint PullBit = 1;

    /// <summary>The precision with which the pull is sent: tenths.</summary>
    const float Steps = 10;

    /// <summary>The change of the pull from which a gust is heard.</summary>
    const float Gust = 2;

    WindEscalation wind = null!;
    (sbyte X, sbyte Z) sent;
    Vector3 heard;

    /// <summary>The smoothed pull, in metres a second squared.</summary>
    public Vector3 Pull { get; private set; }

    public static Weather Add()
    {
        var air = new GameObject("Wind");
        var levels = air.Add<EscalationSystem>(static system =>
        {
            system.canEscalate = true;
            system.minMinorTriggerTime = 55;
            system.maxMinorTriggerTime = 65;
            system.minMajorTriggerTime = 125;
            system.maxMajorTriggerTime = 135;
            system.minFinalTriggerTime = 195;
            system.maxFinalTriggerTime = 205;
        });
        var wind = air.Add<WindEscalation>(made =>
        {
            made.escalationSystem = levels;
            made.minWindChangeDelay = 4;
            made.maxWindChangeDelay = 7;
        });
        return new GameObject("Weather").Add<Weather>(weather => weather.wind = wind);
    }

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        writer.Write((byte)sent.X);
        writer.Write((byte)sent.Z);
        return initialState || syncVarDirtyBits != 0;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState) =>
        sent = ((sbyte)reader.ReadByte(), (sbyte)reader.ReadByte());

    protected override void OnFrame()
    {
        if (isServer && wind.windDirection * (wind.Modifier ?? 0) * Steps is var pull)
            SetSyncVar(((sbyte)pull.X, (sbyte)pull.Z), ref sent, PullBit);
        var now = new Vector3(sent.X, 0, sent.Z) / Steps;
        if (Vector3.Distance(now, heard) > Gust) MachineSounds.Play("gust", new(-now.X, 4, -9), Math.Min(0.3f + now.Length() / 7, 1));
        (heard, Pull) = (now, Vector3.Lerp(Pull, now, Math.Min(Clock.Delta * 4, 1)));

        Get<WindZone>()!.Strength = Pull.Length() * 2.2f;
        if (Pull.LengthSquared() > 1e-4f) Transform.Forward = Maths.Direction(Pull);
    }
}
