using Voriz;

namespace KZ.DebugTools;

// The sleeping bot that is the target of the strikes.
partial class KZPruebaEscudo
{
    Actor? _blanco;

    bool BlancoUtil => _blanco != null && _blanco.bodyHandeler != null && !_blanco.IsLimp && _jugador != null
        && MathF.Abs(Pecho(_blanco).Y - Chest.Position.Y) < 3;

    /// <summary>The target. When it no longer exists, the test is aborted.</summary>
    Actor? Target()
    {
        if (_blanco == null) Abort("blanco", "el bot ya no existe");
        return _blanco;
    }

    void ColocarBlanco(Vector3 direccion, float distancia)
    {
        if (Target().Live() is not { } target) return;
        PlaceBeside(target, direccion, distancia);
        target.statusHandeler.health = target.statusHandeler.maxHealth;
    }

    IEnumerator<Wait> NuevoBlanco()
    {
        var before = _dm.AIActors.Count;
        _dm.SpawnAI(1);
        yield return Within(15, Spawned);
        _blanco = Spawned() ? _dm.AIActors[^1] : null;
        if (_blanco == null) yield break;
        yield return 2;
        if (_blanco.Live()?.controlHandeler is not ControlHandeler_Computer driver) yield break;
        var anchor = new GameObject("KZ Ancla blanco").Transform;
        driver.dormida = true;
        _blanco!.targetingHandeler.TargetOverride = anchor;
        // Runs on the bot itself, so that it stays in place after the test.
        _blanco.Run(SeguirAncla(anchor, _blanco));

        bool Spawned() => _dm.AIActors.Count > before && _dm.AIActors[^1].Live()?.bodyHandeler != null;
    }

    static IEnumerator<Wait> SeguirAncla(Transform ancla, Actor blanco)
    {
        try
        {
            while (ancla != null && blanco != null && blanco.bodyHandeler != null)
            {
                ancla.Position = blanco.bodyHandeler.Ball.Position;
                yield return Wait.NextFrame;
            }
        }
        finally
        {
            ancla.Live()?.GameObject.Destroy();
        }
    }

    /// <summary>Puts the player back to the start, and a target out of its way.</summary>
    IEnumerator<Wait> Recolocar()
    {
        Soltar();
        if (_jugador == null || _jugador.bodyHandeler == null) yield break;
        Mover(_jugador, _origen - Chest.Position);
        if (!BlancoUtil)
        {
            if (_blanco != null) _dm.RemoveAI(_blanco);
            yield return Wait.For(NuevoBlanco());
        }
        ColocarBlanco(-Chest.Right, 4);
        yield return 1;
    }
}
