namespace KZ.Game;

/// <summary>Slows the game down and speeds it up; nothing asks for that yet.</summary>
public sealed class TimeManager : Component;
