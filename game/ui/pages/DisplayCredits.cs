using KZ.Core;
using LV.CorePlatform;

/// <summary>
/// Scrolls a long text upwards, beside a slideshow. The text is shown in a ring of blocks, each of which gets the next lines after it has
/// left the screen.
/// </summary>
public sealed class DisplayCredits : Component
{
    const float FadeRate = 0.25f;

    /// <summary>The text, with the platform's line breaks.</summary>
    public TextAsset? textFile;

    public int _linesPerSection = 50;

    /// <summary>The blocks in the order of the ring. The position of a block is that of its upper edge.</summary>
    public Label?[] textFieldText = [];

    public float scrollSpeed;
    public Texture[] forgrounds = [];
    public Image? forground, background, fader;

    /// <summary>Has no effect: a picture always takes four seconds to fade in or out.</summary>
    public float fadeTime;

    public float showTime;

    /// <summary>A tint for each change of picture. The picture gets half of its brightness.</summary>
    public Colour[] colours = [];

    /// <summary>Half the visible height, in the units of the blocks.</summary>
    public float _screenTop = 540;

    /// <summary>Raised in every frame after the whole text has left the screen.</summary>
    public readonly Bindable OnCompelete = new();

    /// <summary>Also scrolls without a platform, and behind the platform's interface.</summary>
    public bool _debugMode;

    /// <summary>Whether the fader becomes more opaque next. If this is false at the start, the first change shows no new picture.</summary>
    public bool fadeIn;

    Transform?[]? textTransforms;
    int _currentTextPoint, currentforground, currentColour;
    float fadeTimer, showTimer;
    bool fade;

    /// <summary>Restarts the credits, with the first lines just below the screen.</summary>
    public void Reset()
    {
        _currentTextPoint = 0;
        if (textFieldText.Length == 0) return;
        textTransforms = new Transform?[textFieldText.Length];
        for (var i = 0; i < textFieldText.Length; i++)
        {
            if (textFieldText[i].Live() is not { } block) return;
            textTransforms[i] = block.Transform;
            if (i == 0) ApplyText(0);
            else Show(block, "");
            block.Transform.LocalPosition = new Vector3(0, i == 0 ? -_screenTop : _screenTop + 10, 0);
        }
        if (fader == null) return;
        fader.Colour = Colour.Black.WithAlpha(0);
        currentColour = 0;
        currentforground = 0;
        fadeTimer = 0;
        showTimer = showTime;
        if (forgrounds.Length == 0 || forground == null) return;
        forground.Texture = forgrounds[0];
        if (colours.Length == 0) return;
        forground.Colour = Half(colours[0]);
        if (background != null) background.Colour = forground.Colour;
    }

    /// <summary>Loads the next lines into a block. Returns false if there is no such block or no more text.</summary>
    public bool ApplyText(int i)
    {
        if (textFile == null || _currentTextPoint >= textFile.Text.Length || textFieldText.ElementAtOrDefault(i).Live() is not { } block)
            return false;
        var text = textFile.Text;
        var end = _currentTextPoint;
        for (var line = 0; line < _linesPerSection && end < text.Length; line++)
            end = text.IndexOf(Environment.NewLine, end + 1, StringComparison.Ordinal) is >= 0 and var next ? next : text.Length;
        Show(block, text[_currentTextPoint..end]);
        _currentTextPoint = end;
        return true;
    }

    protected override void OnEnabled() => Reset();

    protected override void OnFrame()
    {
        if (!_debugMode && BasePlatformManager.Instance.Live() is not { GUIActive: false }) return;
        if (fade) ChangePicture();
        else if (showTimer > 0) fade = (showTimer -= Clock.Delta) <= 0;
        Scroll();
    }

    static void Show(Label block, string text)
    {
        block.Text = text;
        Layout.Rebuild(block.Area!);
    }

    static Colour Half(Colour colour) => (colour * 0.5f).WithAlpha(1);

    static float Bottom(Label block) => block.Transform.LocalPosition.Y - block.TextBounds.Height;

    void ChangePicture()
    {
        if (currentColour >= colours.Length || fader == null) return;
        var half = Half(colours[currentColour]);
        fadeTimer = Math.Clamp(fadeTimer + (fadeIn ? FadeRate : -FadeRate) * Clock.Delta, 0, 1);
        fader.Colour = half.WithAlpha(fadeTimer);
        if (fadeTimer == 1)
        {
            fadeIn = !fadeIn;
            if (currentforground >= forgrounds.Length) return;
            if (forground != null) (forground.Texture, forground.Colour) = (forgrounds[currentforground], half);
            if (background != null) background.Colour = colours[currentColour];
        }
        if (fadeTimer > 0) return;
        fade = false;
        fadeIn = !fadeIn;
        showTimer = showTime;
        if (++currentforground >= forgrounds.Length) currentforground = 0;
        if (++currentColour >= colours.Length) currentColour = 0;
    }

    void Scroll()
    {
        if (textTransforms is null) return;
        var finished = 0;
        for (var i = 0; i < textTransforms.Length; i++)
        {
            if (textTransforms[i].Live() is not { } place || textFieldText[i].Live() is not { } block) return;
            place.LocalPosition += new Vector3(0, scrollSpeed * Clock.Delta, 0);
            if (Bottom(block) <= _screenTop) continue;
            if (!ApplyText(i)) finished++;
            else if (textFieldText[(i + 1) % textFieldText.Length].Live() is not { } next) return;
            else place.LocalPosition = new Vector3(0, Math.Min(Bottom(next), -_screenTop), 0);
        }
        if (finished == textTransforms.Length) OnCompelete.Raise();
    }
}
