namespace KZ.Data.Loading;

/// <summary>An asset that has more to load after the store has delivered it.</summary>
public interface ILoadedAsset : ICompleteTracker
{
    bool Loading { get; }

    /// <summary>Starts the asset's own loading. The action must be called once, also when there was nothing to load.</summary>
    void LoadData(Action? onComplete = null);

    /// <summary>Undoes <see cref="LoadData"/>.</summary>
    void Unload();
}
