namespace Lumbervane.EngineServices;

/// <summary>Selects the environment of an online service, such as testing or production.</summary>
public sealed class EngineServicesEnvironmentSettings : Asset
{
    public enum ServiceEnvironmentType { production, development, staging }

    public bool ShouldUseOverride;
    public ServiceEnvironmentType OverrideSetting;
}
