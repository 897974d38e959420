/*
 * Builds a small set from simple shapes and hands back the spawner that puts the model on it.
 * Build makes two groups round Centre: a merged one with the box, screen and sewing things, and a
 * raised one for the turntable, which stays out of the merge. The helpers place their parts
 * relative to the group they are given, so changing Centre moves everything together.
 */
using Costumes;
using KZ.UI.Bruisers;
using static KZ.Content.Dyes;
using static KZ.Content.Garden;

namespace KZ.Content;

/// <summary>The place for trying on costumes: a musical box with a turntable, before a folding screen, amid the sewing things.</summary>
static class FittingCorner
{
    const float BoxHeight = 0.3f, Top = 0.42f, Radius = 0.66f;

    /// <summary>The number of controllers: the keyboard, and eight gamepads.</summary>
    const int Controllers = 9;

    public static Vector3 Centre => new(9.2f, 0, -7.2f);

    /// <summary>Builds the corner. Returns the turntable, with a point for every controller, of which one is used at a time.</summary>
    public static BruiserMenuSpawner Build(Site set)
    {
        var corner = set.Group("Fitting corner", Centre).Merged();
        // The footing is as high as Top, so its upper face is level with the origin of the
        // turntable's group. It is the one part of the corner built outside VisualOnly.
        corner.Block("Footing", default, new Vector3(Radius * 2, Top, Radius * 2), Stuff.Wood).Target(false).Unseen();
        corner.VisualOnly(() =>
        {
            MusicalBox(corner);
            FoldingScreen(corner);
            SewingThings(corner);
        });

        var table = set.Group("Turntable", Centre + new Vector3(0, Top, 0)).With<Turntable>();
        table.VisualOnly(() => Platter(table));
        var point = table.Group("Point", angles: new(0, 180, 0)).Transform;
        // The same point is repeated nine times, so each controller's index, 0 to 8, leads to the
        // one place on the turntable.
        return table.Add<BruiserMenuSpawner>(spawner => spawner._spawnPoint = [.. Enumerable.Repeat(point, Controllers)]);
    }

    static Stuff Tin(Colour dye) => Stuff.Tin.Scaled(0.4f).Dyed(dye);

    static void Platter(Site table)
    {
        table.Cylinder("Platter", new(0, -0.11f, 0), Radius, 0.1f, Tin(White));
        // The mat spans -0.02 to 0, so its upper face is at the height of the point on which the
        // model stands. The platter's underside, at 0.42 - 0.11 = 0.31, just clears the box's lid
        // at 0.3.
        table.Cylinder("Mat", new(0, -0.02f, 0), Radius - 0.09f, 0.02f, Felt(Rose));
        // The number of studs is even, so that the two colours still alternate where the ring
        // closes.
        table.Ring(14, new(0, -0.06f, 0), Radius, (at, number) => table.Ball("Stud", at, 0.036f, Tin(InTurn(number % 2 + 1))));
    }

    static void MusicalBox(Site set)
    {
        // This must be a constant, since the static lambda below cannot capture a local variable.
        const float Wide = Radius + 0.12f;
        set.Cylinder("Box", default, Wide, BoxHeight, Tin(Teal));
        foreach (var height in (float[])[0.04f, BoxHeight - 0.02f])
            set.Shape("Rim", new(0, height, 0), static () => MeshKit.Ring(Wide, 0.04f, 40), Tin(Butter));
        var key = new Vector3(Wide + 0.26f, 0.24f, -0.1f);
        // The shaft starts at x 0.70, inside the box's radius of 0.78, so that no gap shows where
        // it enters.
        set.Rod("Key", key - new Vector3(0.34f, 0.05f, 0), key, 0.035f, Tin(Butter));
        set.Mirror(side => set.Shape("Bow", key + new Vector3(0.05f, side * 0.105f, 0), static () => MeshKit.Ring(0.085f, 0.04f, 16), Tin(Butter))
            .Turned(90, 0, 0));
    }

    // The leaf behind the model is pale and plain, so that every colour and outline stands out.
    static void FoldingScreen(Site set)
    {
        Leaf(new(0, 0, 1.6f), 0, 1.7f, 2.5f, Stuff.Canvas.Scaled(0.4f).Dyed(Colour.Lerp(White, Lilac, 0.25f)));
        var dotted = Stuff.Canvas.Scaled(0.4f).Dyed(Pink).Printed(Print.Dots(White, 0.3f));
        // Half a side leaf covers 0.475 * cos 30° = 0.41 in x, so its inner edge lies at 1.27 -
        // 0.41 = 0.86, next to the middle leaf's edge at 0.85. Change the width, turn or foot of a
        // leaf only together with the others.
        set.Mirror(side => Leaf(new(side * 1.27f, 0, 1.35f), side * 30, 0.95f, 2.2f, dotted));

        void Leaf(Vector3 foot, float turn, float wide, float high, Stuff cloth)
        {
            var leaf = set.Group("Leaf", foot, new(0, turn, 0)).Merged();
            var middle = new Vector3(0, high / 2 + 0.08f, 0);
            leaf.Extrusion("Frame", middle, Outline.Rounded(Outline.Rectangle(wide, high), 0.3f, 6), 0.09f, Wood(Beech));
            // The cloth is 0.1 smaller on each side, which leaves the frame visible, and thicker
            // than the frame, or it would be hidden inside.
            leaf.Extrusion("Cloth", middle, Outline.Rounded(Outline.Rectangle(wide - 0.2f, high - 0.2f), 0.22f, 6), 0.12f, cloth);
            leaf.Mirror(side => leaf.Ball("Foot", new(side * (wide / 2 - 0.25f), 0.06f, 0), 0.09f, Wood(Walnut)));
        }
    }

    static void SewingThings(Site set)
    {
        var cushion = new Vector3(-1.08f, 0.17f, 0.2f);
        set.Egg("Pincushion", cushion, new(0.26f, 0.18f, 0.26f), Felt(Coral));
        for (var i = 0; i < 5; i++)
        {
            // Each pin is 2.4 radians, about 137.5°, further round than the last, so that no two
            // of the five coincide. The heights alternate between 0.34 and 0.40.
            var head = cushion + new Vector3(MathF.Sin(i * 2.4f) * 0.2f, 0.34f + i % 2 * 0.06f, MathF.Cos(i * 2.4f) * 0.14f);
            set.Rod("Pin", cushion, head, 0.01f, Tin(Silver));
            set.Ball("Pinhead", head, 0.04f, Stuff.Plastic.Dyed(InTurn(i)));
        }
        Vector3[] buttons = [new(-0.86f, 0.01f, -0.62f), new(0.98f, 0.01f, -0.66f), new(1.3f, 0.01f, -0.3f)];
        foreach (var (number, at) in buttons.Index())
        {
            var plastic = Stuff.Plastic.Dyed(InTurn(number * 2 + 1));
            var face = at + new Vector3(0, 0.04f, 0);
            set.Cylinder("Button", at, 0.13f, 0.04f, plastic);
            set.Shape("Edge", face, static () => MeshKit.Ring(0.125f, 0.025f, 18), plastic);
            set.Ring(4, face, 0.045f, (hole, _) => set.Egg("Hole", hole, new(0.018f, 0.004f, 0.018f), Felt(Ink)));
        }
    }
}
