using Voriz;
using Side = Voriz.MovementHandeler.Side;

namespace KZ;

/// <summary>Frees objects from everything that holds them, before they are removed or moved.</summary>
public static class Grips
{
    /// <summary>Opens every hand that holds an object or one of its children, and destroys all joints from outside to them.</summary>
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
