using Voriz;

namespace KZ.Game;

/// <summary>Lets a stage park a computer bruiser until its moment has come.</summary>
public static class SleepingEnemy
{
    /// <summary>It walks to the anchor, stays there, and attacks nobody.</summary>
    public static void PutToSleep(Actor enemy, Transform anchor) => Set(enemy, anchor);

    public static void Wake(Actor enemy) => Set(enemy, null);

    static void Set(Actor enemy, Transform? anchor)
    {
        if (enemy == null || enemy.controlHandeler is not ControlHandeler_Computer driver) return;
        (driver.dormida, enemy.targetingHandeler.TargetOverride) = (anchor != null, anchor);
        driver.trepar?.Interrumpir();
        enemy.bodyHandeler.ResetAgent();
        enemy.targetingHandeler.FindActors();
    }
}
