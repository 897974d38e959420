using KZ.Game;
using Voriz;
using Wire;

/// <summary>
/// Developers' tools for a running game: time scale, debug colours, spawning. Only development builds have this component.
/// </summary>
public sealed class DebugManager : Component
{
    public enum Adjustment { Down, Up, Reset }

    public enum Scale { Small, Medium, Large }

    const float TimeStep = 0.1f, Fastest = 2;

    internal static readonly Colour GrabbableColour = new(-0.5f, 0.5f, -0.5f, 0);
    static readonly Colour SlipperyColour = new(0.5f, -0.5f, -0.5f, 0), Target = new(0, 1, 0);

    public Template[] prefabObject = [];
    public Template smallActorPrefab = null!, mediumActorPrefab = null!, largeActorPrefab = null!;
    public bool showDebugView;
    public Vector3 prefabSpawnOffset = Vector3.UnitY;

    GlobalManager globalManager = null!;

    /// <summary>The point in the world below the cursor, plus an offset; only the offset when there is nothing below it.</summary>
    public Vector3 GetCursorWorldPosition(Vector3 offset)
    {
        if (InputDevices.Mouse is not { } mouse || Camera.Main.Live() is not { } camera) return offset;
        var (origin, direction) = camera.ScreenToRay(mouse.Position);
        return Physics.Ray(origin, direction, out var hit, float.PositiveInfinity, layers: -1) ? hit.Point + offset : offset;
    }

    /// <summary>Changes the game's time scale by one step. The new one also holds after a pause.</summary>
    public void AdjustTimeScale(Adjustment adjustment)
    {
        var pace = globalManager.targetTimeScale;
        TimeManager.DeveloperScale = globalManager.targetTimeScale = adjustment switch
        {
            Adjustment.Down => Math.Max(0, pace - TimeStep),
            Adjustment.Up => pace < Fastest ? pace + TimeStep : pace,
            _ => 1,
        };
    }

    /// <summary>Colours everything that hands can hold green and everything else red, and hides all skins, until the next scene.</summary>
    public void DebugView()
    {
        showDebugView = true;
        foreach (var renderer in Find.All<Renderer>())
        {
            if (renderer.GameObject.Tag == "Can Climb") Reveal(renderer, GrabbableColour, renderer.Materials);
            if (renderer.GameObject.Tag == "Cant Climb") Reveal(renderer, SlipperyColour, renderer.Materials);
            if (renderer.Name == "LEDGE_COLLIDER") Reveal(renderer, GrabbableColour, renderer.Material);
            if (renderer.Name == "GRAB_TARGET") Reveal(renderer, Target, renderer.Material);
            if (renderer is SkinnedRenderer) renderer.Enabled = false;
        }
    }

    /// <summary>Spawns a bruiser at the cursor, on this machine only.</summary>
    public void SpawnActor(int playerID, Scale scale, bool human)
    {
        var template = scale switch { Scale.Small => smallActorPrefab, Scale.Medium => mediumActorPrefab, _ => largeActorPrefab };
        var actor = template.Instantiate(GetCursorWorldPosition(new(0, 2, 0)), Quaternion.Identity)!.Get<Actor>()!;
        (actor.playerID, actor.crewID) = (playerID, playerID);
        actor.ControlledBy = human ? Actor.ControlledTypes.Human : Actor.ControlledTypes.AI;
        actor.IsAI = !human;
    }

    /// <summary>Spawns an object at the cursor, on a host for all clients.</summary>
    public void SpawnObject(int objectID, Vector3 offset, bool rotate)
    {
        var thing = prefabObject[objectID].Instantiate(GetCursorWorldPosition(offset), rotate ? Dice.Shared.Rotation() : null)!;
        if (NetworkServer.active && thing.Get<NetworkIdentity>() != null) NetworkServer.Spawn(thing);
    }

    protected override void OnStarted() => globalManager = GlobalManager.I!;

    static void Reveal(Renderer renderer, Colour colour, params Material?[] materials)
    {
        renderer.Enabled = true;
        foreach (var material in materials) material.Live()?.SetColour(URPConstants.idShaderBaseColor, colour);
    }
}
