using KZ.Gamemodes;
using KZ.Networking.Utils;
using Voriz;

namespace KZ.Game;

/// <summary>Settings of a kill volume, a trigger on the layer "Kill Volume": which bruisers it kills, and how.</summary>
public class KillVolume : Component
{
    /// <summary>Control types as flags, so that a volume can name several.</summary>
    [Flags]
    public enum ControlledTypes { Animation = 1, AI = 2, Human = 4 }

    /// <summary>Destroys the bruiser's body at the end of the frame.</summary>
    public bool _despawn;

    /// <summary>Game modes in which the volume kills; all by default.</summary>
    public GameModeEnum _neededMode = (GameModeEnum)(-1);

    /// <summary>The only crew that dies here, or -1 for any.</summary>
    public int _crewID = -1;

    public ControlledTypes _neededController = (ControlledTypes)(-1);
    public Actor.DeathType _deathType;
    public bool _killInvulnerable = true, _killImmortal = true;

    public bool Despawn => _despawn;
    public Actor.DeathType DeathType => _deathType;
    public bool CanKillImmortal => _killImmortal;

    /// <summary>Whether the volume may kill this bruiser.</summary>
    public bool CanKill(Actor bruiser) =>
        (_neededMode & KZNetUtils.GetCurrentMode()) != 0
        && (_crewID == -1 || _crewID == bruiser.crewID)
        && (_neededController & Kind(bruiser.ControlledBy)) != 0
        && (!bruiser.statusHandeler.invulnerable || _killInvulnerable)
        && (!bruiser.statusHandeler.immortal || _killImmortal);

    /// <summary>Further effects on a killed bruiser, for derived volumes.</summary>
    public virtual void ExtraEffect(Actor bruiser) { }

    static ControlledTypes Kind(Actor.ControlledTypes control) => control switch
    {
        Actor.ControlledTypes.Animation => ControlledTypes.Animation,
        Actor.ControlledTypes.AI => ControlledTypes.AI,
        Actor.ControlledTypes.Human => ControlledTypes.Human,
        _ => (ControlledTypes)(-1),
    };
}
