namespace KZ.UI;

/// <summary>Marks the label of a <see cref="VoiceBubble"/>.</summary>
public sealed class VoiceBubbleText : Component;
