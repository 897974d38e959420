using Audio;
using KZ.Content.Sounds;
using KZ.Networking.Router;
using Skein.StateSync.Routers;
using Wire;

namespace KZ.Content;

/// <summary>The impact sound of a thing. Values are sent over the network: add new ones at the end.</summary>
public enum Clatter { Wood, Tin, Cloth, Plastic, Rubber, Cardboard, Glass, Ice }

/// <summary>Gives things impact sounds, which every machine hears.</summary>
public static class ImpactSounds
{
    const string SnapKey = "Impacts/Snap";

    /// <summary>The sound of a breaking joint. All its takes count as hard impacts.</summary>
    internal static PhysicsAudioData Snap => BuiltIn.Get<PhysicsAudioData>(SnapKey)!;

    internal static void AddToStage()
    {
        new GameObject("Impact timers").Add<PhysicsAudioManager>();
        var thing = new GameObject("Impact router");
        thing.Add<NetworkIdentity>();
        var router = thing.Add<PhysicsAudioRouter>();
        // All sounds are registered at once, so that a thing that is spawned later can't shift their numbers.
        foreach (var clatter in Enum.GetValues<Clatter>()) router.RegisterEmitterData(DataOf(clatter));
        router.RegisterEmitterData(Snap);
    }

    /// <summary>Gives a thing the impact sounds of a material. Call this after it has got its body and its sync.</summary>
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

    /// <summary>The prefix of the clips' names.</summary>
    internal static string SoundOf(Clatter clatter) => clatter == Clatter.Tin ? "metal" : clatter.ToString().ToLowerInvariant();

    static PhysicsAudioData DataOf(Clatter clatter) => BuiltIn.Get<PhysicsAudioData>($"Impacts/{clatter}")!;

    // The speeds are impacts in metres a second; a crate that falls a metre lands at 6.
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
            // The pitch falls by a fortieth for each metre a second. It begins high, on slowed takes, so that a long fall still leaves some
            // of it.
            hardDirectImpactSound = [.. SoundContent.Clips(sound + "-hard").Select(static take => take.Copy(speed: 0.6f))],
        };
    }
}
