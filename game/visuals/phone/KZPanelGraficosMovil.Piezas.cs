using Audio;
using KZ.Core;
using KZ.UI.Menu;

namespace KZ.Movil;

// What the other windows of the phone use too: colours, the blur, texts and buttons.
public sealed partial class KZPanelGraficosMovil
{
    /// <summary>What a fingertip needs in each direction.</summary>
    const float Yema = 80;

    const float SegundosDifuminar = 0.3f;

    /// <summary>The colour of values and buttons.</summary>
    public static Colour Amarillo => new(1, 0.75f, 0);

    /// <summary>A button whose choice holds.</summary>
    public static Colour Rosa => new(0.78f, 0.44f, 0.53f);

    public static Colour Naranja => new(0.78f, 0.33f, 0);

    /// <summary>The colour of labels and of running text.</summary>
    public static Colour Etiqueta => new(1, 1, 1, 0.95f);

    /// <summary>Blurs the game behind a window. During a pause the blur is the pause's, and stays.</summary>
    public static void Difuminar(bool on)
    {
        if (GlobalCamera.Current.Live() is not { } camera || !on && PauseManager.IsPaused) return;
        camera.SetBlur(on ? 1 : 0, SegundosDifuminar);
    }

    /// <summary>An empty rectangle; its place counts from the middle of the parent.</summary>
    public static RectArea Rect(string name, Transform parent, Vector2 at = default, Vector2 size = default)
    {
        var area = RectArea.Create(name, parent).Pin(new(0.5f), new(0.5f), at, size);
        area.GameObject.Layer = Layers.Find("UI");
        return area;
    }

    /// <summary>Lets a rectangle cover its parent.</summary>
    public static RectArea Estirar(RectArea area) => area.Stretch();

    /// <summary>A line of text that no pointer hits.</summary>
    /// <param name="smallest">The size down to which it shrinks to fit; it keeps its size unless given.</param>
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

    /// <summary>A text that is its own button.</summary>
    public static KZTextoBoton BotonTexto(Transform parent, string text, float size, Vector2 at, Vector2 box, Action clicked)
    {
        var label = Texto(parent, text, size, at, box, Amarillo, smallest: size / 2);
        // Never selected, so the keys stay the bruiser's.
        label.GameObject.Add<Button>(static button => (button.Transition, button.Navigation) = (Transition.None, new(NavigationMode.None)))
            .Clicked.Add(clicked);
        label.GameObject.Add<UIButtonSFX>();
        label.GameObject.Add<HitBox>(area => area.Margin = Vector2.Max(new Vector2(Yema) - box, Vector2.Zero) / 2);
        return Pulsable(label);
    }

    /// <summary>Lets a text show that it is held.</summary>
    public static KZTextoBoton Pulsable(Label label)
    {
        label.TakesHits = true;
        return label.GameObject.Add<KZTextoBoton>(button => (button.Texto, button.Normal) = (label, Amarillo));
    }
}
