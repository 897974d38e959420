namespace KZ.Networking.Utils.Spawn;

/// <summary>A spawn point with a fixed group of slots, so that a crew starts together.</summary>
public sealed class KZCrewSpawnPoint : KZMultiSpawnPoint
{
    /// <summary>One slot relative to the point; the rotation is in Euler degrees.</summary>
    public readonly record struct Options(Vector3 offset, Vector3 rotation = default);

    public Options[] _options = [];

    public override int Size => _options.Length;

    public override Vector3 ResultingPosition(int slot) => Transform.Position + Vector3.Transform(Option(slot).offset, Transform.Rotation);
    public override Quaternion ResultingRotation(int slot) => Transform.Rotation * Maths.FromEuler(Option(slot).rotation);

    // Without slots, the point itself is the only one.
    Options Option(int slot) => _options.Length == 0 ? default : _options[Math.Clamp(slot, 0, _options.Length - 1)];
}
