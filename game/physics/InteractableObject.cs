/// <summary>
/// Says how bruisers and others deal with an object: how attractive it is, how well it can be held, and what damage it deals.
/// </summary>
public sealed class InteractableObject : Component
{
    public enum Priority { Ignore, Lowest, Low, Medium, High, Highest, Forced }

    /// <summary>The kind of damage that the object deals.</summary>
    public enum Damage
    {
        Ignore, Default, Object, Punch, Kick, DivingKick, Headbutt, DivingHeadbutt, Knockout,
        Special_Road, Special_Train, DamageVolume, Critter, CritterAttack,
    }

    /// <summary>The stamina that holding the object costs.</summary>
    public enum Grab { Ignore, Break, DrainSlow, DrainMedium, DrainFast, Perminant }

    /// <summary>The record of this object.</summary>
    public readonly InteractableObjectData interactableObjectData = new();

    /// <summary>The records of children that have no component of their own.</summary>
    public readonly List<InteractableObjectData> childInteractableObjectData = [];

    /// <summary>Whether stage hazards spare the object.</summary>
    public bool ignoreStageHazards;

    public Body? cachedRigidbody => interactableObjectData.cachedRigidbody;

    public Damage damageModifier
    {
        get => interactableObjectData.damageModifier;
        set => interactableObjectData.damageModifier = value;
    }

    public Grab grabModifier
    {
        get => interactableObjectData.grabModifier;
        set => interactableObjectData.grabModifier = value;
    }

    public Priority priorityModifier
    {
        get => interactableObjectData.priorityModifier;
        set => interactableObjectData.priorityModifier = value;
    }

    public bool movingPlatform
    {
        get => interactableObjectData.movingPlatform;
        set => interactableObjectData.movingPlatform = value;
    }

    /// <summary>Reports a grab to all listeners on the object and its children.</summary>
    public void SignalOnGrab(Joint joint)
    {
        foreach (var grabbed in GetAllInChildren<GrabEvent>()) grabbed.Grab(joint);
    }

    protected override void OnAttached()
    {
        interactableObjectData.Cache(GameObject);
        foreach (var child in childInteractableObjectData) child.Cache(child.gameObject);
    }

    protected override void OnEnabled()
    {
        if (InteractableObjectManager.HasInstance) Register(InteractableObjectManager.Instance);
    }

    protected override void OnDisabled()
    {
        if (!InteractableObjectManager.HasInstance) return;
        var manager = InteractableObjectManager.Instance;
        manager.Remove(interactableObjectData);
        foreach (var child in childInteractableObjectData) manager.Remove(child);
    }

    internal void Register(InteractableObjectManager manager)
    {
        manager.Add(interactableObjectData);
        foreach (var child in childInteractableObjectData) manager.Add(child);
    }
}
