namespace Skein.Utils;

/// <summary>Parents its object to another one on request.</summary>
public sealed class AttachAfterHost : Component
{
    public GameObject? ObjectToAttachTo;

    public void Attach()
    {
        if (ObjectToAttachTo != null) Transform.SetParent(ObjectToAttachTo.Transform);
    }
}
