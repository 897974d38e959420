// Scene scripts that only hold settings.

/// <summary>Stands for a group of looks of which the distance chooses one.</summary>
public sealed class LodGroup : Component;

/// <summary>Stands for one of those looks.</summary>
public sealed class LodLevel;

/// <summary>The distances at which a group would change its look.</summary>
public sealed class DistanceLOD : Component
{
    public float[] transitionDistances = [];
    public float distance, checkRate;
    public bool showDebug;
    public LodGroup? group;
    public Transform? _Camera;

    public void CheckLOD() { }
}

/// <summary>A group's levels, laid out to be edited.</summary>
public sealed class EditLOD : Component
{
    public LodGroup? group;
    public LodLevel[] lod = [];
    public float[] lodPercentage = [];

    public void GetLODGroup() { }
    public void SetLODGroup() { }
}

/// <summary>The counters of a frame rate that is not shown.</summary>
public sealed class FpsDisplay : Component
{
    public float updateInterval, accumTime, timeLeft;
    public int frameCount;
}

/// <summary>Two kinds of particles to compare.</summary>
public sealed class SpawnParticlesTest : Component
{
    public GameObject? dynamicParticles, instancedParticles;
}

/// <summary>Tells a check of the scene whether this object should be switched on.</summary>
public sealed class ValidationActiveState : Component
{
    public bool shouldBeActive;
}

/// <summary>Tells a check of the scene to pass this object over.</summary>
public sealed class ValidationIgnore : Component;
