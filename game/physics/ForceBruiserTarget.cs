/// <summary>Makes all bruisers that are created while it is enabled look at its sphere, and at nothing else.</summary>
[Needs(typeof(SphereCollider))]
public sealed class ForceBruiserTarget : Component
{
    /// <summary>The target in force, or null.</summary>
    public static ForceBruiserTarget? Active { get; private set; }

    public Collider? Target { get; private set; }

    protected override void OnEnabled()
    {
        Target = Get<SphereCollider>()!;
        Target.Trigger = true;
        if (Active != null) LogLV.LogFormatE("There should only ever be one active ForceBruiserTarget");
        else Active = this;
    }

    protected override void OnDisabled()
    {
        if (Active == this) Active = null;
    }

    internal static void ResetStatics() => Active = null;
}
