namespace KZ.Setup;

/// <summary>Something that the start wakes once the global object exists, one after the other.</summary>
public interface IDeferredActivator
{
    void BeginDeferredActivation();
    bool HasFinishedDeferredActivation();
}
