/*
 * Setup stores the action and its glyphs for five kinds of controller, so that SetSprite can
 * switch between them without the config. PersistantButtonController then drives the visibility
 * through ActiveCounter, while click actions are passed on to the PersistantButtonAction in
 * button.
 */
using KZ.Data;
using KZ.UI;

namespace KZ.Menu;

/// <summary>A button prompt: a glyph and a text. It is visible while it has users.</summary>
public sealed class PersistantButtonElement : Component
{
    public Image image = null!;
    public Label text = null!;
    public PersistantButtonAction button = null!;
    public HitBox? buttonCollider;
    public Sprite? switchSprite, switchHorizontalSprite, xboxSprite, ps4Sprite, kbmSprite;
    public InputMapActions ourAction;

    int _activeCounter;

    /// <summary>The number of users.</summary>
    public int ActiveCounter
    {
        get => _activeCounter;
        set
        {
            // Surplus releases are dropped: from 0, one more leaves 0 and not -1, so the next user
            // makes it 1 and the prompt appears.
            _activeCounter = Math.Max(value, 0);
            GameObject.SetActive(_activeCounter > 0);
        }
    }

    public void Setup(InputMapActions action, MenuInputConfig config, ControllerType controller)
    {
        switchSprite = MenuInputConfigHelpers.GetSwitchSpriteForAction(action, config);
        switchHorizontalSprite = MenuInputConfigHelpers.GetSwitchHorizontalSpriteForAction(action, config);
        xboxSprite = MenuInputConfigHelpers.GetXboxSpriteForAction(action, config);
        ps4Sprite = MenuInputConfigHelpers.GetPS4SpriteForAction(action, config);
        kbmSprite = MenuInputConfigHelpers.GetKBMSpriteForAction(action, config);
        ourAction = action;
        Name = $"Prompt {action}";
        // Must follow the assignment of ourAction, from which the default text is built.
        UpdateText(null, upperCase: true, shouldLocalise: true);
        SetSprite(controller);
    }

    /// <summary>Sets the text; an empty one means the default text of the action.</summary>
    public void UpdateText(string? word, bool upperCase, bool shouldLocalise)
    {
        if (string.IsNullOrEmpty(word)) word = "MENU_" + ourAction.ToString().ToUpperInvariant();
        // Change_Crew gives the key MENU_CHANGE_CREW; if the lookup returns null, the key itself
        // is displayed.
        if (shouldLocalise) word = StringLoader.LoadString(word) ?? word;
        text.Text = upperCase ? word.ToUpperInvariant() : word;
    }

    public void SetSprite(ControllerType controller)
    {
        var glyph = controller switch
        {
            ControllerType.Xbox => xboxSprite,
            ControllerType.PS4 => ps4Sprite,
            ControllerType.KBM => kbmSprite,
            ControllerType.Switch => switchSprite,
            ControllerType.Switch_Horizontal => switchHorizontalSprite,
            _ => image.Sprite,
        };
        // An action without a glyph for this controller falls back to the Xbox one.
        image.Sprite = glyph != null ? glyph : xboxSprite;
    }

    /// <summary>Adds a click action, unless it has been added before.</summary>
    public void AddCallback(Action? callback)
    {
        // Removing first keeps an equal delegate from running twice per click; a null callback
        // changes nothing.
        button.action -= callback;
        button.action += callback;
    }

    public void RemoveCallback(Action? callback) => button.action -= callback;
    public void RemoveCallbacks() => button.ClearAction();

    protected override void OnRectangleChanged()
    {
        if (buttonCollider == null) return;
        var word = text.Area!.Size;
        // A text 200 wide gives a box of 240; one 100 wide gets the minimum of 150.
        buttonCollider.Size = new Vector2(Math.Max(1.2f * word.X, 150), Math.Max(word.Y, 40));
        buttonCollider.Offset = new Vector2(0, 8);
        // Half of the height that the box lacks to reach LeastTarget becomes the vertical margin,
        // or 0 if it is tall enough.
        buttonCollider.Margin = new Vector2(0, Math.Max(0, HouseStyle.LeastTarget - buttonCollider.Size.Y) / 2);
    }
}
