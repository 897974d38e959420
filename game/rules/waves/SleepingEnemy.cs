using Voriz;

namespace KZ.Game;

/// <summary>Lets a stage park a computer bruiser until it is needed.</summary>
public static class SleepingEnemy
{
    /// <summary>
    /// Puts an enemy to sleep: it walks to the anchor, stays there and attacks nobody. Without an anchor it keeps its scripted target.
    /// </summary>
    public static void PutToSleep(Actor enemy, Transform? anchor) =>
        Set(enemy, asleep: true, anchor.Live() ?? enemy.Live()?.targetingHandeler.Live()?.TargetOverride);

    /// <param name="target">The enemy's scripted target from now on; without one it hunts.</param>
    public static void Wake(Actor enemy, Transform? target = null) => Set(enemy, asleep: false, target);

    static void Set(Actor enemy, bool asleep, Transform? target)
    {
        if (enemy == null || enemy.controlHandeler is not ControlHandeler_Computer driver) return;
        driver.dormida = asleep;
        enemy.targetingHandeler.TargetOverride = target;
        driver.trepar?.Interrumpir();
        enemy.bodyHandeler.ResetAgent();
        enemy.targetingHandeler.FindActors();
    }
}
