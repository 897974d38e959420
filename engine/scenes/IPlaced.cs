namespace Toybox;

/// <summary>
/// A component whose object has the same number on every machine, so that messages can name it. Scene recipes number no other
/// objects.
/// </summary>
public interface IPlaced
{
    /// <summary>
    /// Called when the scene is built and the object has its <see cref="GameObject.PlacementId"/>; nothing in the scene has run
    /// yet.
    /// </summary>
    void OnPlaced();
}
