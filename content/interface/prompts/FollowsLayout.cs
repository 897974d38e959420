using KZ.Menu;

namespace KZ.Content.Interface;

/// <summary>Draws the prompts' keys anew when the keyboard's layout changes.</summary>
/// <remarks>Some systems only tell the player's layout once the window is in use.</remarks>
sealed class FollowsLayout : Component
{
    readonly Keyboard? keyboard = InputDevices.Keyboard;

    protected override void OnCreated() => keyboard?.Renamed += Redraw;

    protected override void OnDestroyed() => keyboard?.Renamed -= Redraw;

    void Redraw()
    {
        var prompts = Get<PersistantButtonController>()!;
        if (prompts.tracker.Live() is not { } glyphs) return;
        glyphs.keyboardMouseActionMap = PromptGlyphs.ForKeyboard();
        foreach (var (action, element) in prompts.buttons)
        {
            element.kbmSprite = MenuInputConfigHelpers.GetKBMSpriteForAction(action, glyphs);
            element.SetSprite(prompts.ShownController);
        }
    }
}
