/// <summary>Trigger that starts an electric spark when something is inside, and then pauses. Runs on every machine.</summary>
public sealed class ElectricShockPool : Component
{
    public ElectricShock[] electricShocks = [];

    /// <summary>Whether the pool is pausing.</summary>
    public bool shock;

    /// <summary>Seconds of the pause after each spark.</summary>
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
