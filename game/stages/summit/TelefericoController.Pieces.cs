/*
 * Turns what hangs under the car into kinematic bodies with remembered offsets, so that the whole
 * car can be moved as one position and one tilt. Iniciar searches the hierarchy once and must run
 * before the lists are of use; AplicarCristales calls it itself. MovePieces then places the pieces
 * through PlaceOf, from the _posicion, _rotacion and _pivoteGiro that the rest of the class
 * updates. A piece that has broken off stays in _partes but is skipped.
 */
using KZ.Networking.Utils.Spawn;

namespace KZ.Stages.Summit;

// Parts of the car: its pieces, bounding box, enemy spawn points and glass.
partial class TelefericoController
{
    /// <summary>
    /// Panes that AplicarCristales itself has switched off, as opposed to those that went inactive
    /// in another way.
    /// </summary>
    readonly HashSet<GameObject> _cristalesOcultados = [];
    Part[] _partes = [];
    List<KZSpawnPoint> _puntosEnemigos = [];
    List<GameObject> _cristales = [];
    /// <summary>
    /// _cristalesActivadosAlInicio turns true with the first call that shows the glass.
    /// _cristalesMostrados starts true, so EscribirEstado reports the glass as shown until it is
    /// first hidden.
    /// </summary>
    bool _iniciado, _cristalesActivadosAlInicio, _cristalesMostrados = true;

    /// <summary>Bounding box of all solid colliders, relative to the car's position.</summary>
    Bounds _caja;

    /// <summary>A piece with its offset and rotation relative to the level car.</summary>
    sealed record Part(Body Body, Vector3 Offset, Quaternion Turn)
    {
        public bool IsLoose { get; set; }
        public bool Rides => Body != null && !IsLoose;
    }

    public int NumeroPiezas => _partes.Length;
    public IReadOnlyList<KZSpawnPoint> PuntosEnemigos => _puntosEnemigos;
    public IReadOnlyList<GameObject> Cristales => _cristales;
    public int CristalesVisibles => _cristales.Count(static pane => pane != null && pane.Active);

    /// <summary>
    /// Stays true for a piece that has broken off.
    /// </summary>
    public bool EsPieza(Body? body) => PartOf(body) is not null;

    /// <summary>Finds all parts of the car. Only the first call has an effect.</summary>
    public void Iniciar()
    {
        if (_iniciado) return;
        _iniciado = true;
        // Comes first, because the offsets, the box, the enemy points and the supports are all
        // measured from _posicion. GivePivot must precede FindPieces, as it changes the hierarchy
        // that is searched there.
        _posicion = Transform.Position;
        GetAllInChildren<Fracture>(inactive: true).ForEach(GivePivot);
        _partes = [.. FindPieces().Select(Mount)];
        _caja = MeasureBox();
        _puntosEnemigos = FindEnemyPoints();
        _cristales = [.. GetAllInChildren<Renderer>(inactive: true).Where(IsGlass).Select(static pane => pane.GameObject).Distinct()];
        FindSupports();
    }

    /// <summary>Shows or hides the panes. A pane that has shattered meanwhile stays hidden.</summary>
    public void AplicarCristales(bool mostrar)
    {
        Iniciar();
        _cristalesMostrados = mostrar;
        foreach (var pane in _cristales)
        {
            if (pane == null) continue;
            // The first showing activates every pane, later ones only those hidden here. With
            // three panes, of which one shatters and goes inactive, hiding records two and showing
            // brings back two. Remove stands first so that the set is emptied on the first showing
            // as well; a leftover entry could later revive a shattered pane.
            if (mostrar && (_cristalesOcultados.Remove(pane) || !_cristalesActivadosAlInicio)) pane.SetActive(true);
            else if (!mostrar && pane.ActiveSelf)
            {
                pane.SetActive(false);
                _cristalesOcultados.Add(pane);
            }
        }
        // Set after the loop, so that all panes of the first showing still see it false.
        _cristalesActivadosAlInicio |= mostrar;
    }

    static bool IsGlass(Renderer renderer) => renderer.Get<Fracture>() != null
        || renderer.SharedMaterial != null && renderer.SharedMaterial.Name.Contains("glass", StringComparison.OrdinalIgnoreCase);

    /// <summary>Puts a breakable pane at the origin of a new parent, as <see cref="Fracture"/> needs it.</summary>
    static void GivePivot(Fracture glass)
    {
        var pane = glass.Transform;
        // The length is squared, so a pane within 0.0001 of its parent's origin stays where it is.
        if (pane.Parent == null || pane.LocalPosition.LengthSquared() < 1e-8f) return;
        var pivot = new GameObject(glass.Name + " (soporte)", pane.Parent).Transform;
        pivot.SetPose(pane.Position, Quaternion.Identity);
        pane.SetParent(pivot);
    }

    /// <summary>
    /// Takes the topmost bodies under each child, or gives the child one if it has none. A body
    /// nested in another is no piece of its own. Colliders still without a body above them, such as
    /// one beside two sibling bodies, then get their own, or they would stay behind when the car
    /// moves.
    /// </summary>
    List<Body> FindPieces()
    {
        var pieces = new List<Body>();
        foreach (var child in Enumerable.Range(0, Transform.ChildCount).Select(Transform.GetChild).Where(child => !IsMark(child)))
        {
            var topmost = child.GetAllInChildren<Body>(inactive: true).FindAll(body => !HasBody(body.Transform.Parent));
            pieces.AddRange(topmost.Count > 0 ? topmost : [child.GameObject.Add<Body>()]);
        }
        foreach (var collider in GetAllInChildren<Collider>(inactive: true))
            if (collider.Transform != Transform && !IsMark(collider.Transform) && !HasBody(collider.Transform))
                pieces.Add(collider.GameObject.Add<Body>());
        return pieces;

        bool IsMark(Transform thing) => thing == puntoSuperior || thing == puntoInferior || thing == puntoDeEncuentro;

        // The search upwards ends at the car, so a body on the car itself does not count.
        bool HasBody(Transform? thing) => thing != null && thing != Transform && (thing.Get<Body>() != null || HasBody(thing.Parent));
    }

    Part Mount(Body body)
    {
        body.Kinematic = true;
        body.UsesGravity = false;
        body.Frozen = default;
        body.Smoothed = interpolar;
        foreach (var record in marcarComoPlataformaMovil ? body.GetAllInChildren<InteractableObject>(inactive: true) : [])
        {
            record.movingPlatform = true;
            record.childInteractableObjectData.ForEach(static child => child.movingPlatform = true);
        }
        // The world rotation serves as the piece's turn, because _rotacion is the identity while
        // the car is level.
        return new Part(body, body.Transform.Position - _posicion, body.Transform.Rotation);
    }

    /// <summary>
    /// Two opposite corners of each collider's box are enough to enclose it. Without solid
    /// colliders the box is the default one.
    /// </summary>
    Bounds MeasureBox()
    {
        Vector3[] corners =
        [
            .. _partes.SelectMany(static part => part.Body.GetAllInChildren<Collider>()).Where(static collider => !collider.Trigger)
                .SelectMany(collider => new[] { collider.Bounds.Min - _posicion, collider.Bounds.Max - _posicion }),
        ];
        return corners.Length > 0 ? Bounds.Around(corners) : default;
    }

    /// <summary>
    /// One valid entry in puntosEnemigos is enough for the list to be used alone. Otherwise the
    /// car's own spawn points lower than _posicion are taken.
    /// </summary>
    List<KZSpawnPoint> FindEnemyPoints() =>
        puntosEnemigos.FindAll(point => point != null && point.Transform.IsBelow(Transform)) is [_, ..] listed
            ? listed
            : GetAllInChildren<KZSpawnPoint>(inactive: true).FindAll(point => point.Transform.Position.Y < _posicion.Y);

    Part? PartOf(Body? body) => body == null ? null : Array.Find(_partes, part => part.Body == body);

    /// <summary>
    /// Rotates the piece about the pivot. With offset (0, -2, 0), pivot (0, 1, 0) and a quarter
    /// turn about Z, the arm (0, -3, 0) becomes (3, 0, 0), and the piece lands at _posicion + (3,
    /// 1, 0). Without a tilt the pivot cancels out.
    /// </summary>
    Vector3 PlaceOf(Part part) => _posicion + _pivoteGiro + Vector3.Transform(part.Offset - _pivoteGiro, _rotacion);

    void MovePieces(bool turning)
    {
        foreach (var part in _partes)
        {
            if (!part.Rides) continue;
            if (!part.Body.GameObject.Active)
            {
                // Inactive pieces, such as hidden glass, get their pose directly, so they are in
                // place when shown again.
                part.Body.Transform.SetPose(PlaceOf(part), _rotacion * part.Turn);
                continue;
            }
            part.Body.MoveTo(PlaceOf(part));
            if (turning) part.Body.TurnTo(_rotacion * part.Turn);
        }
    }
}
