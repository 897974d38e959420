using Voriz;

namespace KZ.Networking.Hacks;

/// <summary>Lets a bruiser that was placed by hand act without a server, and switches it on again whenever it is switched off.</summary>
public class LocalSpawnOverride : Component
{
    protected override void OnStarted() => Get<Actor>()!.controlHandeler.ForceUpdate = true;

    protected override void OnDisabled() => Later(SetActive, 1);

    void SetActive() => GameObject.SetActive(true);
}
