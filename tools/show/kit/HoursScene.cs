/*
 * Builds one fixed set with eight dolls, then lets the coroutine Change swap what surrounds it.
 * Each turn makes a light, a backdrop and a row of onlookers, holds them for about a second and
 * destroys them before the next turn. The options are read through Given, and each one takes the
 * place of a default or of the table's value.
 */
using KZ.Content;

namespace KZ.Show;

/// <summary>Lights a small set with eight bruisers by the next light preset each second, before a backdrop that suits it.</summary>
/// <remarks>"--hour Dusk" and "--backdrop Garden" hold one, "--floor" is the backdrop's height, "--from X,Y,Z" the camera's place.</remarks>
public sealed class HoursScene : ShowScene
{
    /// <summary>
    /// An hour must be the name of a static property of LightPreset, as it is looked up by
    /// reflection; a backdrop without a case in Change becomes Clouds. The twelve rows make a pass
    /// of about twelve seconds.
    /// </summary>
    static readonly (string Hour, string Backdrop)[] Turns =
    [
        ("Dawn", "Clouds"), ("Morning", "Bathroom"), ("Noon", "Clouds"), ("Afternoon", "Garden"), ("Golden", "Nursery"), ("Dusk", "Garden"),
        ("BlueHour", "Kitchen"), ("Night", "Clouds"), ("Window", "Kitchen"), ("Window", "Nursery"), ("Lamps", "Nursery"),
            ("Torch", "Nursery"),
    ];

    public override string Name => "hours";
    public override string Shows => "a set with eight bruisers in every light and backdrop, one a second: --frames 12 --every 1";

    public override void Build()
    {
        Set();
        for (var i = 0; i < 8; i++)
        {
            var doll = new FigureDoll($"Toy {i + 1}");
            ToyFigure.Dress(doll.Root);
            doll.Bend(("leftArm", new(0, 0, -40)), ("rightArm", new(0, 0, 40))).Paint(Colour.FromHex(FigureRow.Crews[i])!.Value);
            // Odd dolls stand 1.4 m further back than even ones, at z -1 and -2.4, so that
            // neighbours overlap less.
            doll.Root.Transform.SetPose(new((i - 3.5f) * 1.3f, 0, i % 2 * 1.4f - 2.4f), Maths.FromEuler(0, 180, 0));
        }
        // Expects three numbers with commas between them, and throws on text that is no number.
        var from = (Given("--from") ?? "0,9.5,-20").Split(',').Select(float.Parse).ToArray();
        Look(new Vector3(from), new(0, 1, 0), 32);
        Playing.Begin(Change());
    }

    static void Set()
    {
        var set = new StuffSet().Box(Stuff.Planks, new(0, -0.5f, 0), new(12, 1, 8))
            .Box(Stuff.Felt.Dyed(Dyes.Sage), new(-1, 0, -1.4f), new(7, 0.1f, 4))
            .Box(Stuff.Wood.Dyed(Dyes.Slate), new(-4, 0.8f, 2.4f), new(3, 1.6f, 2))
            .Box(Stuff.Cardboard, new(-0.8f, 0.6f, 2.6f), new(2.2f, 1.2f, 1.6f), new(0, 12, 0))
            .Drum(Stuff.Tin, new(2, 0.9f, 2.4f), 1, 1.8f).Ball(Stuff.Yarn, new(4.6f, 0.7f, 1.2f), 0.7f)
            .Box(Stuff.Tin.Dangerous(), new(0, -0.5f, -4), new(12, 0.7f, 0.3f))
            .Rod(Stuff.Steel, 0.07f, new(5, 0, 3), new(5, 2.6f, 3)).Ball(Stuff.China.Dyed(Dyes.Butter).Glowing(5), new(5, 2.8f, 3), 0.3f);
        // A twisted pillar under the deck: five blocks 3 m high, from the deck's underside at -1
        // down to -16, each turned 17 degrees more than the one above.
        for (var i = 0; i < 5; i++) set.Box(Stuff.Wood.Dyed(Dyes.InTurn(i)), new(0, -2.5f - i * 3, 0), new(5, 3, 4), new(0, i * 17, 0));
        set.Show("Set");
    }

    static IEnumerator<Wait> Change()
    {
        for (var turn = 0; ; turn++)
        {
            var (hour, backdrop) = Turns[turn % Turns.Length];
            // Settled before the floor, whose default depends on the backdrop really used: -11.5
            // for Clouds, -7 for the others.
            backdrop = Given("--backdrop") ?? backdrop;
            var floor = float.Parse(Given("--floor") ?? (backdrop == "Clouds" ? "-11.5" : "-7"));
            // Cleared before light and backdrop are built, so that no sky of the last turn stays
            // behind.
            Surroundings.Sky = null;
            var light = ((LightPreset)typeof(LightPreset).GetProperty(Given("--hour") ?? hour)!.GetValue(null)!).Build();
            var world = backdrop switch
            {
                "Nursery" => Backdrops.Nursery(floor),
                "Kitchen" => Backdrops.Kitchen(floor),
                "Bathroom" => Backdrops.Bathroom(floor),
                "Garden" => Backdrops.Garden(floor),
                _ => Backdrops.Clouds(floor),
            };
            // The two kinds of animal are three apart in a cycle of eight and so never the same:
            // turn 7 seats 7 and 2. Above Clouds the seats are 2 m higher than the floor.
            var audience = Onlookers.Seat(Seats.Arc(21, floor + (backdrop == "Clouds" ? 2 : 0), 2, -36, 36, size: 7), (Animal)(turn % 8),
                (Animal)((turn + 3) % 8));
            // Just short of a second, so that pictures taken a second apart each find the next
            // turn in place.
            yield return 0.999f;
            // There is no wait between this and the next build, so the set doesn't stand unlit in
            // between.
            foreach (var old in (GameObject[])[light, world, audience.GameObject]) old.Destroy();
        }
    }
}
