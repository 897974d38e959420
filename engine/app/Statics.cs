/*
 * Clears the engine's shared state by calling the reset of one class after another. Nothing
 * enlists itself, so a class that gains static state needs its own line here.
 */
namespace Toybox;

/// <summary>Puts every static field of the engine back to its first value.</summary>
static class Statics
{
    public static void Reset()
    {
        Scenes.Reset();
        Physics.Reset();
        NavMesh.Reset();
        // Empties the tables and the queue: waiting requests are dropped without being completed,
        // and content must be registered again.
        Assets.Reset();
        // Destroys the shared assets it has made before it forgets them and their builders.
        BuiltIn.Reset();
        Downloads.Reset();
        CallbackLists.Reset();
        Routines.Reset();
        DelayedCalls.Reset();
        // Actions still queued are discarded, not run.
        MainThread.Reset();
        Recipe.Reset();
        Lifecycle.Reset();
        Layers.Reset();
        Dice.Reset();
        ParticleSystem.ResetDice();
        Preferences.Reset();
        DeveloperGui.Reset();
        Canvases.Reset();
        Canvas.Reset();
        CanvasChanges.Reset();
        ScreenArea.Reset();
        Layout.Reset();
        EventSystem.Reset();
        Control.Reset();
        InputField.ResetTyping();
        Graphic.Reset();
        Label.ResetLabels();
        Languages.Reset();
        Fonts.Reset();
        GlyphPages.Reset();
        TextEntry.Reset();
        Rebinding.Reset();
        InputUser.Reset();
        ActionSet.Reset();
        MultiTap.Reset();
        InputDevices.Reset();
        PadLayout.Reset();
        Headsets.Reset();
        Clipboard.Reset();
        Painter.Reset();
        SystemInput.Reset();
        Sound.Reset();
        VirtualCamera.Reset();
        Window.Reset();
        Application.Reset();
        Clock.Reset();
        Log.Reset();
    }
}
