namespace Toybox;

/// <summary>A component whose object must be found again on another machine: scene recipes number these objects, and no others.</summary>
public interface IPlaced
{
    /// <summary>The scene is built and the object has its <see cref="GameObject.PlacementId"/>; nothing in the scene has run yet.</summary>
    void OnPlaced();
}
