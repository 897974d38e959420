namespace Audio;

/// <summary>Marks the place in a scene that a <see cref="JukeboxConfig"/> belongs to. It plays nothing.</summary>
public sealed class Jukebox : Component;
