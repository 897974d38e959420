namespace KZ.Core;

/// <summary>A text that ships with the game.</summary>
public sealed class TextAsset(string text) : Asset
{
    public string Text { get; } = text;
}
