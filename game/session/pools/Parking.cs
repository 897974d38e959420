using Audio;
using KZ;

namespace Skein.Pooling;

/// <summary>Takes a pooled object out of play without switching it off, and brings it back.</summary>
/// <remarks>That far out the engine takes bodies and colliders out of the simulation by itself.</remarks>
static class Parking
{
    public static void Park(GameObject thing)
    {
        Grips.Release(thing);
        thing.Transform.Position = Pool.DEAD_ZONE;
        Switch(thing, on: false);
    }

    /// <summary>The object is at rest, and as silent as one that has just appeared. The caller places it.</summary>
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
