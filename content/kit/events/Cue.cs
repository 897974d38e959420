namespace KZ.Content;

/// <summary>An effect that the host triggers, and that then runs once on every machine.</summary>
public sealed class Cue
{
    readonly Action fire;

    internal Cue(Action fire) => this.fire = fire;

    /// <summary>Triggers the effect. A remote client ignores the call, so code that runs everywhere may make it.</summary>
    public void Fire()
    {
        if (Stage.HasAuthority) fire();
    }
}
