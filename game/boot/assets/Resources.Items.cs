using KZ.Data.Loading;

namespace KZ.Core;

public static partial class Resources
{
    /// <summary>An asset with its load and a count of its requesters.</summary>
    public abstract class LoadItem : ICompleteTracker
    {
        OnLoaded? itemLoaded;

        /// <summary>Null if the asset was requested by reference and without a key.</summary>
        public string? Key { get; init; }

        /// <summary>Null if the asset was requested by key.</summary>
        public AssetReference? Reference { get; init; }

        public int References { get; internal set; }
        public object? Result { get; private protected set; }
        public AssetStatus Status { get; private protected set; }
        public bool IsDone => Status != AssetStatus.None;
        public abstract float PercentComplete { get; }

        internal string? Name => Reference?.RuntimeKey ?? Key;

        /// <summary>The key of a part that could not be loaded, or null.</summary>
        internal virtual string? FailedKey => Status == AssetStatus.Failed ? Name : null;

        private protected AssetRequest? Handle { get; private set; }

        /// <summary>Adds a callback for the end of the load. A callback that is added twice is called once.</summary>
        internal void Await(OnLoaded? onLoaded) => itemLoaded = itemLoaded - onLoaded + onLoaded;

        internal virtual void Start()
        {
            Handle?.Release();
            Status = AssetStatus.None;
            Handle = Load();
            Handle.Completed += OnLoadedFinished;
        }

        /// <summary>Releases the asset. Callbacks that still wait are told that the load failed.</summary>
        internal virtual void Unload()
        {
            DebugLogger.LogI("[RESOURCE] Unload: {0} | {1} | {2}", References, Key, Reference?.RuntimeKey);
            Handle?.Release();
            Finish(AssetStatus.Failed, null);
        }

        private protected abstract AssetRequest Load();

        private protected AssetRequest Request<T>() where T : Asset => Reference is null ? Assets.Request<T>(Key!) : Reference.Request<T>();

        private protected virtual void OnLoadedFinished(AssetRequest handle) =>
            Finish(handle.Valid ? handle.Status : AssetStatus.Failed, handle.Asset);

        void Finish(AssetStatus status, object? result)
        {
            Status = status;
            Result = result;
            DebugLogger.LogI("[RESOURCE] Loaded: {0} | {1}", status, Key);
            var waiting = itemLoaded;
            itemLoaded = null;
            foreach (var callback in Delegate.EnumerateInvocationList(waiting)) SafeCall.Run(null, () => callback(status, Reference, result));
        }
    }

    sealed class LoadObject<T> : LoadItem where T : Asset
    {
        public override float PercentComplete => Status == AssetStatus.Failed ? 1 : Handle?.Fraction ?? 0;

        private protected override AssetRequest Load() => Request<T>();
    }

    sealed class LoadLoadedItem : LoadItem
    {
        public override float PercentComplete => Status switch
        {
            AssetStatus.None => (Handle?.Fraction ?? 0) / 2,
            AssetStatus.Succeeded when Result is ICompleteTracker own => 0.5f + own.PercentComplete / 2,
            _ => 1,
        };

        internal override string? FailedKey => IsDone && Result is AddressableDataCache cache ? cache.FailedKey : base.FailedKey;

        internal override void Start()
        {
            if (Result is null)
            {
                base.Start();
                return;
            }
            // Other requesters use the entries that have loaded, so only the failed ones are tried again.
            Status = AssetStatus.None;
            OnLoadedFinished(Handle!);
        }

        internal override void Unload()
        {
            if (Result is ILoadedAsset asset) asset.Unload();
            base.Unload();
        }

        private protected override AssetRequest Load() => Request<Asset>();

        private protected override void OnLoadedFinished(AssetRequest handle)
        {
            Result = handle.Asset;
            if (Result is ILoadedAsset asset) asset.LoadData(() => base.OnLoadedFinished(handle));
            else base.OnLoadedFinished(handle);
        }
    }
}
