using KZ.Content.Music;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Stages.Dam;

namespace KZ.Content;

/// <summary>The stage Trawler: a bath boat among foam and wind-up sharks. It sinks, bow first.</summary>
public static class Trawler
{
    public const string Key = KZTrawlerOleadas.Escena;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee | GameModeEnum.Waves;

    /// <summary>The seconds from the horn to the crack.</summary>
    const float Horn = 2;

    /// <summary>
    /// The share of the sinking after which the bow is under water, and the place and height at which the sharks then breach.
    /// </summary>
    const float BowAwash = 0.35f, AftDeck = 10.5f, OverDeck = 3;

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        ClockSeconds = 190,
        Sound = new(Tunes.Shanty, Ambience.Silence.With(Bed.Water).With(Bed.Room, 0.3f).With(Sprinkle.Drips, 6).With(Sprinkle.Creaks, 3, 0.6f)),
        View = new StageView(new Vector3(-1, 6.5f, 19), new Vector3(-3.6f, Boat.Freeboard, 3), 46),
    };

    static void Build(Stage stage)
    {
        stage.Light(Bath.Light).CameraOffsets(new(0, 9.5f, 19), new(10, 10, 17), new(-10, 10, 17))
            .Framing(static view => (view.m_MaximumDistance, view.m_GroupFramingSize) = (32, view.m_GroupFramingSize * 1.08f));
        stage.Middle = new Vector3(0, Boat.Freeboard, 0);
        Sea.KillFloor(stage, below: -8, seen: new(14, 9));
        // Only the boat has a navigation mesh, so the stage's own is out of the way.
        stage.NavigationBounds(x: 1, y: (20, 21), z: 1);
        Bath.Build(stage);

        var boat = new Boat(stage);
        var sharks = SharkRoutes.Lay(stage, Spots.Ring(12, default, 20, 10, turn: 15).Points,
            dive: Corners(-4, 11.5f), breach: Corners(4, 4), retreat: Corners(0, 15));
        var mechanics = Float(stage, boat, sharks);
        DeckCrane.Build(boat, mechanics);
        SharkActor[] pair =
        [
            TinShark.Add(stage, sharks, new(14, 0, -9), heading: -80, delay: 15),
            TinShark.Add(stage, sharks, new(-5.5f, 0, 7.5f), heading: 70, delay: 40),
        ];
        Places(stage, boat);
        Sinking(stage, boat, mechanics, boat.Hull.Add<Frenzy>(frenzy => (frenzy.Boat, frenzy.Sharks) = (mechanics, pair)));
        Whirlpool.Add(stage, default, radius: 14);
        Currents(stage);

        static Vector3[] Corners(float y, float z) => [new(10, y, z), new(-10, y, z), new(10, y, -z), new(-10, y, -z)];
    }

    static Trawler_Mechanics Float(Stage stage, Boat boat, SharkRoutes sharks)
    {
        var hull = boat.Hull;
        var mechanics = hull.With<Trawler_Bouyancy>().Add<Trawler_Mechanics>(made =>
        {
            made.trawlerHull = hull.Body;
            made.floatStrength = 40;
            made.sinkDelay = 62;
            made.waveChangeSpeed = 0.9f;
            made.forwardWaveStrength = 0.1f;
            made.sideWaveStrength = 0.04f;
            made.bobWaveStrength = 0.2f;
            // The hull hangs half a metre below the target height.
            made.targetHeight = new Curve(new(0, 1.7f, Out: -1), new(0.5f, 0.7f, -4, -4), new(1, -14.3f, In: -40));
            made.sinkAngleChangeSpeed = Curve.Linear(0, 0.002f, 1, 0.01f);
            made.sharkSearchNodes = sharks.Search;
            made.sharkDiveNodes = sharks.Dive;
            made.sharkBreachNodes = sharks.Breach;
            (made.bubbleAudioData, made.breakAudioData) = (Sea.Sound("bubbles-loop", 0.35f), Sea.Sound("hull-crack", 1));
            made.groanAudioData = Sea.Sound("hull-groan", 0.25f, vary: 0.2f);
            made.bubbleMin = 0;
            made.bubbleMax = 2;
        });
        mechanics.bubbleLocations = hull.Row(5, new(4.9f, -1.4f, -11), new(4.9f, -1.4f, 11), (at, _) => hull.Group("Leak", at).Transform);
        stage.VisualOnly(() => mechanics.bubbles = Sea.Bubbles(spread: 1, rise: 3));
        return mechanics;
    }

    /// <summary>Carries swimmers out from behind the boat, where the camera can't see them, and round its stern.</summary>
    static void Currents(Stage stage)
    {
        // Any higher, they would take hold of people who still stand dry on the sinking deck.
        Current(new(-3, -1.9f, -6.5f), heading: 90, new(11, 4.2f, 42));
        // It ends just before the stern's steps, or swimmers would miss them.
        Current(new(19.5f, -1.9f, -7), heading: 0, new(6, 4.2f, 10));

        void Current(Vector3 at, float heading, Vector3 size)
        {
            var current = stage.Group("Current", at, new(0, heading, 0));
            // In a faster one the camera would take swimmers for thrown, and one that pulls down would press them under the boat.
            current.Add<KZDamCorriente>(made => (made.tamano, made.fuerza, made.empujeAbajo) = (size, 20, 0));
            current.Add<SlipperyCurrent>();
            stage.VisualOnly(() => Flecks(current.Group("Flecks", new(0, 0.1f - at.Y, 0)), size));
        }
    }

    /// <summary>Shows a current by flecks of foam that drift with it.</summary>
    static void Flecks(Piece surface, Vector3 size) => surface.Add<ParticleSystem>(flecks =>
    {
        flecks.Shape = EmissionShape.Box(size with { Y = 0 });
        flecks.Rate = size.X * size.Z / 8;
        flecks.Lifetime = (1.5f, 2.5f);
        flecks.Speed = (3, 5);
        flecks.Size = (0.2f, 0.5f);
        flecks.SizeOverLife = new Curve(new(0, 0), new(0.2f, 1), new(1, 0));
        flecks.Prewarm = true;
        flecks.SharedMaterial = ParticleMaterials.Puff;
    });

    static void Places(Stage stage, Boat boat)
    {
        // The starts don't reach from stem to stern, since the camera has to show all of them.
        stage.Starts(boat.On(0, new(-2.8f, -8.4f), new(-0.6f, -9.2f), new(2.9f, -8.4f), new(3.2f, -4.4f), new(3.2f, -0.6f), new(2.2f, 3.2f)),
            boat.On(Boat.ForeDeck, new(-1.8f, 7.6f), new(1.8f, 7.6f)));
        stage.Hills(boat.On(0, new Vector2(0, -10.5f)));
        stage.Enemies();
        stage.Toy(BathToys.Soap, boat.At(0, 0, -12.3f), turn: 20);
        stage.Toy(BathToys.Sponge, boat.At(1.4f, 0, 4.8f), turn: -15);
        stage.Toy(BathToys.LifeRing, boat.At(0.9f, Boat.Locker, -1.5f));
        stage.Toy(BathToys.NailBrush, boat.At(-2.4f, Boat.UpperDeck, -3.5f), turn: 40);
    }

    static void Sinking(Stage stage, Boat boat, Trawler_Mechanics mechanics, Frenzy frenzy)
    {
        var toots = stage.Cue(boat.Toot);
        mechanics.BeganToSink += stage.Cue(Leak, lasts: true).Fire;
        var bowIsLost = stage.Cue(HuntAft, lasts: true);
        stage.HostScript(Announce);

        void Leak()
        {
            if (!Stage.HasAuthority) mechanics.ShowSinking(cracks: !stage.CatchingUp);
        }

        // The boat lists towards the camera, and its other side rises like a wall, so the sharks gather on the near side.
        void HuntAft()
        {
            foreach (var node in mechanics.sharkSearchNodes) node.Position = node.Position with { Z = MathF.Abs(node.Position.Z) };
            foreach (var node in mechanics.sharkDiveNodes) node.Position = new Vector3(AftDeck, node.Position.Y, MathF.Abs(node.Position.Z));
            // The sharks land well inside the rail, or they would fall back on the swimmers beside it.
            foreach (var node in mechanics.sharkBreachNodes) node.Position = new Vector3(AftDeck, node.Position.Y, OverDeck);
        }

        IEnumerator<Wait> Announce()
        {
            if (!GameModes.Current.IsElimination) mechanics.KeepAfloat();
            yield return Wait.Until(() => Clock.Now >= mechanics.SinksAt - Horn);
            toots.Fire();
            yield return Wait.Until(() => mechanics.sinkTimer > BowAwash);
            bowIsLost.Fire();
            frenzy.Begin();
        }
    }
}
