/*
 * Counts down the emitters' timers once a frame; emitters register through Instance when enabled
 * and leave when disabled.
 */
namespace Audio;

/// <summary>Updates the timers of all impact emitters in a scene. Without it they stay silent.</summary>
public sealed class PhysicsAudioManager : Component
{
    readonly List<PhysicAudioEmitter> m_PhysicsAudioEmitters = [];

    public static PhysicsAudioManager? Instance { get; private set; }

    public void AddPhysicsAudioEmitter(PhysicAudioEmitter emitter) => m_PhysicsAudioEmitters.Add(emitter);
    public void RemovePhysicsAudioEmitter(PhysicAudioEmitter emitter) => m_PhysicsAudioEmitters.Remove(emitter);

    protected override void OnAttached()
    {
        // A later manager removes its own object, so registrations stay with the first.
        if (Instance != null) GameObject.Destroy();
        else Instance = this;
    }

    protected override void OnFrame()
    {
        // UpdateImpl must not enable or disable emitters, because changing the list during this
        // loop throws.
        foreach (var emitter in m_PhysicsAudioEmitters) emitter.UpdateImpl();
    }

    internal static void ResetStatics() => Instance = null;
}
