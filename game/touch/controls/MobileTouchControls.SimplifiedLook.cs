/*
 * Dresses the simplified mode's buttons and their stick zone in one of two looks, and shows how
 * far a hold has come. In the toy look one composed picture carries the icons, and the separate
 * icon layers are switched off; in the other look those layers are drawn over a plain circle. Each
 * button's layers are kept in a dictionary, so styling again updates them instead of adding more.
 * Styling also creates the progress ring, which the gesture code then drives through
 * ProgresoMantener.
 */
namespace KZ.MobileControls;

// Draws the simplified mode's buttons: icons for tap and hold, and a ring that shows the progress of a hold.
public sealed partial class MobileTouchControls
{
    /// <summary>The border of a button in the toy gamepad's style, as a share of its diameter.</summary>
    public float grosorAroXbox = 0.047f;

    /// <summary>
    /// Gains an entry when a button is first styled. Until then ProgresoMantener has no ring to set
    /// and does nothing.
    /// </summary>
    readonly Dictionary<TouchActionButton, VisualSimple> _visuales = [];
    Image? _iconoZona;

    static Colour XboxNegro => Colour.Black;

    /// <summary>
    /// The image layers of one button, with the sizes for which its ring sprites were last made.
    /// The sizes start at -1, which no real diameter equals, so the first styling makes the
    /// sprites.
    /// </summary>
    sealed class VisualSimple
    {
        public Image? icono, insignia, iconoMantener, progreso, aroXbox;
        public float diametroProgreso = -1, diametroAroXbox = -1, grosorAroXbox = -1;
    }

    /// <summary>
    /// Can be repeated after a change of style: the zone's icon is created once, while sprites and
    /// colours are set anew on each call.
    /// </summary>
    public void AplicarEstiloSimplificados()
    {
        var toy = controlStyle == KZEstilosTactiles.Xbox;
        EstiloBotonSimple(simpleSaltar, KZIconosTactiles.Salto, toy ? KZIconosTactiles.Tumbado : KZIconosTactiles.Patada, toy);
        EstiloBotonSimple(simpleManos, KZIconosTactiles.Puno, KZIconosTactiles.Agarrar, toy);
        EstiloBotonSimple(simpleGolpe, toy ? KZIconosTactiles.PatadaPie : KZIconosTactiles.Patada,
            toy ? KZIconosTactiles.CabezazoImpacto : KZIconosTactiles.Cabezazo, toy);
        if (simpleStickZone == null) return;
        if (_iconoZona == null)
        {
            _iconoZona = MobileControlsSprites.EnsureChildImage(simpleStickZone.Transform, "Move Icon", simpleStickZone.Transform.ChildCount);
            // Hangs the icon from the middle of the zone's top edge, 22 units below it.
            Place(_iconoZona.Area!, new(0.5f, 1), new(0.5f, 1), new(0, -22), new(84));
            _iconoZona.KeepAspect = true;
        }
        _iconoZona.Sprite = KZIconosTactiles.Mover;
        _iconoZona.Colour = simpleStickZone.zoneColor.WithAlpha(0.55f);
    }

    /// <summary>
    /// With no hold icon, the tap icon is centred and the badge is not created.
    /// </summary>
    public void EstiloBotonSimple(TouchActionButton? button, Sprite tap, Sprite? hold, bool toy)
    {
        if (button == null) return;
        if (!_visuales.TryGetValue(button, out var look)) _visuales[button] = look = new VisualSimple();
        var tint = button.colorXbox.WithAlpha(1);
        var diameter = button.Area!.Size.X;
        button.letter = "";
        button.caption = "";
        button.showRing = !toy;
        // The toy picture already contains both icons, the tint and the border, which is why the
        // icon and badge layers are turned off below.
        button.backgroundSprite = toy ? KZIconosTactiles.BotonXbox(tap, hold, tint, button.bordeXbox, grosorAroXbox) : circleSprite;
        (button.fillColor, button.pressedFillColor) = toy ? (Colour.White, new Colour(0.75f, 0.75f, 0.75f)) : (new(1, 1, 1, 0), new(1, 1, 1, 0.15f));

        look.aroXbox = Layer(look.aroXbox, button.Transform, "Xbox Ring");
        if (diameter != look.diametroAroXbox || grosorAroXbox != look.grosorAroXbox)
        {
            (look.diametroAroXbox, look.grosorAroXbox) = (diameter, grosorAroXbox);
            // The border scales with the button but is at least 5 thick: a diameter of 230 gives
            // 10.81, while 100 would give 4.7 and is raised to 5.
            look.aroXbox.Sprite = MobileControlsSprites.CircleRing(Math.Max(diameter * grosorAroXbox, 5), diameter);
        }
        look.aroXbox.Colour = button.bordeXbox.WithAlpha(1);
        // The button's own picture has a border.
        look.aroXbox.Enabled = false;

        look.icono = Layer(look.icono, button.Transform, "Simple Icon");
        // Beside a badge the tap icon moves up and left, leaving the lower right corner to the
        // badge. The two still overlap slightly, between 0.6 and 0.75 across and 0.26 and 0.4 up.
        if (hold != null) Colocar(look.icono.Area!, new(0.17f, 0.26f), new(0.75f, 0.84f));
        else Colocar(look.icono.Area!, new(0.2f), new(0.8f));
        look.icono.Sprite = tap;
        look.icono.KeepAspect = true;
        look.icono.Colour = toy ? XboxNegro : Colour.White;
        look.icono.Enabled = !toy;

        if (hold != null)
        {
            look.insignia = Layer(look.insignia, button.Transform, "Hold Badge");
            Colocar(look.insignia.Area!, new(0.6f, 0.02f), new(0.98f, 0.4f));
            look.insignia.Sprite = MobileControlsSprites.Circle;
            look.insignia.Colour = toy ? XboxNegro : new Colour(0, 0, 0, 0.6f);
            look.iconoMantener = Layer(look.iconoMantener, look.insignia.Transform, "Hold Icon");
            Colocar(look.iconoMantener.Area!, new(0.2f), new(0.8f));
            look.iconoMantener.Sprite = hold;
            look.iconoMantener.KeepAspect = true;
            look.iconoMantener.Colour = toy ? tint : Colour.White;
            // The hold icon is a child of the badge, so this switches both.
            look.insignia.GameObject.SetActive(!toy);
        }

        if (look.progreso == null)
        {
            // Starts empty and disabled, and restyling leaves the amount alone, so a hold in
            // progress keeps its ring.
            look.progreso = Layer(null, button.Transform, "Hold Progress");
            look.progreso.Fill = ImageFill.Clockwise;
            look.progreso.Area!.Stretch(-10, -10, -10, -10);
            look.progreso.Amount = 0;
            look.progreso.Enabled = false;
        }
        // The 20 matches the 10 units by which the ring reaches past the button on each side: a
        // button of 230 needs a ring of 250. Change both together.
        if (diameter + 20 != look.diametroProgreso)
        {
            look.diametroProgreso = diameter + 20;
            look.progreso.Sprite = MobileControlsSprites.CircleRing(9, look.diametroProgreso);
        }
        look.progreso.Colour = toy ? tint : Colour.Lerp(button.accentColor, Colour.White, 0.35f).WithAlpha(1);

        static Image Layer(Image? known, Transform parent, string name) =>
            known != null ? known : MobileControlsSprites.EnsureChildImage(parent, name, parent.ChildCount);
    }

    /// <summary>Sets the progress ring of a button, which is visible above 0 only.</summary>
    public void ProgresoMantener(TouchActionButton? button, float progress)
    {
        if (button == null || !_visuales.TryGetValue(button, out var look) || look.progreso == null) return;
        // Disabling at 0 also covers a tiny remaining amount that the comparison below treats as
        // equal and leaves unwritten.
        look.progreso.Enabled = progress > 0;
        if (!AlmostEqual(look.progreso.Amount, progress)) look.progreso.Amount = progress;
    }

    /// <summary>
    /// Places an area by shares of its parent, with zero offsets, so layers follow the button's
    /// size without being placed again.
    /// </summary>
    static void Colocar(RectArea area, Vector2 least, Vector2 most)
    {
        area.Stretch();
        (area.AnchorMin, area.AnchorMax) = (least, most);
        area.OffsetMin = area.OffsetMax = Vector2.Zero;
    }
}
