namespace KZ.Input;

/// <summary>The actions of one player. Every player has an instance, with bindings of their own.</summary>
public sealed class KerfuffleZooInputControls : ActionSet
{
    public KerfuffleZooInputControls() : base(Description())
    {
        Player = new PlayerActions(Maps.First(static map => map.Name == "Player"));
        UI = new UIActions(Maps.First(static map => map.Name == "UI"));
        GamepadScheme = Scheme("Gamepad");
        KeyboardScheme = Scheme("Keyboard");
        MouseScheme = Scheme("Mouse");
    }

    public PlayerActions Player { get; }
    public UIActions UI { get; }
    public ControlScheme GamepadScheme { get; }
    public ControlScheme KeyboardScheme { get; }
    public ControlScheme MouseScheme { get; }

    /// <summary>Whether an action belongs to this player's set.</summary>
    public bool Contains(InputAction action) => action.Map.Set == this;

    ControlScheme Scheme(string name) => Schemes.First(scheme => scheme.Name == name);

    static string Description()
    {
        using var stream = typeof(KerfuffleZooInputControls).Assembly.GetManifestResourceStream("KerfuffleZooInputControls.json")!;
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }
}
