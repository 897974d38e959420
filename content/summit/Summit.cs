using KZ.Content.Music;
using KZ.Gamemodes;
using KZ.Stages.Summit;

namespace KZ.Content;

/// <summary>
/// The stage Summit: two tin cable cars on strings between pillow mountains. Each hangs from two arms, which punches can break.
/// </summary>
public static class Summit
{
    public const string Key = "Summit";

    /// <summary>The height of the cars where they meet, and that of the valley.</summary>
    public const float Height = 20, Valley = -9;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee | GameModeEnum.Waves;

    /// <summary>The offsets from the meeting point to the upper station, and from the middle to a string.</summary>
    internal static readonly Vector3 Uphill = new(-24, 6, 0), Aside = new(0, 0, 2.6f);

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        Sound = new(Tunes.Waltz.In(Tonic.BFlat, tempo: 132).On(Instrument.MusicBox), Ambience.Silence.With(Bed.Wind).With(Sprinkle.Creaks, 3, 0.5f)),
        View = new StageView(new Vector3(8, 25.6f, -19.5f), new Vector3(-0.6f, Height + 0.4f, -2.4f), 36),
    };

    /// <summary>Morning light: the sun is on the peaks and the cars, and the valley still lies in blue shade.</summary>
    static LightPreset Dawn => LightPreset.Dawn with
    {
        Sun = new(1, 0.81f, 0.68f),
        SunStrength = 2.1f,
        SunElevation = 32,
        SunAzimuth = 40,
        AmbientSky = new(0.50f, 0.58f, 0.86f),
        AmbientSides = new(0.50f, 0.52f, 0.74f),
        AmbientGround = new(0.42f, 0.44f, 0.66f),
        Zenith = new(0.36f, 0.50f, 0.86f),
        Fog = new(0.46f, 0.55f, 0.85f),
        FogDistance = 300,
        MistTop = 12,
        MistDepth = 46,
        BlurFrom = 60,
    };

    static void Build(Stage stage)
    {
        stage.Light(Dawn).CameraOffsets(new(2.5f, 7.5f, -17), new(14, 8, -12), new(-13, 8, -12))
            .Framing(static view => (view.m_MinimumDistance, view.ScreenY) = (13, 0.52f));
        stage.Middle = new Vector3(0, Height, 0);
        var snow = stage.KillFloor("Snow", below: 3);
        stage.Block("Valley", x: 60, y: (Valley - 4, Valley), z: 40, Stuff.Cotton).Ungrabbable().Unseen();
        stage.NavigationBounds(x: 1, y: (Height, Height + 1), z: 1);

        var red = new CableCar(stage, "Red car", side: -1, new(0.70f, 0.40f, 0.38f));
        var green = new CableCar(stage, "Green car", side: 1, new(0.43f, 0.58f, 0.49f));
        var director = stage.Group("Director").Add<TelefericosManager>(made =>
        {
            made.cabinaRoja = red.Controller;
            made.cabinaVerde = green.Controller;
            made.volumenMuerteGeneral = snow.Transform;
            made.separacion = new Vector2(4, 12);
            made.teclasDepuracion = Stage.HasDeveloperKeys;
        });
        director.GameObject.Add<SummitRules>(rules => (rules.Red, rules.Green) = (red, green));

        stage.Mirror(x => stage.JumpLink(red.Tub.OnTop(x * 1.15f, 1.55f), green.Tub.OnTop(x * 1.15f, -1.55f)).OpenWithin = (2.6f, 0.45f));
        stage.AddPoints(SpawnPoints.FirstHill | SpawnPoints.NextHill, red.Tub.Spot(), green.Tub.Spot(z: -0.35f));
        stage.Toy(SummitToys.Sledge, at: green.Tub.OnTop(0, 1.35f), turn: 90);
        stage.Mirror(x => stage.Toy(SummitToys.Snowball, at: red.Tub.OnTop(x * 2.5f, 1.45f)));

        Signals(stage, director, red, green);
        Gusts(stage, director, red, green);
        Alps.Build(stage);
    }

    static void Signals(Stage stage, TelefericosManager director, params CableCar[] cars)
    {
        var bell = stage.Cue(() => AtCars("cable-bell", 1));
        director.OnCarsArrived.Add(bell.Fire);
        director.OnCarsDeparted.Add(bell.Fire);
        director.OnCarsDocked.Add(stage.Cue(() => AtCars("hatch-shut", 0.8f)).Fire);
        Snoring.Build(stage, director);

        void AtCars(string sound, float volume) => Array.ForEach(cars, car => MachineSounds.Play(sound, car.Controller.Posicion, volume));
    }

    /// <summary>Adds the gusts, each of which takes half the health of an arm.</summary>
    static void Gusts(Stage stage, TelefericosManager director, params CableCar[] cars)
    {
        var flurry = Snowfall.Build(stage);
        stage.OneByOne(percent: (40, 90), Escalation.Major, Enumerable.Range(0, 6), Warn, Strike);
        stage.InTurn(100, Escalation.Final, every: 3, Enumerable.Range(0, 8), Warn, Strike);

        void Warn(int _)
        {
            flurry();
            foreach (var car in cars.Where(static car => !car.Controller.Caida)) car.Shudder();
        }

        void Strike(int _) => director.DanarSoporteAlAzar(CableCar.ArmHealth / 2);
    }
}
