using Audio;
using KZ.Content.Sounds;
using KZ.Game;
using KZ.Content.Interface;
using Skein.StateSync.Routers;
using Wire;

namespace KZ.Content;

/// <summary>The hill: a quilted cushion with a crown for a rim, in its owner's colour.</summary>
static class Hill
{
    public const string Key = "Modes/Hill";

    /// <summary>It fits the narrowest deck, between the rims of a basket.</summary>
    const float Foot = 1.25f, Top = 1, Height = 0.2f;
    const int Points = 12;

    static readonly Colour Cream = new(0.9f, 0.85f, 0.76f), Gold = new(0.98f, 0.74f, 0.22f);

    public static Template? Template => BuiltIn.Get<Template>(Key);

    public static GameObject Build()
    {
        var thing = new GameObject("Hill");
        thing.Add<MeshCollider>(static disc =>
            (disc.Mesh, disc.Convex, disc.Friction) = (MeshKit.Lathe([new(0, 0), new(Foot, 0), new(Top, Height), new(0, Height)], 16), true, 1));
        thing.Add<Body>().Mass = 150;
        thing.Add<InteractableObject>().priorityModifier = InteractableObject.Priority.Lowest;
        thing.Add<RigidbodySyncRouter>();
        thing.Add<KillVolumeChecker>();
        thing.Add<Righting>();
        var hill = thing.Add<TheHill>();

        var above = new GameObject("Above", thing.Transform);
        above.Add<BoxCollider>(static box => (box.Trigger, box.Centre, box.Size) = (true, Vector3.UnitY * (Height + 0.75f), new Vector3(1.85f, 1.5f, 1.85f)));
        above.Add<TheHillTrigger>();
        if (Application.Headless) return thing;

        ModeLooks.Show(thing, "Hill trim", Trim);
        hill.targetMaterial = ModeLooks.Show(thing, "Hill quilt", Quilt).Materials[0];
        hill.countText = Count(thing.Transform);
        thing.Add<Counting>();
        return thing;
    }

    static Mesh Quilt()
    {
        var quilt = new ToySet().Add(MeshKit.Cone(Foot - 0.04f, Top, Height - 0.03f, 0.04f, 48), Vector3.UnitY * (Height - 0.03f) / 2, Cream);
        for (var i = 0; i < Points; i++)
            quilt.Egg(ModeLooks.Round(i, Points, 0.6f) + Vector3.UnitY * (Height - 0.05f), new(0.17f, 0.07f, 0.37f), Cream, new(0, 360f * i / Points, 0));
        return quilt.Join("Hill quilt");
    }

    static Mesh Trim()
    {
        var trim = new ToySet().Add(MeshKit.Ring(Foot - 0.05f, 0.06f, 48), Vector3.UnitY * 0.06f, Gold)
            .Add(MeshKit.Extrude(Outline.Rounded(Outline.Star(5, 0.33f, 0.17f), 0.03f), 0.06f, 0.02f), Vector3.UnitY * Height, Gold, new(90, 0, 0));
        // The crown's points lean on the slope, so that nobody walks through them.
        var point = MeshKit.Extrude([new(-0.28f, 0), new(0.28f, 0), new(0, 0.38f)], 0.05f, 0.015f);
        for (var i = 0; i < Points; i++)
        {
            trim.Add(point, ModeLooks.Round(i, Points, Foot - 0.07f) + Vector3.UnitY * 0.07f, Gold, new(-58, 360f * i / Points, 0));
            trim.Egg(ModeLooks.Round(i, Points, Top - 0.12f) + Vector3.UnitY * (Height + 0.08f), new Vector3(0.065f), Gold, sides: 10);
        }
        return trim.Join("Hill trim");
    }

    static Label Count(Transform hill)
    {
        var sign = RectArea.Create("Count", hill);
        (sign.SizeDelta, sign.LocalPosition, sign.LocalScale) = (new Vector2(300, 150), Vector3.UnitY * 2.6f, new Vector3(0.009f));
        sign.GameObject.Add<Canvas>().Mode = CanvasMode.World;
        sign.GameObject.Add<AlwaysFaceCamera>();
        var label = MatchCanvas.Outlined(sign, 120);
        label.Area!.Stretch();
        return label;
    }

    /// <summary>On edge or upside down nobody could hold it, so it lays itself flat again.</summary>
    sealed class Righting : Component
    {
        const float Leaning = 35, Strength = 25;

        protected override void OnStep()
        {
            var up = Transform.Up;
            if (!NetworkServer.active || Maths.Angle(up, Vector3.UnitY) is var lean && lean < Leaning) return;
            // Upside down every way is as good as another.
            var axis = lean < 175 ? Vector3.Normalize(Vector3.Cross(up, Vector3.UnitY)) : Transform.Right;
            Get<Body>()!.Twist(axis * (Strength * lean * Maths.ToRadians), PushKind.Acceleration);
        }
    }

    /// <summary>A tick for each point, a semitone higher each time; the number has the owner's colour.</summary>
    sealed class Counting : Component
    {
        readonly AudioClip? tick = SoundContent.Clip("value");
        int heard;

        protected override void OnFrame()
        {
            var hill = Get<TheHill>()!;
            hill.countText!.Colour = hill.targetMaterial!.Colour;
            if (hill.hillCount == heard) return;
            heard = hill.hillCount;
            if (heard > 0) AudioController.Instance.Live()?.Play2D(tick, volume: 0.35f, pitch: 0.6f * MathF.Pow(2, heard % 20 / 12f));
        }
    }
}
