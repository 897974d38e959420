namespace Voriz;

/// <summary>A part of a bruiser: its object with the components on it, and the pushes that the movement consists of.</summary>
public sealed class BodyPart
{
    /// <summary>Finds the part by its name anywhere in the bruiser. A missing one is logged and stays empty.</summary>
    /// <param name="parent">The container of the jointed parts, directly below the bruiser's root.</param>
    public BodyPart(string transformName, Transform parent) : this(BodyHandeler.FindTransformViaName(parent.Parent!, transformName), parent)
    {
        if (!Found) LogLV.LogFormatE("[BodyPart] Couldn't find transform: {0}", transformName);
    }

    public BodyPart(Transform? transform, Transform parent) => Setup(transform, parent);

    /// <summary>The object of the part. Null only in a broken template, see <see cref="Found"/>.</summary>
    public Transform PartTransform { get; private set; } = null!;

    public Body? PartRigidbody { get; private set; }
    public Collider? PartCollider { get; private set; }
    public InteractableObjectData? PartInteractable { get; private set; }
    public CollisionHandeler? PartCollisionHandeler { get; private set; }
    public SimpleBuoyancy? PartBuoyancy { get; private set; }

    /// <summary>The renderer of a skin, or of the collision shape that the debug view shows.</summary>
    public Renderer? PartRenderer { get; private set; }

    /// <summary>Whether the template has this part.</summary>
    public bool Found => PartTransform != null;

    public Vector3 Position => PartTransform.Position;
    public Vector3 Forward => PartTransform.Forward;
    public Vector3 Up => PartTransform.Up;
    public Vector3 Right => PartTransform.Right;

    /// <summary>
    /// Finds the components on an object. A part with a joint moves below the container, so that all bodies lie side by side.
    /// </summary>
    public void Setup(Transform? transform, Transform parent)
    {
        if (transform == null) return;
        PartTransform = transform;
        if (transform.Parent != parent && transform.Get<Joint>() != null) transform.SetParent(parent);
        PartRigidbody = transform.Get<Body>();
        if (PartRigidbody != null)
        {
            PartRigidbody.SpinLimit = 20;
            PartRigidbody.Drag = 1;
            PartRigidbody.SpinDrag = 1;
        }
        PartInteractable = InteractableObjectData.GetFromTransform(transform);
        PartCollider = transform.Get<Collider>();
        PartCollisionHandeler = transform.Get<CollisionHandeler>();
        PartBuoyancy = transform.Get<SimpleBuoyancy>();
        PartRenderer = transform.Get<Renderer>();
        UnregisterCallbacks();
        if (PartRenderer != null) BodyHandeler.OnToggleRenderers += ToggleRenderer;
    }

    /// <summary>The number of parts that are in a liquid.</summary>
    public static int CountInLiquid(params ReadOnlySpan<BodyPart> parts)
    {
        var count = 0;
        foreach (var part in parts)
            if (part.PartBuoyancy != null && part.PartBuoyancy.currentLiquid != null) count++;
        return count;
    }

    public void UnregisterCallbacks() => BodyHandeler.OnToggleRenderers -= ToggleRenderer;

    public void ToggleRenderer()
    {
        if (PartRenderer != null) PartRenderer.Enabled = !PartRenderer.Enabled;
    }

    /// <summary>Changes the velocity at once, whatever the mass is.</summary>
    public void Push(Vector3 change) => PartRigidbody!.Push(change, PushKind.Velocity);

    /// <summary>Changes the momentum at once.</summary>
    public void Impulse(Vector3 impulse) => PartRigidbody!.Push(impulse, PushKind.Impulse);

    /// <summary>Applies a force for this step.</summary>
    public void Force(Vector3 force) => PartRigidbody!.Push(force);

    /// <summary>Changes the spin at once.</summary>
    public void Turn(Vector3 change) => PartRigidbody!.Twist(change, PushKind.Velocity);

    /// <summary>Sets the kind of damage that the part deals.</summary>
    public void SetDamage(InteractableObject.Damage damage)
    {
        if (PartInteractable is not null) PartInteractable.damageModifier = damage;
    }
}
