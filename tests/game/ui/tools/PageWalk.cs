using KZ.App;
using KZ.Core;
using KZ.Core.UI;
using KZ.Menu;
using KZ.UI;
using KZ.UI.Menu;
using LV.CorePlatform.Utils;

namespace Tests.game.ui;

/// <summary>
/// Tries every page and dialog that it finds with pad, keys and mouse, and reads its texts in all languages at three sizes.
/// </summary>
/// <param name="begin">Brings a fresh game to where the pages are, and gives the devices; again after a button has led elsewhere.</param>
public sealed partial class PageWalk(Func<Hands> begin)
{
    /// <param name="Open">Brings it up and gives its root.</param>
    /// <param name="IsRoot">Nothing lies behind it, so it needs no way back.</param>
    sealed record Place(string Name, Func<Transform> Open, bool IsRoot);

    const int MostValues = 40;

    static readonly (int Width, int Height)[] Sizes = [(1280, 720), (1024, 768), (3840, 1080)];

    static readonly (string Name, GamepadButton Button, Key Key)[] Directions =
    [
        ("up", GamepadButton.DpadUp, Key.UpArrow), ("down", GamepadButton.DpadDown, Key.DownArrow),
        ("left", GamepadButton.DpadLeft, Key.LeftArrow), ("right", GamepadButton.DpadRight, Key.RightArrow),
    ];

    readonly SortedSet<string> faults = new(StringComparer.Ordinal);
    Hands hands = null!;
    Scene scene = null!;
    Place place = null!;
    Transform root = null!;

    /// <summary>Preparations by page name that an open page needs before it can be steered, such as a player who is ready.</summary>
    public Dictionary<string, Action<Hands>> Prepare { get; } = [];

    /// <summary>Actions by page name each time a page opens, where no new game is needed, such as a choice.</summary>
    public Dictionary<string, Action> Fill { get; } = [];

    /// <summary>The start-up parameters of the dialogs that need some, by their keys.</summary>
    public Dictionary<string, List<object?>> Parameters { get; } = [];

    /// <summary>Tries everything with a finger, as on a phone, in place of pad, keys and mouse.</summary>
    public bool ByFinger { get; init; }

    /// <summary>A panel beside the page that is steered and read together with it.</summary>
    public Func<Transform?> Beside { get; init; } = static () => null;

    /// <summary>The names of the pages and dialogs that have been walked.</summary>
    public List<string> Walked { get; } = [];

    static UIDirector Director => UIDirector.Current!;
    static GameObject? Selected => EventSystem.Current!.Selected;

    /// <summary>Walks every page there is, also those that are switched off; those of the pause only where one can pause.</summary>
    public SortedSet<string> Pages(Func<BaseMenuScreen, bool>? only = null)
    {
        Begin();
        return Walk([.. Find.All<BaseMenuScreen>(inactive: true)
            .Where(static page => MenuOf(page).Live() is { } menu && (menu is not PauseManager pause || pause.PauseAllowed))
            .Where(only ?? (static _ => true))
            .Select(PlaceOf)]);

        static Place PlaceOf(BaseMenuScreen page)
        {
            var path = PathOf(page.Transform);
            return new Place(page.Name, () => OpenPage(path), IsRoot: MenuOf(page)!.defaultScreen == page && !page.ShowCancelButton.Value);
        }
    }

    /// <summary>Walks every modal in the director's cache.</summary>
    public SortedSet<string> Modals()
    {
        Begin();
        return Walk([.. Assets.KeysOf(UIDirector.CacheLabel)
            .Where(static key => Director.TemplateOf(key).Live()?.Specimen.Live()?.Get<ModalHandler>() != null)
            .Select(key => new Place(key, () => OpenModal(key), IsRoot: false))]);
    }

    /// <summary>Walks what opens over a page without being one.</summary>
    /// <param name="over">The name of that page.</param>
    public SortedSet<string> Overlays(string over, params (string Name, Func<Transform> Open)[] overlays)
    {
        Begin();
        var page = PathOf(Find.All<BaseMenuScreen>(inactive: true).Find(page => page.Name == over)!.Transform);
        return Walk([.. overlays.Select(overlay => new Place(overlay.Name, () =>
        {
            OpenPage(page);
            Wait(0.8);
            return overlay.Open();
        }, IsRoot: false))]);
    }

    static MenuController? MenuOf(BaseMenuScreen page) =>
        Find.All<MenuController>(inactive: true).Find(menu => menu.allMenuScreens.Contains(page)).Live()
        ?? page.GetInParents<MenuController>(true);

    static Transform OpenPage(string path)
    {
        var page = Find.All<BaseMenuScreen>(inactive: true).Find(page => PathOf(page.Transform) == path)!;
        Show(page);
        return page.Transform;

        static void Show(BaseMenuScreen page)
        {
            var menu = MenuOf(page)!;
            // A menu inside a page of another needs that page first.
            if (menu.Transform.Parent.Live()?.GetInParents<BaseMenuScreen>(true) is { HasFocus: false } outer) Show(outer);
            if (menu is PauseManager pause && !PauseManager.IsPaused)
            {
                pause.SetPaused(true);
                // Nobody is heard in a pause's first second.
                Wait(0.4);
            }
            if (menu.CurrentScreen == page) menu.ChangeActiveScreen(page);
            else menu.ChangeActiveScreen(menu.defaultScreen == null || menu.defaultScreen == page ? [page] : [menu.defaultScreen, page]);
        }
    }

    Transform OpenModal(string key)
    {
        Director.CreateNewModal(false,
            new ModalSpawnParameters("Kerfuffle", "Kerfuffle Zoo", null, Parameters.GetValueOrDefault(key))
            {
                ModalPrefab = Director.TemplateOf(key),
            });
        return Director.GetCurrentModalOfType<ModalHandler>()!.Transform;
    }

    // Names and places among siblings: it names the same object after the game has been started anew.
    static string PathOf(Transform at) => at.Parent == null ? at.Name : $"{PathOf(at.Parent)}/{at.Name}#{at.Index}";

    static void Wait(double seconds) => GameStart.StepUntil(static () => false, seconds, 0.1);

    /// <summary>Everything that a press may be seen to change, but for the selection.</summary>
    static string State() => string.Join('|', [
        $"{Application.Quitting} {Scenes.Active.Name} {Global.Instance.LevelLoadSystem!.IsClear}",
        $"{PauseManager.IsPaused} {Director.ShowingModal}",
        $"{Find.All<PlatformSystemMessenger>().Exists(static dialog => dialog.ShowingMessage)}",
        .. Find.All<BaseMenuScreen>().Where(static page => page.HasFocus).Select(static page => page.Name),
        .. Label.All.Where(static label => label.Area!.Canvas.Live() is { Enabled: true } canvas && canvas.Root.SortingOrder >= SortingOrders.Menus)
            .Select(static label => label.Text),
    ]);

    bool IsOpen => root != null && root.GameObject.Active && root.Get<BaseMenuScreen>() is null or { HasFocus: true };

    /// <summary>The page, and what lies beside it.</summary>
    Transform[] Roots => Beside().Live() is { GameObject.Active: true } beside ? [root, beside] : [root];

    List<Control> Controls() => [.. Roots.SelectMany(static root => root.GetAllInChildren<Control>())
        .Where(static control => control.ActiveAndEnabled && control.IsInteractable && control.Navigation.Mode != NavigationMode.None)];

    bool IsPart(Control control) => Roots.Any(control.Transform.IsBelow);

    void Fault(string what) => faults.Add($"{place.Name}: {what}");

    void Begin()
    {
        hands = begin();
        scene = Scenes.Active;
    }

    /// <summary>Brings the place up anew, in a new game if the last press has left this one or if it has to be prepared.</summary>
    void Open()
    {
        var left = Prepare.ContainsKey(place.Name) || Application.Quitting
            || !ReferenceEquals(Scenes.Active, scene) || !Global.Instance.LevelLoadSystem!.IsClear;
        if (left || Find.All<PlatformSystemMessenger>().Exists(static dialog => dialog.ShowingMessage)) Begin();
        Director.FlushModals();
        hands.Point(Vector2.Zero);
        root = place.Open();
        HoldBodies();
        Wait(0.8);
        if (Fill.TryGetValue(place.Name, out var fill)) fill();
        if (!Prepare.TryGetValue(place.Name, out var prepare)) return;
        prepare(hands);
        HoldBodies();
        Wait(0.3);
    }

    /// <summary>Pages are used, not fought on: solving bruisers that only stand there would take half of the time.</summary>
    static void HoldBodies()
    {
        foreach (var body in Find.All<Body>()) body.Kinematic = true;
    }

    SortedSet<string> Walk(List<Place> places)
    {
        foreach (var next in places)
        {
            place = next;
            Walked.Add(place.Name);
            Open();
            // A page that only leads on, as the menu's first does, has nothing to try.
            if (!IsOpen) continue;
            if (ByFinger)
            {
                Touch();
                continue;
            }
            Read();
            Reach("a pad", index => hands.Push(Directions[index].Button));
            Reach("the keys", index => hands.Type(Directions[index].Key));
            PointAtAll();
            PressAll();
            AnswerDialogs();
        }
        return faults;
    }

    void Touch()
    {
        var walk = new FingerWalk(() =>
        {
            Open();
            // The last tap may have left a window over the page.
            if (root.GetInChildren<Control>() is not { } control || IsMet(control)) return root;
            Begin();
            Open();
            return root;
        });
        foreach (var fault in walk.Faults()) Fault(fault);
        Open();
        if (place.IsRoot || root.Get<BaseMenuScreen>() is { ShowCancelButton.Value: false }) return;
        var cancel = PersistantButtonController.Current!.buttons.Find(static entry => entry.action == InputMapActions.Cancel)!.element;
        if (!cancel.GameObject.Active || !Changes(() => new Fingers().Tap(cancel))) Fault("no prompt leads back");
    }

    void Reach(string device, Action<int> push)
    {
        Open();
        if (Controls().Count == 0) return;
        if (Selected.Live()?.Get<Control>() is not { } first || !IsPart(first))
        {
            Fault("opens with nothing selected");
            return;
        }
        var reached = new List<Control> { first };
        for (var i = 0; i < reached.Count; i++)
            for (var direction = 0; direction < Directions.Length && reached[i] != null; direction++)
            {
                reached[i].Select();
                push(direction);
                if (Selected.Live()?.Get<Control>() is not { } next)
                    Fault($"nothing is selected after {Directions[direction].Name} on {reached[i].Name}");
                else if (!IsPart(next)) Fault($"{Directions[direction].Name} on {reached[i].Name} leaves the page");
                else if (!reached.Contains(next)) reached.Add(next);
            }
        foreach (var control in Controls().Except(reached)) Fault($"{device} cannot reach {control.Name}");
    }

    static bool IsMet(Control control) =>
        KZUIInputHandler.Current!.FirstHit(Hands.OnScreen(control).Centre)?.Object.Transform.IsBelow(control.Transform) == true;

    void PointAtAll()
    {
        foreach (var control in Controls())
        {
            // A list brings what is selected into view.
            control.Select();
            if (control.GetInParents<ScrollView>() != null) Wait(1);
            var middle = Hands.OnScreen(control).Centre;
            hands.Point(middle);
            if (!IsMet(control) || !new Rect(Vector2.Zero, ScreenArea.Size).Contains(middle))
                Fault($"the mouse cannot reach {control.Name}");
            hands.Point(Vector2.Zero);
        }
    }

    void PressAll()
    {
        Open();
        var paths = Controls().ConvertAll(control => PathOf(control.Transform));
        var (aButtonLeaves, stuck) = (false, new List<string>());
        foreach (var path in paths)
        {
            if (Take(path).Live() is not { } control) continue;
            var name = control.Name;
            if (!Changes(() => hands.Push(GamepadButton.South)) && control is Button) Fault($"{name} does nothing");
            aButtonLeaves |= !IsOpen;
            // A countdown takes the controls away until it is cancelled.
            if (IsOpen && Selected == null && !LobbyParts.CountingDown) Fault($"nothing is selected after pressing {name}");
            if (!place.IsRoot && Take(path) != null && !Cancels()) stuck.Add(name);
        }
        if (place.IsRoot) return;
        if (paths.Count == 0 && root.Get<BaseMenuScreen>() is null or { ShowCancelButton.Value: true } && !Cancels())
            Fault("has no way back");
        var offersCancel = root == null || root.Get<BaseMenuScreen>() is not { ShowCancelButton.Value: false };
        if (offersCancel || !aButtonLeaves)
            foreach (var name in stuck) Fault($"has no way back from {name}");

        // The first press may only end the typing, or go to the Back button.
        bool Cancels() => Changes(() => hands.Push(GamepadButton.East)) || Changes(() => hands.Push(GamepadButton.East));

        Control? Take(string path)
        {
            Open();
            var control = Controls().Find(control => PathOf(control.Transform) == path);
            control.Live()?.Select();
            return control;
        }
    }

    static bool Changes(Action press)
    {
        var before = State();
        press();
        var changed = GameStart.StepUntil(() => State() != before, 1.5, 0.1);
        Wait(0.3);
        return changed;
    }

    void Read()
    {
        var language = Languages.Selected;
        foreach (var (width, height) in Sizes)
        {
            Window.Set(width, height, false);
            // Name tags follow the camera, which eases into its new view.
            Wait(1);
            foreach (var locale in Languages.Available)
            {
                Languages.Selected = locale;
                Engine.Frame(0.02);
                Check();
                foreach (var row in Controls().OfType<StepControl>()) ShowEveryValue(row, Check);
            }

            void Check()
            {
                foreach (var fault in TextCheck.Faults([.. Roots, PersistantButtonController.Current!.Transform]))
                    Fault($"{Languages.Selected!.Code} at {width}x{height}: {fault}");
            }
        }
        Languages.Selected = language;
        Window.Set(Sizes[0].Width, Sizes[0].Height, false);
    }

    // To one end, then to the other or once around; at last back to where it was.
    static void ShowEveryValue(StepControl row, Action check)
    {
        var start = Shown();
        Step(MoveDirection.Left, static () => false);
        Step(MoveDirection.Right, () =>
        {
            Engine.Frame(0.02);
            check();
            return false;
        });
        Step(MoveDirection.Left, () => Shown() == start);

        void Step(MoveDirection direction, Func<bool> done)
        {
            for (var seen = new HashSet<string>(); seen.Count < MostValues && seen.Add(Shown()) && !done();)
                Events.Send(row.GameObject, EventKind.Move, new MoveEvent(EventSystem.Current, direction));
        }

        string Shown() => string.Concat(row.GetAllInChildren<Label>().Select(static label => label.Text));
    }
}
