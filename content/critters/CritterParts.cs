using Skein.StateSync.Routers;
using Skein.StateSync.Syncs;

namespace KZ.Content;

/// <summary>Builds the bodies of a critter. Each is a group whose origin is its joint; one skin shows them all.</summary>
static class CritterParts
{
    /// <summary>Adds a body with a box collider, which no tentacle grabs.</summary>
    public static Piece Limb(this Piece critter, string name, Vector3 at, float mass, Vector3 size, Vector3 centre = default)
    {
        var limb = critter.Group(name, at).With<BoxCollider>(box => (box.Size, box.Centre) = (size, centre))
            .With<Body>(body =>
            {
                body.Mass = mass;
                body.Drag = 1;
                body.SpinDrag = 3;
            });
        limb.Interactable.ignoreStageHazards = true;
        return limb;
    }

    /// <summary>Hinges a limb to another body, with a limit in degrees to each side.</summary>
    public static Piece Flapping(this Piece limb, Piece on, Vector3 axis, float limit, float spring = 0) => limb.With<HingeJoint>(hinge =>
    {
        hinge.Connected = on.Body;
        hinge.Axis = axis;
        hinge.Limits = new HingeLimits(-limit, limit);
        hinge.UseLimits = true;
        (hinge.Spring, hinge.UseSpring) = (new HingeSpring(spring, spring / 10), spring > 0);
    });

    public static Piece Welded(this Piece limb, Piece on) => limb.With<FixedJoint>(weld => weld.Connected = on.Body);

    /// <summary>Lets fists and feet aim at a limb.</summary>
    public static Piece Punchable(this Piece limb, InteractableObject.Priority priority)
    {
        limb.Interactable.interactableObjectData.targetForActors = true;
        limb.Interactable.priorityModifier = priority;
        return limb;
    }

    /// <summary>Lets a critter's limbs pass through each other, and syncs them from the host. Call this when it has all of them.</summary>
    public static Piece Assembled(this Piece critter)
    {
        var colliders = critter.Object.GetAllInChildren<Collider>(inactive: true);
        foreach (var (i, one) in colliders.Index())
            foreach (var other in colliders.Skip(i + 1)) Physics.Ignore(one, other);
        return critter.SyncedOn("Critter");
    }

    /// <summary>
    /// Puts all bodies on a layer, and syncs them like a bruiser's, but at a finer threshold, since a critter often keeps still.
    /// </summary>
    public static Piece SyncedOn(this Piece critter, string layer)
    {
        critter.Object.SetLayerBelow(Layers.Find(layer));
        RagdollSync.AddTo(critter.Object, carried: static limb => limb.Get<Joint>() is FixedJoint);
        foreach (var router in critter.Object.GetAll<RigidbodySyncRouter>()) router.RotationThreshold = 0.5f;
        return critter;
    }
}
