namespace KZ.Core;

/// <summary>The start-up hooks of all subsystems, from the lowest to the highest. A new hook goes into the list of its own folder.</summary>
public static class GameHooks
{
    public static Action[] StaticResets => [.. Subsystems.SelectMany(static hooks => hooks.StaticResets)];

    public static Action[] BeforeFirstScene => [.. Subsystems.SelectMany(static hooks => hooks.BeforeFirstScene)];

    public static Action[] AfterFirstScene => [.. Subsystems.SelectMany(static hooks => hooks.AfterFirstScene)];

    static Hooks[] Subsystems =>
    [
        CoreHooks.All,
        PlatformHooks.All,
        NetHooks.All,
        BootHooks.All,
        TextHooks.All,
        CharacterHooks.All,
        InputHooks.All,
        SessionHooks.All,
        RulesHooks.All,
        CostumesHooks.All,
        PhysicsHooks.All,
        CameraHooks.All,
        StagesHooks.All,
        PropsHooks.All,
        AIHooks.All,
        UIHooks.All,
        MenusHooks.All,
        LobbyHooks.All,
        LanHooks.All,
        TouchHooks.All,
        VisualsHooks.All,
        AudioHooks.All,
        DebugHooks.All,
    ];
}
