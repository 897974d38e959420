using Lumbervane.Platform.Systems.User;

namespace Lumbervane.Platform.Systems.Storage;

public enum StorageTaskType { Save, Load, Exists }

/// <summary>A back-end's work on one user's storage.</summary>
public abstract class StorageTask<T> : TaskResultBase<T> where T : StorageTask<T>
{
    protected StorageTaskType _type = StorageTaskType.Exists;
    protected volatile bool _cancel;
    protected LocalID _user = LocalID.INVALID_ID;

    protected override void Clear(bool deepReset)
    {
        _type = StorageTaskType.Exists;
        _cancel = false;
        _user = LocalID.INVALID_ID;
    }
}
