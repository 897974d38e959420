using Skein.Model;

namespace Skein.Components;

/// <summary>Base of all components that live as long as a session's server or client.</summary>
public abstract class NetComponent : Component
{
    protected NetModel Model { get; private set; } = null!;

    protected override void OnAttached() => Model = Get<NetModel>()!;
}
