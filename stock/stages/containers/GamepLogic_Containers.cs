/// <summary>Settings for cranes that reach further as a round goes on, without behaviour.</summary>
public sealed class GamepLogic_Containers : Component
{
    public Crane[] cranes = [];
    public Crane_RandomPointMover[] pointMovers = [];
    public float roundTime, startArmMovementRadius, maxArmMovementRadius, armMovementAreaIncriment, time;
}
