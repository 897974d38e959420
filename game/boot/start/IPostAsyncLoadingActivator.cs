namespace KZ.Setup;

/// <summary>A component that is activated at the end of the start, when everything has loaded and before the menu.</summary>
public interface IPostAsyncLoadingActivator
{
    void BeginPostAsyncLoadingActivation();
    bool HasFinishedPostAsyncLoadingActivation();
}
