/// <summary>Holds switches for the whole game; a scene may do without it.</summary>
public sealed class GlobalManager : Component
{
    /// <summary>Stops every bruiser where it is.</summary>
    public bool disableActors;

    /// <summary>The one that is there, or none.</summary>
    public static GlobalManager? I { get; private set; }

    protected override void OnAttached() => I = this;

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(I, this)) I = null;
    }

    internal static void ResetStatics() => I = null;
}
