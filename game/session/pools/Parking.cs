using Audio;
using KZ;

namespace Skein.Pooling;

/// <summary>Takes a pooled object out of play without switching it off: it is put far outside the stage.</summary>
/// <remarks>So far out, the engine removes bodies and colliders from the simulation by itself.</remarks>
static class Parking
{
    public static void Park(GameObject thing)
    {
        Grips.Release(thing);
        thing.Transform.Position = Pool.DEAD_ZONE;
        Switch(thing, on: false);
    }

    /// <summary>Brings an object back at rest, and as silent as a new one. The caller places it.</summary>
    public static void Unpark(GameObject thing) => Switch(thing, on: true);

    static void Switch(GameObject thing, bool on)
    {
        foreach (var component in thing.GetAllInChildren<Component>(inactive: true))
        {
            if (component is Body body) body.Velocity = body.Spin = Vector3.Zero;
            else if (component is InteractableObject or PhysicAudioEmitter or SimpleBuoyancy) component.Enabled = on;
        }
    }
}
