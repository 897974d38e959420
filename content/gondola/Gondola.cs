using KZ.Content.Music;
using KZ.Gamemodes;

namespace KZ.Content;

/// <summary>Two baskets of a nursery mobile, on yarn high above the cot. Fists can cut the yarn, and in the end the scissors do.</summary>
public static class Gondola
{
    public const string Key = "Gondola";

    /// <summary>The heights of the baskets' floors, and of the mattress.</summary>
    public const float Height = 20, Mattress = -6;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee;

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        ClockSeconds = 300,
        Sound = new(Tunes.Stroll.In(Tonic.F, tempo: 104).On(Instrument.Ukulele, Instrument.MusicBox),
            Ambience.Silence.With(Bed.Wind, 0.8f).With(Sprinkle.Birds, 7, 0.7f).With(Sprinkle.Creaks, 2, 0.5f)),
        View = new StageView(new Vector3(4, 28.5f, -18), new Vector3(-1.5f, Height + 1, 0)),
    };

    static Hour BrightDay => Hour.Window with
    {
        Strength = 1.7f,
        Height = 50,
        From = -58,
        Fog = new(0.82f, 0.89f, 0.96f),
        FogDistance = 260,
        MistTop = 14,
        MistDepth = 75,
    };

    static void Build(Stage stage)
    {
        stage.Light(BrightDay).Angles(new(0, 9.5f, -17), new(11, 10, -14), new(-11, 10, -14));
        stage.Deep("Cot", below: 8);
        stage.Block("Mattress", x: 60, y: (Mattress - 2, Mattress), z: 60, Stuff.Felt).Target(false).Unseen();
        stage.Paths(x: 1, y: (Height - 1, Height), z: 1);

        Basket left = new(stage, side: -1, Dyes.Coral, Dyes.Sky), right = new(stage, side: 1, Dyes.Teal, Dyes.Rose);
        left.AddButtons(right.Winch);
        right.AddButtons(left.Winch);
        stage.Mirror(z => stage.Jump(new(-1.45f, Height, z * 0.65f), new(1.45f, Height, z * 0.65f)).OpenWithin = (3.5f, 0.7f));
        foreach (var x in (float[])[-8.2f, 0, 8.2f]) PompomRope.Hang(stage, new(x, Height + 5, 0), drop: 7);
        Ornaments.Hang(stage);
        Events(stage, left, right);
        Bedroom.Build(stage, Wind(stage, left.Body, right.Body));
    }

    /// <summary>Gives the zone by which scenery feels each gust.</summary>
    static WindZone Wind(Stage stage, Body left, Body right)
    {
        var wind = stage.Group("Wind", angles: new(0, -125, 0));
        var gusts = wind.Add<Gondola_Wind>(made =>
        {
            (made.rigidbody1, made.rigidbody2, made.rigidbody3, made.rigidbody4) = (left, left, right, right);
            (made.forceAmp, made.Enabled) = (8_000, Stage.Leads);
        });
        var air = wind.Add<WindZone>();
        wind.Acts((_, _) => air.Strength = Maths.Lerp(air.Strength, 2, 1.4f * Clock.Delta));
        gusts.Gusted += stage.Cue(() =>
        {
            if (air.Strength < 4) Racket.Play("shield-whoosh", new Vector3(6, Height + 2, 4), 0.4f, 0.4f);
            air.Strength = 14;
        }).Fire;
        return air;
    }

    static void Events(Stage stage, Basket left, Basket right)
    {
        var scissors = Scissors.Hang(stage);
        // First an end of each basket sags, then each hangs upright.
        Chain[] first = [left.Chains[0], right.Chains[1], left.Chains[1], right.Chains[0]];
        Chain[] rest = [left.Chains[2], right.Chains[3], left.Chains[3], right.Chains[2]];
        stage.OneByOne(percent: (35, 90), Escalation.Major, first, scissors.ComeFor, Basket.Cut, lead: Scissors.Lead);
        stage.InTurn(100, Escalation.Final, every: 6, rest, scissors.ComeFor, Basket.Cut, lead: Scissors.Lead);
    }
}
