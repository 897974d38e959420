using KZ.Content;

namespace KZ.Show;

/// <summary>Bare fixtures for tests and measurements that need no stage.</summary>
public static class Solids
{
    /// <summary>An unseen box that hands and feet know, with collider and record on the object itself.</summary>
    public static GameObject Box(string name, Vector3 centre, Vector3 size, bool isTarget = true) => Piece.Make(name, box =>
    {
        box.Transform.Position = centre;
        box.Add<BoxCollider>().Size = size;
        box.Interactable.interactableObjectData.targetForActors = isTarget;
    });
}
