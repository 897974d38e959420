/*
 * Keeps one MenuSettings for each type of menu in a static dictionary, so the choices outlive the
 * menu object. LoadCachedSettings must run first: it picks the entry for the type and applies mode
 * and privacy, and the other two methods do nothing until then. SetCachedData then restores the
 * indices of score and stage, and SaveCachedData copies all four values back and calls Save.
 */
using KZ.Data;
using KZ.Gamemodes;
using LV.CorePlatform;

namespace KZ.UI;

// Remembers the match settings between visits.
partial class MenuHandlerGamemodes
{
    /// <summary>The settings of one type of menu. Score and stage are stored as indices, not as values.</summary>
    public sealed class MenuSettings
    {
        public const string LOCAL_SAVE_FILE = "Local", ONLINE_SAVE_FILE = "Online";

        /// <summary>
        /// Load replaces these defaults when there is a save tag; a score index that isn't stored
        /// then becomes 0, not 2.
        /// </summary>
        public GameModeEnum currentGameMode = GameModeEnum.Melee;
        public bool privateGame;
        public int currentScoreIndex = 2, currentMapIndex;

        readonly string? _saveTag;

        /// <summary>Creates settings that are not stored.</summary>
        public MenuSettings() { }

        /// <summary>Creates settings that are stored in the preferences, except for the wireless menu.</summary>
        public MenuSettings(MenuType type)
        {
            // The tag decides whether anything is stored: with null, Load and Save return at once.
            _saveTag = type switch { MenuType.Local => LOCAL_SAVE_FILE, MenuType.Online => ONLINE_SAVE_FILE, _ => null };
            Load();
        }

        public void Load()
        {
            if (_saveTag is null) return;
            currentGameMode = GameModeHelpers.GamemodeIDToEnum(PrefManager.Read(Key("Mode"), ""));
            privateGame = PrefManager.Read(Key("Private"), false);
            currentScoreIndex = PrefManager.Read(Key("Score"), 0);
            currentMapIndex = PrefManager.Read(Key("Map"), 0);
        }

        public void Save(bool sendData = true)
        {
            if (_saveTag is null) return;
            PrefManager.Write(Key("Mode"), GameModeHelpers.GetGameModeID(currentGameMode));
            PrefManager.Write(Key("Private"), privateGame);
            PrefManager.Write(Key("Score"), currentScoreIndex);
            PrefManager.Write(Key("Map"), currentMapIndex);
            PrefManager.SaveData();
            // With sendData false, the preferences are still written, but the platform isn't asked
            // to send them.
            if (sendData) BasePlatformManager.Instance.Live()?.SendSavedData();
        }

        /// <summary>
        /// For example, the tag "Local" and the name "Mode" give GameSetup\Local\Mode, which keeps
        /// the local and online settings apart.
        /// </summary>
        string Key(string name) => $@"GameSetup\{_saveTag}\{name}";
    }

    static readonly Dictionary<MenuType, MenuSettings> settingcaches = [];

    MenuSettings? activeCache;

    /// <summary>Restores the selected score and stage.</summary>
    public void SetCachedData()
    {
        // A score index outside the allowed range, such as 4 when 3 scores are allowed, is ignored
        // and the row keeps its selection.
        if (activeCache is null) return;
        if (activeCache.currentScoreIndex >= 0 && activeCache.currentScoreIndex < winsSetup.AllowedCount)
            winsSetup.CurrentIndex = activeCache.currentScoreIndex;
        if (mapSetup.KZClaveActual != "") mapSetup.MapIndex = activeCache.currentMapIndex;
    }

    public void SaveCachedData(bool sendData = true)
    {
        if (activeCache is null) return;
        (activeCache.currentGameMode, activeCache.privateGame) = (CurrentGamemode, PrivateGame);
        // While the scene unloads, the rows still know their indices.
        (activeCache.currentScoreIndex, activeCache.currentMapIndex) = (winsSetup.CurrentIndex, mapSetup.MapIndex);
        activeCache.Save(sendData);
    }

    void LoadCachedSettings()
    {
        // A failed lookup sets activeCache to null, so the new object goes into both the
        // dictionary and the field. Both then refer to the same settings.
        if (!settingcaches.TryGetValue(type, out activeCache)) settingcaches[type] = activeCache = new MenuSettings();
        CurrentGamemode = activeCache.currentGameMode;
        PrivateGame = activeCache.privateGame;
    }

    /// <summary>
    /// A menu that is still open keeps its own activeCache, which is then no longer in the
    /// dictionary.
    /// </summary>
    internal static void ResetStatics() => settingcaches.Clear();
}
