using KZ.NetworkedInput;
using Voriz;

namespace KZ.Networking.Hacks;

/// <summary>A bruiser that was placed by hand, and that a player of this machine steers.</summary>
public sealed class PlayerLocalSpawnOverride : LocalSpawnOverride
{
    protected override void OnStarted()
    {
        base.OnStarted();
        GameObject.Add<InputDriver>().Initialise(Get<Actor>()!);
    }
}
