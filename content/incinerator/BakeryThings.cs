/*
 * Makes the loose toys of the bakery, each method building a new piece from simple shapes and
 * turning it into a toy of a given weight.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The toys of the bakery.</summary>
static class BakeryThings
{
    /// <summary>A cake box with a ribbon. It is parked in its pool from the start.</summary>
    public static GameObject Parcel() => Piece.Make("Parcel", static parcel =>
    {
        var ribbon = Stuff.Paper.Dyed(Cherry);
        parcel.Block("Box", 0.35f, 0.35f, 0.35f, Stuff.Paper.Dyed(Cream).Printed(Print.Dots(Pink, 0.2f)) with { Clatter = Clatter.Cardboard });
        parcel.Block("Ribbon", 0.06f, 0.356f, 0.356f, ribbon).Scenery();
        // The ribbons cross on the lid, so this one is 0.002 higher; tops at the same height would
        // flicker.
        parcel.Block("Ribbon", 0.356f, 0.358f, 0.06f, ribbon).Scenery();
        parcel.Mirror(side => parcel.Egg("Bow", new(side * 0.1f, 0.39f, 0), new(0.11f, 0.05f, 0.07f), ribbon).Turned(0, 0, side * 20).Scenery());
        parcel.Toy(14, synced: false).Body.Kinematic = true;
    });

    public static GameObject RollingPin() => Piece.Make("Rolling pin", static pin =>
    {
        // Starting 0.45 below the origin centres the barrel, which after the quarter turn reaches
        // from x -0.45 to 0.45, where the handles begin.
        pin.Cylinder("Barrel", new(0, -0.45f, 0), 0.17f, 0.9f, Stuff.Wood).Turned(0, 0, 90);
        pin.Mirror(side => pin.Rod("Handle", new(side * 0.45f, 0, 0), new(side * 0.78f, 0, 0), 0.07f, Stuff.Wood.Dyed(Cherry)));
        pin.Toy(12).Body.SpinDrag = 1;
    });

    /// <summary>A biscuit cutter with a biscuit stuck in it.</summary>
    public static GameObject Cutter(Vector2[] outline) => Piece.Make("Biscuit cutter", cutter =>
    {
        cutter.Extrusion("Tin", default, outline, 0.22f, Stuff.Steel).Turned(90, 0, 0);
        // ConvertAll fills a new array, so the caller's outline keeps its size. Points shrink
        // towards zero, so the outline should lie around the origin.
        cutter.Extrusion("Biscuit", default, Array.ConvertAll(outline, static point => point * 0.8f), 0.24f, Stuff.Sand.Dyed(Honey))
            .Turned(90, 0, 0).Scenery();
        cutter.Toy(8);
    });
}
