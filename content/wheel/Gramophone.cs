/*
 * Builds the middle of the pier as a fixed box with a motor-driven platter hinged to it. The
 * constructor makes the box first, since horn, fence and fittings are placed relative to it and
 * the platter needs its body for the hinge. Drive exposes the platter's motor so that other code
 * can change its speed, and Pieces lets both bodies be rattled together. The horn's bulbs and the
 * fittings are visual only.
 */
using KZ.Content.Sounds;
using Skein.StateSync.Routers;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The middle of the pier: a toy gramophone with a turning record on which bruisers stand, and a horn that flashes to the music.
/// </summary>
sealed class Gramophone
{
    /// <summary>The height of the record's upper side.</summary>
    public const float Top = 0.15f;

    /// <summary>
    /// Radius is less than Half, so the record stays within the box. Lid is the height of the box's
    /// upper side above its own centre.
    /// </summary>
    const float Radius = 2.3f, Half = 2.49f, Lid = Site.EdgeHeight / 2;

    public Gramophone(Stage stage)
    {
        var paint = Stuff.Wood.Dyed(Teal).Printed(Print.Border(Butter, 0.07f, 0.14f));
        // Spans z = -10 to -4.01, which leaves a gap of 0.01 to the deck.
        var box = stage.Floor("Gramophone", Half, (Pier.Front, Pier.Seam - 0.01f), 0, paint, sills: Edge.Front);
        Pier.Fence(box, new(0.1f - Half, Lid, -2.87f), new(Half - 0.1f, Lid, -2.87f));
        Horn(stage, box);
        stage.VisualOnly(() => Fittings(box));
        box.Kinematic(3000).Sinks(BigWheel.Surface);

        // Starts 0.01 above the lid, so it does not rub on the box, and is 0.14 high, which brings
        // its upper side to Top.
        var platter = stage.Cylinder("Platter", new(0, 0.01f, -7), Radius, Top - 0.01f, Stuff.Plastic.Dyed(Ink).Printed(Grooves))
            .Walkable().Target(false).With<RotatingRigidbodySyncRouter>(static router => router.RotationThreshold = 0.002f)
            .Hinged(default, Vector3.UnitY, mass: 1500, to: box).Sinks(BigWheel.Surface);
        Drive = platter.Add<wheelAxle>(axle =>
        {
            axle.axis = Vector3.UnitY;
            axle.force = 0.02f;
            axle.targetVelocity = 0.25f;
            // The cast needs the hinge made by Hinged above, so the motor has to be added after
            // it.
            axle.joint = (HingeJoint)platter.Joint!;
            axle.wheelLoopClip = SoundContent.Clip("record-loop");
        });
        Pieces = [box, platter];
    }

    public wheelAxle Drive { get; }

    /// <summary>The box and the record.</summary>
    public Piece[] Pieces { get; }

    static Print Grooves => Print.Picture("Record", static face =>
    {
        for (var i = 0; i < 6; i++) face.Arc(default, 0.48f + i * 0.09f, 0, 360, 0.012f, Pebble.Toned(0.6f));
        // Full circles look the same at any angle; these broken arcs and the star let the turning
        // be seen.
        foreach (var from in (float[])[20, 200])
            face.Arc(default, 0.61f, from, from + 45, 0.03f, Pebble).Arc(default, 0.79f, from + 8, from + 40, 0.03f, Pebble);
        face.Disc(default, 0.38f, Rose).Fill(Outline.Star(5, 0.3f, 0.14f), Cream).Disc(default, 0.04f, Ink);
    }).On(Faces.Top);

    static void Horn(Stage stage, Piece box)
    {
        var brass = Stuff.Steel.Dyed(Butter);
        var horn = box.Group("Horn", new(-2.05f, Lid, -2.45f));
        horn.Tube("Neck", 0.12f, brass, new(0, 0.1f, 0), new(0.05f, 0.6f, 0.05f), new(-0.1f, 1, -0.15f));
        // Starts where the neck's last point ends; move both together.
        var bell = horn.Group("Bell", new(-0.1f, 1, -0.15f), new(-62, 25, 0)).Merged();
        bell.Lathe("Bell", default, brass, new(0, 0), new(0.13f, 0), new(0.22f, 0.45f), new(0.42f, 0.8f), new(0.78f, 1.02f),
            new(0.74f, 1.06f),
            new(0.36f, 0.85f), new(0, 0.4f));
        horn.Ungrabbable().Fades();
        stage.VisualOnly(() =>
        {
            // Height 1.06 and radius 0.74 match a point of the bell's lip in the profile above.
            var bulbs = bell.Ring(8, new(0, 1.06f, 0), 0.74f, (at, _) => bell.Ball("Bulb", at, 0.11f, Stuff.Plastic.Dyed(White)));
            // Each bulb gets its own copy of the material, so the visualizer can light them
            // separately. The assignment also yields the copy, which fills the array.
            var materials = Array.ConvertAll(bulbs, static bulb => bulb.Renderer().SharedMaterial = new Material(Stuff.Plastic.Material));
            horn.Add<AudioReader>(static reader => reader._audioSourceMask = (AudioReader.AudioSourceMask)~0);
            horn.Add<BulbVisualizer>(lights =>
            {
                lights.bulbMaterials = materials;
                lights.useBuffer = true;
                lights.brightnessMultiplier = 0.3f;
                lights.colors = [new(1, 0.8f, 0.4f), new(1, 0.5f, 0.6f), new(0.5f, 1, 0.8f), new(0.6f, 0.7f, 1)];
            });
        });
    }

    static void Fittings(Piece box)
    {
        box.Tube("Crank", 0.07f, Stuff.Steel, new(1.3f, 0.05f, -3), new(1.3f, 0.05f, -3.4f), new(1.7f, -0.25f, -3.45f),
            new(1.75f, -0.3f, -3.7f));
        box.Ball("Knob", new(1.75f, -0.3f, -3.8f), 0.17f, Stuff.Plastic.Dyed(Cherry));
        // The nested mirrors give four piles. Adding Lid makes up for the box's centre lying that
        // far below its upper side, so the piles end on the lawn.
        box.Mirror(x => box.Mirror(z => box.Rod("Pile", new(x * 2, 0, z * 2.5f), new(x * 2, Fairground.Bottom + Lid, z * 2.5f), 0.26f,
            Stuff.Wood.Dyed(Walnut))));
    }
}
