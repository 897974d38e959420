using Voriz;

namespace KZ.Game;

/// <summary>Settings of a volume that kills whoever touches it.</summary>
public class KillVolume : Component
{
    public bool Despawn, CanKillImmortal = true;
    public Actor.DeathType DeathType;

    /// <summary>Whether the volume may kill this bruiser.</summary>
    public bool CanKill(Actor bruiser) => CanKillImmortal || !bruiser.statusHandeler.immortal;

    /// <summary>What else happens to whom it has killed.</summary>
    public virtual void ExtraEffect(Actor bruiser) { }
}
