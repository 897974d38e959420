namespace KZ.Networking.Utils.Spawn;

/// <summary>A spawn point with several slots. Its pose is that of the slot taken last, so read it after <c>Use</c>.</summary>
public abstract class KZMultiSpawnPoint : KZSpawnPoint
{
    int _lockCount;

    /// <summary>Whether all slots are taken. Setting it takes one slot, or frees one.</summary>
    public override bool Locked
    {
        get => _lockCount >= Size;
        set => _lockCount = value ? _lockCount + 1 : Math.Max(0, _lockCount - 1);
    }

    public override int Used => _lockCount;
    public override Vector3 Position => ResultingPosition(_lockCount - 1);
    public override Quaternion Rotation => ResultingRotation(_lockCount - 1);

    /// <summary>The position of a slot, counted from 0 in the order of use.</summary>
    public abstract Vector3 ResultingPosition(int slot);

    public abstract Quaternion ResultingRotation(int slot);
}
