namespace KZ.Game;

// The sliding doors: an open one stops nobody, even while its leaves still move.
partial class KZVentsOleadas
{
    /// <summary>The name of the collider that bars a doorway.</summary>
    public const string BlockerName = "ActorBlocker";

    /// <summary>Metres from the middle line beyond which a leaf is out of the way.</summary>
    const float OpenBeyond = 1.05f;

    readonly List<OnTriggerStayApplyForce> _puertas = [];
    readonly List<Collider> _bloqueos = [], leafColliders = [];

    /// <summary>Forces the doors open on the side -1 or 1, or with 0 on both.</summary>
    public void AbrirPuertas(int side, float seconds)
    {
        foreach (var door in _puertas)
            if (door != null && (side == 0 || SideOf(door.Transform.Position) == Math.Sign(side))) door.KZForzarAbrir(seconds);
    }

    /// <summary>Opens the doors before a wave is announced.</summary>
    public IEnumerator<Wait> AbrirPuertasRonda(int ronda)
    {
        AbrirPuertas(0, 3.5f);
        yield return 0.8f;
    }

    void BuscarPuertas() => _puertas.AddRange(Find.All<OnTriggerStayApplyForce>(inactive: true)
        .FindAll(door => door.Transform.Parent.Live()?.Name == OnTriggerStayApplyForce.SlidingDoor && !_puertas.Contains(door)));

    void BuscarBloqueos() => _bloqueos.AddRange(Find.All<Collider>(inactive: true).FindAll(collider =>
        collider.Name == BlockerName && Vector3.Abs(collider.Bounds.Centre) is { X: > 9.5f and < 11.5f, Z: < 2 }
        && !_bloqueos.Contains(collider)));

    bool LadoAbierto(int side)
    {
        foreach (var door in _puertas)
            if (door != null && door.KZAbierta && SideOf(door.Transform.Position) == side) return true;
        return false;
    }

    void ActualizarColisionPuertas()
    {
        if (_bloqueos.Count <= 1) BuscarBloqueos();
        foreach (var blocker in _bloqueos)
            if (blocker != null) blocker.Enabled = !LadoAbierto(SideOf(blocker.Transform.Position));
        foreach (var door in _puertas)
            if (door != null && door.KZHoja != null)
                SetSolid(door.KZHoja, !door.KZAbierta && MathF.Abs(door.KZHoja.Position.Z) <= OpenBeyond);
    }

    void SetSolid(Body? leaf, bool solid, bool triggersToo = false)
    {
        if (leaf == null) return;
        leafColliders.Clear();
        leaf.GameObject.GetAllInChildren(leafColliders, inactive: true);
        foreach (var collider in leafColliders)
            if (triggersToo || !collider.Trigger) collider.Enabled = solid;
    }
}
