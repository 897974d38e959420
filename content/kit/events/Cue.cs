namespace KZ.Content;

/// <summary>Something that the host decides and that then happens once on every machine.</summary>
public sealed class Cue
{
    readonly Action fire;

    internal Cue(Action fire) => this.fire = fire;

    /// <summary>Does nothing on a remote client, so code that runs everywhere may call it.</summary>
    public void Fire()
    {
        if (Stage.HasAuthority) fire();
    }
}
