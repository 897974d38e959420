namespace KZ.Content;

/// <summary>The effects of an approaching road sign on every machine: it pops up, the lorries honk, and it rushes by.</summary>
[Needs(typeof(Sign))]
public sealed class Gantry : Component
{
    /// <summary>
    /// The metres over which the sign rises out of the mat, and sinks back behind the lorries before it fills the picture.
    /// </summary>
    const float Rising = 8, Sinking = 3;

    const float WhooshLead = 0.7f;

    Sign sign = null!;
    bool honked, rushed;

    /// <summary>Whether the sign has a low bar to jump over, instead of a board to duck under.</summary>
    public bool IsLow { get; internal set; }

    /// <summary>The seconds until the sign passes a place; negative afterwards, and infinite while it is in its pool.</summary>
    public float SecondsTo(Vector3 place) => sign.Active ? (place.X - Transform.Position.X) / sign.Speed : float.PositiveInfinity;

    /// <summary>Whether the sign's board covers the side of the road on which a place lies.</summary>
    public bool Sweeps(Vector3 place) => !sign.Boards[place.Z < 0 ? Signposts.Far : Signposts.Near].ActiveSelf;

    internal List<Transform> Looks { get; } = [];

    protected override void OnAttached() => sign = Get<Sign>()!;

    protected override void OnFrame()
    {
        if (!sign.Active || Transform.Position.Y is < -1 or > 1)
        {
            honked = rushed = false;
            return;
        }
        var x = Transform.Position.X;
        var risen = Math.Clamp(Math.Min((x - sign.StartPos.X) / Rising, (sign.EndPos.X - x) / Sinking), 0.01f, 1);
        foreach (var look in Looks) look.LocalScale = new Vector3(1, risen, 1);
        if (x > 0) return;
        if (!honked) MachineSounds.Play("lorry-horn", new(-5, 2, 0), 0.8f, IsLow ? 1.5f : 1);
        if (!rushed && SecondsTo(default) < WhooshLead) MachineSounds.Play("sign-whoosh", new(0, 4, 0), 0.6f);
        (honked, rushed) = (true, SecondsTo(default) < WhooshLead);
    }
}
