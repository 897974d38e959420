using Audio;
using KZ.Content.Music;
using KZ.Content.Sounds;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Stages.Vents;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The stage Vents: a bridge of lolly sticks over two pinwheels, inside a tin wind machine. The wind lifts bruisers, and then it stops.
/// </summary>
public static class Vents
{
    public const string Key = KZVentsOleadas.Escena;

    /// <summary>The height of the floors, and that of the pinwheels.</summary>
    public const float Top = KZVentsOleadas.SueloPlataforma, Hub = -12.5f;

    /// <summary>The percentage of the clock at which the first plank falls.</summary>
    public const float PlanksGo = 45;

    /// <summary>The distances of the pinwheels, the end walls and the back wall from the middle, and the radius of a pinwheel.</summary>
    internal const float FanX = 5, EndX = 14.7f, BackZ = 5.5f, FanRadius = 2.8f;

    /// <summary>
    /// The load in newtons that breaks a plank. A bruiser who lands when the wind stops puts up to 34,000 on it; two at once, or a higher
    /// fall, break it.
    /// </summary>
    const float PlankStrength = 36_000;

    const float DoorX = 10.2f, DoorHeight = 2.3f, RailHeight = 1.2f, SpanZ = 1.2f, Gate = SpanZ + 0.08f;
    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee | GameModeEnum.Waves;

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        Sound = new(Tunes.Clockwork.In(Tonic.D, tempo: 116).On(Instrument.Recorder),
            Ambience.Silence.With(Bed.Wind).With(Bed.Hum, 0.3f).With(Sprinkle.Creaks, 2, 0.5f)),
        View = new StageView(new Vector3(-3.5f, -1.5f, -15), new Vector3(0.4f, Top, 0), 47),
    };

    static Stuff Deck => Stuff.Tin.Dyed(Cream).Printed(Print.Border(Ochre, 0.14f, 0.2f).On(Faces.Top));

    static void Build(Stage stage)
    {
        stage.Light(VentsScenery.Light).CameraOffsets(new(0, 11, -19), new(7, 10, -18), new(-7, 10, -18));
        // The middle is so low that the pinwheels stay in view.
        stage.Middle = new Vector3(0, -9, 0);
        stage.Framing(static view => (view.m_MinimumDistance, view.m_MaximumDistance) = (15, 30));
        stage.KillFloor("Pinwheels", below: Hub + 1, despawn: true).With<Scraps>(static made =>
        {
            made.Below = Hub + 3.5f;
            made.Mouth = new(Vector3.UnitY * (Hub + 0.8f), new(99, 0, 99));
            made.Sound = "fan-rattle";
        });

        var middle = stage.Floor("Middle", x: 2.1f, z: 2.1f, Top, Deck).Unmerged();
        // The floors are fenced, so that fights are decided in the wind.
        stage.Mirror(edge => Rail(stage, new(-2, edge * Gate), new(-2, edge * 2), new(2, edge * 2), new(2, edge * Gate)));
        var sides = stage.Mirror(side => Side(stage, side));
        var planks = stage.Mirror(side => Span(stage, side)).SelectMany(static span => span).ToList();
        var fans = stage.Mirror(side => Pinwheel(stage, side));
        stage.Starts(middle.Around(4, 1.5f), sides[0].Along(2), sides[1].Along(2));
        stage.Hills(middle.Spot());
        stage.Bases(sides[0].Spot(), sides[1].Spot());
        stage.Enemies();
        var whirl = new Whirlwind(stage, Playthings(stage), middle.Rattle);

        // The first spin starts with the round: the cups show what the wind does, and the first bruisers to cross find it blowing.
        Rest(3);
        stage.HostScript(Begin);
        stage.At(25, Escalation.Minor, null, () => Rest(6));
        stage.OneByOne((PlanksGo, 90), Escalation.Major, planks, Creak, static plank => plank.Drop(), shuffled: true);
        stage.At(100, Escalation.Final, null, whirl.Begin);
        stage.VisualOnly(() => VentsScenery.Build(stage, fans));

        void Rest(float seconds) => Array.ForEach(fans, fan => fan.Controller.FanDisabledTime = seconds);

        IEnumerator<Wait> Begin()
        {
            while (fans[0].Controller._currentFanState == FanController.FanState.NotSpinning) yield return Wait.NextFrame;
            Rest(10);
        }
    }

    /// <summary>Builds a side floor with a pipe to climb, and behind its door the tunnel through which enemies come.</summary>
    static Piece Side(Stage stage, float side)
    {
        var floor = stage.Floor("Side", (side * 7.9f, side * 10.1f), z: 1.9f, Top, Deck);
        stage.Mirror(edge => Rail(stage, new(side * 8, edge * Gate), new(side * 8, edge * 1.82f), new(side * 10, edge * 1.82f)));
        var pipe = Stuff.Steel.Dyed(Ochre);
        stage.Tube("Pipe", 0.13f, pipe, new(side * 8.6f, Top - 0.6f, 2.02f), new(side * 8.6f, Top + 1.5f, 2.02f),
            new(side * 8.6f, Top + 2.9f, 2.1f),
            new(side * 8.6f, Top + 3.5f, 2.9f), new(side * 8.6f, Top + 3.6f, BackZ));

        Interval duct = (side * (DoorX + 0.15f), side * EndX), inside = (Top, Top + DoorHeight);
        Interval above = (inside.To, inside.To + 0.2f);
        var tin = Stuff.Tin.Dyed(Teal.Toned(0.8f)).Printed(Print.Border(Ochre, 0.12f, 0.2f));
        stage.Floor("Tunnel", (side * 10.1f, side * EndX), z: 1.2f, Top, Deck, thick: 0.4f);
        stage.Block("Roof", duct, above, z: 1.2f, tin).Ungrabbable().Fades();
        stage.Block("Tunnel wall", duct, inside, (-1.2f, -1), tin).Ungrabbable().Fades();
        stage.Block("Tunnel wall", duct, inside, (1, 1.2f), tin).Ungrabbable();
        stage.Block("Tunnel end", (side * 14.5f, side * EndX), inside, z: 1, tin).Ungrabbable();
        stage.Block("Door rail", (side * (DoorX - 0.14f), side * (DoorX + 0.15f)), above, z: 2.1f, pipe).Ungrabbable();
        stage.SlidingDoor(new(side * DoorX, Top, 0), 2, DoorHeight, Stuff.Tin.Dyed(Coral).Printed(VentsScenery.Gust), GameModeEnum.Waves);
        stage.Block(KZVentsOleadas.BlockerName, (side * (DoorX + 0.1f), side * (DoorX + 0.25f)), inside, z: 1, tin).Ungrabbable().Unseen();
        return floor;
    }

    /// <summary>Builds six planks between two frames, and rails of yarn beside them. Returns the planks.</summary>
    static Piece[] Span(Stage stage, float side)
    {
        var frame = Stuff.Tin.Dyed(Ochre);
        stage.Block(KZVentsOleadas.FirstFrameName, (side * 2.1f, side * 2.5f), (Top - 0.2f, Top), SpanZ, frame).Target(false);
        stage.Block(KZVentsOleadas.LastFrameName, (side * 7.5f, side * 7.9f), (Top - 0.2f, Top), SpanZ, frame).Target(false);

        stage.Mirror(edge => Rail(stage, new(side * 2.3f, edge * Gate), new(side * 7.7f, edge * Gate)));
        stage.Row(5, new(side * 2.8f, Top + RailHeight, SpanZ), new(side * 7.2f, Top + RailHeight, SpanZ), (at, i) =>
            stage.Ribbon(at, i % 2 == 0 ? Butter : Pink));
        // The ribbons under the front edge are not hidden by the planks while they point down.
        stage.Mirror(end => stage.Ribbon(new(side * (FanX + end * 2.55f), Top - 0.2f, -SpanZ), Butter, length: 1.8f));

        return stage.Row(6, new(side * 2.917f, Top - 0.15f, 0), new(side * 7.083f, Top - 0.15f, 0), (foot, i) =>
        {
            var name = $"{KZVentsOleadas.PlankPrefix}{(side < 0 ? i : i + 6):00}";
            var plank = stage.Block(name, foot, new(0.8f, 0.15f, 2 * SpanZ), Stuff.Wood).Unseen();
            VentsScenery.LollyStick(plank, side < 0 ? i : i + 3);
            return plank.Nailed(PlankStrength, mass: 20).Walkable().Target(false);
        });
    }

    /// <summary>Ties two strands of yarn from peg to peg. Each peg is given by its x and z.</summary>
    static void Rail(Stage stage, params Vector2[] pegs)
    {
        foreach (var (from, to) in pegs.Zip(pegs[1..]))
        {
            foreach (var y in (float[])[Top + RailHeight, Top + RailHeight / 2])
                stage.Rod("Rail", new(from.X, y, from.Y), new(to.X, y, to.Y), 0.06f, Stuff.Yarn.Dyed(Cherry));
        }
        foreach (var peg in pegs)
            stage.Rod("Peg", new(peg.X, Top - 0.2f, peg.Y), new(peg.X, Top + RailHeight + 0.1f, peg.Y), 0.09f, Stuff.Wood);
    }

    static Fan Pinwheel(Stage stage, float side)
    {
        var fan = stage.Fan("Pinwheel", new(side * FanX, Hub, 0), FanRadius, reach: 12, blowsFirst: side < 0);
        // The sound comes from half way to the camera, or it would hardly be heard.
        fan.Controller.audioSourcePlayTransform = stage.Group("Pinwheel's voice", new(side * FanX, -1, -11)).Transform;
        return fan;
    }

    static GameObject[] Playthings(Stage stage)
    {
        GameObject[] toys =
        [
            .. stage.Mirror(side => stage.Toy(() => PaperCup(Coral), at: new(side * 4.6f, Top, 0.45f))),
            .. stage.Mirror(side => stage.Toy(() => PaperCup(Slate), at: new(side * 6.25f, Top, -0.3f))),
            .. stage.Mirror(side => stage.Toy(Toys.CottonReel, at: new(0, Top, side * 1.5f))),
        ];
        foreach (var toy in toys) toy.Add<PushVolumeClient>();
        return toys;
    }

    static GameObject PaperCup(Colour dye) => Piece.Make("Paper cup", cup =>
    {
        var paper = Stuff.Paper.Printed(Print.Dots(dye, 0.2f, 0.5f).On(Faces.Sides));
        cup.Cylinder("Cup", new(0, -0.28f, 0), 0.27f, 0.56f, paper, top: 0.19f);
        cup.Shape("Rim", new(0, -0.25f, 0), static () => MeshKit.Ring(0.27f, 0.03f, 20), Stuff.Paper).Scenery();
        cup.Toy(4);
    });

    static void Creak(Piece plank)
    {
        // A plank that has fallen already needs no warning.
        if (plank.Object == null || plank.Transform.Position.Y < Top - 1) return;
        plank.Rattle();
        StageSound.PlayEffect(StageSound.Dice.Pick(SoundContent.Clips("plank-creak")), plank.Transform.Position, 0.5f, 1);
    }
}
