/*
 * Measures the frame rate and shows it, with the frame time, render scale and thermal level, in an
 * overlay that is kept across scenes. Mostrar builds the overlay the first time it is asked to
 * show it; after that it only switches the same object on and off. While it is on, OnFrame counts
 * frames and, about twice a second, has Leer turn the count into coloured text.
 */
using System.Globalization;
using KZ.Canal;
using KZ.UI;
using static KZ.Movil.KZPanelGraficosMovil;

namespace KZ.Movil;

/// <summary>The frame-rate counter in a corner, with the render scale and the level of thermal throttling.</summary>
public sealed class KZContadorFps : Component
{
    const float UpdateInterval = 0.5f;

    static KZContadorFps? _instancia;

    Label _texto = null!;
    int _frames;
    double _tiempo;

    public static void Mostrar(bool mostrar)
    {
        if (mostrar && _instancia == null)
        {
            var made = RectArea.Create("KZ Contador FPS").GameObject;
            made.KeepAcrossScenes();
            _instancia = made.Add<KZContadorFps>();
            // Has to run before the first OnFrame that updates the text, since it creates the
            // label in _texto.
            _instancia.Construir();
        }
        _instancia.Live()?.GameObject.SetActive(mostrar);
    }

    protected override void OnFrame()
    {
        _frames++;
        _tiempo += Clock.RealDelta;
        if (_tiempo < UpdateInterval) return;
        // By now at least one frame and half a second have been counted, so Leer never divides by
        // zero.
        _texto.Text = Leer(_frames, _tiempo);
        _frames = 0;
        _tiempo = 0;
    }

    internal static void ResetStatics() => _instancia = null;

    static string Leer(int frames, double time)
    {
        var fps = frames / time;
        var target = Application.FrameCap < 1 ? 60 : Application.FrameCap;
        // With a cap of 30, 14 frames in 0.5 s give 28 FPS, which is above 0.9 * 30 = 27 and so
        // green. From 18 the text is yellow, and below that red.
        var colour = fps >= 0.9 * target ? "#5CFF6A" : fps >= 0.6 * target ? "#FFD84A" : "#FF5A4A";
        var heat = KZCalidadMovil.BajadaTermica is > 0 and var step ? $"  <color=#FF9A3C>{KZIdioma.T("CALOR", "HOT")} {step}</color>" : "";
        return string.Create(CultureInfo.InvariantCulture,
            $"<color={colour}><b>{Math.Round(fps)} FPS</b></color> <size=70%>{time * 1000 / frames:F1} ms</size>\n")
            + $"<size=65%>{MathF.Round(PictureSettings.RenderScale * 100)}%{heat}</size>";
    }

    void Construir()
    {
        GameObject.Add<CanvasScaler>();
        GameObject.Add<Canvas>(static canvas => canvas.SortingOrder = SortingOrders.FrameCounter);
        var safe = Estirar(Rect("Zona", Transform));
        safe.GameObject.Add<KZZonaSeguraCanal>();
        var fondo = Rect("Fondo", safe).Pin(Vector2.Zero, Vector2.Zero, new(12, 12), new(250, 74));
        fondo.GameObject.Add<Image>(static image => (image.Colour, image.TakesHits) = (Colour.Black.WithAlpha(0.5f), false));
        _texto = Estirar(Rect("Texto", fondo)).GameObject.Add<Label>(static label =>
        {
            label.Style = new TextStyle { Size = 26, Align = Align.Left, LineSpacing = 0.9f, Wrap = false };
            label.Text = "-- FPS";
            label.TakesHits = false;
        });
        (_texto.Area!.OffsetMin, _texto.Area.OffsetMax) = (new(10, 4), new(-10, -4));
    }
}
