namespace Toybox;

/// <summary>A language that the program speaks.</summary>
/// <param name="Code">The code that stored settings and tables use, such as "de-DE".</param>
/// <param name="Name">What the language is called in itself.</param>
public sealed record Locale(string Code, string Name)
{
    public override string ToString() => Name;
}
