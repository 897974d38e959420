using KZ.Content.Sounds;
using KZ.Environment.Breakable;
using KZ.Networking.Environment;
using Skein.Environment.Fracturing;

namespace KZ.Content;

/// <summary>
/// Makes things burst into shards. Call these last, on an object that has its collider and its mesh, which must be convex.
/// </summary>
public static class Breakables
{
    public const float CrateHealth = 9;

    /// <summary>
    /// The least speed in metres a second that breaks glass. A fist lands at 50; the hands of a runner swing at up to 11.6.
    /// </summary>
    const float GlassSpeed = 13;

    /// <summary>
    /// The speed of an impact that takes a good half of a thing's health. A crate thrown from a walk lands at 8.5 m/s, from a run at 11.
    /// </summary>
    const float HardThrow = 7.5f;

    const float PaneThickness = 0.12f;

    /// <summary>The distance in metres up to which a break is heard at full volume: from the camera it is as loud as a blow.</summary>
    const float HearingDistance = 4;

    /// <summary>Lets a thing wear out under blows and burst: after three to five punches, or two hard throws.</summary>
    /// <param name="fragments">Gives ready pieces, instead of cutting up the mesh. A headless host never calls it.</param>
    public static GameObject Breakable(this GameObject thing, float health = CrateHealth, Func<FractureCut>? fragments = null)
    {
        Fracturing(thing, float.PositiveInfinity, "burst", fragments);
        thing.Add<ObjectHealth>(wear =>
        {
            wear.MaxHealth = health;
            wear.MostPerHit = 0.26f;
            wear.CrashSpeed = HardThrow;
        });
        if (!Application.Headless) thing.Add<DamageLook>();
        return thing;
    }

    /// <summary>Lets a thing shatter under a punch, a thrown toy or a thrown bruiser, and at any contact of at least this speed.</summary>
    public static GameObject Brittle(this GameObject thing, float speed = GlassSpeed) =>
        Fracturing(thing.Add<ThrownThrough>().GameObject, speed, "shatter", null);

    /// <summary>Lets a thing break away when a bruiser hits it, or is flung into it, with enough joules.</summary>
    public static GameObject BreakingAway(this GameObject thing, float joules, Func<FractureCut>? fragments = null)
    {
        Fracturing(thing, float.PositiveInfinity, "burst", fragments);
        return thing.Add<NetworkedFractureObject>(made => (made.ForceThreshold, made.hasInitialised) = (joules, true)).GameObject;
    }

    /// <summary>Builds a fixed pane of sugar glass, upright in its own x and y.</summary>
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
        look.SharedMaterial = glass.Material;
        look.CastsShadows = false;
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
            sync.AudioMinDistance = HearingDistance;
        })
            // Not only clients show shards: the sandbox is a server without a client, and has a window too.
            .SimulateFragmentsServerside = !Application.Headless;
        thing.Add<Fracture>(fracture => fracture.Cut = Application.Headless ? null : fragments?.Invoke());
        return thing;
    }
}
