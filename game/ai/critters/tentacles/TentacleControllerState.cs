/// <summary>The states of a tentacle. The controller changes them and passes them on to the segments.</summary>
public enum TentacleControllerState { Idle, AttackingTarget, AttackingEnviroment, Retreting, Flailing, Shrugging }
