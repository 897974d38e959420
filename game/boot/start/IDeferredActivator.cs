namespace KZ.Setup;

/// <summary>A component that is activated during the start, once the global object exists. Activators run one after the other.</summary>
public interface IDeferredActivator
{
    void BeginDeferredActivation();
    bool HasFinishedDeferredActivation();
}
