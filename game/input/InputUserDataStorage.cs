namespace KZ.Input;

/// <summary>Keeps the players' own bindings; nobody can change one yet.</summary>
public sealed class InputUserDataStorage : Component;
