namespace Lumbervane.Platform.Systems.Storage;

/// <summary>Work on several files; each array has one entry a file.</summary>
public class MultiStorageTask : StorageTask<MultiStorageTask>
{
    public bool[]? Cloud;
    public byte[]?[]? Data;
    public string[]? Files;

    /// <summary>Runs on the storage's thread, with the file's index.</summary>
    public Action<MultiStorageTask, int>?[]? StorageThreadLogic;

    public uint[]? LoadResult;

    protected override void Clear(bool deepReset)
    {
        base.Clear(deepReset);
        (Data, LoadResult) = (null, null);
        if (deepReset)
        {
            Cloud = null;
            Files = null;
            StorageThreadLogic = null;
        }
    }
}
