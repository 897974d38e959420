namespace Wire;

/// <summary>Marks a place where players may appear.</summary>
public class NetworkStartPosition : Component;
