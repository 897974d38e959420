using KZ.Game.Data;
using Voriz;

namespace KZ.Content;

/// <summary>The enemies of the waves: tin wind-up toys of a plain, a heavy and a cheeky kind, all on the players' rig.</summary>
public static class Enemies
{
    /// <summary>The colour index of enemies. The database of player colours lacks it, and shows missing ones as tin grey.</summary>
    const int Tin = 99;

    /// <param name="Pause">A factor for the pause between punches.</param>
    /// <param name="Out">The seconds of a knock-out.</param>
    sealed record Kind(string Key, float Size, float Deals, float Takes, float Pause, float WindUp, float Speed, float Out, WindUpToy.Look Look);

    /// <summary>
    /// Factors for 1, 2, 4 and 8 players: the damage that an enemy's blow deals, the damage that it takes, and the length of its knock-out.
    /// </summary>
    /// <remarks>
    /// The enemies are the same for any number of players. The factors are tuned with <c>bench waves</c> and <c>bench bots</c>: if blows
    /// are weaker, a lone player is only jostled off the stage, and never knocked out and carried.
    /// </remarks>
    static readonly float[] Dealing = [0.9f, 1.9f, 4.2f, 4.2f], Taking = [2.5f, 0.42f, 0.23f, 0.2f], Sleeping = [2, 1, 0.42f, 0.4f];

    [KeptOnReset("a table")]
    static readonly Kind[] Kinds =
    [
        new("Enemy", 1, 1.7f, 5, 2.1f, 0.7f, 0.9f, 15, new(KeySize: 1, Turns: 200, new Colour(1, 0.76f, 0.2f), Brows: 0.7f)),
        new("Heavy enemy", 1.25f, 1.8f, 3.2f, 5, 0.85f, 0.65f, 14, new(KeySize: 1.3f, Turns: 80, new Colour(0.9f, 0.25f, 0.16f), Brows: 1.5f)),
        new("Cheeky enemy", 0.85f, 0.4f, 6, 1.8f, 0.6f, 1.1f, 15, new(KeySize: 0.85f, Turns: 760, new Colour(0.2f, 0.85f, 0.8f), Brows: 0)),
    ];

    public static Template Template(int type) => BuiltIn.Get<Template>(Kinds[type].Key)!;

    /// <summary>The waves of every stage that has none of its own.</summary>
    internal static WavesData Waves() => new()
    {
        levelWaves = [Wave(0), Wave(0, 2), Wave(0, 0, 1), Wave(0, 1, 2, 2)],
        bruiserTypePref = [.. Enumerable.Range(0, Kinds.Length).Select(Template)],
        fallbackColourIndex = [Tin],
        fallbackCostumes =
        [
            "Pirate", "Scuba", "Hobo", "Trucker", "Construction 01", "Construction 02", "Security", "Security female",
            "FOOD PRODUCTION 1", "FOOD PRODUCTION 2",
        ],
        overCode = "WAVES_OVER",
    };

    internal static void Register()
    {
        foreach (var kind in Kinds) BuiltIn.Register(kind.Key, () => new Template(kind.Key, () => Build(kind)));
    }

    static Wave Wave(params int[] types) =>
        new() { beginCode = "WAVES_BEGIN", bruisers = [.. types.Select(static type => new BruiserSetup { type = type })] };

    static AIProfile.DifficultyCurve ByPlayers(float value, float[] factors) =>
        new(new Curve([.. factors.Select((factor, i) => new CurveKey(AIProfile.CalcuateDifficulty(1 << i, 1), value * factor))]));

    static GameObject Build(Kind kind)
    {
        var root = BruiserTemplate.Build();
        root.Get<Actor>()!._aiProfile = SharedAssets.GetOrAdd($"Profile of {kind.Key}", () => new AIProfile
        {
            _punchDamageModifer = ByPlayers(kind.Deals, Dealing),
            // At a player's force the punches would push a victim off the stage long before it is knocked out.
            _punchForceModifer = new(0.2f),
            _recievedDamageModifer = ByPlayers(kind.Takes, Taking),
            _punchDelayModifier = new(kind.Pause),
            _punchWindup = new(kind.WindUp),
            _standsToPunch = true,
            _moveSpeedModifer = new(kind.Speed),
            _revivalStartTime = ByPlayers(kind.Out, Sleeping),
        });
        root.Add<WindUpSignal>();
        root.Add<WindUpWarning>().Seconds = kind.WindUp + 0.1f;
        if (!Application.Headless) WindUpToy.Add(root, kind.Look);
        root.Transform.LocalScale = new Vector3(kind.Size);
        return root;
    }
}
