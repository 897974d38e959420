namespace KZ.Setup;

/// <summary>Something that the start wakes when everything has loaded, just before the menu.</summary>
public interface IPostAsyncLoadingActivator
{
    void BeginPostAsyncLoadingActivation();
    bool HasFinishedPostAsyncLoadingActivation();
}
