using Voriz;

/// <summary>The interaction record of an object: a prop, a piece of the stage or a part of a bruiser.</summary>
public sealed class InteractableObjectData
{
    /// <summary>The object that the record belongs to.</summary>
    public GameObject gameObject = null!;

    public InteractableObject.Priority priorityModifier = InteractableObject.Priority.Medium;
    public InteractableObject.Damage damageModifier = InteractableObject.Damage.Default;
    public InteractableObject.Grab grabModifier = InteractableObject.Grab.Perminant;

    /// <summary>Whether bruisers may look at the object and reach for it.</summary>
    public bool targetForActors = true;

    /// <summary>Whether critters may choose the object as a target.</summary>
    public bool targetForCritters;

    /// <summary>Whether holding the object costs stamina even on the ground.</summary>
    public bool alwaysDrain;

    /// <summary>Whether a bruiser that stands and holds the object greets its owner.</summary>
    public bool triggerBudBud;

    /// <summary>Whether the object carries bruisers along.</summary>
    public bool movingPlatform;

    /// <summary>Whether the object is a part of a bruiser.</summary>
    public bool partOfRagdoll;

    public Transform cachedTransform { get; private set; } = null!;
    public Body? cachedRigidbody { get; private set; }
    public Collider[] cachedColliders { get; private set; } = [];

    /// <summary>The bruiser that the object is a part of, or null.</summary>
    public Actor? actor { get; private set; }

    /// <summary>The record of an object: its own, else the one in the nearest interaction component above, else null.</summary>
    public static InteractableObjectData? GetFromTransform(Transform transform)
    {
        if (transform.Get<InteractableObject>() is { } own) return own.interactableObjectData;
        if (transform.GetInParents<InteractableObject>(inactive: true) is not { } above) return null;
        foreach (var child in above.childInteractableObjectData)
            if (child.gameObject == transform.GameObject) return child;
        return null;
    }

    internal void Cache(GameObject owner)
    {
        gameObject = owner;
        cachedTransform = owner.Transform;
        cachedRigidbody = owner.Get<Body>();
        cachedColliders = [.. owner.GetAll<Collider>()];
        // The colliders of a compound body are on its children.
        if (cachedColliders.Length == 0 && cachedRigidbody != null) cachedColliders = [.. owner.GetAllInChildren<Collider>(inactive: true)];
        actor = owner.GetInParents<Actor>(inactive: true);
    }
}
