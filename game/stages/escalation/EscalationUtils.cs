/*
 * Builds both the project path and the lookup key of the escalation data from one folder name, so
 * renaming the folder constant changes both.
 */
namespace KZ.Game.Escalation;

/// <summary>Finds the escalation data of all stages.</summary>
public static class EscalationUtils
{
    public const string ESCALATION_ASSET_PATH = "Assets/Resources", ESCALATION_ASSET_FOLDER = "Escalation";
    public const string ESCALATION_SCRIPTS_PATH = "Assets/SCripts/Stage/Escalation";

    /// <summary>
    /// On Windows this gives "Assets/Resources\Escalation", with mixed separators.
    /// </summary>
    public static string ESCALATION_ASSET_FULL_PATH => Path.Combine(ESCALATION_ASSET_PATH, ESCALATION_ASSET_FOLDER);

    /// <summary>
    /// Looks up "Escalation/", without the "Assets/Resources" prefix.
    /// </summary>
    public static List<EscalationData> FindAllEscalationDataAssets() => BuiltIn.All<EscalationData>(ESCALATION_ASSET_FOLDER + "/");
}
