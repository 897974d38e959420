namespace KZ.Platform.Utils;

/// <summary>Puts its object and all below it back as they first stood, whenever it is switched off.</summary>
public sealed class BruiserPin : Component
{
    (Transform Part, Vector3 Position, Quaternion Rotation, Vector3 Scale)[] _startingPoint = [];

    protected override void OnCreated() =>
        _startingPoint = [.. GetAllInChildren<Transform>().Select(static part => (part, part.Position, part.Rotation, part.LocalScale))];

    protected override void OnDisabled()
    {
        foreach (var (part, position, rotation, scale) in _startingPoint)
            if (part != null)
            {
                part.Position = position;
                part.Rotation = rotation;
                part.LocalScale = scale;
            }
    }
}
