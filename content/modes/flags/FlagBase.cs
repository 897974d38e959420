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
        thing.Add<BoxCollider>(static box => (box.Trigger, box.Centre, box.Size) = (true, Vector3.UnitY, new Vector3(2 * Radius, 2, 2 * Radius)));
        thing.Add<NetworkIdentity>();
        thing.Add<Body>().Kinematic = true;
        thing.Add<Riding>();
        var point = thing.Add<FlagCapturePoint>();
        if (Application.Headless) return thing;

        point.ConfigureRuntime(ModeLooks.Show(thing, "Pad", Pad));
        ModeLooks.Show(thing, "Pad stitches", Stitches);
        point.Flashed.Add(static () => AudioController.Instance.Live()?.Play2D(SoundContent.Clip("fanfare"), volume: 0.4f));
        return thing;
    }

    /// <summary>Each machine takes it along with the lift, basket or lorry that it lies on.</summary>
    sealed class Riding : Component
    {
        Body? deck;
        Vector3 place;
        Quaternion turn;

        protected override void OnStarted()
        {
            deck = KZModeFallbackSetup.DeckBelow(Transform.Position);
            if (deck != null) (place, turn) = (deck.Transform.PointToLocal(Transform.Position), Quaternion.Inverse(deck.Rotation) * Transform.Rotation);
            else Enabled = false;
        }

        protected override void OnStep()
        {
            if (deck == null) return;
            var body = Get<Body>()!;
            body.MoveTo(deck.Transform.PointToWorld(place));
            body.TurnTo(deck.Rotation * turn);
        }
    }

    // Darker than a bruiser of its colour, who must stay visible on it.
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
