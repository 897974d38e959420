/// <summary>Names the button that a page about a failed platform start selects first.</summary>
public sealed class SteamFailHackUI : Component
{
    public Button? InitialSelect;
}
