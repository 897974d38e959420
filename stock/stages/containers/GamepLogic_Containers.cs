/// <summary>The settings for cranes that reach further as a round goes on. It has no behaviour.</summary>
public sealed class GamepLogic_Containers : Component
{
    public Crane[] cranes = [];
    public Crane_RandomPointMover[] pointMovers = [];
    public float roundTime, startArmMovementRadius, maxArmMovementRadius, armMovementAreaIncriment, time;
}
