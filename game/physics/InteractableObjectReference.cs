/// <summary>Refers to the interaction component that is responsible for this object.</summary>
public sealed class InteractableObjectReference : Component
{
    public InteractableObject? interactableObject;
}
