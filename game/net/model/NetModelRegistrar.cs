/*
 * Finds the object's NetModel when attached and then runs Registration, where a subclass lists its
 * record types through the two helpers.
 */
using Skein.Objects;

namespace Skein.Model.Registration;

/// <summary>Registers record types with the model on the same object.</summary>
public abstract class NetModelRegistrar : Component
{
    NetModel _Model = null!;

    protected abstract void Registration();

    protected void RegisterItem<T>(short code) where T : NetObject, new() => _Model.RegisterItem<T>(code);
    protected void RegisterCollection<T>(short code) where T : NetObject, new() => _Model.RegisterCollection<T>(code);

    protected override void OnAttached()
    {
        // Must precede Registration, whose helpers use this field.
        _Model = Get<NetModel>()!;
        Registration();
    }
}
