/// <summary>Does nothing; something to run a routine on.</summary>
public sealed class EmptyBehaviour : Component;
