/// <summary>What a tentacle is about; its controller decides that and tells the segments.</summary>
public enum TentacleControllerState { Idle, AttackingTarget, AttackingEnviroment, Retreting, Flailing, Shrugging }
