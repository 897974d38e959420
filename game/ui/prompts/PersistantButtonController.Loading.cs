/*
 * Registers as a resource loader and, once BeginAsyncLoading is called, runs Load as a routine: it
 * disables the canvas, loads the glyph config and the templates, creates a prompt for each action
 * and enables the canvas again. The prompts go into buttons, where the rest of the class finds
 * them by action, so calls made earlier have nothing to change. The list held contains the asset
 * references still to be released, and _hasErrors permits another attempt.
 */
using KZ.Core;
using KZ.Setup;
using static KZ.Menu.InputMapActions;
using Resources = KZ.Core.Resources;

namespace KZ.Menu;

// Loads the glyphs and creates the prompts during the start.
public sealed partial class PersistantButtonController : IAsyncResourceLoader
{
    public const string ConfigKey = "Core/UI/Menu/MenuInputConfig.asset";
    public const string RightTemplateKey = "Core/UI/Menu/PersistantButtonPair.asset";
    public const string LeftTemplateKey = "Core/UI/Menu/PersistantButtonPair_Left.asset";

    public AssetReference uiConfigPath = new(ConfigKey);
    public AssetReference rightAlignedPrefabPath = new(RightTemplateKey), leftAlignedPrefabPath = new(LeftTemplateKey);

    readonly List<AssetReference> held = [];
    Routine? _loadRoutine;
    bool _hasErrors;

    public List<object> GetAssetKeys() => [uiConfigPath, rightAlignedPrefabPath, leftAlignedPrefabPath];
    /// <summary>
    /// A routine that has not been started counts as finished; a failed one does not, although it
    /// has ended.
    /// </summary>
    public bool HasFinishedAsyncLoading() => !_hasErrors && _loadRoutine is null or { Finished: true };
    public bool HasErrors() => _hasErrors;

    /// <summary>Starts to load, or tries again after a failure.</summary>
    public void BeginAsyncLoading()
    {
        // A running or successful load is not repeated, which would add the prompts and the
        // language handler twice.
        if (_loadRoutine is null || _hasErrors) _loadRoutine = Run(Load());
    }

    protected override void OnCreated() => GlobalSceneLoader.RegisterAsyncResourceLoader(this);

    protected override void OnDestroyed()
    {
        GlobalSceneLoader.UnregisterAsyncResourceLoader(this);
        Languages.Changed -= OnLanguageChanged;
        ReleaseAllExcept(null);
    }

    IEnumerator<Wait> Load()
    {
        _hasErrors = false;
        if (_uiCanvas == null) _uiCanvas = Get<Canvas>();
        if (_uiCanvas != null) _uiCanvas.Enabled = false;

        ReleaseAllExcept(null);
        held.AddRange(uiConfigPath, rightAlignedPrefabPath, leftAlignedPrefabPath);
        var config = new LoadResourceTask<MenuInputConfig>(uiConfigPath, ConfigKey, startNow: true);
        var right = new LoadResourceTask<Template>(rightAlignedPrefabPath, RightTemplateKey, startNow: true);
        var left = new LoadResourceTask<Template>(leftAlignedPrefabPath, LeftTemplateKey, startNow: true);
        yield return Wait.Until(() => config.IsDone && right.IsDone && left.IsDone);
        if (config.Result == null || right.Result == null || left.Result == null)
        {
            // The canvas stays disabled, and the references stay in held until the next attempt or
            // OnDestroyed releases them.
            _hasErrors = true;
            yield break;
        }

        tracker = config.Result;
        Create(right.Result, standardButtonParent, Accept, Cancel);
        Create(right.Result, systemButtonParent, System_Option_A, System_Option_B);
        Create(right.Result, customButtonParent, Change_Main_User, Change_Controllers, Change_Costume_Colour, Change_Crew, Rotate_Bruiser,
            Toggle_Public_Private, Invite_Friend, Mute_Bruiser, Kick_Bruiser, Change_Costume_Piece_Reset, Change_Costume_Piece_Tint);
        HideAllButtons();
        // The prompts still display glyphs from the config, so its reference is kept until
        // OnDestroyed.
        ReleaseAllExcept(uiConfigPath);
        Languages.Changed += OnLanguageChanged;
        if (_uiCanvas != null) _uiCanvas.Enabled = true;
    }

    void Create(Template template, Transform? group, params ReadOnlySpan<InputMapActions> actions)
    {
        foreach (var action in actions)
        {
            if (template.Instantiate(parent: group)?.Get<PersistantButtonElement>() is not { } element) continue;
            // Passes the current controller type, because the setter of ShownController reaches
            // only prompts that are already in buttons.
            element.Setup(action, tracker!, _controllerType);
            buttons.Add(new ElementContainer(action, element));
        }
    }

    void ReleaseAllExcept(AssetReference? kept)
    {
        foreach (var reference in held)
            if (!ReferenceEquals(reference, kept)) Resources.Release(reference);
        // Released references leave the list, so that a later call does not release them again.
        held.RemoveAll(reference => !ReferenceEquals(reference, kept));
    }
}
