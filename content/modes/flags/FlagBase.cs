using Audio;
using KZ.Content.Sounds;
using KZ.Gamemodes;
using KZ.Gamemodes.CTF;
using Wire;

namespace KZ.Content;

/// <summary>A crew's base: a round play-mat with a stitched rim.</summary>
static class FlagBase
{
    public const string Key = "Modes/Base";

    const float Radius = 1.5f;

    public static Template? Template => BuiltIn.Get<Template>(Key);

    public static GameObject Build()
    {
        var thing = new GameObject("KZ Flag Capture Point");
        thing.Add<BoxCollider>(static box =>
        {
            box.Trigger = true;
            box.Centre = Vector3.UnitY;
            box.Size = new Vector3(2 * Radius, 2, 2 * Radius);
        });
        thing.Add<NetworkIdentity>();
        thing.Add<Body>().Kinematic = true;
        thing.Add<Riding>();
        // Players see both ends of their way before the round begins. Then the picture is their own.
        thing.Add<CMTargetObject>(shown => (shown._ToTrack, shown.UpdateTarget, shown.nonhumanWeighting) = (thing.Transform, false, 1));
        thing.Add<FadeStageWeight>(static fade => fade.AtStart = true);
        var point = thing.Add<FlagCapturePoint>();
        if (Application.Headless) return thing;

        point.ConfigureRuntime(ModeLooks.Show(thing, "Pad", Pad));
        ModeLooks.Show(thing, "Pad stitches", Stitches);
        point.Flashed.Add(static () => AudioController.Instance.Live()?.Play2D(SoundContent.Clip("fanfare"), volume: 0.6f));
        return thing;
    }

    /// <summary>Lets a base move with the lift, basket or lorry on which the host has laid it. Each machine moves its own.</summary>
    sealed class Riding : NetworkBehaviour
    {
        const float Farthest = 1000;

        Body? deck;
        Vector3 place;
        Quaternion turn;
        bool rides;

        // Only the host measures the place on the deck: a guest's deck may still be on its way.
        public override bool OnSerialize(NetworkWriter writer, bool initialState)
        {
            if (!initialState) return false;
            writer.Write(rides);
            writer.Write(place);
            writer.Write(turn);
            return true;
        }

        public override void OnDeserialize(NetworkReader reader, bool initialState)
        {
            if (!initialState) return;
            rides = reader.ReadBoolean();
            place = reader.ReadVector3();
            turn = reader.ReadQuaternion();
            // The comparisons are written so that NaN fails them.
            rides &= place.Length() < Farthest && turn.Length() is > 0.5f and < 2;
            if (rides) turn = Quaternion.Normalize(turn);
        }

        protected override void OnCreated()
        {
            if (!NetworkServer.active || KZModeFallbackSetup.DeckBelow(Transform.Position).Live() is not { } below) return;
            rides = true;
            deck = below;
            (place, turn) = (below.Transform.PointToLocal(Transform.Position), Quaternion.Inverse(below.Rotation) * Transform.Rotation);
        }

        protected override void OnStarted()
        {
            Enabled = rides;
            if (rides && deck == null) deck = KZModeFallbackSetup.Decks().MinBy(DistanceFromPlace);
        }

        protected override void OnStep()
        {
            if (deck == null) return;
            var body = Get<Body>()!;
            body.MoveTo(deck.Transform.PointToWorld(place));
            body.TurnTo(deck.Rotation * turn);
        }

        float DistanceFromPlace(Body on) => Vector3.Distance(on.Transform.PointToWorld(place), Transform.Position);
    }

    // The pad is darker than a bruiser of its colour, who must stay visible on it.
    static Mesh Pad() => new ToySet()
        .Add(MeshKit.Cylinder(Radius, 0.05f, 0.02f, 48), Vector3.UnitY * 0.025f, new Colour(0.55f, 0.55f, 0.55f))
        .Add(MeshKit.Ring(Radius - 0.03f, 0.045f, 48), Vector3.UnitY * 0.035f, Colour.White)
        .Join("Pad");

    static Mesh Stitches()
    {
        const int stitches = 28;
        var cream = new Colour(0.92f, 0.88f, 0.8f);
        var set = new ToySet().Add(MeshKit.Extrude(Outline.Rounded(Outline.Star(5, 0.85f, 0.45f), 0.06f), 0.02f, 0), Vector3.UnitY * 0.05f, cream, new(90, 0, 0));
        for (var i = 0; i < stitches; i++)
            set.Egg(ModeLooks.Round(i, stitches, Radius - 0.22f) + Vector3.UnitY * 0.05f, new(0.09f, 0.018f, 0.028f), cream, new(0, 360f * i / stitches, 0), 8);
        return set.Join("Pad stitches");
    }
}
