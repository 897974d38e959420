namespace Lumbervane.EngineServices;

/// <summary>Which of a service's environments is spoken to.</summary>
public sealed class EngineServicesEnvironmentSettings : Asset
{
    public enum ServiceEnvironmentType { production, development, staging }

    public bool ShouldUseOverride;
    public ServiceEnvironmentType OverrideSetting;
}
