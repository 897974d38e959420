using KZ.Game;
using Voriz;

namespace KZ.Stages;

/// <summary>Base of a stage's wave director whose enemies sleep until the players reach them. Only the server lists any.</summary>
public abstract class SleepingWaves : Component
{
    /// <summary>The longest reaction time of an enemy, in seconds: the enemies of a wave wake one by one.</summary>
    public float reaccionMaxima = 0.6f;

    protected readonly List<Enemigo> _enemigos = new(32);

    /// <param name="objetivoAnterior">The enemy's scripted target from before it fell asleep.</param>
    public readonly record struct Enemigo(Actor actor, Transform? objetivoAnterior, double despertarEn, bool despierto);

    public int EnemigosDormidos => CountLiving(awake: false);
    public int EnemigosDespiertos => CountLiving(awake: true);

    protected void AddEnemy(Actor actor, Transform? anchor, bool asleep)
    {
        _enemigos.Add(new Enemigo(actor, actor.targetingHandeler.Live()?.TargetOverride, 0, !asleep));
        if (asleep) Dormir(actor, anchor);
    }

    protected static void Dormir(Actor actor, Transform? ancla) => SleepingEnemy.PutToSleep(actor, ancla);

    /// <summary>Draws a time to wake for each enemy that sleeps.</summary>
    protected void SetAlarms()
    {
        for (var i = 0; i < _enemigos.Count; i++)
            if (!_enemigos[i].despierto) _enemigos[i] = _enemigos[i] with { despertarEn = Clock.Now + Dice.Shared.Range(0, reaccionMaxima) };
    }

    /// <summary>Wakes the enemies whose time to wake is not after <paramref name="dueBy"/>.</summary>
    protected void Despertar(double dueBy)
    {
        for (var i = 0; i < _enemigos.Count; i++)
        {
            if (_enemigos[i] is not { despierto: false } enemy || enemy.actor == null || enemy.despertarEn > dueBy) continue;
            _enemigos[i] = enemy with { despierto = true };
            SleepingEnemy.Wake(enemy.actor, enemy.objetivoAnterior);
        }
    }

    /// <summary>Wakes all enemies and empties the list.</summary>
    protected virtual void OlvidarEnemigos()
    {
        Despertar(dueBy: double.PositiveInfinity);
        _enemigos.Clear();
    }

    int CountLiving(bool awake)
    {
        var count = 0;
        foreach (var enemy in _enemigos)
            if (enemy.despierto == awake && enemy.actor != null && enemy.actor.actorState != Actor.ActorState.Dead) count++;
        return count;
    }
}
