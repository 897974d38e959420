using KZ.Networking.Environment;
using Wire;

namespace KZ.Content;

// What lies on a stage in one match and not in the next.
public sealed partial class Stage
{
    /// <summary>When the stage opens, the server keeps so many of these sets of things, by chance, and takes the others away.</summary>
    /// <remarks>Only a toy, or a piece that is held, goes on every machine. No start, no path and no only way up may depend on one.</remarks>
    public void AnyOf(int keep, params GameObject[][] sets)
    {
        var targets = Array.ConvertAll(sets, static things => new GameObject("Choice").Add<NetRandomPickerTarget>(target =>
            target.ChildrenToDestroy = [.. things.Select(static thing => thing.Get<NetworkIdentity>().Live()
                ?? throw new InvalidOperationException($"\"{thing.Name}\" would vanish on the server alone."))]));
        new GameObject("Picker").Add<NetRandomPicker>(picker => (picker.TargetObjects, picker.NumObjectsToKeep) = (targets, keep));
    }
}
