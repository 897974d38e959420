using KZ.Gamemodes;

namespace KZ.Game.Escalation;

/// <summary>How a stage escalates in one mode.</summary>
/// <param name="gamemode">The flag of a single mode; combined flags match no mode.</param>
/// <param name="escalationDuration">Length of the escalation clock, in seconds.</param>
public record struct GameModeEscalation(
    GameModeEnum gamemode, int escalationDuration,
    bool enableMinorEscalations, bool enableMajorEscalations, bool enableFinalEscalations, bool enableEscalateOnPlayerDeath);

/// <summary>How one stage escalates, mode by mode.</summary>
public struct EscalationSceneData
{
    public string sceneName;

    /// <summary>Stored for tools; the game does not read it.</summary>
    public bool enableEscalations;

    public GameModeEscalation[] gameModeData;

    public void Init(string scene) => (sceneName, gameModeData) = (scene, []);
}

/// <summary>The stored escalation settings of a stage.</summary>
public sealed class EscalationData : Asset
{
    public EscalationSceneData sceneData;
}
