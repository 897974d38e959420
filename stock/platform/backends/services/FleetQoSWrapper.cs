namespace Lumbervane.EngineServices.QoS;

/// <summary>A region of servers, and its name with the service that measures the way there.</summary>
public sealed record FleetQoSRegions
{
    public string? FleetRegionId { get; set; }
    public string? FleetRegionName { get; set; }
    public string? QoSRegionId { get; set; }
}

/// <summary>A shell for finding the nearest region: it measures nothing.</summary>
public sealed class FleetQoSWrapper
{
    public const float QosResultFrequencySeconds = 300;

    public FleetQoSWrapper(string? fleetId) { }

    public string? FleetId { get; set; }
    public IList<QosResult>? QosResults => null;

    public void ForceUpdate(Action? onComplete) { }
    public void ForgetWaiting() { }
    public void Update(float seconds) { }
    public void RunUpdate() { }
    public void StartQosDiscoveryAsync() { }
    public Task? StartQosDiscoveryInternal() => null;
}
