using KZ.Platform.Utils;
using KZ.Movil;
using KZ.UI;
using KZ.UI.Menu;
using KZ.UI.Utils;
using KZ.UI.Widgets;

namespace KZ.MobileControls;

/// <summary>
/// Adds two buttons to the settings on a phone, for the layout of the touch controls and for gamepads, and redirects the graphics button to
/// the phone's own panel. The menus have no code for this: every button named "Input" gets two copies of itself.
/// </summary>
public sealed class KZAccesoControlesTactiles : Component
{
    const string NombreBoton = "Touch Controls", NombreMandos = "KZ Controllers";

    /// <summary>The smallest distance between two buttons of a column that has no automatic layout.</summary>
    const float SeparacionMinima = 115;

    const float SecondsBetweenChecks = 0.75f;

    static readonly HashSet<int> _hechos = [];

    double _proxima;

    internal static void Reiniciar() => _hechos.Clear();

    // A page gets the buttons before it appears, so that none of them moves under a finger.
    protected override void OnEnabled() => BaseMenuScreen.Appears += Revisar;
    protected override void OnDisabled() => BaseMenuScreen.Appears -= Revisar;

    protected override void OnFrame()
    {
        if (Clock.RealNow < _proxima) return;
        _proxima = Clock.RealNow + SecondsBetweenChecks;
        if (MobileTouchControls.Instance != null) Revisar();
    }

    /// <summary>Adds the copies where they are missing, and translates the captions of existing ones.</summary>
    public static void Revisar()
    {
        // The loop reaches the copies too, since they are appended to the list.
        for (var i = 0; i < Control.All.Count; i++)
        {
            if (Control.All[i] is not Button button) continue;
            if (button.Name == "Graphics") KZPanelGraficosMovil.Enganchar(button);
            if (button.Name != "Input" || button.Area.Live()?.Parent is not RectArea parent) continue;
            var touch = KZIdioma.T("Controles tactiles", "Touch controls");
            var pads = KZVentanaMandos.TextoOpcion;
            if (!_hechos.Add(button.Id))
            {
                if (parent.Find(NombreBoton).Live() is { } first) Caption(first.GameObject, touch);
                if (parent.Find(NombreMandos).Live() is { } second) Caption(second.GameObject, pads);
                continue;
            }
            var editor = parent.Find(NombreBoton).Live()?.Get<Button>() ?? Clonar(button, NombreBoton, touch, TouchControlsLayoutEditor.Open);
            if (editor != null && parent.Find(NombreMandos) == null) Clonar(editor, NombreMandos, pads, KZVentanaMandos.AbrirManual);
        }
    }

    /// <summary>
    /// Inserts a copy of a button after it, with another caption and action. Returns null, with a warning, if that fails.
    /// </summary>
    public static Button? Clonar(Button template, string name, string caption, Action action)
    {
        try
        {
            var area = template.Area!;
            var parent = template.Area!.Parent!;
            var offset = new Vector2(0, -area.Size.Y);
            if (area.Index >= 1 && parent.GetChild(area.Index - 1) is RectArea before && area.AnchoredPosition - before.AnchoredPosition is var step
                && step.Length() > 1) offset = step;
            List<(RectArea Area, float Gap)> below = [];
            if (parent.GameObject.Get<LayoutLine>() == null && MathF.Abs(offset.X) < 1 && offset.Y < 0) below = Below(area);

            var copy = template.GameObject.Copy(parent);
            copy.Name = name;
            copy.SetActive(true);
            var own = (RectArea)copy.Transform;
            own.AnchoredPosition = area.AnchoredPosition + offset;
            own.Index = area.Index + 1;
            MakeRoom(below, own.AnchoredPosition.Y);

            Strip(copy);
            copy.GetInChildren<Label>(true)!.Wrap = false;
            Caption(copy, caption);
            var button = copy.Get<Button>()!;
            button.Clicked.RemoveAll();
            button.Clicked.Add(action);
            Link(template, button);
            Log.Info($"[MobileControls] Boton '{name}' anadido en {parent.Name}");
            return button;
        }
        catch (Exception error)
        {
            Log.Warning($"[MobileControls] No se pudo crear el boton '{name}': {error.Message}");
            return null;
        }
    }

    static void Caption(GameObject button, string caption)
    {
        var label = button.GetInChildren<Label>(true)!;
        if (label is LocalisedText text) text.ShowVerbatim(caption);
        else label.Text = caption;
    }

    /// <summary>The buttons below another one in its column, from top to bottom, each with its distance from the one above.</summary>
    static List<(RectArea Area, float Gap)> Below(RectArea area)
    {
        var at = area.AnchoredPosition;
        var found = new List<RectArea>();
        for (var i = 0; i < area.Parent!.ChildCount; i++)
            if (area.Parent.GetChild(i) is RectArea other && MathF.Abs(other.AnchoredPosition.X - at.X) < 1 && other.AnchoredPosition.Y < at.Y) found.Add(other);
        found.Sort(static (a, b) => b.AnchoredPosition.Y.CompareTo(a.AnchoredPosition.Y));
        return found.ConvertAll(other =>
        {
            var gap = Math.Max(at.Y - other.AnchoredPosition.Y, SeparacionMinima);
            at = other.AnchoredPosition;
            return (other, gap);
        });
    }

    static void MakeRoom(List<(RectArea Area, float Gap)> below, float from)
    {
        foreach (var (area, gap) in below)
        {
            var y = Math.Min(area.AnchoredPosition.Y, from - gap);
            area.AnchoredPosition = area.AnchoredPosition with { Y = y };
            if (area.GameObject.ActiveSelf) from = y;
        }
    }

    /// <summary>Removes components that would restore the original's caption, or deactivate the copy.</summary>
    static void Strip(GameObject copy)
    {
        foreach (var component in copy.GetAllInChildren<Component>(true))
            if (component is TextReplacer or TextBinding || component.GameObject == copy && component is DisabledIfPlatform or MainUserInteractOnly)
                component.Destroy();
    }

    /// <summary>Inserts the copy into the navigation between the original and the button below it.</summary>
    static void Link(Button template, Button copy)
    {
        if (template.GetInParents<RowLinks>() is { } rows)
        {
            copy.Navigation = new Navigation(NavigationMode.Automatic);
            rows.Link();
            return;
        }
        if (template.Navigation is not { Mode: NavigationMode.Explicit } links) return;
        copy.Navigation = links with { Up = template };
        template.Navigation = links with { Down = copy };
        if (links.Down.Live() is { Navigation.Mode: NavigationMode.Explicit } next && next.Navigation.Up == template) next.Navigation = next.Navigation with { Up = copy };
    }
}
