using Audio;
using KZ.Content.Sounds;
using KZ.Game;
using KZ.Content.Interface;
using Skein.StateSync.Routers;
using Voriz;
using Wire;

namespace KZ.Content;

/// <summary>The hill: a quilted footstool with a crown for a rim, in its owner's colour. Only one bruiser has room on it.</summary>
static class Hill
{
    public const string Key = "Modes/Hill";

    /// <summary>The dimensions; the height is that of a step that a bruiser takes in its stride.</summary>
    const float Foot = 0.85f, Top = 0.45f, Height = 0.4f;

    /// <summary>
    /// The heights between which a head counts as on the hill. Heads of those who lie there or reach in from the floor are lower.
    /// </summary>
    const float HeadsFrom = Height + 0.8f, HeadsTo = Height + 1.5f;

    const int Points = 10;

    static readonly Colour Cream = new(0.9f, 0.85f, 0.76f), Gold = new(0.98f, 0.74f, 0.22f);

    public static Template? Template => BuiltIn.Get<Template>(Key);

    public static GameObject Build()
    {
        var thing = new GameObject("Hill");
        thing.Add<MeshCollider>(static disc =>
        {
            disc.Mesh = MeshKit.Lathe([new(0, 0), new(Foot, 0), new(Top, Height), new(0, Height)], 16);
            disc.Convex = true;
            disc.Friction = 1;
        });
        thing.Add<Body>().Mass = 150;
        thing.Add<InteractableObject>().priorityModifier = InteractableObject.Priority.Lowest;
        thing.Add<RigidbodySyncRouter>();
        thing.Add<KillVolumeChecker>();
        thing.Add<Righting>();
        thing.Add<Satin>();
        var hill = thing.Add<TheHill>();

        var above = new GameObject("Above", thing.Transform);
        above.Add<BoxCollider>(static box =>
        {
            box.Trigger = true;
            box.Centre = Vector3.UnitY * (HeadsFrom + HeadsTo) / 2;
            box.Size = new Vector3(2 * Top, HeadsTo - HeadsFrom, 2 * Top);
        });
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
            quilt.Egg(ModeLooks.Round(i, Points, 0.28f) + Vector3.UnitY * (Height - 0.03f), new(0.09f, 0.05f, 0.17f), Cream, new(0, 360f * i / Points, 0));
        return quilt.Join("Hill quilt");
    }

    static Mesh Trim()
    {
        var trim = new ToySet().Add(MeshKit.Ring(Foot - 0.05f, 0.06f, 48), Vector3.UnitY * 0.06f, Gold)
            .Add(MeshKit.Extrude(Outline.Rounded(Outline.Star(5, 0.26f, 0.13f), 0.03f), 0.06f, 0.02f), Vector3.UnitY * Height, Gold, new(90, 0, 0));
        // The crown's points lean on the slope, so that nobody walks through them.
        var point = MeshKit.Extrude([new(-0.24f, 0), new(0.24f, 0), new(0, 0.42f)], 0.05f, 0.015f);
        for (var i = 0; i < Points; i++)
        {
            trim.Add(point, ModeLooks.Round(i, Points, Foot - 0.07f) + Vector3.UnitY * 0.07f, Gold, new(-45, 360f * i / Points, 0));
            trim.Egg(ModeLooks.Round(i, Points, Top + 0.02f) + Vector3.UnitY * (Height + 0.01f), new Vector3(0.065f), Gold, sides: 10);
        }
        return trim.Join("Hill trim");
    }

    static Label Count(Transform hill)
    {
        var sign = RectArea.Create("Count", hill);
        sign.SizeDelta = new Vector2(300, 150);
        sign.LocalPosition = Vector3.UnitY * 2.45f;
        sign.LocalScale = new Vector3(0.0075f);
        sign.GameObject.Add<Canvas>().Mode = CanvasMode.World;
        sign.GameObject.Add<AlwaysFaceCamera>();
        var label = MatchCanvas.Outlined(sign, 120);
        label.Area!.Stretch();
        return label;
    }

    /// <summary>Makes the hill slippery for whoever is knocked out on it, so that it is free for the next.</summary>
    sealed class Satin : Component
    {
        const float Pace = 1.5f, Pull = 20;

        protected override void OnStep()
        {
            if (!NetworkServer.active) return;
            foreach (var actor in Actor.CachedActors)
            {
                if (!actor.initialized || !actor.IsLimp) continue;
                var place = actor.bodyHandeler.Hips.Position - Transform.Position;
                var way = place with { Y = 0 };
                if (way.Length() > Foot || place.Y is < Height or > Height + 1) continue;
                way = Maths.Direction(way);
                foreach (var part in actor.bodyHandeler.MovingParts)
                    if (Vector3.Dot(part.PartRigidbody!.Velocity, way) < Pace) part.PartRigidbody.Push(way * Pull, PushKind.Acceleration);
            }
        }
    }

    /// <summary>Lays the hill flat again when it stands on edge or upside down, where nobody could hold it.</summary>
    sealed class Righting : Component
    {
        const float Leaning = 35, Strength = 25;

        protected override void OnStep()
        {
            var up = Transform.Up;
            if (!NetworkServer.active || Maths.Angle(up, Vector3.UnitY) is var lean && lean < Leaning) return;
            // Upside down, the cross product has no direction: any axis will do.
            var axis = lean < 175 ? Vector3.Normalize(Vector3.Cross(up, Vector3.UnitY)) : Transform.Right;
            Get<Body>()!.Twist(axis * (Strength * lean * Maths.ToRadians), PushKind.Acceleration);
        }
    }

    /// <summary>Plays a tick for each point, a semitone higher each time, and shows the number in the owner's colour.</summary>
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
