/// <summary>Holds the labels of a ranking for whoever fills them.</summary>
public sealed class PositionScore : Component
{
    public Label[] scoreObject = [];
    public GlobalManager? globalManager;
}
