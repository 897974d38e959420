namespace Skein.Utils;

/// <summary>Hangs its object under another one when told to.</summary>
public sealed class AttachAfterHost : Component
{
    public GameObject? ObjectToAttachTo;

    public void Attach()
    {
        if (ObjectToAttachTo != null) Transform.SetParent(ObjectToAttachTo.Transform);
    }
}
