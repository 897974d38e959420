/// <summary>A marker that the bruiser and the audio manager keep a reference to. It does nothing.</summary>
public sealed class GameModeHandeler : Component;
