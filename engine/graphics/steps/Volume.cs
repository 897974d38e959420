namespace Toybox;

/// <summary>
/// Applies effects to the whole picture. Among several volumes the one with the higher priority wins, each value by itself.
/// </summary>
public sealed class Volume : Component
{
    static readonly List<Volume> Live = [];

    internal static List<Volume> All => Live;

    VolumeProfile? own;

    public float Priority { get; set; }

    /// <summary>The profile, which other volumes may share.</summary>
    public VolumeProfile? SharedProfile { get; set; }

    /// <summary>Whether the volume has a profile of its own.</summary>
    public bool HasOwnProfile => own != null;

    /// <summary>This volume's own profile: a copy of the shared one, made at the first access.</summary>
    public VolumeProfile? Profile
    {
        get => own != null ? own : own = SharedProfile != null ? new VolumeProfile(SharedProfile) : null;
        set => own = value;
    }

    internal VolumeProfile? Used => own != null ? own : SharedProfile;

    protected override void OnEnabled() => Live.Add(this);
    protected override void OnDisabled() => Live.Remove(this);

    internal static void Reset() => Live.Clear();
}
