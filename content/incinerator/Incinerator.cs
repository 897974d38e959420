using KZ.Content.Music;
using KZ.Game;
using KZ.Gamemodes;
using Skein.Pooling;

namespace KZ.Content;

/// <summary>
/// The stage Incinerator: a toy bakery on a baking tray. Belts carry parcels, and bruisers who lie on them, into the mouth of a cardboard
/// oven.
/// </summary>
public static class Incinerator
{
    public const string Key = "Incinerator";

    /// <summary>
    /// The measures: half the tray's width and depth, half the widths of the side belts and of the middle one, and the height of the table.
    /// </summary>
    internal const float Side = 10, Back = 5, Lane = 1.2f, Middle = 1.5f, Table = -7;

    /// <summary>The openings for fan and lift, at the back: their distance from the middle, and half their size.</summary>
    internal const float Bay = 4.4f, BayHalf = 1.2f;

    const float Pace = 1.2f;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee | GameModeEnum.KingOfTheHill | GameModeEnum.CaptureTheFlag;

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        Sound = new(Tunes.Polka.In(Tonic.AFlat, tempo: 116).On(Instrument.Tuba, Instrument.ToyPiano),
            Ambience.Silence.With(Bed.Hum, 0.4f).With(Bed.Room, 0.5f).With(Sprinkle.Crackle, 14)),
        View = new StageView(new Vector3(-6.2f, 3.9f, -9), new Vector3(-3.6f, 0, 0.2f), 38),
    };

    static void Build(Stage stage)
    {
        stage.Light(LightPreset.Night with
        {
            Sun = new(1, 0.88f, 0.74f),
            SunStrength = 1.0f,
            SunElevation = 58,
            SunAzimuth = 25,
            AmbientSky = new(0.36f, 0.43f, 0.68f),
            AmbientSides = new(0.36f, 0.41f, 0.62f),
            FogDistance = 95,
            Stars = 0,
            Clouds = 0,
        });
        // From the sides the camera looks past the piping bags.
        stage.CameraOffsets(new(0, 10, -18), new(10, 10.5f, -15), new(-10, 10.5f, -15));
        stage.Middle = new Vector3(0, 0, 0.8f);
        Tray(stage);
        Belt[] belts =
        [
            .. stage.Mirror(side => stage.Belt("Belt", new(side * Side, 0, 0), new(side * Middle, 0, 0), Lane * 2)),
            stage.Belt("Belt", new(0, 0, -Lane), new(0, 0, Back + 0.5f), Middle * 2),
        ];
        var parcels = stage.Mirror(side => Pools.Synced<IncineratorBox>(side < 0 ? "Left parcels" : "Right parcels", 8, BakeryThings.Parcel)
            .Spawning(new(side * 9.1f, 3.2f, 0), 4, 7, spread: new(0, 0, 0.3f)));
        stage.Mirror(side => Hopper(stage.Group("Hopper", new(side * 9.1f, 3.3f, 0))));
        var oven = new Oven(stage);
        FloorFan.Build(stage, new(-Bay, 0, Back - BayHalf));
        CakeLift.Build(stage, new(Bay, 0, Back - BayHalf));
        Puddle.Build(stage, new(0, 0, -3.4f));
        Places(stage);
        Events(stage, belts, parcels, oven);
        stage.VisualOnly(() => BakeryScenery.Build(stage));
    }

    static void Tray(Stage stage)
    {
        var tin = Stuff.Tin.Dyed(new(0.60f, 0.64f, 0.71f));
        stage.Floor("Tray", Side, (-Back, -Lane), 0, tin, sills: Edge.Front | Edge.Left | Edge.Right);
        stage.Mirror(side =>
        {
            stage.Floor("Tray", (side * (Bay + BayHalf), side * Side), (Lane, Back), 0, tin, sills: Edge.Back | (side < 0 ? Edge.Left : Edge.Right));
            stage.Floor("Tray", (side * Middle, side * (Bay - BayHalf)), (Lane, Back), 0, tin, sills: Edge.None);
            stage.Floor("Tray", (side * (Bay - BayHalf), side * (Bay + BayHalf)), (Lane, Back - 2 * BayHalf), 0, tin, sills: Edge.None);
        });
        // The rim keeps bruisers from stumbling off: they must be thrown.
        const float rim = 0.45f, inside = 0.22f;
        stage.Block("Rim", Side, (0, rim), (-Back, inside - Back), tin).Target(false);
        stage.Mirror(side =>
        {
            stage.Block("Rim", (side * (Side - inside), side * Side), (0, rim), (inside - Back, Back), tin).Target(false);
            stage.Block("Rim", (side * Oven.Half, side * (Side - inside)), (0, rim), (Back - inside, Back), tin).Target(false);
        });
        stage.KillFloor("Floor", below: -6).With<IncineratorDespawn>();
    }

    /// <summary>Builds a piping bag, out of which the parcels drop. Seen from the side it hangs before the tray, so it fades.</summary>
    static void Hopper(Piece hopper)
    {
        var bag = Stuff.Canvas.Dyed(Dyes.White).Printed(Print.Stripes(Dyes.Rose, 0.3f, slant: 60));
        hopper.Ball("Filling", new(0, 1.6f, 0), 1.2f, bag).Unseen().Ungrabbable().Target(false);
        hopper.Lathe("Nozzle", new(0, -0.7f, 0), Stuff.Steel, new(0, 0.05f), new(0.68f, 0), new(0.85f, 0.7f)).Scenery();
        hopper.Lathe("Piping bag", default, bag, new(0.85f, 0), new(1.25f, 1.2f), new(1.2f, 1.9f), new(0.25f, 2.6f), new(0.6f, 3.1f),
            new(0, 3)).Scenery();
        hopper.Shadowless().Fades();
    }

    static void Places(Stage stage)
    {
        stage.Starts([.. stage.Mirror(static side => new Spots[]
        {
            new(side * 3.8f, 0, -3.2f), new(side * 6.1f, 0, -2.6f), new(side * 6.8f, 0, 3.7f), new(side * 8.6f, 0, 2.6f),
        }).SelectMany(static spots => spots)]);
        stage.Bases(new(-8, 0, 3.1f), new(8, 0, 3.1f));
        stage.Mirror(side => stage.Flags(new Spots(side * 2.6f, Oven.Roof, 5.8f)));
        // The first hill lies where two belts meet. Farther from them a crowd would never thin out.
        stage.Hills(new(-2.5f, 0, 2.15f), new(-2.8f, Oven.Roof, 6.5f), new(7.5f, 0, 3.2f), new(-7.5f, 0, 3.2f));
        stage.Toy(BakeryThings.RollingPin, at: new(2.35f, 0, 3.2f), turn: 90);
        stage.Toy(static () => BakeryThings.Cutter(Outline.Star(5, 0.42f, 0.26f)), at: new(-5, 0, -4.2f));
        stage.Toy(static () => BakeryThings.Cutter(Outline.Star(8, 0.38f, 0.32f)), at: new(5, 0, -4.2f));
        stage.Mirror(side => stage.ClimbLink(new(side * 2.35f, 0, Back - 0.5f), new(side * 2.35f, Oven.Roof, Back + 0.6f)));
        foreach (var z in (float[])[1.5f, 3.5f])
            stage.Group(KZPuntosLanzamiento.Etiqueta, new(0, 1, z)).Object.Tag = KZPuntosLanzamiento.Etiqueta;
        stage.Navigation.Data.SetAreaCost(NavArea.Avoided, 3);
    }

    static void Events(Stage stage, Belt[] belts, PoolSpawner[] parcels, Oven oven)
    {
        var start = stage.Cue(() => Run(Pace), lasts: true);
        var draughts = Draughts(stage);
        stage.HostScript(Begin);
        stage.At(30, Escalation.Minor, oven.Hoot, () =>
        {
            Run(2 * Pace);
            foreach (var spawner in parcels) spawner.Hurry(2);
        });
        stage.At(65, Escalation.Major, warn: () =>
        {
            oven.Hoot();
            oven.ShakeChimney();
        }, then: () =>
        {
            Run(3 * Pace);
            oven.ToppleChimney();
        });
        stage.At(100, Escalation.Final, oven.Gasp, lead: 2.2f, then: () =>
        {
            oven.Inhale();
            if (Stage.HasAuthority) stage.Run(Draw());
        });

        void Run(float speed)
        {
            foreach (var belt in belts) belt.Speed = speed;
        }

        IEnumerator<Wait> Begin()
        {
            start.Fire();
            yield break;
        }

        IEnumerator<Wait> Draw()
        {
            for (var pull = 10f; pull < 90; pull += 3)
            {
                foreach (var draught in draughts)
                {
                    draught.ForcePerSecond = Vector3.Abs(Maths.Direction(draught.ForceTarget)) * pull;
                    draught.GameObject.SetActive(true);
                }
                yield return 1;
            }
        }
    }

    /// <summary>
    /// Adds the oven's suction: from tray and roof onto the belts, and along these into the mouth. It is off until the final event.
    /// </summary>
    static ConstantActorForce[] Draughts(Stage stage)
    {
        Interval height = (0, 8);
        return
        [
            Draught(Side + 1, height, (-Back - 1, -Lane), Vector3.UnitZ),
            Draught(Middle, (0, Oven.Mouth), (-Lane, Back + 0.5f), Vector3.UnitZ),
            Draught(Middle, (Oven.Roof, height.To), (Back - 0.5f, Oven.Rear + 1), -Vector3.UnitZ),
            .. stage.Mirror(side => Draught((side * Middle, side * (Side + 1)), height, (Lane, Oven.Rear + 1), -Vector3.UnitZ)),
            .. stage.Mirror(side => Draught((side * Middle, side * (Side + 1)), height, Lane, -side * Vector3.UnitX)),
        ];

        ConstantActorForce Draught(Interval x, Interval y, Interval z, Vector3 way)
        {
            var volume = stage.Trigger("Draught", x, y, z);
            volume.Object.SetActive(false);
            return volume.Add<ConstantActorForce>(force => (force.ForceTarget, force.OnlyActors) = (way * 4, true));
        }
    }
}
