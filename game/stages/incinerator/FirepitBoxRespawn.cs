using KZ;

/// <summary>Respawns props that touch this collider at a given point, and destroys pieces of duct. Bruisers are not affected.</summary>
public sealed class FirepitBoxRespawn : Component
{
    /// <summary>Respawn point in world space.</summary>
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
