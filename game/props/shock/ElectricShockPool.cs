/// <summary>On a trigger: starts a spark whenever something stays inside, and then rests. It runs on every machine.</summary>
public sealed class ElectricShockPool : Component
{
    public ElectricShock[] electricShocks = [];

    /// <summary>It rests.</summary>
    public bool shock;

    /// <summary>Seconds of rest after a start.</summary>
    public float resetDelay;

    bool triggered;

    /// <summary>Starts the first idle spark, if there is one.</summary>
    public void NewElectricShock(Vector3 start)
    {
        foreach (var spark in electricShocks)
        {
            if (spark.active || triggered) continue;

            triggered = true;
            spark.CalculateJumps(start);
        }
        triggered = false;
    }

    public void Reset() => shock = false;

    protected override void OnTriggerStay(Collider other)
    {
        if (shock) return;

        shock = true;
        NewElectricShock(Transform.Position);
        Later(Reset, resetDelay);
    }
}
