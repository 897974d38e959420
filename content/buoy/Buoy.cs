using KZ.Content.Music;
using KZ.Content.Sounds;
using KZ.Gamemodes;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The stage Buoy: ice floes round a bell buoy in the penguin pool. The floes drift inwards, and crack.</summary>
public static class Buoy
{
    public const string Key = "Buoy";

    /// <summary>The height of the buoy's deck and of the ice, and the radius of the deck.</summary>
    public const float Top = 0.5f, DeckRadius = 1.75f;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee | GameModeEnum.KingOfTheHill;

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        ClockSeconds = 170,
        Sound = new(Tunes.Waddle.In(Tonic.BFlat), Ambience.Silence.With(Bed.Wind).With(Bed.Water, 0.5f)),
        View = new StageView(new Vector3(-9, 6, -20), new Vector3(-3.1f, Top, -3.1f), 42),
    };

    static void Build(Stage stage)
    {
        stage.Light(PenguinPool.Light).CameraOffsets(new(0, 7.5f, -19), new(12, 8, -15), new(-12, 8, -15));
        stage.Middle = Vector3.UnitY * Top;
        Sea.KillFloor(stage, below: -8, seen: new(11, 11));
        // Nothing walkable is fixed, so this mesh is out of the way: the buoy and the floes have meshes of their own.
        stage.NavigationBounds(x: 1, y: (20, 21), z: 1);
        PenguinPool.Build(stage);

        var buoy = BellBuoy(stage);
        // The shark dives deep, so that it comes up steeply.
        var routes = SharkRoutes.Lay(stage, Spots.Ring(12, default, 12).Points, dive: Spots.Ring(4, new(0, -8, 0), 12, turn: 45).Points,
            breach: new Vector3[IceFloes.Count], retreat: Spots.Ring(4, default, 17).Points);
        var shark = TinShark.Add(stage, routes, new(-3, 0, -11.8f), heading: -75, delay: 20);
        // The shark comes from afar and every swimmer has ice within reach, so it strikes oftener and holds out longer than elsewhere.
        shark.minSearchingTime = 3;
        shark.maxSearchingTime = 6;
        shark.minAttackingTime = 14;
        shark.maxAttackingTime = 18;
        var pack = new IceFloes(stage, buoy, shark);
        Places(stage, pack.Floes);
        // All floes sink at once, so that nobody keeps the ice longer than others.
        Whirlpool.Add(stage, default, growth: 0.35f, also: () =>
        {
            pack.Sink();
            buoy.Drop();
            buoy.Object.Get<BuoyBell>()!.Enabled = false;
        });
    }

    static void Places(Stage stage, Piece[] floes)
    {
        stage.Starts([.. floes[IceFloes.Inner..].Where(static (_, i) => i % 5 != 0).Select(static floe => floe.Spot())]);
        stage.Respawns([.. floes[..IceFloes.Inner].Select(static floe => floe.Spot())]);
        stage.Hills(new Vector3(0, Top, 0));
        stage.Bases(new Spots(IceFloes.Bases.Select(number => (floes[number].Top * Moored.Closer) with { Y = Top })));
        stage.Toy(PoolToys.Snowball, floes[0].Top);
        stage.Toy(PoolToys.Snowball, floes[3].Top);
        stage.Toy(PoolToys.Snowball, floes[IceFloes.Inner].Top);
        stage.Toy(PoolToys.FrozenFish, floes[1].Top, turn: 30);
        stage.Toy(PoolToys.Bucket, floes[IceFloes.Inner + 5].Top);
    }

    /// <summary>Builds the buoy: a float with a cage to climb. A bruiser at its rim tips it enough to ring the bell.</summary>
    static Piece BellBuoy(Stage stage)
    {
        var buoy = stage.Group("Buoy");
        var paint = Stuff.Tin.Dyed(Coral);
        var deck = paint.Printed(Print.Stripes(White, 0.2f, slant: 90).On(Faces.Sides));
        buoy.Cylinder("Deck", new(0, -0.7f, 0), DeckRadius, Top + 0.7f, deck).Walkable().Target(false);
        buoy.Cylinder("Mat", new(0, Top - 0.04f, 0), DeckRadius - 0.3f, 0.05f, Stuff.Rubber.Dyed(Cream)).Scenery();
        buoy.Cylinder("Keel", new(0, -2, 0), 0.4f, 1.3f, paint, top: DeckRadius - 0.1f).Target(false);
        for (var angle = 0; angle < 360; angle += 90)
        {
            Vector3 knee = Seats.PointAt(angle, 1.55f, 2.5f), next = Seats.PointAt(angle + 90, 1.55f, 2.5f), peak = Seats.PointAt(angle, 0.4f, 4.5f);
            buoy.Rod("Leg", Seats.PointAt(angle, DeckRadius - 0.08f, Top), knee, 0.08f, paint);
            buoy.Rod("Leg", knee, peak, 0.08f, paint);
            buoy.Rod("Rung", knee, next, 0.06f, Stuff.Tin.Dyed(White));
        }
        buoy.Cylinder("Cap", new(0, 4.45f, 0), 0.65f, 0.25f, paint);
        buoy.Ball("Lamp", new(0, 4.95f, 0), 0.3f, Stuff.China.Dyed(Butter).Glowing(3)).Scenery();
        // The bell hangs plumb, so it swings against the tilting cage.
        buoy.Group("Bell", new(0, 4.4f, 0)).Animated((bell, time) => bell.Rotation = Maths.FromEuler(0, 0,
                MathF.Sin(time * 7) * Math.Clamp(Maths.Angle(buoy.Transform.Up, Vector3.UnitY) * 4 - 12, 2, 24)))
            .Lathe("Brass", new(0, -1.15f, 0), Stuff.Steel.Dyed(new(0.95f, 0.72f, 0.22f)),
                new(0, 0.1f), new(0.58f, 0), new(0.56f, 0.12f), new(0.4f, 0.35f), new(0.33f, 0.75f), new(0.2f, 0.95f), new(0, 1.15f)).Scenery();

        var body = buoy.BallJointed(default, new JointDrive(22_000, 3500), mass: 1500).CarriesRiders().Inedible().Body;
        body.CentreOfMass = Vector3.Zero;
        body.Drag = 4;
        var source = buoy.Add<AudioSource>(static bell => (bell.SpatialBlend, bell.MinDistance) = (1, 15));
        buoy.Add<BuoyBell>(bell =>
        {
            bell.audioSource = source;
            bell.triggerAngle = 6;
            bell.volume = 0.45f;
            bell.Enabled = !Application.Headless;
            if (bell.Enabled) bell.audioClip = [.. SoundContent.Clips("buoy-bell")];
        });
        return buoy;
    }
}
