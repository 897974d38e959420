using KZ.Content.Sounds;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>Toys that a bill sticker has left on the billboard: bucket and brush, and the paste that has spilt.</summary>
static class PasteToys
{
    public static GameObject Bucket() => Piece.Make("Paste bucket", static bucket =>
    {
        bucket.Cylinder("Pail", new(0, -0.28f, 0), 0.25f, 0.56f, Stuff.Tin.Dyed(Slate), top: 0.33f);
        bucket.Egg("Paste", new(0, 0.27f, 0), new(0.29f, 0.06f, 0.29f), Stuff.Dough.Dyed(White)).Scenery();
        bucket.Tube("Handle", 0.025f, Stuff.Steel, new(-0.33f, 0.2f, 0), new(-0.25f, 0.5f, 0), new(0, 0.6f, 0), new(0.25f, 0.5f, 0),
            new(0.33f, 0.2f, 0)).Scenery();
        bucket.Toy(16).Add<SurfaceOrAirDragEmitter>(static sounds =>
            (sounds.airDragSound, sounds.surfaceDragSound) = (SoundContent.Clip("falling-wind-loop"), SoundContent.Clip("drag-1")));
    });

    public static GameObject Brush() => Piece.Make("Brush", static brush =>
    {
        brush.Rod("Handle", new(-0.6f, 0, 0), new(0.1f, 0, 0), 0.07f, Stuff.Wood.Dyed(Cherry));
        brush.Block("Ferrule", x: (0.1f, 0.3f), y: 0.08f, z: 0.24f, Stuff.Steel);
        brush.Block("Bristles", x: (0.3f, 0.65f), y: 0.07f, z: 0.25f,
            Stuff.Canvas.Dyed(Honey).Printed(Print.Stripes(Cocoa, 0.025f, slant: 90)));
        brush.Toy(8);
    });

    public static GameObject CerealRing(int number) => Piece.Make("Cereal ring", ring =>
    {
        ring.Cylinder("Disc", new(0, -0.12f, 0), 0.36f, 0.24f, Cereal(number)).Unseen();
        ring.Shape("Ring", default, RingShape, Cereal(number)).Scenery();
        ring.Toy(6);
    });

    public static Mesh RingShape() => MeshKit.Ring(0.24f, 0.13f, 16);

    public static Stuff Cereal(int number) => Stuff.Sand.Dyed(Posters.Flavour(number)).Scaled(0.5f) with { Clatter = Clatter.Cardboard };
}
