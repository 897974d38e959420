using KZ;

/// <summary>On a collider: sends the props that touch it back to a place, and destroys pieces of duct. Bruisers stay.</summary>
public sealed class FirepitBoxRespawn : Component
{
    /// <summary>In the world.</summary>
    public Vector3 respawnPoint;

    protected override void OnContactBegan(Contact contact)
    {
        var thing = contact.OtherObject;
        if (thing == null) return;

        if (thing.Name.Contains("Duct"))
        {
            Grips.Release(thing);
            thing.Destroy();
        }
        else if (contact.OtherBody.Live() is { } body && !thing.Transform.Root.Name.Contains("Actor"))
        {
            Grips.Release(thing);
            body.MoveTo(respawnPoint);
        }
    }
}
