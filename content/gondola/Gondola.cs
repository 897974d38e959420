using KZ.Content.Music;
using KZ.Gamemodes;

namespace KZ.Content;

/// <summary>
/// The stage Gondola: two baskets of a nursery mobile, on yarn high above the cot. Fists can cut the yarn, and in the end scissors do.
/// </summary>
public static class Gondola
{
    public const string Key = "Gondola";

    /// <summary>The heights of the baskets' floors, and of the mattress.</summary>
    public const float Height = 20, Mattress = -6;

    /// <summary>The height of the quilt on the mattress. Whoever falls sinks in a little.</summary>
    const float QuiltLoft = 0.5f;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee;

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        ClockSeconds = 300,
        Sound = new(Tunes.Lullaby.In(Tonic.G, tempo: 112).On(Instrument.MusicBox, Instrument.Recorder),
            Ambience.Silence.With(Bed.Wind, 0.8f).With(Sprinkle.Birds, 7, 0.7f).With(Sprinkle.Creaks, 2, 0.5f)),
        View = new StageView(new Vector3(-0.5f, 30, -19.5f), new Vector3(-3.9f, Height, 0.5f)),
    };

    static LightPreset BrightDay => LightPreset.Window with
    {
        SunStrength = 2,
        SunElevation = 46,
        SunAzimuth = -58,
        AmbientSky = new(0.56f, 0.64f, 0.82f),
        AmbientSides = new(0.58f, 0.60f, 0.70f),
        Fog = new(0.55f, 0.70f, 0.88f),
        FogDistance = 260,
        MistTop = 14,
        MistDepth = 75,
    };

    static void Build(Stage stage)
    {
        stage.Light(BrightDay).CameraOffsets(new(0, 11, -16.5f), new(11, 11.5f, -13), new(-11, 11.5f, -13));
        stage.Framing(static view => view.m_MinimumDistance = 13);
        // Those who hang in a basket touch its floor and hold on to it, and either would keep it solid.
        (stage.Fader.distanciaProtegida, stage.Fader.protegerAgarres) = (0.6f, false);
        stage.KillFloor("Cot", below: 8);
        stage.Block("Mattress", x: 60, y: (Mattress - 2, Mattress + QuiltLoft), z: 60, Stuff.Felt).Target(false).Unseen();
        stage.NavigationBounds(x: 1, y: (Height - 1, Height), z: 1);

        Basket left = new(stage, side: -1, Dyes.Coral, Dyes.Sky), right = new(stage, side: 1, Dyes.Teal, Dyes.Rose);
        left.AddButtons(right.Winch);
        right.AddButtons(left.Winch);
        // Computer bruisers leap even where one can walk: between baskets that tilt they would step into the gap.
        stage.JumpLink(new(-1.3f, Height, 0), new(1.3f, Height, 0)).OpenWithin = (3.3f, 3);
        stage.HostScript(KeepHanging);
        // The middle rope hangs beside the way across.
        var ropes = Array.ConvertAll([0, -8.2f, 8.2f], x => PompomRope.Hang(stage, new(x, Height + 5, x == 0 ? 1 : 0), drop: 7));
        Ornaments.Hang(stage);
        Events(stage, left, right, ropes);
        Bedroom.Build(stage, Wind(stage, left.Body, right.Body));
    }

    static IEnumerator<Wait> KeepHanging()
    {
        if (GameModes.Current.IsElimination) yield break;
        foreach (var link in Find.All<Gondola_Cable>()) link.health = float.PositiveInfinity;
    }

    /// <summary>Adds the wind, and returns the zone by which scenery feels each gust.</summary>
    static WindZone Wind(Stage stage, Body left, Body right)
    {
        var wind = stage.Group("Wind", angles: new(0, -125, 0));
        var gusts = wind.Add<Gondola_Wind>(made =>
        {
            made.rigidbody1 = left;
            made.rigidbody2 = left;
            made.rigidbody3 = right;
            made.rigidbody4 = right;
            // Each basket is pushed twice, which makes a gust of 0.8 m a second.
            made.forceAmp = Basket.Mass * 20;
            made.Enabled = Stage.HasAuthority;
        });
        var air = wind.Add<WindZone>();
        wind.Animated((_, _) => air.Strength = Maths.Lerp(air.Strength, 2, 1.4f * Clock.Delta));
        gusts.Gusted += stage.Cue(() =>
        {
            if (air.Strength < 4) MachineSounds.Play("shield-whoosh-1", new Vector3(6, Height + 2, 4), 0.4f, 0.4f);
            air.Strength = 14;
        }).Fire;
        return air;
    }

    static void Events(Stage stage, Basket left, Basket right, Chain[] ropes)
    {
        var scissors = Scissors.Hang(stage);
        // The first cuts let an end of each basket sag; after the next ones each hangs upright.
        Chain[] first = [left.Chains[0], right.Chains[1], left.Chains[1], right.Chains[0]];
        Chain[] rest = [left.Chains[2], right.Chains[3], left.Chains[3], right.Chains[2], .. ropes];
        stage.OneByOne(percent: (35, 90), Escalation.Major, first, scissors.ComeFor, Scissors.Cut, lead: Scissors.Lead);
        stage.InTurn(100, Escalation.Final, every: 6, rest, scissors.ComeFor, Scissors.Cut, lead: Scissors.Lead);
    }
}
