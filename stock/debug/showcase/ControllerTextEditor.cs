/// <summary>The settings of a stand at which a text is spelled with the toy gamepad. It does nothing.</summary>
public sealed class ControllerTextEditor : Component
{
    public Template? CharButtonPrefab;
    public int MaxCharecters = 20;
    public char[] AcceptedLetter = [.. "abcdfghijklmnopqrstuvwxyz"];
    public List<Button> charButtons = [];
}
