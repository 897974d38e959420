using KZ.Content.Music;
using KZ.Gamemodes;

namespace KZ.Content;

/// <summary>
/// The stage Trucks: two tin lorries with crates of animals race through a play-mat desert, and road signs sweep their roofs.
/// </summary>
/// <remarks>The lorries stay near the origin and head for -x. Everything else moves past them.</remarks>
public static class Trucks
{
    public const string Key = "Trucks";

    /// <summary>The speed of the road, in metres a second.</summary>
    public const float Speed = 16;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee | GameModeEnum.BigFight;

    /// <summary>
    /// The widest gap between the roofs that computer bruisers jump, and the distance from the edges at which a jump begins and ends.
    /// </summary>
    const float WidestGap = 1.8f, Toehold = 0.5f;

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        Sound = new(Tunes.Shuffle.In(Tonic.A, tempo: 138),
            Ambience.Silence.With(Bed.Wind).With(Bed.Traffic, 0.5f).With(Sprinkle.Clatter, 9, 0.5f)),
        View = new StageView(new Vector3(13, 6.8f, -12), new Vector3(0.5f, Lorry.Roof, -2.3f), 38)
        {
            Pose = static () => Signposts.Pose(x: -10),
        },
    };

    static LightPreset Sunset => LightPreset.Golden with
    {
        Sun = new(1, 0.76f, 0.50f),
        SunStrength = 2.2f,
        SunElevation = 24,
        SunAzimuth = 50,
        AmbientSky = new(0.55f, 0.53f, 0.78f),
        AmbientSides = new(0.56f, 0.48f, 0.66f),
        Zenith = new(0.34f, 0.34f, 0.68f),
        Horizon = new(1, 0.66f, 0.42f),
        Fog = new(0.66f, 0.46f, 0.60f),
        FogDistance = 150,
        BlurFrom = 55,
    };

    static void Build(Stage stage)
    {
        stage.SharesNight();
        stage.Light(Sunset).CameraOffsets(new(17, 4.4f, -10.5f), new(0, 8.5f, -19), new(20, 6.5f, -3));
        stage.Framing(static view => (view.m_MinimumDistance, view.m_MaximumDistance) = (14, 27));
        stage.Middle = new Vector3(0, Lorry.Roof, 0);
        Highway.Build(stage);
        var signs = Signposts.Build(stage);

        Lorry near = new(stage, side: -1, Dyes.Coral, signs), far = new(stage, side: 1, Dyes.Teal, signs);
        near.Load(stage, Animal.Lion, Animal.Penguin, Animal.Bear, Animal.Seal);
        far.Load(stage, Animal.Elephant, Animal.Beaver, Animal.Hippo, Animal.Penguin);
        var squeal = stage.Cue(static () => MachineSounds.Play("lorry-squeal", Vector3.UnitY * 2, 0.4f));
        near.Chassis.Add<Bumping>(bumping => (bumping.Into, bumping.Cue) = (other => other == far.Chassis.Body, squeal));
        stage.Group("Abreast").Add<Abreast>(made => made.Lorries = [near.Chassis.Object.Get<TruckBase>()!, far.Chassis.Object.Get<TruckBase>()!]);
        Places(stage, near, far);
        stage.VisualOnly(() => far.SeatGiraffe(signs));
        Highway.Humps();
        Runabouts.Build(stage);
    }

    static void Places(Stage stage, Lorry near, Lorry far)
    {
        stage.Starts(near.Crate.Along(4), far.Crate.Along(4));
        stage.AddPoints(SpawnPoints.FirstHill | SpawnPoints.NextHill, near.Crate.Spot(), far.Crate.Spot());
        // The bases are behind the railings, away from their gates.
        stage.Bases(near.Crate.Spot(2.2f), far.Crate.Spot(2.2f));
        stage.Toy(Luggage.Suitcase, at: new(-4.1f, Lorry.Roof, -Lorry.Lane), turn: 20);
        stage.Toy(Luggage.Melon, at: new(-4.2f, Lorry.Roof, Lorry.Lane - 0.4f));
        stage.Toy(Luggage.Melon, at: new(1, Lorry.Roof, Lorry.Lane + 0.7f), turn: 40);

        stage.KillVolume("Dust", x: (20, 99), y: (-1, 30), z: Highway.Reach);
        stage.KillFloor("Under the mat", below: -4);
        stage.PlayArea(x: (-50, 95), y: (-8, 40), z: Highway.Reach);

        var inner = Lorry.Lane - Lorry.Flank + Toehold;
        foreach (var x in (float[])[-3, 0, 3])
            stage.JumpLink(new(x, Lorry.Roof, -inner), new(x, Lorry.Roof, inner)).OpenWithin = (WidestGap + 2 * Toehold, 0.5f);
    }
}
