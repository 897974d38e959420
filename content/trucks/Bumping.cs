namespace KZ.Content;

/// <summary>Fires a cue when a body hits another one of a chosen kind, with a pause between two cues.</summary>
sealed class Bumping : Component
{
    const float Rest = 0.6f;

    double next;

    public Func<Body, bool> Into { get; set; } = null!;
    public Cue Cue { get; set; } = null!;

    protected override void OnContactBegan(Contact contact)
    {
        if (Clock.Now < next || contact.OtherBody == null || !Into(contact.OtherBody)) return;
        next = Clock.Now + Rest;
        Cue.Fire();
    }
}
