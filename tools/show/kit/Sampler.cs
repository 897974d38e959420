/*
 * Registers a stage that uses the kit's builders side by side: floors, joints, loose shapes, a
 * driven cart and timed events. Register wraps Build in a stage row, and Build lays out the parts
 * first, since the schedule at its end refers to the flap, planks and floor made before. Warnings
 * and events reach the caller through the told callback, which is replaced by one that does
 * nothing when none is given.
 */
using KZ.Content;
using KZ.Game.Escalation;
using static KZ.Content.Dyes;

namespace KZ.Show;

/// <summary>A stage with one of everything that the kit builds, on a clock of 20 s.</summary>
public static class Sampler
{
    public const string Key = "show-sampler";

    /// <param name="told">Hears of each warning and event on this machine.</param>
    public static void Register(Action<string>? told = null) =>
        new StageRow(Key, stage => Build(stage, told ?? (static _ => { }))) { ClockSeconds = 20 }.Register();

    static void Build(Stage stage, Action<string> told)
    {
        stage.Light(LightPreset.Afternoon).CameraOffsets(new Vector3(0, 10, -18))
            .Onlookers(Seats.Arc(radius: 26, y: -7)).KillFloor("Carpet", below: -5);
        stage.VisualOnly(static () => Backdrops.Nursery(floor: -7));
        // The floor is kept in a variable because the starts are measured along it and the last
        // event rattles and drops it.
        var floor = stage.Floor("Floor", x: 7, z: 5, top: 0, Stuff.Felt.Dyed(Sage), sills: Edge.Front).Kinematic();
        stage.Starts(floor.Along(4, aside: -1.5f), floor.Along(4, aside: 0.5f));
        stage.AnyToys(Toys.Box.Length, on: stage.Floor("Shelf", x: 7, z: (5, 9), top: 1.2f, Stuff.Planks, sills: Edge.Back));
        Shapes(stage);

        // The flap begins at x 7.3 and, until its prop is released at 15, is held up by it; only
        // then does the hinge let it swing through its range of 0 to 35.
        var flap = stage.Floor("Flap", x: (7.3f, 10), z: (2, 4), top: 0, Stuff.Cardboard, thick: 0.2f).Hinged(Edge.Left, new(0, 35))
            .Propped(45_000);
        // Three planks 1.4 deep stand 1.5 apart, at z -2.5, -1 and 0.5, which leaves gaps of 0.1.
        // Their feet at -0.15 plus the thickness of 0.15 bring their tops to 0, level with the
        // floor.
        var planks = stage.Row(3, new(8.6f, -0.15f, -2.5f), new(8.6f, -0.15f, 0.5f), (foot, i) =>
            stage.Block("Plank", foot, new(2.6f, 0.15f, 1.4f), Stuff.Wood.Dyed(InTurn(i))).Walkable().Nailed(BreakForce.Firm));
        stage.Rod("Rope", new(-2, 0.75f, -4.5f), new(2, 0.75f, -4.5f), 0.08f, Stuff.Yarn)
            .Sliding(Vector3.UnitZ, 0.7f, new(8000, 40), mass: 30);
        stage.Cylinder("Punch bag", new(5, 0.1f, -3.8f), 0.3f, 1.4f, Stuff.Rubber).BallJointed(new(0, -0.7f, 0), new(4000, 100), mass: 30);
        Cart(stage);

        // The cue is made here so that Chime, further down, can capture it and fire it after a
        // second.
        var bell = stage.Cue(() => told("bell"));
        stage.At(15, EscalationType.Major, warn: flap.Rattle, then: flap.ReleaseProp);
        // This event moves nothing: it only reports "warned" and then "early", so a listener can
        // check the order of warning and event.
        stage.At(20, EscalationType.Minor, warn: () => told("warned"), then: () => told("early"));
        stage.OneByOne((25, 35), EscalationType.Major, planks, static plank => plank.Rattle(), static plank =>
            plank.Drop(), shuffled: true);
        stage.At(100, EscalationType.Final, warn: floor.Rattle, then: () =>
        {
            floor.Drop();
            told("late");
        });
        stage.HostScript(Chime);

        IEnumerator<Wait> Chime()
        {
            yield return 1;
            bell.Fire();
        }
    }

    /// <summary>
    /// The static shapes on the floor and shelf. Stairs and ramp both end at height 1.2 and z 5,
    /// which is where the shelf's top and front edge lie, so changing one means changing the
    /// others.
    /// </summary>
    static void Shapes(Stage stage)
    {
        stage.Stairs("Stairs", from: new(-5.5f, 0, 3), to: new(-5.5f, 1.2f, 5), width: 2, Stuff.Plastic.Dyed(Coral));
        stage.Ramp("Ramp", from: new(-3, 0, 2.3f), to: new(-3, 1.2f, 5), width: 2, Stuff.Tin);
        stage.Lathe("Vase", new(0, 0, 3.5f), Stuff.China.Dyed(Sky), new(0, 0), new(0.4f, 0), new(0.7f, 0.5f), new(0.3f, 1.1f),
            new(0, 1.1f));
        stage.Extrusion("Star", new(2, 0.65f, 3.5f), Outline.Rounded(Outline.Star(5, 0.8f, 0.45f), 0.08f), 0.4f, Stuff.Dough.Dyed(Butter));
        stage.Tube("Handle", 0.12f, Stuff.Steel, new(3.5f, 0, 3.5f), new(3.8f, 1.2f, 3.5f), new(5.2f, 1.2f, 3.5f), new(5.5f, 0, 3.5f));
        stage.Rail("Rail", 0.9f, Stuff.Wood.Dyed(Slate), new(-6.8f, 1.2f, 8.8f), new(6.8f, 1.2f, 8.8f));
        stage.Block("Screen", foot: new(-4.6f, 0, -4.6f), size: new(3, 3.4f, 0.3f), Stuff.Cardboard.Printed(Print.Dots(Coral))).Fades();
    }

    /// <summary>
    /// Parts of the cart are placed relative to the group, while Driven sets the body's position in
    /// the stage. That is why the -9 of the group's place is repeated there.
    /// </summary>
    static void Cart(Stage stage)
    {
        var cart = stage.Group("Cart", at: new(-9, 0, 0));
        cart.Floor("Bed", x: 1.5f, z: 2, top: 0, Stuff.Tin.Dyed(Ochre), thick: 0.3f);
        cart.Ring(6, default, 1.2f, (foot, i) => cart.Block("Seat", foot, new Vector3(0.6f, 0.4f, 0.2f), Stuff.Plastic.Dyed(InTurn(i))));
        cart.Mirror(side => cart.Cylinder("Wheel", new(0, -0.6f, side * 2.1f), 0.5f, 0.2f, Stuff.Rubber).Turned(90, 0, 0).Scenery());
        // The sine carries the cart between z -2 and 2. A full swing takes 2π * 12, about 75 units
        // of time, and a smaller divisor would make it faster.
        cart.Driven(static (body, time) => body.MoveTo(new(-9, 0, 2 * MathF.Sin(time / 12))));
    }
}
