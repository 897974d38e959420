using KZ.Content.Music;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The stage Aquarium: plastic walkways over a fish tank, and a knitted octopus that picks bruisers off them. The water lies at 0.
/// </summary>
public static class Aquarium
{
    public const string Key = "Aquarium";

    /// <summary>
    /// The measures of the tank: the top of the decks, the insides of the walls, the top of these, and the height of the gravel.
    /// </summary>
    public const float Top = 1, Side = 13, Front = -8, Back = 11, Rim = 1.3f, Bed = -5.6f;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee | GameModeEnum.Waves | GameModeEnum.BigFight;
    const int TentaclesInWaves = 3;

    public static StageRow Row => new(Key, Build)
    {
        ClockSeconds = 200,
        LocalModes = Modes,
        NetworkModes = Modes,
        Sound = new(Tunes.Lullaby, Ambience.Silence.With(Music.Bed.Hum, 0.6f).With(Music.Bed.Water, 0.5f).With(Sprinkle.Bubbles, 9)),
        View = new StageView(new Vector3(-4.2f, 4.3f, -9.2f), new Vector3(1.6f, Top, 0.4f), 42),
    };

    /// <summary>The tank's own lamp in a dark room. The mist stands for the water, as seen through the glass.</summary>
    static LightPreset TankLight => LightPreset.BlueHour with
    {
        Sun = new(0.90f, 0.97f, 1),
        SunStrength = 1.15f,
        SunElevation = 58,
        SunAzimuth = -24,
        AmbientSky = new(0.40f, 0.54f, 0.78f),
        AmbientSides = new(0.38f, 0.48f, 0.70f),
        AmbientGround = new(0.24f, 0.46f, 0.68f),
        Fog = new(0.05f, 0.16f, 0.38f),
        FogDistance = 100,
        MistTop = 0,
        MistDepth = 14,
        Clouds = 0,
    };

    static void Build(Stage stage)
    {
        stage.Light(TankLight).Framing(static view => view.m_GroupFramingSize *= 1.12f)
            .CameraOffsets(new(0, 13, -16), new(11, 13, -13), new(-11, 13, -13));
        stage.Middle = new Vector3(0, Top, 1.5f);
        Sea.KillFloor(stage, below: -4, seen: new(Side, -Front));
        stage.NavigationBounds(x: Side - 0.2f, y: (0, Top + 2), z: 5);
        Tank(stage);
        var decks = new Walkways(stage);
        Places(stage, decks);
        Critters(stage);
        TankLife.Build(stage, decks.Steps);

        stage.OneByOne(percent: (60, 80), Escalation.Major, decks.Bridges, static bridge => bridge.Rattle(), decks.PopOff, shuffled: true);
        stage.At(100, Escalation.Final, decks.Rattle, decks.Fold, lead: 2);
        Whirlpool.Add(stage, at: default);
        stage.VisualOnly(() => TankScenery.Build(stage));
    }

    /// <summary>
    /// Builds glass walls that nobody can climb, and the water. A solid bottom is left out: the tentacles would spend their time poking it.
    /// </summary>
    static void Tank(Stage stage)
    {
        const float thick = 0.3f;
        var glass = Stuff.Glass.Dyed(new(0.3f, 0.6f, 0.95f, 0.06f)).Scaled(3);
        var height = new Interval(Bed, Rim);
        stage.Block("Glass", Side + thick, height, (Front - thick, Front), glass).Ungrabbable().Shadowless();
        stage.Mirror(side => stage.Block("Glass", (side * Side, side * (Side + thick)), height, (Front, Back), glass).Ungrabbable().Shadowless());
        stage.Block("Back wall", Side + thick, (Bed, TankScenery.Lid), (Back, Back + thick), Stuff.Cardboard).Ungrabbable().Unseen();

        // The rim is round, so that nobody can stay on it.
        const float x = Side + thick / 2, z = Front - thick / 2;
        Vector3[] corners = [new(-x, Rim, Back), new(-x, Rim, z), new(x, Rim, z), new(x, Rim, Back)];
        foreach (var (from, to) in corners.Zip(corners[1..])) stage.Rod("Rim", from, to, 0.2f, TankScenery.Frame).Ungrabbable();

        var water = Water.Fill("Water", new(0, 0, (Front + Back) / 2), new(Side * 2 + thick, -Bed, Back - Front + thick), WaterLook.Tank);
        stage.VisualOnly(() => water.GameObject.Add<waterMatOffset>(flow =>
        {
            flow.mat = water.Transform.Find("Surface")!.Get<MeshRenderer>()!.SharedMaterial;
            flow.scrollSpeedA = new(0.2f, 0.1f);
            flow.scrollSpeedB = new(-0.12f, 0.16f);
        }));
    }

    static void Places(Stage stage, Walkways decks)
    {
        stage.Starts(decks.Middle.Around(4, 3.2f, 2));
        foreach (var deck in decks.Sides)
        {
            var outwards = MathF.Sign(deck.Top.X);
            stage.Starts(deck.Spot(outwards * -1.1f, -1.7f), deck.Spot(outwards * -1.1f, 1.7f));
            stage.Bases(deck.Spot());
            stage.Enemies(deck.Spot(outwards * 0.5f, -0.7f), deck.Spot(outwards * 0.5f, 0.7f));
            stage.Toy(() => TankToys.FoodTin(outwards < 0 ? Coral : Teal), at: new(outwards * 10.8f, Top, 2.3f));
        }
        stage.Hills(decks.Middle.Spot());
        stage.Toy(TankToys.Net, at: new(0, Top, 2.2f), turn: 8);
        stage.Toy(TankToys.Diver, at: new(0.3f, Top, -1.2f), turn: 170);
    }

    static void Critters(Stage stage)
    {
        (float X, float Z)[] places = [(0, 5), (-6, -3.4f), (6, -3.4f), (-6, 3.4f), (6, 3.4f), (0, -5)];
        var arms = Array.ConvertAll(places, at => Tentacle.Add(stage, at.X, at.Z, facing: at.Z > 0 ? 180 : 0));
        var head = Octopus.Build(stage, arms);
        foreach (var collider in arms.SelectMany(static arm => arm.GetAllInChildren<Collider>(inactive: true)))
            Physics.Ignore(collider, head.Collider!);
        Tentacle.Pace(stage, arms).GameObject.Add<WaveRules>();

        for (var i = 0; i < 6; i++) CorkFish.Add(stage, new(i % 3 * 7 - 7 + i / 3, -0.8f, i < 3 ? -6.2f : i == 4 ? -6.9f : 6), i * 70,
            InTurn(i * 2));
    }

    /// <summary>
    /// Adapts the stage to waves: fewer tentacles enter, and the wind-up enemies cannot swim, since nobody could finish them afloat.
    /// </summary>
    [Needs(typeof(TentacleMechanics))]
    sealed class WaveRules : Component
    {
        protected override void OnStarted()
        {
            if (Get<TentacleMechanics>() is not { tentacles: { } all } pace || KZNetUtils.GetCurrentMode() != GameModeEnum.Waves) return;
            pace.tentacles = all[..TentaclesInWaves];
            KZIATrepar.SinNadar = true;
        }

        protected override void OnDestroyed() => KZIATrepar.SinNadar = false;
    }
}
