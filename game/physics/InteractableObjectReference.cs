/// <summary>Points to the interaction component that speaks for this object.</summary>
public sealed class InteractableObjectReference : Component
{
    public InteractableObject? interactableObject;
}
