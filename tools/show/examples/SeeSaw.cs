using KZ.Content;
using KZ.Content.Music;
using KZ.Game.Escalation;

namespace KZ.Show;

/// <summary>A whole stage, as CONTRIBUTING.md shows it: two decks, and a see-saw over the gap between them.</summary>
public static class SeeSaw
{
    public static StageRow Row => new("SeeSaw", Build) { Sound = new(Tunes.Jingle.In(Tonic.G).On(Instrument.Xylophone, Instrument.Tuba), Ambience.Town) };

    static void Build(Stage stage)
    {
        stage.Light(LightPreset.Afternoon).CameraOffsets(new(0, 8, -17), new(15, 8, -8));
        var left = stage.Floor("Left deck", x: (-9, -2), z: 3, top: 0, Stuff.Planks); // z: 3 is -3 to 3
        var right = stage.Floor("Right deck", x: (2, 9), z: 3, top: 0, Stuff.Planks);

        // A plank on a hinge in its middle, which turns about z by up to 14 degrees each way. The spring levels it when nobody stands on it,
        // and its damper lets a runner across before the far end has sunk.
        var seeSaw = stage.Floor("See-saw", x: 1.9f, z: 1.2f, top: 0, Stuff.Wood.Dyed(Dyes.Coral), thick: 0.2f)
            .Hinged(at: default, axis: Vector3.UnitZ, limits: new(-14, 14), spring: new(1500, 2500), mass: 80);

        stage.Starts(left.Along(4, aside: -2), right.Along(4, aside: -2)); // along the longer side, 2 m in front of its middle
        stage.Toy(Toys.Crate, at: new(1.4f, 0.1f, 0)); // its weight tips the see-saw to the right
        stage.Block("Signpost", foot: new(-7, 0, 2), size: new(1.6f, 2, 0.3f), Stuff.Cardboard).With<Signpost>();
        stage.KillFloor("Carpet", below: -6);
        stage.At(50, EscalationType.Major, warn: seeSaw.Rattle, then: seeSaw.Drop);
        stage.VisualOnly(() => Backdrops.Nursery(floor: -7));
    }
}
