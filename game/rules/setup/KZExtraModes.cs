namespace KZ.Gamemodes;

/// <summary>The stored switch that offers four more modes on every melee stage.</summary>
public static class KZExtraModes
{
    public const string PrefKey = "KZ.ExtraModesEnabled";
    public const GameModeEnum Modes = GameModeEnum.KingOfTheHill | GameModeEnum.CaptureTheFlag | GameModeEnum.Rumble | GameModeEnum.BigFight;

    public static bool Enabled
    {
        get => Preferences.Get(PrefKey, 0) == 1;
        set
        {
            Preferences.Set(PrefKey, value ? 1 : 0);
            Preferences.Flush();
        }
    }
}
