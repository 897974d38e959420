namespace KZ.UI.Widgets;

/// <summary>Looks up tags. None has a meaning of its own, so each stands for itself.</summary>
public sealed class TextManager : Component
{
    public string FindTagMeaning(string tag) => tag;
}
