using KZ.Core.Loading;

namespace KZ.UI;

/// <summary>The framed picture of the selected stage, below its row. For a random stage, the pictures alternate.</summary>
public sealed class KZMiniaturaMapa : Component
{
    public const float Alto = 300, Separacion = 64;
    public const string ObjectName = "KZ Miniatura", FrameName = "Marco";

    const float Inset = 20, LeastHeight = 140, BottomMargin = 30, TurnSeconds = 1.4f, FitSeconds = 0.5f;

    readonly List<string> _random = [];
    RectArea _fila = null!;
    GameObject _raiz = null!;
    Image _foto = null!;
    bool _hayImagen;
    int _indice;
    double _proximo, _proximoAjuste;
    float _altoActual = Alto;

    static Colour Dorado => new(1, 0.78f, 0.09f);
    static Colour Borde => new(0.1f, 0.07f, 0.03f);

    /// <summary>
    /// Creates the picture beside a row, ignored by the parent's layout. Null unless row and parent are part of an interface.
    /// </summary>
    public static KZMiniaturaMapa? Crear(Transform row)
    {
        if (row is not RectArea { Parent: RectArea parent } area) return null;
        var thing = RectArea.Create(ObjectName, parent).GameObject;
        thing.Layer = row.GameObject.Layer;
        thing.Add<LayoutSize>().Ignored = true;
        var picture = thing.Add<KZMiniaturaMapa>();
        picture.Construir(area);
        return picture;
    }

    /// <summary>Creates a plain rectangle that fills its parent, with a margin.</summary>
    public static RectArea Capa(string name, RectArea parent, float margin, Colour colour)
    {
        var area = RectArea.Create(name, parent).Stretch(margin, margin, margin, margin);
        area.GameObject.Layer = parent.GameObject.Layer;
        area.GameObject.Add<Image>(image => (image.Colour, image.TakesHits) = (colour, false));
        return area;
    }

    /// <summary>Shows the picture of a stage. For "Random", it alternates between the stages of the list that have one.</summary>
    public void Mostrar(string? mapa, List<string>? stages)
    {
        _random.Clear();
        if (MenuHandlerMaps.IsRandom(mapa) && stages is not null)
        {
            _random.AddRange(stages.Where(static key => !MenuHandlerMaps.IsRandom(key) && KZPantallaCargaClasica.Miniatura(key) != null));
            _indice = 0;
            _proximo = Clock.RealNow + TurnSeconds;
            mapa = _random.FirstOrDefault();
        }
        Poner(mapa);
    }

    public void Poner(string? mapa)
    {
        var picture = string.IsNullOrEmpty(mapa) ? null : KZPantallaCargaClasica.Miniatura(mapa);
        _hayImagen = picture != null;
        if (!_hayImagen) return;
        _foto.Texture = picture;
        AjustarRecorte(picture);
    }

    /// <summary>Crops the picture to the frame. Its whole width stays visible.</summary>
    public void AjustarRecorte(Texture? texture)
    {
        if (texture == null) return;
        var room = Vector2.Max(Area!.Size - new Vector2(2 * Inset), Vector2.One);
        var ratio = Math.Clamp((float)texture.Width / texture.Height / (room.X / room.Y), 0, 1);
        _foto.TexturePart = new Rect(0, (1 - ratio) / 2, 1, ratio);
    }

    /// <summary>Makes the picture smaller on a low screen.</summary>
    public void AjustarAlto()
    {
        if (Clock.RealNow < _proximoAjuste || Area!.Canvas.Live()?.Root.Area.Live() is not { } canvas) return;
        _proximoAjuste = Clock.RealNow + FitSeconds;
        var height = Math.Clamp(canvas.PointToLocal(Transform.Position).Y - canvas.Rect.Y - BottomMargin, LeastHeight, Alto);
        if (MathF.Abs(height - _altoActual) <= 2) return;
        _altoActual = height;
        FollowRow();
    }

    protected override void OnLateFrame()
    {
        Layout.Settle();
        FollowRow();
        AjustarAlto();
        _raiz.SetActive(_hayImagen && _fila.GameObject.Active);
        if (_random.Count < 2 || Clock.RealNow < _proximo) return;
        _indice = (_indice + 1) % _random.Count;
        _proximo = Clock.RealNow + TurnSeconds;
        Poner(_random[_indice]);
    }

    void Construir(RectArea row)
    {
        _fila = row;
        Area!.Pivot = new Vector2(0.5f, 1);
        var frame = RectArea.Create(FrameName, Transform).Stretch();
        (_raiz = frame.GameObject).Layer = GameObject.Layer;
        Capa("Borde", frame, 0, Borde);
        Capa("Dorado", frame, 5, Dorado);
        Capa("Contorno", frame, 15, Borde);
        Capa("Interior", frame, 18, new Colour(0.13f, 0.1f, 0.06f));
        _foto = Capa("Foto", frame, Inset, Colour.White).Get<Image>()!;
        foreach (var corner in (Vector2[])[Vector2.Zero, Vector2.UnitX, Vector2.UnitY, Vector2.One])
            Capa("Remache", frame, 0, Borde).Pin(corner, new Vector2(0.5f), (Vector2.One - 2 * corner) * 10, new Vector2(14));
        _raiz.SetActive(false);
        FollowRow();
    }

    // The row moves when rows above it appear or disappear.
    void FollowRow()
    {
        var area = Area!;
        var row = _fila.Size;
        var (size, place) = (new Vector2(row.X > 10 ? row.X : 1000, _altoActual), _fila.AnchoredPosition - new Vector2(0, row.Y / 2 + Separacion));
        if (area.AnchorMin == _fila.AnchorMin && area.Size == size && Vector2.DistanceSquared(area.AnchoredPosition, place) < 0.01f) return;
        (area.AnchorMin, area.AnchorMax) = (_fila.AnchorMin, _fila.AnchorMax);
        (area.Size, area.AnchoredPosition) = (size, place);
        AjustarRecorte(_foto.Texture);
    }
}
