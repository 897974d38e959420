namespace KZ.Data.Loading;

/// <summary>An asset that loads further assets, once it has itself been loaded.</summary>
public interface ILoadedAsset : ICompleteTracker
{
    bool Loading { get; }

    /// <summary>Loads the further assets. The action must be called exactly once, even if there was nothing to load.</summary>
    void LoadData(Action? onComplete = null);

    /// <summary>Undoes <see cref="LoadData"/>.</summary>
    void Unload();
}
