using Audio;
using KZ.Core;
using KZ.UI.Menu;

namespace KZ.Movil;

// Helpers that the phone's other windows use too: colours, the blur, texts and buttons.
public sealed partial class KZPanelGraficosMovil
{
    /// <summary>The least width and height that a fingertip can hit.</summary>
    const float FingertipSize = 80;

    const float BlurSeconds = 0.3f;

    /// <summary>The colour of values and buttons.</summary>
    public static Colour Amarillo => new(1, 0.75f, 0);

    /// <summary>The colour of the selected option.</summary>
    public static Colour Rosa => new(0.78f, 0.44f, 0.53f);

    public static Colour Naranja => new(0.78f, 0.33f, 0);

    /// <summary>The colour of labels and of running text.</summary>
    public static Colour Etiqueta => new(1, 1, 1, 0.95f);

    /// <summary>Blurs the game behind a window. During a pause the pause menu controls the blur, so it stays on.</summary>
    public static void Difuminar(bool on)
    {
        if (GlobalCamera.Current.Live() is not { } camera || !on && PauseManager.IsPaused) return;
        camera.SetBlur(on ? 1 : 0, BlurSeconds);
    }

    /// <summary>Creates an empty rectangle. Its position is relative to the centre of the parent.</summary>
    public static RectArea Rect(string name, Transform parent, Vector2 at = default, Vector2 size = default)
    {
        var area = RectArea.Create(name, parent).Pin(new(0.5f), new(0.5f), at, size);
        area.GameObject.Layer = Layers.Find("UI");
        return area;
    }

    /// <summary>Stretches a rectangle over its whole parent.</summary>
    public static RectArea Estirar(RectArea area) => area.Stretch();

    /// <summary>Creates a line of text that ignores the pointer.</summary>
    /// <param name="smallest">The smallest size to which the text may shrink to fit. Without it the size is fixed.</param>
    public static Label Texto(Transform parent, string text, float size, Vector2 at, Vector2 box, Colour colour, Align align = Align.Centre,
        float? smallest = null) =>
        Rect("Texto", parent, at, box).GameObject.Add<Label>(label =>
        {
            label.Style = new TextStyle { Size = size, Align = align, Wrap = false, Overflow = Overflow.Ellipsis };
            label.Markup = false;
            label.Text = text;
            label.Colour = colour;
            label.TakesHits = false;
            if (smallest is { } least) label.FitBetween(least, size);
        });

    /// <summary>Creates a text that is a button.</summary>
    public static KZTextoBoton BotonTexto(Transform parent, string text, float size, Vector2 at, Vector2 box, Action clicked)
    {
        var label = Texto(parent, text, size, at, box, Amarillo, smallest: size / 2);
        // Excluded from navigation, so that the keys go on steering the bruiser.
        label.GameObject.Add<Button>(static button => (button.Transition, button.Navigation) = (Transition.None, new(NavigationMode.None)))
            .Clicked.Add(clicked);
        label.GameObject.Add<UIButtonSFX>();
        label.GameObject.Add<HitBox>(area => area.Margin = Vector2.Max(new Vector2(FingertipSize) - box, Vector2.Zero) / 2);
        return MakePressable(label);
    }

    /// <summary>Makes a text change its look while it is pressed.</summary>
    public static KZTextoBoton MakePressable(Label label)
    {
        label.TakesHits = true;
        return label.GameObject.Add<KZTextoBoton>(button => (button.Texto, button.Normal) = (label, Amarillo));
    }
}
