using Audio;
using KZ.Content.Sounds;
using KZ.Networking.Router;
using Skein.StateSync.Routers;
using Wire;

namespace KZ.Content;

/// <summary>What a thing sounds like when it hits. The order is the wire's: new ones go to the end.</summary>
public enum Clatter { Wood, Tin, Cloth, Plastic, Rubber, Cardboard, Glass, Ice }

/// <summary>Makes things sound when they hit something, on every machine.</summary>
public static class Noise
{
    const string SnapKey = "Impacts/Snap";

    /// <summary>The sound of a joint that gives way; all its takes are hard ones.</summary>
    internal static PhysicsAudioData Snap => BuiltIn.Get<PhysicsAudioData>(SnapKey)!;

    internal static void AddToStage()
    {
        new GameObject("Impact timers").Add<PhysicsAudioManager>();
        var thing = new GameObject("Impact router");
        thing.Add<NetworkIdentity>();
        var router = thing.Add<PhysicsAudioRouter>();
        // All of them at once, so that a thing that is spawned later can't shift the numbers.
        foreach (var clatter in Enum.GetValues<Clatter>()) router.RegisterEmitterData(DataOf(clatter));
        router.RegisterEmitterData(Snap);
    }

    /// <summary>Call it after the thing has got its body and its sync.</summary>
    public static GameObject Sounding(this GameObject thing, Clatter clatter)
    {
        thing.Add<PhysicAudioEmitter>(emitter => (emitter.audioData, emitter.Sync) = (DataOf(clatter), thing.Get<RigidbodySyncRouter>()));
        return thing;
    }

    internal static void Register()
    {
        foreach (var clatter in Enum.GetValues<Clatter>()) BuiltIn.Register($"Impacts/{clatter}", () => Make(clatter));
        BuiltIn.Register(SnapKey, static () => new PhysicsAudioData { Name = "Snap", hardDirectImpactSound = [.. SoundContent.Clips("snap")] });
    }

    /// <summary>How the names of its clips begin.</summary>
    internal static string SoundOf(Clatter clatter) => clatter == Clatter.Tin ? "metal" : clatter.ToString().ToLowerInvariant();

    static PhysicsAudioData DataOf(Clatter clatter) => BuiltIn.Get<PhysicsAudioData>($"Impacts/{clatter}")!;

    // A crate that falls a metre lands at 6 m/s.
    static PhysicsAudioData Make(Clatter clatter)
    {
        var sound = SoundOf(clatter);
        return new PhysicsAudioData
        {
            Name = clatter.ToString(),
            enableCooldownDelay = 1,
            softTriggerThreshold = 2,
            hardTriggerThreshold = 7,
            softImpactVolumeModifier = 0.15f,
            hardImpactVolumeModifier = 0.25f,
            minSoftImpactPitchModifier = 1,
            minHardImpactPitchModifier = 1.9f,
            maxHardImpactPitchModifier = 2.1f,
            softDirectImpactSound = [.. SoundContent.Clips(sound + "-soft")],
            // Each metre a second takes a fortieth off the pitch: so that a long fall leaves some of it, it begins high, on slow takes.
            hardDirectImpactSound = [.. SoundContent.Clips(sound + "-hard").Select(static take => take.Copy(speed: 0.6f))],
        };
    }
}
