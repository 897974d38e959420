using KZ.Networking.Environment;
using Wire;

namespace KZ.Content;

// Things that differ from match to match.
public sealed partial class Stage
{
    /// <summary>Keeps some of several sets of things, by chance, and removes the others. The server chooses when the stage opens.</summary>
    /// <remarks>Every thing must be synced: a toy or a kinematic piece. No start, no path and no only way up may depend on one.</remarks>
    public void AnyOf(int keep, params GameObject[][] sets)
    {
        var targets = Array.ConvertAll(sets, static things => new GameObject("Choice").Add<NetRandomPickerTarget>(target =>
            target.ChildrenToDestroy = [.. things.Select(static thing => thing.Get<NetworkIdentity>().Live()
                ?? throw new InvalidOperationException($"\"{thing.Name}\" would vanish on the server alone."))]));
        new GameObject("Picker").Add<NetRandomPicker>(picker => (picker.TargetObjects, picker.NumObjectsToKeep) = (targets, keep));
    }
}
