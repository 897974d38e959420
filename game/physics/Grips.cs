using Voriz;
using Side = Voriz.MovementHandeler.Side;

namespace KZ;

/// <summary>Frees things that are about to vanish from whoever holds them.</summary>
public static class Grips
{
    /// <summary>Opens every hand on the thing or on something below it, and destroys all joints that reach it from outside.</summary>
    public static void Release(GameObject thing)
    {
        foreach (var actor in Actor.CachedActors)
        {
            Open(actor.bodyHandeler.Grab(Side.Left));
            Open(actor.bodyHandeler.Grab(Side.Right));
        }
        foreach (var body in thing.GetAllInChildren<Body>(inactive: true))
            foreach (var joint in body.TiedBy.ToArray())
                if (!Within(joint.Transform)) joint.Destroy();

        void Open(GrabSlot hand)
        {
            if (Within(hand.Transform) || Within(hand.Rigidbody.Live()?.Transform)) hand.Release();
        }

        bool Within(Transform? place) => place != null && (place == thing.Transform || place.IsBelow(thing.Transform));
    }
}
