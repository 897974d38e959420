/*
 * Builds, places and animates the summon bar. Construir runs once and leaves the bar hidden.
 * Opening it calls RehacerCeldas, which makes one cell per usable entry of the stage's list, and
 * then Colocar, which needs the width of those cells. From then on Animar moves _t towards 1 while
 * _abierta is set and back to 0 afterwards, and derives the bar's width and the opacities from it.
 * Closing only clears _abierta, so it is Animar that finally switches the bar off. A cell's tap
 * goes to Invocar with its index in _lista.
 */
using KZ.Data.Loading;
using KZ.MobileControls;
using KZ.Networking.Components.Server;
using static KZ.MobileControls.MobileTouchControls;
using static KZ.Movil.KZIconosInvocador;

namespace KZ.Movil;

// The bar with its cells, in the style of the touch controls.
partial class KZInvocadorMovil
{
    const float LadoBoton = 92, AnchoCelda = 86, AltoCelda = 108, Hueco = 6, Margen = 20, ButtonDistance = 14;

    /// <summary>
    /// The largest scale of the bar, which makes its names legible on a phone. It is smaller where there is too little room.
    /// </summary>
    const float MaxScale = 1.3f;

    static readonly Colour Relleno = new(1, 1, 1, 0.08f), RellenoPulsado = new(1, 1, 1, 0.3f);
    static readonly Colour RellenoXbox = new(0.04f, 0.04f, 0.04f, 0.6f), AmarilloXbox = KZEstilosTactiles.ColorXbox;

    // The name and icon of a template: those of the first row whose words all occur in the template's name.
    [KeptOnReset("never changes")]
    static readonly (string Words, string Spanish, string English, Icono Icon)[] Bots =
    [
        ("big", "Bot grande", "Large bot", Icono.BotGrande), ("tiny", "Bot pequeño", "Small bot", Icono.BotPequeno), ("", "Bot", "Bot", Icono.Bot),
    ];

    /// <summary>
    /// The order of rows matters: "large ball" has to come before "ball", which would match the
    /// same names. The last row matches any name, and its empty English text makes Describir show
    /// the template's own name.
    /// </summary>
    [KeptOnReset("never changes")]
    static readonly (string Words, string Spanish, string English, Icono Icon)[] Things =
    [
        ("push", "Empujar", "Push", Icono.Empujar), ("pull", "Atraer", "Pull", Icono.Atraer),
        ("large ball", "Pelota grande", "Large ball", Icono.PelotaGrande), ("ball", "Pelota", "Ball", Icono.Pelota),
        ("box", "Caja", "Crate", Icono.Caja), ("dumpster", "Contenedor", "Dumpster", Icono.Contenedor), ("confetti", "Confeti", "Confetti", Icono.Confeti),
        ("skittle", "Bolo", "Skittle", Icono.Bolo), ("cushion", "Cojín", "Cushion", Icono.Cojin), ("crayon", "Cera", "Crayon", Icono.Cera),
        ("ruler", "Regla", "Ruler", Icono.Regla), ("die", "Dado", "Die", Icono.Dado),
        ("pebblecart", "Pebblecart", "Pebblecart", Icono.Pebblecart), ("", "", "", Icono.Pebblecart),
    ];

    readonly List<ControlGroup> _celdas = [];
    ControlGroup _grupo = null!, _grupoBarra = null!;
    RectArea _raiz = null!, _barra = null!, _contenido = null!;
    Image _fondoBarra = null!, _bordeBarra = null!;
    KZToqueFuera _fuera = null!;
    (SpawnInfo[]?, Locale?, bool, int) builtFor;

    static bool EstiloXbox => MobileTouchControls.CurrentStyle == KZEstilosTactiles.Xbox;

    void Construir(RectArea canvas)
    {
        _raiz = canvas;
        _grupo = canvas.GameObject.Add<ControlGroup>();
        _grupo.Opacity = 0;
        _grupo.TakesHits = false;

        // A tap anywhere outside the bar closes it.
        _fuera = AddImage(Stretch(NewRect("Fuera", canvas)), Colour.Clear, takesHits: true).GameObject.Add<KZToqueFuera>();
        _fuera.alTocar = Cerrar;
        _fuera.GameObject.SetActive(false);

        var top = new Vector2(0.5f, 1);
        // The anchor, the middle of the canvas's upper edge, is the origin that ALocal converts
        // to. The width is left at 0 because Animar sets it.
        _barra = NewRect("Barra", canvas).Pin(top, top, new Vector2(0, -140), new Vector2(0, AltoCelda + 16));
        _grupoBarra = _barra.GameObject.Add<ControlGroup>();
        _fondoBarra = AddImage(_barra, Relleno, takesHits: true, MobileControlsSprites.Rounded);
        _barra.GameObject.Add<Clip>();
        _bordeBarra = AddImage(NewRect("Borde", _barra).Stretch(), Colour.White, takesHits: false, MobileControlsSprites.RoundedRing(3));
        _contenido = NewRect("Contenido", _barra).Pin(new Vector2(0.5f), new Vector2(0.5f), Vector2.Zero, new Vector2(0, AltoCelda));
        _barra.GameObject.SetActive(false);
    }

    /// <summary>Places the bar at the summon button: below it in the upper half of the screen, otherwise above it.</summary>
    void Colocar()
    {
        var scale = _raiz.Get<Canvas>()!.Scale;
        var screen = ScreenArea.Size;
        var anchor = new Rect(-60, -120, 120, 80);
        if (_boton != null && _boton.GameObject.Active) anchor = ALocal(Pantalla(_boton.Area!), scale);
        // y counts downwards from 0 as negative numbers here. On a screen 1080 pixels high at
        // scale 2 the middle is -270, so a button at -100 has the bar below it and one at -400
        // above.
        var hangs = anchor.Centre.Y > -screen.Y / scale / 2;
        var (left, right) = ((ScreenArea.Safe.X - screen.X / 2) / scale + Margen, (ScreenArea.Safe.Max.X - screen.X / 2) / scale - Margen);
        var width = _contenido.Size.X + Margen;
        // Ten cells make a width of 914 + 20 = 934. With 1100 units of room, the scale is 1100 /
        // 934, about 1.18, instead of 1.3.
        var size = Math.Min(MaxScale, (right - left) / width);
        _barra.LocalScale = new Vector3(size, size, 1);
        var half = Math.Min(width * size, right - left) / 2;
        var x = Math.Max(Math.Min(anchor.Centre.X, right - half), left + half);
        // The pivot is the edge next to the button, so the bar's scaling leaves that edge in
        // place.
        _barra.Pivot = new Vector2(0.5f, hangs ? 1 : 0);
        _barra.AnchoredPosition = new Vector2(x, hangs ? anchor.Y - ButtonDistance : anchor.Max.Y + ButtonDistance);
    }

    /// <summary>The rectangle of an area on the screen, in pixels.</summary>
    static Rect Pantalla(RectArea area)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        area.GetWorldCorners(corners);
        return new Rect(corners[0].AsVector2(), (corners[2] - corners[0]).AsVector2());
    }

    /// <summary>Converts a rectangle from pixels to the bar's coordinates, whose origin is the centre of the screen's upper edge.</summary>
    static Rect ALocal(Rect pantalla, float escala) =>
        new((pantalla.Min - new Vector2(ScreenArea.Size.X / 2, ScreenArea.Size.Y)) / escala, pantalla.Size / escala);

    void Animar()
    {
        // Stays true after closing until _t has run back to 0, so that the bar can shrink in view.
        // If summoning becomes unavailable, the canvas starts to fade immediately instead, taking
        // a fifth of a second.
        var visible = Disponible && (_abierta || _t > 0);
        _grupo.Opacity = Maths.MoveTowards(_grupo.Opacity, visible ? 1 : 0, 5 * Clock.RealDelta);
        _grupo.TakesHits = _grupo.Interactive = visible;
        if (!_barra.GameObject.Active) return;

        _t = Maths.MoveTowards(_t, _abierta ? 1 : 0, Clock.RealDelta / (_abierta ? 0.35f : 0.18f));
        // Opening starts fast and slows down, with 0.875 of the growth done at _t = 0.5; closing
        // follows the square, which is 0.25 at the same point.
        var eased = _abierta ? 1 - MathF.Pow(1 - _t, 3) : _t * _t;
        _barra.SizeDelta = _barra.SizeDelta with { X = Maths.Lerp(LadoBoton, _contenido.Size.X + Margen, eased) };
        _grupoBarra.Opacity = Math.Clamp(3 * eased, 0, 1);
        for (var i = 0; i < _celdas.Count; i++)
        {
            var cell = _celdas[i];
            // The cells appear one after another: cell 0 between _t = 0.25 and 0.5, cell 5 between
            // 0.55 and 0.8. When closing, Min keeps a cell that had not appeared yet from lighting
            // up.
            cell.Opacity = _abierta ? Math.Clamp((_t - 0.25f - 0.06f * i) * 4, 0, 1) : Math.Min(cell.Opacity, 1.5f * eased);
            var size = 0.7f + 0.3f * cell.Opacity;
            cell.Transform.LocalScale = new Vector3(size, size, 1);
        }
        if (!_abierta && _t <= 0) _barra.GameObject.SetActive(false);
    }

    /// <summary>Creates the cells again if stage, language or style have changed.</summary>
    void RehacerCeldas()
    {
        _lista = KZServerItemSpawner.Invocables;
        var xbox = EstiloXbox;
        var colour = ColorDelBoton(xbox);
        // The list is compared by reference, so a new array counts as a change but an edit inside
        // the same array doesn't. The colour is included because the button's can be different
        // even in the same style.
        var now = (_lista, Languages.Selected, xbox, KZIconosTactiles.Empaquetar(colour));
        if (now == builtFor && _celdas.Count > 0) return;
        builtFor = now;

        _fondoBarra.Colour = xbox ? new Colour(0.03f, 0.03f, 0.03f, 0.55f) : new Colour(1, 1, 1, 0.06f);
        _bordeBarra.Sprite = MobileControlsSprites.RoundedRing(xbox ? 4 : 3);
        _bordeBarra.Colour = colour.WithAlpha(xbox ? 1 : 0.55f);
        foreach (var cell in _celdas) cell.GameObject.Destroy();
        _celdas.Clear();
        if (_lista is null) return;
        // Entries without an item get no cell, yet id stays the index in the full list, since
        // Invocar sends that number to the server.
        for (var id = 0; id < _lista.Length; id++)
            if (_lista[id].Item != null) _celdas.Add(AddCell(id, colour, xbox));
        _contenido.SizeDelta = new Vector2(Math.Max(_celdas.Count * (AnchoCelda + Hueco) - Hueco, 0), AltoCelda);
    }

    ControlGroup AddCell(int id, Colour colour, bool xbox)
    {
        Describir(_lista![id], out var name, out var icon);
        // The caller adds the cell only after this method returns, so the count is still this
        // cell's place.
        var place = _celdas.Count;
        var (middle, top, bottom) = (new Vector2(0.5f), new Vector2(0.5f, 1), new Vector2(0.5f, 0));
        var cell = NewRect("Celda " + id, _contenido).Pin(new Vector2(0, 0.5f), middle,
            new Vector2(place * (AnchoCelda + Hueco) + AnchoCelda / 2, 0), new Vector2(AnchoCelda, AltoCelda));
        var (fill, pressed) = xbox ? (RellenoXbox, colour.WithAlpha(0.35f)) : (Relleno, RellenoPulsado);
        var plate = AddImage(cell, fill, takesHits: true, MobileControlsSprites.Rounded);
        AddImage(NewRect("Borde", cell).Stretch(), colour.WithAlpha(xbox ? 1 : 0.7f), takesHits: false, MobileControlsSprites.RoundedRing(xbox ? 3 : 2));

        // The first ten cells are labelled 1 to 9 and then 0, as (9 + 1) % 10 = 0; later ones stay
        // blank.
        AddText(NewRect("Tecla", cell).Pin(Vector2.UnitY, Vector2.UnitY, new Vector2(13, -8), new Vector2(24, 22)),
            place < 10 ? $"{(place + 1) % 10}" : "", 16, colour.WithAlpha(0.6f), Align.TopLeft, bold: true);
        var picture = AddImage(NewRect("Icono", cell).Pin(top, top, new Vector2(0, -14), new Vector2(50)), colour, takesHits: false);
        picture.Sprite = KZIconosInvocador.Obtener(icon);
        picture.KeepAspect = true;
        var caption = AddText(NewRect("Nombre", cell).Pin(bottom, bottom, new Vector2(0, 6), new Vector2(78, 36)), name, 17, colour, bold: true);
        // Two words stand on two lines; a single word shrinks and is never broken.
        caption.Style = caption.Style with { LineSpacing = 0.82f, Wrap = name.Contains(' ') };
        caption.FitBetween(11, 17);

        cell.GameObject.Add<KZToqueFuera>().alPulsar = () => Invocar(id);
        cell.GameObject.Add<KZRespuestaBoton>().Configurar(plate, fill, pressed);
        return cell.GameObject.Add<ControlGroup>(static group => group.Opacity = 0);
    }

    /// <summary>
    /// Without a live button, the style's default is used. Alpha is forced to 1, and callers set
    /// the opacity of each part themselves.
    /// </summary>
    Colour ColorDelBoton(bool xbox) =>
        (_boton.Live() is not { } button ? xbox ? AmarilloXbox : Colour.White : xbox ? button.colorXbox : button.borderColor).WithAlpha(1);

    /// <summary>The name and icon of an entry, from the name of its template.</summary>
    static void Describir(SpawnInfo info, out string nombre, out Icono icono)
    {
        var name = info.Item!.Name;
        // Splitting an empty text gives one empty word, which any name contains, so the last row
        // of either table guarantees a match.
        var thing = Array.Find(info.Type == SpawnType.Actor ? Bots : Things,
            row => row.Words.Split(' ').All(word => name.Contains(word, StringComparison.OrdinalIgnoreCase)));
        icono = thing.Icon;
        nombre = thing.English == "" ? name.Replace("_0", "") : KZIdioma.T(thing.Spanish, thing.English);
    }
}
