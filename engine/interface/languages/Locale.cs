namespace Toybox;

/// <summary>A language of the program.</summary>
/// <param name="Code">The code that stored settings and tables use, such as "de-DE".</param>
/// <param name="Name">The language's name in itself.</param>
public sealed record Locale(string Code, string Name)
{
    public override string ToString() => Name;
}
