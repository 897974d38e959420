using KZ.Content.Sounds;
using KZ.Environment.Breakable;
using KZ.Networking.Environment;
using Skein.Environment.Fracturing;

namespace KZ.Content;

/// <summary>Things that burst into shards. Call these last, on an object that has its collider and its look, a convex mesh.</summary>
public static class Breakables
{
    public const float CrateHealth = 9;

    /// <summary>A fist lands at 50 m/s; the hands of a runner swing at up to 11.6.</summary>
    const float GlassSpeed = 13;

    /// <summary>A crate that is thrown from a walk lands at 8.5 m/s, from a run at 11.</summary>
    const float HardThrow = 7.5f;

    const float PaneThickness = 0.12f;

    /// <summary>A break is heard in full as far as an impact.</summary>
    const float Heard = 10;

    /// <summary>Wears out under blows: three to five punches, or two hard throws.</summary>
    /// <param name="fragments">Its own pieces, in place of a cut through its look. Never asked for on a headless host.</param>
    public static GameObject Breakable(this GameObject thing, float health = CrateHealth, Func<FractureCut>? fragments = null)
    {
        Fracturing(thing, float.PositiveInfinity, "burst", fragments);
        thing.Add<ObjectHealth>(wear =>
        {
            wear.MaxHealth = health;
            wear.MostPerHit = 0.26f;
            wear.CrashSpeed = HardThrow;
        });
        if (!Application.Headless) thing.Add<Bruising>();
        return thing;
    }

    /// <summary>Shatters under a punch, a thrown toy or a thrown bruiser, and at any contact of such a speed.</summary>
    public static GameObject Brittle(this GameObject thing, float speed = GlassSpeed) =>
        Fracturing(thing.Add<ThrownThrough>().GameObject, speed, "shatter", null);

    /// <summary>Breaks away under a bruiser who hits it, or is flung into it, with so many joules.</summary>
    public static GameObject BreakingAway(this GameObject thing, float joules, Func<FractureCut>? fragments = null)
    {
        Fracturing(thing, float.PositiveInfinity, "burst", fragments);
        return thing.Add<NetworkedFractureObject>(made => (made.ForceThreshold, made.hasInitialised) = (joules, true)).GameObject;
    }

    /// <summary>A fixed pane of sugar glass, upright in its own x and y.</summary>
    public static GameObject Pane(string name, Vector2 size, Colour? tint = null)
    {
        var pane = new GameObject(name);
        var measures = new Vector3(size, PaneThickness);
        pane.Add<BoxCollider>(box => box.Size = measures);
        pane.Sounding(Clatter.Glass);
        if (Application.Headless) return pane.Brittle();

        var glass = Stuff.Glass.Dyed((tint ?? new Colour(0.45f, 0.85f, 0.8f)).WithAlpha(0.42f));
        var look = pane.Add<MeshRenderer>();
        look.Mesh = SharedAssets.GetOrAdd($"Pane {size} {glass.Dye}", () => glass.Dress(MeshKit.Box(measures, 0.035f)));
        (look.SharedMaterial, look.CastsShadows) = (glass.Material, false);
        return pane.Brittle();
    }

    static GameObject Fracturing(GameObject thing, float speed, string sound, Func<FractureCut>? fragments)
    {
        if (thing.Get<InteractableObject>() == null) thing.Add<InteractableObject>();
        var clip = Audio.StageSound.AnyOf([.. SoundContent.Clips(sound)]);
        thing.Add<NetFractureSync>(sync =>
        {
            sync.FractureRequiredForce = speed;
            sync.FractureAudioClip = clip;
            sync.AudioMinDistance = Heard;
        })
            // The sandbox is a server without a client, and is watched all the same.
            .SimulateFragmentsServerside = !Application.Headless;
        thing.Add<Fracture>(fracture => fracture.Cut = Application.Headless ? null : fragments?.Invoke());
        return thing;
    }
}
