namespace KZ.Content;

/// <summary>The fixed boxes that stages are built of, as hands and feet know them.</summary>
public static class StageBlocks
{
    /// <summary>How far a floor's side goes down, with its sill.</summary>
    public const float EdgeHeight = 1.2f;

    /// <summary>How far the sill at the foot of an edge stands out, and how high it is.</summary>
    public const float SillDepth = 0.2f, SillHeight = 0.3f;

    /// <summary>A fixed box. Hands look for it, unless told otherwise, but for anything else first.</summary>
    public static GameObject Solid(string name, Vector3 centre, Vector3 size, bool isTarget = true)
    {
        var block = new GameObject(name);
        block.Transform.Position = centre;
        block.Add<BoxCollider>(box => box.Size = size);
        block.Add<InteractableObject>(record =>
        {
            record.interactableObjectData.targetForActors = isTarget;
            record.priorityModifier = InteractableObject.Priority.Lowest;
        });
        return block;
    }

    /// <summary>A floor over the deep, by the middle of its upper side, with edges that a falling bruiser can catch and climb.</summary>
    /// <remarks>The sill is too narrow to stand on. It checks the fall, or the hands would tear off, and is a last hold.</remarks>
    public static GameObject Floor(string name, Vector3 top, float width, float depth)
    {
        var floor = Solid(name, top - new Vector3(0, EdgeHeight / 2, 0), new(width, EdgeHeight, depth), isTarget: false);
        var sill = Sill(top, width, depth);
        Solid("Sill", sill.Centre, sill.Size, isTarget: false).Transform.SetParent(floor.Transform);
        return floor;
    }

    /// <summary>The box of a floor's sill, for whoever draws it.</summary>
    public static (Vector3 Centre, Vector3 Size) Sill(Vector3 top, float width, float depth) =>
        (top - new Vector3(0, EdgeHeight - SillHeight / 2, 0), new(width + 2 * SillDepth, SillHeight, depth + 2 * SillDepth));
}
