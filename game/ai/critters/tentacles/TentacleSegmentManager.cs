/*
 * Drives the physics work of the registered tentacle controllers from one place. The organiser's
 * start event schedules AllowUpdates, which opens the gate that OnStep checks. After that, server
 * steps call UpdateSegmentsFixed on the controllers in list order.
 */
using Skein.Components;
using Wire;

/// <summary>Updates the segments of all tentacles in the server's physics steps. A scene has one manager.</summary>
public sealed class TentacleSegmentManager : Component
{
    /// <summary>
    /// Starting capacities only; the lists grow beyond them.
    /// </summary>
    const int k_TentacleControllersPerAlloc = 10, k_TentacleSegmentPreAllocation = 170;

    /// <summary>The seconds from the beginning of the round to the first update.</summary>
    const float Delay = 2;

    public List<TentacleController?> m_TentacleControllers = new(k_TentacleControllersPerAlloc);
    public readonly List<TentacleSegment> m_TentacleSegments = new(k_TentacleSegmentPreAllocation);

    bool m_segmentMaangerAllowUpdates;
    NetRoundOrganiser? organiser;

    public static TentacleSegmentManager? Instance { get; private set; }

    /// <summary>
    /// Must not run from within UpdateSegmentsFixed: changing the list during the loop in OnStep
    /// makes the foreach throw.
    /// </summary>
    public void AddTentacleController(TentacleController controller) => m_TentacleControllers.Add(controller);
    public void RemoveTentacleController(TentacleController controller) => m_TentacleControllers.Remove(controller);
    public void AddTentacleSegment(TentacleSegment segment) => m_TentacleSegments.Add(segment);
    public void RemoveTentacleSegment(TentacleSegment segment) => m_TentacleSegments.Remove(segment);

    public void GameStarted() => EnableSegmentManager();

    public void EnableSegmentManager()
    {
        // Drops a call still pending, so a second start after 1.5 seconds waits the full 2 seconds
        // again.
        CancelLater(AllowUpdates);
        Later(AllowUpdates, Delay);
    }

    public void AllowUpdates() => m_segmentMaangerAllowUpdates = true;

    protected override void OnCreated()
    {
        // The first manager wins; a later one takes its whole game object with it.
        if (Instance != null) GameObject.Destroy();
        else Instance = this;
    }

    protected override void OnStarted()
    {
        organiser = NetRoundOrganiser.Instance;
        if (organiser != null) organiser.OnGameStart += GameStarted;
    }

    protected override void OnStep()
    {
        if (!NetworkServer.active || !m_segmentMaangerAllowUpdates) return;
        foreach (var controller in m_TentacleControllers)
        {
            if (controller == null) return;
            controller.UpdateSegmentsFixed();
        }
    }

    protected override void OnDestroyed()
    {
        if (organiser != null) organiser.OnGameStart -= GameStarted;
        // A rejected duplicate is destroyed too, and must not clear the reference to the surviving
        // manager.
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    internal static void ResetStatics() => Instance = null;
}
